#pragma once

#include <initializer_list>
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
// What the player doesn't have yet loses its colour, frame and all. The cell's lock lies on top.
inline void ShowOwned(std::initializer_list<engine::Ref<engine::Image>> pictures, bool isOwned) {
    constexpr engine::Color Missing{0.54f, 0.52f, 0.63f, 1};
    for (const auto& picture : pictures) {
        if (!picture) continue;
        picture->Grey = isOwned ? 0 : 1;
        picture->Color = isOwned ? engine::Color() : Missing;
    }
}

}  // namespace Kazven::UI
