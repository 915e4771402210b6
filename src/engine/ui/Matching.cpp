#include "engine/ui/Matching.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

namespace engine {

ENGINE_COMPONENT(ScaleWithParent);
ENGINE_COMPONENT(PictureMatch);

void ScaleWithParent::Adjust(Affine& place, Color&) const {
    const SceneObject* parent = Owner().Parent();
    if (!parent || !parent->GetRect() || Height <= 0) return;
    float scale = parent->GetRect()->Size().y / Height;
    place = place * Affine::Of({}, 0, {scale, scale});
}

void ScaleWithParent::Describe(Fields& f) { f("Height", Height); }

void PictureMatch::Match::Describe(Fields& f) { f("Picture", Picture)("Outline", Outline)("Ground", Ground); }
void PictureMatch::Describe(Fields& f) { f("Matches", Matches)("Ground", Ground); }

void PictureMatch::LateUpdate() {
    const auto* image = GetComponent<Image>();
    if (!image || image->Picture == shown_) return;
    shown_ = image->Picture;
    auto match = std::ranges::find(Matches, shown_, &Match::Picture);
    if (match == Matches.end()) return;
    if (Ground && match->Ground) Ground->Picture = match->Ground;
    if (match->Outline.a <= 0) return;
    for (Text* label : Owner().GetComponentsInChildren<Text>(true))
        if (label->Outline.a > 0) label->Outline = match->Outline;
}

}  // namespace engine
