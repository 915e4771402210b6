#include "ui/widgets/Sorters.h"

#include <tuple>

#include "engine/motion/Tween.h"
#include "engine/objects/Scenes.h"
#include "foundation/EnumHelper.h"
#include "items/equipment/Equipment.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(SorterEquipment);
ENGINE_COMPONENT(ScrollUISorterBtn);
ENGINE_COMPONENT(ScrollUISorter);
ENGINE_COMPONENT(FilterPet);

using namespace Data;

int SorterEquipment::CompareCore(const Equipment& equipment1, const Equipment& equipment2) const {
    if (equipment1.HaveOwner() != equipment2.HaveOwner()) return equipment1.HaveOwner() ? -1 : 1;
    auto order = [](const auto& first, const auto& second) {
        return first < second ? -1 : second < first ? 1 : 0;
    };
    auto byRank = [](const Equipment& e) { return std::tuple(e.Rank(), e.Id); };
    auto byLevel = [](const Equipment& e) { return std::tuple(e.Lv, e.Rank(), e.Id); };
    auto byId = [](const Equipment& e) { return std::tuple(e.Id, e.Rank()); };
    int direction = CurrentSorting.ascending ? 1 : -1;
    switch (CurrentSorting.type) {
        case EEquipmentSortType::Rank: return direction * order(byRank(equipment1), byRank(equipment2));
        case EEquipmentSortType::Lv: return direction * order(byLevel(equipment1), byLevel(equipment2));
        case EEquipmentSortType::Id: return -order(byId(equipment1), byId(equipment2));
    }
    return 0;
}
void SorterEquipment::Refresh() {
    Sorter::Refresh();
    Write(TextSortName, EnumHelper::ToLoc(CurrentSorting.type));
}

void ScrollUISorterBtn::Describe(engine::Fields& f) {
    f("mNameText", mNameText)("mIconOrderObject", mIconOrderObject);
    f.Operation("ClickSortButton", &ScrollUISorterBtn::ClickSortButton);
}
void ScrollUISorterBtn::SetBtn(const std::string& btnName, bool reverse) {
    Write(mNameText, btnName);
    mReverse = reverse;
}
void ScrollUISorterBtn::ClickSortButton() {
    if (mIconOrderObject) engine::Tween::RotateTo(*mIconOrderObject, mCurrentDirection ? 180 : 0, 0.5f);
    mOnClickEvent(mCurrentDirection != mReverse);
    mCurrentDirection = !mCurrentDirection;
}

void ScrollUISorter::Describe(engine::Fields& f) { f("SortBtnTemplate", SortBtnTemplate); }
void ScrollUISorter::AddButton(const std::string& btnName, bool reverse, std::function<void(bool)> onClick) {
    if (!SortBtnTemplate) return;
    ScrollUISorterBtn& button = engine::Instantiate(*SortBtnTemplate, &Owner());
    button.Owner().SetActive(true);
    button.SetBtn(btnName, reverse);
    button.SetOnClickEvent(std::move(onClick));
}
void ScrollUISorter::MoveToEnd(const engine::Ref<engine::SceneObject>& object) {
    if (object) object->SetAsLastSibling();
}

void FilterPet::Describe(engine::Fields& f) {
    f.Operation("HandleFilterAttr", &FilterPet::HandleFilterAttr)
        .Operation("HandleFilterRace", &FilterPet::HandleFilterRace)
        .Operation("HandleFilterRank", &FilterPet::HandleFilterRank)
        .Operation("HandleDoFilter", &FilterPet::HandleDoFilter);
}
void FilterPet::Initialize(List& dataList) {
    mDataList = &dataList;
    if (mOrgDataList.empty()) mOrgDataList = dataList;
    Owner().SetActive(false);
}
void FilterPet::HandleDoFilter() {
    if (!mDataList) return;
    auto fits = [](const auto& chosen, auto value) {
        return chosen.empty() || std::ranges::find(chosen, value) != chosen.end();
    };
    mDataList->clear();
    std::ranges::copy_if(mOrgDataList, std::back_inserter(*mDataList), [&](const auto& pet) {
        return DeckData::Instance()->CurrDeck()->ContainsKey(pet->Uid) ||
               (fits(mAttrList, pet->Attr()) && fits(mRaceList, pet->Race()) && fits(mRankList, pet->Rank));
    });
    OnFilter();
    Owner().SetActive(false);
}

}  // namespace Kazven::UI
