#include "ui/widgets/ItemCells.h"

#include "data/framework/UIHelper.h"
#include "engine/data/Format.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "foundation/KZUtils.h"
#include "items/equipment/Equipment.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/pets/PetInfo.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/ToolTipItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIItemMonsterInfo);
ENGINE_COMPONENT(UIRewardListItem);
ENGINE_COMPONENT(UI_Icon_Name);
ENGINE_COMPONENT(UICommonItem);
ENGINE_COMPONENT(UIRankBoxItem);
ENGINE_COMPONENT(Slot);

using namespace Data;

// --- monsters

void UIItemMonsterInfo::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("ObjBoss", ObjBoss);
    f.Operation("OnClickItem", &UIItemMonsterInfo::OnClickItem);
}
void UIItemMonsterInfo::SetItem(const MonsterInfo& info) {
    mMonsterInfo = &info;
    Picture(ImgFrame, UIManager::GetCharFrameRank(ERank::R));
    std::string icon = info.useSkin ? info.skeleton + "_" + engine::EnumName(info.attr) : info.skeleton;
    Picture(ImgIcon, UIManager::GetPetIconSprite(icon));
    Show(ObjBoss, info.isBoss);
}
void UIItemMonsterInfo::OnClickItem() {
    if (mMonsterInfo) ToolTipItem::Show(mMonsterInfo->Name(), "", "", Owner());
}

// --- lines of rewards

void UIRewardListItem::Describe(engine::Fields& f) { f("TextName", TextName)("TextCount", TextCount); }
void UIRewardListItem::SetReward(int itemId, double itemCnt) {
    const ItemInfo* info = ItemsData::Instance()->FindItemInfo(itemId);
    Owner().SetActive(info != nullptr);
    if (!info) return;
    Write(TextName, info->Name());
    Write(TextCount, "x" + KZUtils::ConvertDoubleToDisplay(itemCnt, 2, 0));
}

// --- items with a line below

void UI_Icon_Name::Describe(engine::Fields& f) {
    f("ImgIcon", ImgIcon)("TextItem", TextItem).Operation("ShowToolTip", &UI_Icon_Name::ShowToolTip);
}
void UI_Icon_Name::SetItemInfo(int itemId, double count) {
    SetItemInfo(ItemsData::Instance()->FindItemInfo(itemId), count);
}
void UI_Icon_Name::SetItemInfo(const std::shared_ptr<const Item>& item) {
    CommonItem = item;
    if (item) SetItemInfo(item->Id, item->Cnt);
}
void UI_Icon_Name::SetItemInfo(const ItemInfo* data, double count) {
    SetItemName("");
    if (!data) return;
    CommonItemInfo = data;
    if (CommonItem && CommonItem->Id != data->id) CommonItem = nullptr;
    Picture(ImgIcon, UIManager::GetItemSprite(*data));
    SetItemName(engine::Format("x{0:#,#0}", count));
    SetItemNameColor({0, 0, 0});
    if (auto* pet = dynamic_cast<const PetInfo*>(data)) SetItemNameColor(UIHelper::GetRankColor(pet->rank));
    OnSetItemInfo();
}
void UI_Icon_Name::SetItemName(const std::string& strName) { Write(TextItem, strName); }
void UI_Icon_Name::SetItemNameColor(engine::Color color) {
    if (TextItem) TextItem->Color = color;
}
void UI_Icon_Name::ShowToolTip() {
    if (!CommonItemInfo || CommonItemInfo->id == 0) return;
    if (CommonItemInfo->itemType == EItemType::Pet)
        ToolTipItem::Show(CommonItemInfo->Name(), "", "", Owner());
    else
        ToolTipItem::ShowItem(*CommonItemInfo, Owner());
}

void UICommonItem::Describe(engine::Fields& f) {
    UI_Icon_Name::Describe(f);
    f("ImgSelect", ImgSelect)("ImgRank", ImgRank)("ImgBottom", ImgBottom)("ObjGrade", ObjGrade);
    f("TextMin", TextMin)("TextMax", TextMax)("TextGrade", TextGrade);
}
void UICommonItem::OnEnable() { Show(ObjGrade, false); }
void UICommonItem::OnSetItemInfo() {
    Write(TextMin, "");
    Write(TextMax, "");
    Picture(ImgRank, UIManager::GetCharFrameRank(ERank::R));
    EItemType type = CommonItemInfo->itemType;
    SetBottomActive(type == EItemType::Pet || type == EItemType::RankBox || type == EItemType::Equipment);
    if (auto* pet = dynamic_cast<const PetInfo*>(CommonItemInfo))
        Picture(ImgRank, UIManager::GetCharFrameRank(pet->rank));

    const auto* row = EquipmentsData::Instance()->EquipmentInfoDic.Find(CommonItemInfo->id);
    if (type != EItemType::Equipment || !row) return;
    if (!std::dynamic_pointer_cast<const Equipment>(CommonItem))
        CommonItem = std::make_shared<Equipment>(*row);
    auto equipment = std::static_pointer_cast<const Equipment>(CommonItem);
    Picture(ImgRank, UIManager::GetItemFrameRank(equipment->Rank()));
    Show(ObjGrade, true);
    Write(TextGrade, std::to_string(equipment->Info->grade + 1));
    SetItemName(equipment->LvStr());
    SetItemNameColor(equipment->ColorRank());
}
void UICommonItem::SetMinMaxCount(int mincount, int maxcount) {
    SetItemName("");
    Write(TextMin, engine::Format("{0:#,##0}", mincount));
    Write(TextMax, engine::Format("{0:#,##0}", maxcount));
}
void UICommonItem::SetBottomActive(bool bActive) {
    if (ImgBottom) ImgBottom->SetEnabled(bActive);
}
void UICommonItem::SetSelectItem(bool b) {
    if (ImgSelect) ImgSelect->SetEnabled(b);
}
void UICommonItem::ShopPackageToolSet() {
    Write(TextMin, "");
    Write(TextMax, "");
    SetItemName("");
    Picture(ImgIcon, UIManager::GetItemSprite("BasicPortrait"));
    SetBottomActive(false);
}

void UIRankBoxItem::Describe(engine::Fields& f) {
    UICommonItem::Describe(f);
    f("ObjAttr", ObjAttr)("ImgAttr", ImgAttr)("ImgRankIcon", ImgRankIcon);
}
void UIRankBoxItem::OnSetItemInfo() {
    UICommonItem::OnSetItemInfo();
    auto* box = dynamic_cast<const ItemRankBoxInfo*>(CommonItemInfo);
    bool hasAttr = box && box->attr != EAttr::None;
    Show(ObjAttr, hasAttr);
    if (hasAttr) Picture(ImgAttr, UIManager::GetAttrIcon(box->attr));
    if (ImgRankIcon) ImgRankIcon->SetEnabled(box != nullptr);
    if (TextItem) TextItem->SetEnabled(!box);
}
void UIRankBoxItem::SetActiveRankFrame(bool bActive) { Show(ImgRankIcon, bActive); }

// --- slots

void Slot::Describe(engine::Fields& f) { f("BtnSlot", BtnSlot); }
void Slot::PutItem(engine::SceneObject& itemUI) {
    engine::Destroy(ItemOnSlot);
    ItemOnSlot = itemUI;
    itemUI.SetParent(&Owner());
    itemUI.GetTransform().SetLocalPosition({0, 0, 0});
}
void Slot::PullItem() {
    engine::Destroy(ItemOnSlot);
    ItemOnSlot = nullptr;
    UidOnSlot.clear();
}

}  // namespace Kazven::UI
