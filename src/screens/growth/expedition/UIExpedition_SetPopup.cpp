#include "screens/growth/expedition/UIExpedition_SetPopup.h"

#include "engine/ui/RecyclingList.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "items/expedition/Expedition.h"
#include "online/services/KazvenAdmob.h"
#include "screens/growth/expedition/UIExpeditionCells.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Arrival.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIExpedition_PetItem);
ENGINE_COMPONENT(UIExpedition_SetPopup);
ENGINE_COMPONENT(UIExpedition_RewardPopup);

// --- a place

void UIExpedition_PetItem::Describe(engine::Fields& f) {
    f("RefPetItem", RefPetItem).Operation("OnClickItem", &UIExpedition_PetItem::OnClickItem);
}
void UIExpedition_PetItem::SetItem(const Data::Pet& pet, int index) {
    mIdx = index;
    Show(RefPetItem, true);
    if (!RefPetItem) return;
    RefPetItem->SetData(pet, false);
    RefPetItem->SetClickCB([this] { OnClickItem(); });
}
void UIExpedition_PetItem::SetEmpty() {
    mIdx = -1;
    Show(RefPetItem, false);
}
void UIExpedition_PetItem::OnClickItem() {
    if (mIdx >= 0) CLICK_CB(mIdx);
}

// --- the choice

void UIExpedition_SetPopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TextName", TextName)("TextTime", TextTime)("PetItems", PetItems)("Conditions", Conditions);
    f("RefPetList", RefPetList)("BtnStart", BtnStart);
    f.Operation("OnClickAutoSet", &UIExpedition_SetPopup::OnClickAutoSet)
        .Operation("OnClickStart", &UIExpedition_SetPopup::OnClickStart);
}

void UIExpedition_SetPopup::SetPopup(Data::ExpeditionItem& item, std::function<void()> startCallback) {
    if (!item.TableInfo) return;
    mItem = &item;
    START_CB = std::move(startCallback);
    mTeam.emplace(*item.TableInfo);
    Write(TextName, item.TableInfo->Name());
    Write(TextTime, OtherExtension::ToLocalString(
                        engine::TimeSpan{item.TableInfo->Time * engine::TimeSpan::TicksPerMinute}));
    Refresh();
}

void UIExpedition_SetPopup::Refresh() {
    RefreshPetList();
    RefreshPetSet();
    RefreshCondition();
}
void UIExpedition_SetPopup::RefreshPetList() {
    mPetList = mTeam->FreePets();
    if (!RefPetList) return;
    RefPetList->Show(static_cast<int>(mPetList.size()), [this](engine::SceneObject& row, int idx) {
        auto* cell = row.GetComponent<UIExpeditionPetItem>();
        if (!cell) return;
        std::shared_ptr<Data::Pet> pet = mPetList[static_cast<size_t>(idx)];
        cell->SetData(*pet, mTeam->HelpsWith(*pet));
        cell->SetClickCB([this, pet] {
            mTeam->Add(pet);
            Refresh();
            for (size_t i = 0; i < std::min(PetItems.size(), mTeam->mSelectPet.size()); ++i)
                if (PetItems[i] && mTeam->mSelectPet[i].RefPet == pet)
                    Arrival::FlyFromFinger(PetItems[i]->Owner());
        });
    });
}
void UIExpedition_SetPopup::RefreshCondition() {
    const Data::ExpeditionPool& offer = mTeam->Offer();
    for (size_t i = 0; i < Conditions.size(); ++i) {
        bool exists = i < offer.ConditionTypeArray.size();
        Show(Conditions[i], exists);
        if (!exists || !Conditions[i]) continue;
        Conditions[i]->SetCondition(offer.ConditionTypeArray[i], offer.ConditionCntArray[i]);
        Conditions[i]->SetOnImg(mTeam->mConditionCheckList[i]);
    }
    if (!BtnStart) return;
    if (mTeam->MeetsAll() && mTeam->IsFull())
        BtnStart->SetNormal();
    else
        BtnStart->SetDisable();
}
void UIExpedition_SetPopup::RefreshPetSet() {
    for (size_t i = 0; i < PetItems.size(); ++i) {
        bool exists = i < mTeam->mSelectPet.size();
        Show(PetItems[i], exists);
        if (!exists || !PetItems[i]) continue;
        PetItems[i]->CLICK_CB = [this](int place) {
            mTeam->Remove(static_cast<size_t>(place));
            Refresh();
        };
        if (const auto& pet = mTeam->mSelectPet[i].RefPet)
            PetItems[i]->SetItem(*pet, static_cast<int>(i));
        else
            PetItems[i]->SetEmpty();
    }
}

void UIExpedition_SetPopup::OnClickAutoSet() {
    if (!mTeam) return;
    if (!mTeam->Choose()) KZUtils::Tell("EXPEDITION_NO_CODITION_PET");
    Refresh();
}
void UIExpedition_SetPopup::OnClickStart() {
    if (!mTeam || !mItem->Send(*mTeam)) return;
    START_CB();
    Close();
}

// --- what they have brought

void UIExpedition_RewardPopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefItemNormal", RefItemNormal)("RefItemAdReward", RefItemAdReward);
    f.Operation("OnClickOk", &UIExpedition_RewardPopup::OnClickOk)
        .Operation("OnClickShowAd", &UIExpedition_RewardPopup::OnClickShowAd);
}
void UIExpedition_RewardPopup::SetPopup(const Data::Reward& reward) {
    mReward = reward;
    if (RefItemNormal) RefItemNormal->SetItem(reward);
    if (RefItemAdReward) RefItemAdReward->SetItem(Data::Expedition::AdvertBonus(reward));
}
void UIExpedition_RewardPopup::OnClickOk() {
    Data::Reward earned = mReward;  // this popup ends
    Close();
    UIManager::OpenUIAcquision({earned});
}
void UIExpedition_RewardPopup::OnClickShowAd() {
    Data::Reward earned = mReward;
    Close();
    KazvenAdmob::ShowADSReward([earned](bool isWatched) {
        std::vector<Data::Reward> rewards{earned};
        if (isWatched) {
            Data::Expedition::GrantAdvertBonus(earned);
            rewards.push_back(Data::Expedition::AdvertBonus(earned));
        }
        UIManager::OpenUIAcquision(rewards);
    });
}

}  // namespace Kazven::UI
