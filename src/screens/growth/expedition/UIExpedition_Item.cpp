#include <utility>

#include "engine/data/Format.h"
#include "engine/motion/Animator.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/ItemsData.h"
#include "screens/growth/expedition/UIExpedition.h"
#include "screens/growth/expedition/UIExpeditionCells.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/CurrencyCost.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIExpedition_Item);

using KZLocalization::GetConstString;

void UIExpedition_Item::Describe(engine::Fields& f) {
    f("ImgStarFrame", ImgStarFrame)("ImgErrand", ImgErrand)("ObjStars", ObjStars)("TextName", TextName)(
        "TextExp", TextExp);
    f("TextTime", TextTime)("TextLock", TextLock)("SliderTime", SliderTime)("ObjCondition", ObjCondition);
    f("ObjPetList", ObjPetList)("ObjFull", ObjFull)("ObjLock", ObjLock)("RefConditionItems",
                                                                        RefConditionItems);
    f("RefPetitems", RefPetitems)("RefReward", RefReward)("ObjBtnGetReward", ObjBtnGetReward);
    f("ObjBtnSetPet", ObjBtnSetPet)("ObjBtnCancel", ObjBtnCancel)("ObjBtnForceReward", ObjBtnForceReward);
    f("ObjBtnChange", ObjBtnChange)("Glow", Glow)("ForceCost", ForceCost)("Walkers", Walkers)("Walk", Walk);
    f.Operation("OnClickSet", &UIExpedition_Item::OnClickSet)
        .Operation("OnClickGetReward", &UIExpedition_Item::OnClickGetReward)
        .Operation("OnClickCancel", &UIExpedition_Item::OnClickCancel)
        .Operation("OnClickForceReward", &UIExpedition_Item::OnClickForceReward)
        .Operation("OnClickChage", &UIExpedition_Item::OnClickChage);
}

void UIExpedition_Item::SetItem(Data::ExpeditionItem& item) {
    mItem = &item;
    mLockinfo = Data::ExpeditionData::Instance()->GetLimitExpeditionInfo(item.Idx);
    Refresh();
}

void UIExpedition_Item::Refresh() {
    if (!mItem) return;
    Show(ObjLock, !mItem->IsOpen());
    Show(ObjFull, mItem->IsOpen());
    if (mItem->IsOpen()) {
        ShowOffer();
        ShowPets();
        ShowState();
        if (std::exchange(wasIdle_, mItem->IsIdle()) && mItem->IsRunning()) SetOut();
    } else if (mLockinfo) {
        Write(TextLock, engine::Format("Lv.{0} {1} {2}", mLockinfo->Lv, mLockinfo->Name(),
                                       GetConstString("EXPEDITION_OPEN_CONDITION")));
    }
}

// Runs of offers that are no longer made have a reward only.
void UIExpedition_Item::ShowOffer() {
    if (RefReward) RefReward->SetItem(mItem->RewardId, mItem->RewardCnt);
    const Data::ExpeditionPool* offer = mItem->TableInfo;
    if (!offer) return;
    Picture(ImgStarFrame,
            engine::Sprite::Find(engine::Format("AtlasScreens/Ui_Icon_Request_Rank_Back_{0}", offer->Rank)));
    Picture(ImgErrand, engine::Sprite::Find(engine::Format("AtlasScreens/errand_{0}", offer->Id)));
    for (int i = 0; i < std::ssize(ObjStars); ++i) Show(ObjStars[static_cast<size_t>(i)], i < offer->Rank);
    Write(TextName, offer->Name());
    Write(TextExp, engine::Format("{0} Exp", offer->Exp));
    for (size_t i = 0; i < RefConditionItems.size(); ++i) {
        bool exists = i < offer->ConditionTypeArray.size();
        Show(RefConditionItems[i], exists);
        if (exists)
            RefConditionItems[i]->SetCondition(offer->ConditionTypeArray[i], offer->ConditionCntArray[i]);
    }
}
void UIExpedition_Item::ShowPets() {
    for (size_t i = 0; i < RefPetitems.size(); ++i)
        if (RefPetitems[i])
            RefPetitems[i]->SetData(i < mItem->PetIdList.size() ? mItem->PetIdList[i] : 0, false);
}

void UIExpedition_Item::SetOut() {
    for (size_t i = 0; i < Walkers.size(); ++i) {
        auto pet = Data::PetsData::Instance()->FindDragonDataById(
            i < mItem->PetIdList.size() ? mItem->PetIdList[i] : 0);
        Show(Walkers[i], pet != nullptr);
        if (pet) Picture(Walkers[i], UIManager::GetPetIconSprite(pet->Code()));
    }
    if (Walk) Walk->Play("SetOut");
}

void UIExpedition_Item::ShowState() {
    bool isIdle = mItem->IsIdle(), isRunning = mItem->IsRunning(), isDone = !isIdle && !isRunning;
    Show(ObjCondition, isIdle);
    Show(ObjPetList, !isIdle);
    Show(SliderTime, !isIdle);
    Show(ObjBtnSetPet, isIdle);
    Show(ObjBtnChange, isIdle);
    Show(ObjBtnCancel, isRunning);
    Show(ObjBtnForceReward, isRunning);
    Show(ObjBtnGetReward, isDone);
    if (isRunning) ShowForceCost();
    Show(Glow, isDone);
    if (isDone)
        Write(TextTime, GetConstString("EXPEDITION_DONE"));
    else if (isRunning)
        Write(TextTime, engine::Format(GetConstString("Remain_Time_N"), mItem->RemainTimeStr()));
    else if (mItem->TableInfo)
        Write(TextTime, OtherExtension::ToLocalString(
                            engine::TimeSpan{mItem->TableInfo->Time * engine::TimeSpan::TicksPerMinute}));
    if (SliderTime) SliderTime->SetValueSilently(isIdle ? 0 : isDone ? 1 : mItem->RemainTimeRatio());
}
void UIExpedition_Item::ShowForceCost() {
    constexpr int Diamond = Data::ItemsData::ITEM_ID_DIAMOND;
    bool isEnough = Data::ItemsData::Instance()->UseableItem(Diamond, mItem->ClaimNowCost());
    if (ForceCost) {
        ForceCost->SetItemCount(Diamond, mItem->ClaimNowCost());
        ForceCost->SetColor(isEnough);
    }
    if (auto* look = ObjBtnForceReward ? ObjBtnForceReward->GetComponent<ButtonColor>() : nullptr)
        isEnough ? look->SetNormal() : look->SetShortage();
}
void UIExpedition_Item::RefreshTime() {
    if (mItem && mItem->IsOpen() && !mItem->IsIdle()) ShowState();
}

// --- buttons

void UIExpedition_Item::OnClickSet() {
    if (mItem) SET_CB(*mItem);
}
void UIExpedition_Item::OnClickGetReward() {
    if (!mItem) return;
    if (auto reward = mItem->Claim()) GET_CB(*reward);
}
void UIExpedition_Item::OnClickCancel() {
    auto cancel = [self = engine::Ref(this)] {
        if (!self || !self->mItem->IsRunning()) return;
        self->mItem->Cancel();
        self->CANCEL_CB();
        KZUtils::ShowToast(GetConstString("EXPEDITION_CANCEL"));
    };
    UIManager::ShowPopupTitleMessage(GetConstString("EXPEDITION_CANCEL_POPUP_TITLE"),
                                     GetConstString("EXPEDITION_CANCEL_POPUP_MESSAGE"), cancel, [] {});
}
void UIExpedition_Item::OnClickForceReward() {
    if (!mItem) return;
    auto claim = [self = engine::Ref(this)] {
        if (!self) return;
        if (auto reward = self->mItem->ClaimNow()) self->GET_CB(*reward);
    };
    UIManager::ShowPopupMessageBuy(GetConstString("EXPEDITION_FORCE_REWARD_TITLE"),
                                   GetConstString("EXPEDITION_FORCE_REWARD_MESSAGE"), "",
                                   Data::ItemsData::ITEM_ID_DIAMOND, mItem->ClaimNowCost(), claim, [] {});
}

void UIExpedition_Item::OnClickChage() {
    auto change = [self = engine::Ref(this)] {
        if (self) self->Change();
    };
    std::string title = GetConstString("EXPEDITION_CHANGE_TITLE");
    if (Data::ExpeditionData::Instance()->ExpeditionInstance->AvailableFreeChange())
        UIManager::ShowPopupTitleMessage(title, GetConstString("EXPEDITION_CHANGE_MESSAGE"), change, [] {});
    else
        UIManager::ShowPopupMessageBuy(title, GetConstString("EXPEDITION_CHANGE_MESSAGE_DIA"), "",
                                       Data::ItemsData::ITEM_ID_DIAMOND, Data::Expedition::ChangeCost, change,
                                       [] {});
}
void UIExpedition_Item::Change() {
    if (!mItem->Change()) return;
    CANCEL_CB();
    REFERSHINFO_CB();
    KZUtils::ShowToast(GetConstString("EXPEDITION_POOL_CHANGE"));
}

}  // namespace Kazven::UI
