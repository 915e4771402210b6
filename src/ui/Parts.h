#pragma once

#include <string>

#include "engine/objects/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// Parts of a screen that its template may leave out: what is not there is passed over.
namespace Kazven::UI {

inline void Show(const engine::Ref<engine::SceneObject>& part, bool isShown) {
    if (part) part->SetActive(isShown);
}
template <class Component>
void Show(const engine::Ref<Component>& part, bool isShown) {
    if (part) part->Owner().SetActive(isShown);
}
inline void Write(const engine::Ref<engine::Text>& label, const std::string& text) {
    if (label) label->SetText(text);
}
inline void Picture(const engine::Ref<engine::Image>& image, const engine::Sprite& picture) {
    if (image) image->Picture = picture;
}

}  // namespace Kazven::UI
