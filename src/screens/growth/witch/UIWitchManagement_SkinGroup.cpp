#include "screens/growth/witch/UIWitchManagement_SkinGroup.h"

#include <algorithm>
#include <tuple>

#include "battle/core/GameManager.h"
#include "data/framework/ResHelper.h"
#include "data/goals/kzQuestUtil.h"
#include "engine/data/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "items/shop/ShopProducts.h"
#include "screens/growth/GlobalBuffRows.h"
#include "screens/growth/witch/WitchPuppet.h"
#include "screens/menus/shop/PopupShop.h"
#include "stats/GlobalBuffManager.h"
#include "stats/skills/SkillsData.h"
#include "stats/witch/WitchCare.h"
#include "stats/witch/WitchsData.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWitchManagement_SkinGroup_InfoItem);
ENGINE_COMPONENT(UIWitchManagement_SkinGroup);

using namespace Data;

// --- a cell

void UIWitchManagement_SkinGroup_InfoItem::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("ObjSelect", ObjSelect)("ObjEquip", ObjEquip)("ObjLock",
                                                                                              ObjLock);
    f("BtnSelf", BtnSelf).Operation("OnClickItem", &UIWitchManagement_SkinGroup_InfoItem::OnClickItem);
}
void UIWitchManagement_SkinGroup_InfoItem::SetData(const WitchSkin& data, bool isSelect) {
    bool isUnlocked = data.CheckBuyCondition();
    Picture(ImgFrame, UIManager::GetItemFrameRank(data.itemRank));
    Picture(ImgIcon, UIManager::GetItemSprite(data));
    ShowOwned({ImgFrame, ImgIcon}, isUnlocked);
    Show(ObjSelect, isSelect);
    if (BtnSelf) BtnSelf->Interactable = !isSelect;
    Show(ObjLock, !isUnlocked);
    Show(ObjEquip,
         WitchsData::Instance()->CurrentWitch()->CostumeID[static_cast<size_t>(data.SkinType)] == data.id);
}
void UIWitchManagement_SkinGroup_InfoItem::OnClickItem() { CB_OnClick(); }

// --- all of a kind

void UIWitchManagement_SkinGroup::Describe(engine::Fields& f) {
    f("BtnTab", BtnTab)("Particle", Particle)("SkeletonWitch", SkeletonWitch)("ImgIllust", ImgIllust);
    f("RefGridView", RefGridView)("TextEffect", TextEffect)("TextCondition", TextCondition)("BtnEquip",
                                                                                            BtnEquip);
    f("BtnBuy", BtnBuy)("ObjLock", ObjLock);
    f.Operation("OnClickEquip", &UIWitchManagement_SkinGroup::OnClickEquip);
    f.Operation("OnClickBuy", &UIWitchManagement_SkinGroup::OnClickBuy);
}
void UIWitchManagement_SkinGroup::Initialize(UIWitchManagement2& parent, std::shared_ptr<Witch> witchData) {
    UIWitchManagement_GroupBase::Initialize(parent, std::move(witchData));
    if (!BtnTab) return;
    BtnTab->OnToggle.Add(*this, [this](const std::string& value) { OnClickTab(value); });
    BtnTab->InitialSelect(engine::EnumName(EWitchSkinType::Costume));
}
void UIWitchManagement_SkinGroup::OnShow() {
    if (BtnTab) BtnTab->InitialSelect(engine::EnumName(EWitchSkinType::Costume));
    Refresh(EWitchSkinType::Costume);
    Show(Particle, true);
}
void UIWitchManagement_SkinGroup::OnClickTab(const std::string& value) {
    Refresh(EnumHelper::ConvertStringToEnum<EWitchSkinType>(value));
}
void UIWitchManagement_SkinGroup::Refresh(EWitchSkinType type) {
    _skinList = WitchsData::Instance()->GetWitchSkinInfoList(type);
    SortSkinList();
    _select = _skinList.empty() ? nullptr : _skinList.front();
    RefreshView();
    RefreshGridAll();
    if (RefGridView) RefGridView->MoveTo(0);
    RefreshEffect();
    RefreshButtonAndCondition();
}
bool UIWitchManagement_SkinGroup::IsWorn(const WitchSkin& skin) const {
    return mWitchData && mWitchData->CostumeID[static_cast<size_t>(skin.SkinType)] == skin.id;
}
void UIWitchManagement_SkinGroup::SortSkinList() {
    std::ranges::sort(_skinList, {}, [this](const WitchSkin* skin) {
        return std::tuple(!skin->CheckBuyCondition(), !IsWorn(*skin), skin->id);
    });
}

void UIWitchManagement_SkinGroup::RefreshView() {
    if (!_select) return;
    bool isRobe = _select->SkinType == EWitchSkinType::Costume;
    Show(SkeletonWitch, isRobe);
    Show(ImgIllust, false);
    illustrating_.Stop();  // what is no longer asked for is dropped
    if (!isRobe)
        illustrating_ = StartRoutine(SetWitchIllust(_select->Illust_Name));
    else if (SkeletonWitch)
        WitchPuppet::ShowRobe(*SkeletonWitch, _select->SkinName);
}
engine::Task<> UIWitchManagement_SkinGroup::SetWitchIllust(std::string address) {
    engine::Sprite illustration = co_await AssetCatalogManager::GetSpriteAsync(address);
    Picture(ImgIllust, illustration);
    Show(ImgIllust, static_cast<bool>(illustration));
}
void UIWitchManagement_SkinGroup::RefreshGridAll() {
    if (!RefGridView) return;
    RefGridView->Show(static_cast<int>(_skinList.size()), [this](engine::SceneObject& row, int idx) {
        auto* cell = row.GetComponent<UIWitchManagement_SkinGroup_InfoItem>();
        if (!cell) return;
        const WitchSkin& skin = *_skinList[static_cast<size_t>(idx)];
        cell->SetData(skin, &skin == _select);
        cell->CB_OnClick = [this, &skin] {
            _select = &skin;
            RefreshView();
            RefGridView->Refresh();
            RefreshEffect();
            RefreshButtonAndCondition();
        };
    });
}
void UIWitchManagement_SkinGroup::RefreshEffect() {
    if (!_select) return;
    const GlobalBuffInfo* buff = SkillsData::Instance()->FindGlobalBuffInfo(_select->BuffId);
    Write(TextEffect,
          buff ? GlobalBuffName(buff->ApplyType, buff->StatType) + " " +
                     KZUtils::ConvertStatToDisplay(buff->StatType, buff->GetBuffValue(_select->BuffLv))
               : KZLocalization::GetConstString("None_GlobalBuff"));
}
void UIWitchManagement_SkinGroup::RefreshButtonAndCondition() {
    if (!_select) return;
    bool isUnlocked = _select->CheckBuyCondition(), isWorn = IsWorn(*_select);
    Show(BtnEquip, isUnlocked);
    if (BtnEquip) {
        isWorn ? BtnEquip->SetSecondary() : BtnEquip->SetNormal();
        BtnEquip->SetText(KZLocalization::GetConstString(isWorn ? "UNEQUIP_APPLY" : "EQUIP_SKIN"));
    }
    EWitchSkinBuyType way = _select->SkinBuyType;
    Show(BtnBuy, !isUnlocked && (way == EWitchSkinBuyType::Shop_Item_Buy || way == EWitchSkinBuyType::Dia));
    if (BtnBuy && way == EWitchSkinBuyType::Shop_Item_Buy)
        BtnBuy->SetPurchase(KZLocalization::GetConstString("PURCHASE_TEXT"));
    if (BtnBuy && way == EWitchSkinBuyType::Dia)
        BtnBuy->SetCost(ItemsData::ITEM_ID_DIAMOND, _select->DiaCost, true);
    bool isQuest = !isUnlocked && way == EWitchSkinBuyType::Quest;
    Show(ObjLock, isQuest);
    if (isQuest)
        Write(TextCondition, kzQuestUtil::GetQuestDesc(_select->questType, _select->loc_quest_desc_key,
                                                       _select->questKeyId, _select->questValue));
}
void UIWitchManagement_SkinGroup::RefreshAll() {
    SortSkinList();
    RefreshGridAll();
    RefreshButtonAndCondition();
}

void UIWitchManagement_SkinGroup::OnClickEquip() {
    if (!_select || !_select->CheckBuyCondition()) return;
    mWitchData->ChangeSkinID(_select->SkinType, IsWorn(*_select) ? 0 : _select->id);
    RefreshAll();
    mRefParent->RefreshWitchSkeleton();
    mRefParent->PlayVfxLevelup();
    AudioController::Play("Sfx/equip");
}
void UIWitchManagement_SkinGroup::OnClickBuy() {
    if (!_select) return;
    if (_select->SkinBuyType == EWitchSkinBuyType::Shop_Item_Buy) OnClickBuyProduct();
    if (_select->SkinBuyType == EWitchSkinBuyType::Dia) OnClickBuyDia();
}
void UIWitchManagement_SkinGroup::OnClickBuyDia() {
    if (!ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_DIAMOND, _select->DiaCost))
        return KZUtils::Tell("NOT_ENOUGH_DIAMOND");
    UIManager::ShowPopupMessageBuy(
        KZLocalization::GetConstString("WITCH_SKIN_BUY_DIA_TITLE"),
        KZLocalization::GetConstString("WITCH_SKIN_BUY_DIA_MESSAGE"),
        KZLocalization::GetConstString("WITCH_SKIN_BUY_DIA_SUBTITLE"), ItemsData::ITEM_ID_DIAMOND,
        _select->DiaCost,
        [self = engine::Ref(this), id = _select->id] {
            if (!WitchCare::BuySkin(id)) return;
            KZUtils::Tell("WITCH_SKIN_BUY_COMPLETE");
            if (!self) return;
            self->RefreshAll();
            self->mRefParent->RefreshStat();
        },
        [] {});
}
void UIWitchManagement_SkinGroup::OnClickBuyProduct() {
    ItemsData& items = *ItemsData::Instance();
    const ItemShopProductInfo* product = items.GetItemShopProduct(_select->ShopProductId);
    if (!product) return;
    if (product->purchaseLimit > 0 &&
        items.CountPurchaseCnt(product->termType, product->id) >= product->purchaseLimit)
        return KZUtils::Tell("CAN_NOT_PURCHASE");
    if (product->priceId != ItemsData::ITEM_ID_CASH &&
        !items.UseableItem(product->priceId, product->priceCost))
        return UIManager::ShowToastNotEnoughItem(product->priceId);
    // Goods from the store wait in the post box, and a refusal answers, too.
    auto answered = [self = engine::Ref(this), id = _select->id] {
        GameManager::ForceSave();
        GlobalBuffManager::Instance()->ComputeWitchSkinBuffRuntime();
        if (WitchsData::Instance()->CheckConditionSkin(id)) KZUtils::Tell("WITCH_SKIN_BUY_COMPLETE");
        if (!self) return;
        self->RefreshAll();
        self->mRefParent->RefreshStat();
    };
    if (product->popupType == EShopPopupTyep::Promotion) UI::OpenShopPromotionPopup(*product, answered);
    if (product->popupType == EShopPopupTyep::Normal) UI::OpenShopNormalPopup(*product, answered);
}

}  // namespace Kazven::UI
