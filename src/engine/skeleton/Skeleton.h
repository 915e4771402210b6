#pragma once

#include "engine/draw/Renderer.h"
#include "engine/skeleton/Puppet.h"

namespace engine {

// A skeleton in the world. 40 of its pixels are one world unit.
class Skeleton final : public Renderer, public Puppet {
public:
    engine::Color Color;

    Skeleton() : Puppet(static_cast<const Component&>(*this)) {}

    void Awake() override { SetUp(); }
    void Update() override;
    void Draw(Painter& painter, const Affine& toScreen, engine::Color tint) override;
    void Describe(Fields& f) override;
};

}  // namespace engine
