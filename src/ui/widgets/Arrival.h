#pragma once

#include <algorithm>
#include <vector>

#include "engine/ui/Graphic.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::UI {

// Draws a widget on its way to where it stands already. Code that moves, fills or scrolls it meanwhile need
// not care.
class Arrival final : public engine::Component, public engine::WidgetEffect {
public:
    // `from`: how far away it sets out, in reference pixels. `fades`: it becomes visible on the way.
    static void Begin(engine::SceneObject& widget, engine::Vec2 from, float seconds, float delay = 0,
                      bool fades = true);
    // It flies in from where the finger is that has just tapped something; without a finger it stands there.
    static void FlyFromFinger(engine::SceneObject& widget);

    void Adjust(engine::Affine& place, engine::Color& tint) const override;
    void Update() override;
    void OnDisable() override { left_ = 0; }

private:
    float Share() const;  // of the way that is still to go

    engine::Vec2 from_;
    float seconds_ = 1, left_ = 0;  // with the delay
    bool fades_ = false;
};

// The rows that show come in one after the other.
void ArriveRows(engine::RecyclingList& list, engine::Vec2 from, float gap);
// `from[i]`: where row i stood before the list changed, -1 for a new one. All glide to where they stand now.
void GlideRows(engine::RecyclingList& list, const std::vector<int>& from);

// The same for lists whose elements tell them apart.
template <class T>
void GlideRows(engine::RecyclingList& list, const std::vector<T>& before, const std::vector<T>& now) {
    std::vector<int> from;
    for (const T& element : now) {
        auto place = std::ranges::find(before, element);
        from.push_back(place == before.end() ? -1 : static_cast<int>(place - before.begin()));
    }
    GlideRows(list, from);
}

}  // namespace Kazven::UI
