#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/EEquipmentSortType.h"
#include "foundation/enums/ERace.h"
#include "foundation/enums/ERank.h"

namespace Kazven::Data {
class Equipment;
class Pet;
}  // namespace Kazven::Data

namespace Kazven::UI {

// --- a button that steps through orders

template <class E>
struct Sorting {
    E type{};
    bool ascending = false;
    bool operator==(const Sorting&) const = default;
    void Describe(engine::Fields& f) { f("type", type)("ascending", ascending); }
};

// Sorts the caller's list at every touch. The owner sets list and first order.
template <class T, class E>
class Sorter : public engine::Component {
public:
    engine::Ref<engine::Text> TextSortName;
    engine::Ref<engine::Image> IconArrow;
    engine::Callback<void()> OnClick;      // after sorting
    std::vector<Sorting<E>> SortingArray;  // touches go round in it
    Sorting<E> CurrentSorting;
    std::vector<std::shared_ptr<T>>* DataList = nullptr;

    // Negative: the first one comes before; what is missing comes first.
    int Compare(const T* data1, const T* data2) const {
        if (!data1 || !data2) return (data1 ? 1 : 0) - (data2 ? 1 : 0);
        return CompareCore(*data1, *data2);
    }
    Sorting<E> GetNextSortType() const {
        if (SortingArray.empty()) return CurrentSorting;
        size_t count = SortingArray.size();
        auto at = static_cast<size_t>(std::ranges::find(SortingArray, CurrentSorting) - SortingArray.begin());
        return SortingArray[(at == count ? 1 : at + 1) % count];
    }
    void HanldeClick() {
        CurrentSorting = GetNextSortType();
        Refresh();
        if (DataList)
            std::ranges::stable_sort(
                *DataList, [this](const auto& a, const auto& b) { return Compare(a.get(), b.get()) < 0; });
        OnClick();
    }
    virtual void Refresh() {
        if (IconArrow)
            IconArrow->Owner().GetTransform().SetLocalScale({1, CurrentSorting.ascending ? -1.0f : 1.0f, 1});
    }
    void Describe(engine::Fields& f) override {
        f("TextSortName", TextSortName)("IconArrow", IconArrow)("SortingArray", SortingArray);
        f.Operation("HanldeClick", &Sorter::HanldeClick);
    }

protected:
    virtual int CompareCore(const T& data1, const T& data2) const = 0;
};

// What the witch wears comes first in every order.
class SorterEquipment final : public Sorter<Data::Equipment, EEquipmentSortType> {
public:
    void Refresh() override;

protected:
    int CompareCore(const Data::Equipment& equipment1, const Data::Equipment& equipment2) const override;
};

// --- buttons made at run time

class ScrollUISorterBtn final : public engine::Component {
public:
    engine::Ref<engine::Text> mNameText;
    engine::Ref<engine::SceneObject> mIconOrderObject;  // turns with the direction

    void SetBtn(const std::string& btnName, bool reverse);
    void SetOnClickEvent(std::function<void(bool)> clickCallback) {
        mOnClickEvent = std::move(clickCallback);
    }
    void ClickSortButton();
    void Describe(engine::Fields& f) override;

private:
    bool mCurrentDirection = false, mReverse = false;
    engine::Callback<void(bool)> mOnClickEvent;
};

class ScrollUISorter final : public engine::Component {
public:
    engine::Ref<ScrollUISorterBtn> SortBtnTemplate;
    bool LastSortDirection = false;

    // Ordered by the main key, the second one deciding between equals; the list itself stays as it is.
    template <class T>
    static std::vector<T> ListCopySorting(std::vector<T> sortList,
                                          std::function<double(const T&)> mainCompareKey,
                                          std::function<double(const T&)> subCompareKey, bool reverse) {
        if (subCompareKey) std::ranges::stable_sort(sortList, {}, subCompareKey);
        if (reverse)
            std::ranges::stable_sort(sortList, std::ranges::less(), mainCompareKey);
        else
            std::ranges::stable_sort(sortList, std::ranges::greater(), mainCompareKey);
        return sortList;
    }
    template <class T>
    void AddSortCallbackBtn(const std::string& btnName, const std::vector<T>& sortList,
                            std::function<void(std::vector<T>)> sortCallback,
                            std::function<double(const T&)> mainCompareKey,
                            std::function<double(const T&)> subCompareKey, bool reverse) {
        if (!mainCompareKey) return;
        AddButton(btnName, reverse, [=, this, &sortList](bool direction) {
            LastSortDirection = direction;
            if (sortCallback)
                sortCallback(ListCopySorting(sortList, mainCompareKey, subCompareKey, direction));
        });
    }
    // Puts the objects that show the elements into their order.
    template <class T>
    void AddSortObjectBtn(const std::string& btnName, const std::vector<T>& sortList,
                          const std::vector<engine::Ref<engine::SceneObject>>& sortObjectList,
                          std::function<double(const T&)> mainCompareKey,
                          std::function<double(const T&)> subCompareKey, bool reverse) {
        if (!mainCompareKey || sortList.size() != sortObjectList.size()) return;
        AddButton(btnName, reverse, [=, &sortList, &sortObjectList](bool direction) {
            for (const T& data : ListCopySorting(sortList, mainCompareKey, subCompareKey, direction))
                if (auto at = std::ranges::find(sortList, data); at != sortList.end())
                    MoveToEnd(sortObjectList[static_cast<size_t>(at - sortList.begin())]);
        });
    }
    void Describe(engine::Fields& f) override;

private:
    void AddButton(const std::string& btnName, bool reverse, std::function<void(bool)> onClick);
    static void MoveToEnd(const engine::Ref<engine::SceneObject>& object);
};

// --- a panel that leaves out pets; those of the team always stay

class FilterPet final : public engine::Component {
public:
    using List = std::vector<std::shared_ptr<Data::Pet>>;
    engine::Callback<void()> OnFilter;

    // `dataList` is the screen's, and refilled in place. What it holds at the first call is all there is.
    void Initialize(List& dataList);
    void HandleFilterAttr(int attrInt) { Toggle(mAttrList, static_cast<EAttr>(attrInt)); }
    void HandleFilterRace(int raceInt) { Toggle(mRaceList, static_cast<ERace>(raceInt)); }
    void HandleFilterRank(int rankInt) { Toggle(mRankList, static_cast<ERank>(rankInt)); }
    void HandleDoFilter();
    void Describe(engine::Fields& f) override;

private:
    template <class E>
    static void Toggle(std::vector<E>& chosen, E value) {
        if (std::erase(chosen, value) == 0) chosen.push_back(value);
    }
    List* mDataList = nullptr;
    List mOrgDataList;
    std::vector<EAttr> mAttrList;
    std::vector<ERace> mRaceList;
    std::vector<ERank> mRankList;
};

}  // namespace Kazven::UI
