#include "screens/growth/summon/UISummonEquipment_Popups.h"

#include "battle/core/GameManager.h"
#include "data/profile/UserData.h"
#include "engine/data/Format.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UISummonEquipment_RateItem);
ENGINE_COMPONENT(UISummonEquipment_RatePopup);
ENGINE_COMPONENT(UISummonEquipment_RewardItem);
ENGINE_COMPONENT(UISummonEquipment_Reward);

using Data::EquipmentsData;
using Data::UserData;

namespace {

std::string LevelName(int level) {
    return engine::Format("{0} {1}", KZLocalization::GetConstString("SummonLevel"), level);
}

}  // namespace

// --- odds

void UISummonEquipment_RateItem::Describe(engine::Fields& f) { f("RefItem", RefItem)("TextRate", TextRate); }
void UISummonEquipment_RateItem::SetData(const Data::EquipmentOdds& outcome) {
    if (RefItem) RefItem->SetItem(outcome.Info, 0);
    Write(TextRate, engine::Format("{0:0.####%}", outcome.Share));
}

void UISummonEquipment_RatePopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TextLv", TextLv)("ObjPrev", ObjPrev)("ObjNext", ObjNext)("RefListView", RefListView);
    f.Operation("OnClickPrev", &UISummonEquipment_RatePopup::OnClickPrev)
        .Operation("OnClickNext", &UISummonEquipment_RatePopup::OnClickNext);
}
void UISummonEquipment_RatePopup::ShowPopup(EEquipmentType type) {
    mType = type;
    ShowLevel(EquipmentsData::SummonLevelOf(type)->Level);
}
void UISummonEquipment_RatePopup::ShowLevel(int level) {
    const auto& levels =
        UserData::Instance()->SummonLevelInfoDic.At(EquipmentsData::SummonLevelOf(mType)->Type());
    if (!levels.Contains(level)) return;
    mCurrentLv = level;
    Write(TextLv, LevelName(level));
    Show(ObjPrev, level > 1);
    Show(ObjNext, level < static_cast<int>(levels.Size()));
    if (!RefListView) return;
    auto odds = EquipmentsData::Instance()->GetSummonOdds(mType, level);
    int count = static_cast<int>(odds.size());
    RefListView->Show(count, [odds = std::move(odds)](engine::SceneObject& row, int index) {
        row.GetComponent<UISummonEquipment_RateItem>()->SetData(odds[static_cast<size_t>(index)]);
    });
    RefListView->MoveTo(0);
}

// --- rewards

void UISummonEquipment_RewardItem::Describe(engine::Fields& f) {
    f("TextName", TextName)("RefItemCommon", RefItemCommon)("RefBtnReward", RefBtnReward)("ObjBtnDone",
                                                                                          ObjBtnDone);
    f("ObjBtnComplete", ObjBtnComplete)("ObjNoti", ObjNoti);
    f.Operation("OnClickReward", &UISummonEquipment_RewardItem::OnClickReward);
}
void UISummonEquipment_RewardItem::SetItem(int lv, const Data::Reward& reward, EEquipmentType type) {
    mLv = lv;
    mReward = reward;
    mType = type;
    Write(TextName, LevelName(lv));
    if (RefItemCommon) RefItemCommon->SetItem(reward);
    Refresh();
}
void UISummonEquipment_RewardItem::Refresh() {
    const Data::SummonLevel& reached = *EquipmentsData::SummonLevelOf(mType);
    bool isTaken = reached.IsGetReward(mLv), isReached = reached.Level >= mLv;
    Show(RefBtnReward, !isTaken);
    Show(ObjBtnDone, isTaken);
    Show(ObjBtnComplete, isTaken);
    Show(ObjNoti, isReached && !isTaken);
    if (RefBtnReward) isReached ? RefBtnReward->SetNormal() : RefBtnReward->SetLock();
}
void UISummonEquipment_RewardItem::OnClickReward() {
    if (!EquipmentsData::Instance()->ClaimSummonLevel(mType, mLv)) return;
    UIManager::OpenUIAcquision({mReward});
    Refresh();
    GameManager::ForceSave();
    GET_REWARD_CB();
}

void UISummonEquipment_Reward::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RTContents", RTContents)("ObjItem", ObjItem);
}
void UISummonEquipment_Reward::ShowPopup(EEquipmentType type) {
    auto rewards =
        UserData::Instance()->GetSummonLevelRewardList(EquipmentsData::SummonLevelOf(type)->Type());
    mListItems.Show(ObjItem, RTContents, rewards, [&](UISummonEquipment_RewardItem& row, const auto& entry) {
        row.SetItem(entry.first, entry.second, type);
        row.GET_REWARD_CB = REWARD_GET_CB;
    });
}

}  // namespace Kazven::UI
