#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/routines/Callback.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

// Shows a caller's list in a RecyclingList: each cell carries a `Cell`, whose UpdateScrollViewItem takes an
// element.
template <class T, class Cell>
class InfinityScrollView {
public:
    engine::Ref<engine::RecyclingList> List;
    engine::Ref<engine::Text> TextNoticeEmpty;  // shown while the list is empty
    engine::Callback<void(Cell&)> Prepare;      // before a cell is filled

    // The list is the caller's: sorting changes it. A view made anew stays where it was scrolled to.
    void Create(std::vector<T>& dataList) {
        DataList = &dataList;
        Resize();
        if (TextNoticeEmpty) TextNoticeEmpty->Owner().SetActive(dataList.empty());
    }
    void Refresh() {
        if (List && List->IsFilled()) List->Refresh();
    }
    void Resize() {
        if (!List || !DataList) return;
        List->Show(static_cast<int>(DataList->size()),
                   [data = DataList, prepare = Prepare](engine::SceneObject& row, int index) {
                       auto* cell = row.GetComponent<Cell>();
                       if (!cell || index >= std::ssize(*data)) return;
                       if (prepare) prepare(*cell);
                       cell->UpdateScrollViewItem((*data)[static_cast<size_t>(index)]);
                   });
    }
    void Sort(std::function<bool(const T&, const T&)> comesBefore) {
        if (DataList) std::ranges::stable_sort(*DataList, comesBefore);
        Refresh();
    }
    void AddItem(const T& data) {
        DataList->push_back(data);
        Resize();
    }
    void DeleteItem(const T& data) {
        if (auto at = std::ranges::find(*DataList, data); at != DataList->end()) {
            DataList->erase(at);
            Resize();
        }
    }

private:
    std::vector<T>* DataList = nullptr;
};

}  // namespace Kazven::UI
