/*
 * Scales a grid's cells and spacing by its real size over the base size, each axis on its own: a
 * portrait grid 1240 wide instead of 620 gets cells twice as wide.
 */
#include "ui/widgets/DynamicGrid.h"

#include "engine/objects/SceneObject.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"

namespace Kazven {

ENGINE_COMPONENT(DynamicGridLand);
ENGINE_COMPONENT(DynamicGridPotrait);

void DynamicGrid::Start() {
    auto* grid = GetComponent<engine::GridLayout>();
    if (!grid) return;
    engine::Vec2 size = GetRect()->Size();
    engine::Vec2 scale{size.x / baseSize.x, size.y / baseSize.y};
    grid->CellSize = {grid->CellSize.x * scale.x, grid->CellSize.y * scale.y};
    grid->Spacing = {grid->Spacing.x * scale.x, grid->Spacing.y * scale.y};
    // The new measures take effect only when the layout is worked out again.
    engine::LayoutChanged();
}

}  // namespace Kazven
