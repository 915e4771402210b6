#include "ui/ItemPopups.h"

#include <algorithm>

#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PopupItemInfo);
ENGINE_COMPONENT(PopupUseItemBox);
ENGINE_COMPONENT(PopupShop_NormalReward);

using namespace Data;

namespace {

// Of a pet the copies, as the bag shows them.
double HeldCount(const ItemInfo& info) {
    auto pet = PetsData::Instance()->FindDragonDataById(info.id);
    return pet ? pet->Stack() : ItemsData::Instance()->GetItemCount(info.id);
}

}  // namespace

void PopupItemInfo::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("TextName", TextName)("TextDesc", TextDesc)("TextGet", TextGet)("RefItem", RefItem)("BtnChange",
                                                                                          BtnChange)
        .Operation("OnClickChange", &PopupItemInfo::OnClickChange);
}
void PopupItemInfo::SetPopup(const ItemInfo& info, std::function<void()> openBoxCB) {
    mItemInfo = &info;
    OPEN_BOX_CB = std::move(openBoxCB);
    if (TextName) TextName->SetText(info.Name());
    if (TextDesc) TextDesc->SetText(info.Desc());
    if (TextGet) TextGet->SetText(KZLocalization::Get(info.get_desc));
    if (RefItem) RefItem->SetItem(&info, HeldCount(info));
    bool isBox = info.itemType == EItemType::Bundle || info.itemType == EItemType::RankBox ||
                 info.itemType == EItemType::TimeGold;
    if (BtnChange) BtnChange->SetActive(isBox);
}

void PopupItemInfo::OnClickChange() {
    if (!mItemInfo) return;
    if (ItemsData::Instance()->IsChoiceBox(mItemInfo->id)) {
        Close();
        if (auto* popup = UIManager::Open<PetChoicePopup>("UIPetSelectPopup", EUIOpenType::POPUP)) {
            popup->OnClose = OPEN_BOX_CB;
            popup->Initialize(*ItemsData::Instance()->ItemRankBoxInfoDic.At(mItemInfo->id));
        }
    } else if (ItemsData::Instance()->GetItemCount(mItemInfo->id) > 1) {
        Close();
        UIManager::ShowPopupUseItemBox(*mItemInfo, OPEN_BOX_CB);
    } else {
        OpenOne();
    }
}
void PopupItemInfo::OpenOne() {
    std::vector<Reward> goods = ItemsData::Instance()->OpenBoxes(*mItemInfo, 1);
    if (goods.empty()) return;
    Close();
    OPEN_BOX_CB();
    UIManager::OpenUIAcquision(goods);
}

void PopupUseItemBox::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("TextName", TextName)("TextCount", TextCount)("RefItem", RefItem)("SliderCount", SliderCount)
        .Operation("OnClickUse", &PopupUseItemBox::OnClickUse)
        .Operation("OnClickMinus", &PopupUseItemBox::OnClickMinus)
        .Operation("OnClickMin", &PopupUseItemBox::OnClickMin)
        .Operation("OnClickPlus", &PopupUseItemBox::OnClickPlus)
        .Operation("OnClickMax", &PopupUseItemBox::OnClickMax);
}
void PopupUseItemBox::SetPopup(const ItemInfo& info) {
    mItemInfo = &info;
    MaxCount = CurrentCnt = ToCount(ItemsData::Instance()->GetItemCount(info.id));
    if (MaxCount <= 0) return Close();
    if (TextName) TextName->SetText(info.Name());
    if (RefItem) RefItem->SetItem(&info, MaxCount);
    if (SliderCount) {
        SliderCount->Min = 1;
        SliderCount->Max = MaxCount;
        SliderCount->Whole = true;
        SliderCount->OnChange.Add(*this, &PopupUseItemBox::OnSliderValueChange);
    }
    Choose(MaxCount);
}
void PopupUseItemBox::Choose(int count) {
    CurrentCnt = std::clamp(count, 1, std::max(MaxCount, 1));
    if (SliderCount) SliderCount->SetValueSilently(CurrentCnt);
    ShowCount();
}
void PopupUseItemBox::OnSliderValueChange(double value) {
    CurrentCnt = ToCount(value);
    ShowCount();
}
void PopupUseItemBox::ShowCount() {
    if (TextCount) TextCount->SetText(std::to_string(CurrentCnt));
}
void PopupUseItemBox::OnClickUse() {
    if (!mItemInfo) return;
    std::vector<Reward> goods = ItemsData::Instance()->OpenBoxes(*mItemInfo, CurrentCnt);
    if (goods.empty()) return;
    Close();
    UIManager::OpenUIAcquision(goods);
}

void PopupShop_NormalReward::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("TMPItemName", TMPItemName)("TMPBuyCount", TMPBuyCount)("RefItem", RefItem);
}
void PopupShop_NormalReward::ShowPopup(const std::vector<Data::Reward>& rewards, int boughtCount) {
    const auto* item = rewards.empty() ? nullptr : ItemsData::Instance()->FindItemInfo(rewards.front().id);
    if (!item) return;
    Write(TMPItemName, item->Name());
    Write(TMPBuyCount, std::to_string(boughtCount));
    if (RefItem) RefItem->SetItem(rewards.front());
}

}  // namespace Kazven::UI
