#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven {

// Fits the cells of a grid to the size that it really got, once.
class DynamicGrid : public engine::Component {
public:
    void Start() override;

protected:
    explicit DynamicGrid(engine::Vec2 baseSize) : baseSize(baseSize) {}

private:
    engine::Vec2 baseSize;  // of the grid for which the cells were made
};
class DynamicGridLand final : public DynamicGrid {
public:
    DynamicGridLand() : DynamicGrid({1180, 420}) {}
};
class DynamicGridPotrait final : public DynamicGrid {
public:
    DynamicGridPotrait() : DynamicGrid({620, 830}) {}
};

}  // namespace Kazven
