#include "engine/ui/Finger.h"

#include "engine/draw/Window.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

#include <cmath>

namespace engine::Finger {

SceneObject* Find(std::string_view path) {
    size_t slash = path.find('/');
    SceneObject* object = FindObject(path.substr(0, slash));
    while (object && slash != std::string_view::npos) {
        path.remove_prefix(slash + 1);
        slash = path.find('/');
        object = object->FindBelow(path.substr(0, slash));
    }
    return object && object->IsActive() ? object : nullptr;
}

Spot SpotOf(std::string_view path) {
    std::string name(path);
    SceneObject* object = Find(path);
    if (!object) return {{}, name + " does not show"};
    if (!object->GetRect()) return {{}, name + " is no widget"};
    Vec2 middle = object->GetRect()->WorldRect().Center(), half = Get<Window>().ScreenSize() * 0.5f;
    if (std::fabs(middle.x) > half.x || std::fabs(middle.y) > half.y) return {middle, name + " lies outside the screen"};
    SceneObject* touched = Get<Pointers>().ObjectAt(middle);
    if (!touched) return {middle, name + " lets touches through"};
    bool reaches = touched->IsBelow(*object) || object->IsBelow(*touched);
    return {middle, reaches ? "" : name + " is covered by " + touched->Path()};
}

}  // namespace engine::Finger
