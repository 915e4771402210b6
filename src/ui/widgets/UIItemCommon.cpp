#include "ui/widgets/UIItemCommon.h"

#include "engine/data/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/objects/Scenes.h"
#include "foundation/KZUtils.h"
#include "items/equipment/Equipment.h"
#include "items/inventory/ItemsData.h"
#include "items/shop/ShopProducts.h"
#include "stats/pets/PetInfo.h"
#include "ui/UIManager.h"
#include "ui/widgets/ToolTipItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIItemCommon);
ENGINE_COMPONENT(UIItemCommon_Vfx);

using namespace Data;

namespace {

engine::Sprite FrameOf(const ItemInfo& info) {
    if (auto* pet = dynamic_cast<const PetInfo*>(&info)) return UIManager::GetCharFrameRank(pet->rank);
    return UIManager::GetItemFrameRank(info.itemRank);
}
engine::Sprite IconOf(const ItemInfo& info) {
    auto* product = dynamic_cast<const ItemShopProductInfo*>(&info);
    bool isOfItem = product && product->isItemIconName;
    return isOfItem ? UIManager::GetItemSprite(product->iconName) : UIManager::GetItemSprite(info);
}

}  // namespace

void UIItemCommon::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("ImgSelect", ImgSelect)("ImgRank", ImgRank)(
        "ImgStars", ImgStars)("TextName", TextName)("TextCount", TextCount)("Btn", Btn)
        .Operation("OnClickItem", &UIItemCommon::OnClickItem);
}

void UIItemCommon::SetItem(int itemID, double count) {
    SetItem(ItemsData::Instance()->FindItemInfo(itemID), count);
}

void UIItemCommon::SetItem(const ItemInfo* info, double count) {
    if (!info) return;
    mItemInfo = info;
    if (ImgFrame) ImgFrame->Picture = FrameOf(*info);
    if (ImgIcon) ImgIcon->Picture = IconOf(*info);
    if (TextName) TextName->SetText(info->Name());
    bool isPlain = info->id == ItemsData::ITEM_ID_DIAMOND;
    SetCountText("x" +
                 (isPlain ? engine::Format("{0}", count) : KZUtils::ConvertDoubleToDisplay(count, 2, 0)));
    SetSelectedItem(false);

    auto* equipment = dynamic_cast<const EquipmentInfo*>(info);
    constexpr int StarsOfARank = 4;
    int lastStar = equipment ? equipment->grade % StarsOfARank : -1;
    for (int star = 0; star < std::ssize(ImgStars); ++star)
        if (ImgStars[star]) ImgStars[star]->SetActive(star <= lastStar);
    bool hasRank = equipment || info->itemType == EItemType::Rune;
    if (!ImgRank) return;
    ImgRank->Owner().SetActive(hasRank);
    if (hasRank) ImgRank->Picture = UIManager::GetPetPotentialRankIcon(info->itemRank);
}

void UIItemCommon::SetCountText(const std::string& strCnt) {
    if (TextCount) TextCount->SetText(strCnt);
}
void UIItemCommon::SetSelectedItem(bool bActive) {
    if (ImgSelect) ImgSelect->Owner().SetActive(bActive);
}
void UIItemCommon::SetBtn(bool bActive) {
    if (Btn) Btn->SetEnabled(bActive);
}
void UIItemCommon::OnClickItem() {
    if (mItemInfo) ToolTipItem::ShowItem(*mItemInfo, Owner());
}

void UIItemCommon_Vfx::Describe(engine::Fields& f) {
    UIItemCommon::Describe(f);
    f("tfEffect", tfEffect)("Effects", Effects);
}
void UIItemCommon_Vfx::PlayVfx() {
    if (!mItemInfo) return;
    bool isLow = mItemInfo->itemRank == EItemRank::NONE || mItemInfo->itemRank < EItemRank::C;
    size_t at = isLow ? 0 : static_cast<size_t>(mItemInfo->itemRank) - static_cast<size_t>(EItemRank::C);
    if (made_[at]) {
        made_[at]->Owner().SetActive(false);
        made_[at]->Owner().SetActive(true);
    } else if (at < Effects.size() && Effects[at]) {
        made_[at] = engine::Instantiate(*Effects[at], tfEffect.get()).GetComponent<engine::ParticleSystem>();
    }
}

}  // namespace Kazven::UI
