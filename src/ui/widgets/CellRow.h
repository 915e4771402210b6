/*
 * Keeps a row of widget cells and uses them again from call to call. Show fills cells from the
 * front, one for each element, and hides the rest; RewardRow does this for rewards.
 */
#pragma once

#include <vector>

#include "data/framework/Reward.h"
#include "engine/objects/Scenes.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

// Cells that are made when they are first needed, then used again and hidden.
template <class Cell>
class CellRow {
public:
    // Cell i, shown.
    Cell* At(size_t i, const engine::SceneObject& pattern, engine::SceneObject& parent) {
        // A pattern without a Cell adds an empty reference. The vector still grows, so the loop
        // ends, and the caller gets null.
        while (cells_.size() <= i)
            cells_.emplace_back(engine::Instantiate(pattern, &parent).template GetComponent<Cell>());
        if (cells_[i]) cells_[i]->Owner().SetActive(true);
        return cells_[i].get();
    }
    void HideFrom(size_t i) {
        for (; i < cells_.size(); ++i)
            if (cells_[i]) cells_[i]->Owner().SetActive(false);
    }
    // One cell for each element.
    template <class List, class Fill>
    void Show(const engine::Ref<engine::SceneObject>& pattern, const engine::Ref<engine::SceneObject>& parent,
              const List& list, Fill fill) {
        if (!pattern || !parent) return;
        size_t i = 0;
        for (const auto& element : list)
            if (Cell* cell = At(i++, *pattern, *parent)) fill(*cell, element);
        // When two elements follow five, cells 2 to 4 are hidden but kept for a longer list.
        HideFrom(i);
    }

private:
    // Pattern and parent matter only when a cell is made, so a row should stay with the same pair.
    std::vector<engine::Ref<Cell>> cells_;
};

class RewardRow : public CellRow<UIItemCommon> {
public:
    void ShowRewards(const engine::Ref<engine::SceneObject>& pattern,
                     const engine::Ref<engine::SceneObject>& parent,
                     const std::vector<Data::Reward>& rewards) {
        Show(pattern, parent, rewards,
             [](UIItemCommon& cell, const Data::Reward& reward) { cell.SetItem(reward); });
    }
};

}  // namespace Kazven::UI
