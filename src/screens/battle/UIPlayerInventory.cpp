#include "screens/battle/UIPlayerInventory.h"

#include "engine/objects/Scenes.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIPlayerInventoryItem);
ENGINE_COMPONENT(UIPlayerInventory);

using namespace Data;

void UIPlayerInventoryItem::Initialize(const ItemInfo& info) {
    SetItem(&info, 0);
    Initialize();
    RefreshItem(mItem ? mItem->Cnt : 0);
}
void UIPlayerInventoryItem::Initialize() {
    if (!mItemInfo || mItem) return;
    mItem = ItemsData::Instance()->RegisterItemCB(mItemInfo->id, *this,
                                                  [this](Item& item) { RefreshItem(item.Cnt); });
    if (mItem) RefreshItem(mItem->Cnt);
}
void UIPlayerInventoryItem::RefreshItem(double count) {
    SetCountText("x" + KZUtils::ConvertDoubleToDisplay(count));
    SetActive(count > 0);
}

void UIPlayerInventory::Describe(engine::Fields& f) { f("itemTemplate", itemTemplate); }

bool UIPlayerInventory::IsShown(const ItemInfo& info) {
    switch (info.id) {
        case ItemsData::ITEM_ID_GOLD:
        case ItemsData::ITEM_ID_DIAMOND:
        case ItemsData::ITEM_ID_CASH:
        case ItemsData::ITEM_ID_SUMMON_MILEAGE: return false;
        default: break;
    }
    switch (info.itemType) {
        case EItemType::Currency:
        case EItemType::Common:
        case EItemType::Material:
        case EItemType::Ticket: return true;
        default: return false;
    }
}

void UIPlayerInventory::Initialize() {
    m_ItemListDic.Clear();
    for (const auto& [id, info] : ItemsData::Instance()->ItemInfoDic)
        if (IsShown(*info)) AddCell(*info);
    ItemsData::Instance()->CreateInventoryItem = [self =
                                                      engine::Ref(this)](const std::shared_ptr<Item>& item) {
        if (self) self->CreateItem(item);
    };
}
void UIPlayerInventory::AddCell(const ItemInfo& info) {
    if (!itemTemplate) return;
    auto* cell =
        engine::Instantiate(*itemTemplate, itemTemplate->Parent()).GetComponent<UIPlayerInventoryItem>();
    if (!cell) return;
    cell->Initialize(info);
    m_ItemListDic.Set(info.id, cell);
}
void UIPlayerInventory::CreateItem(const std::shared_ptr<Item>& item) {
    const ItemInfo* info = item ? ItemsData::Instance()->FindItemInfo(item->Id) : nullptr;
    if (!info || !IsShown(*info)) return;
    if (const auto* cell = m_ItemListDic.Find(item->Id))
        (*cell)->Initialize();
    else
        AddCell(*info);
}

}  // namespace Kazven::UI
