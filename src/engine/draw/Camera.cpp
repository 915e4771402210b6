#include "engine/draw/Camera.h"

#include <algorithm>

#include "engine/draw/Window.h"
#include "engine/draw/WorldView.h"
#include "engine/templates/Fields.h"

namespace engine {

ENGINE_COMPONENT(Camera);

void Camera::Describe(Fields& f) { f("HalfHeight", HalfHeight); }
void Camera::OnEnable() { Get<WorldView>().cameras_.push_back(this); }
void Camera::OnDisable() { std::erase(Get<WorldView>().cameras_, this); }

Camera* Camera::Main() {
    auto& cameras = Get<WorldView>().cameras_;
    return cameras.empty() ? nullptr : cameras.front();
}

Affine Camera::ToScreen() const {
    float scale = Get<Window>().ScreenSize().y / 2 / std::max(HalfHeight, 0.01f);
    Vec2 middle = GetTransform().Position().XY();
    return {scale, 0, 0, scale, -middle.x * scale, -middle.y * scale};
}

Rect Camera::View() const {
    Vec2 screen = Get<Window>().ScreenSize();
    Vec2 half{HalfHeight * screen.x / screen.y, HalfHeight};
    return {GetTransform().Position().XY() - half, half * 2};
}

Vec2 Camera::WorldToViewport(Vec2 world) const {
    Rect view = View();
    Vec2 from = world - view.position;
    return {from.x / view.size.x, from.y / view.size.y};
}

bool Camera::Sees(Vec2 world, float margin) const {
    Vec2 place = WorldToViewport(world);
    return place.x >= -margin && place.x < 1 + margin && place.y >= -margin && place.y < 1 + margin;
}

}  // namespace engine
