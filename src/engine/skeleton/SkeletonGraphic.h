#pragma once

#include "engine/skeleton/Puppet.h"
#include "engine/ui/Graphic.h"

namespace engine {

// A skeleton between widgets, around the middle of its rectangle.
class SkeletonGraphic final : public Graphic, public Puppet {
public:
    float Scale = 1;
    bool Fit = false;  // the set-up pose fills the rectangle, then Scale counts

    SkeletonGraphic() : Puppet(static_cast<const Component&>(*this)) {}

    void Awake() override { SetUp(); }
    void Update() override;
    void Draw(Painter& painter, const Affine& place, engine::Color tint) override;
    void Describe(Fields& f) override;
};

}  // namespace engine
