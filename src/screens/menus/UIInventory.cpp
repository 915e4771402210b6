#include "screens/menus/UIInventory.h"

#include <algorithm>

#include "engine/ui/RecyclingList.h"
#include "foundation/KZComparer.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIInventoryItem);
ENGINE_COMPONENT(UIInventory);

using namespace Data;

namespace {

bool CanBeOpened(EItemType type) {
    return type == EItemType::Bundle || type == EItemType::RankBox || type == EItemType::TimeGold;
}
bool IsThing(EItemType type) {
    switch (type) {
        case EItemType::Common:
        case EItemType::Ticket:
        case EItemType::DropItem:
        case EItemType::ExpPotion:
        case EItemType::Material: return true;
        default: return false;
    }
}

// What lies in a tab: boxes, things, copies of pets.
std::vector<std::shared_ptr<Item>> ItemsOf(int tab) {
    std::vector<std::shared_ptr<Item>> list;
    if (tab == 2) {
        for (const auto& [id, pet] : PetsData::Instance()->PetObjectDic)
            if (pet->Stack() > 0) list.push_back(pet);
        return list;
    }
    for (const auto& [id, item] : ItemsData::Instance()->OwnedItemDic) {
        const ItemInfo* info = ItemsData::Instance()->FindItemInfo(id);
        if (info && item->Cnt > 0 && (tab == 0 ? CanBeOpened(info->itemType) : IsThing(info->itemType)))
            list.push_back(item);
    }
    return list;
}

}  // namespace

void UIInventoryItem::Describe(engine::Fields& f) {
    UIItemCommon::Describe(f);
    f("ObjRedDot", ObjRedDot);
}
void UIInventoryItem::SetItem(const ItemInfo* info, double count) {
    UIItemCommon::SetItem(info, count);
    if (info) Show(ObjRedDot, CanBeOpened(info->itemType));
    Show(ImgRank, false);
}
void UIInventoryItem::OnClickItem() {
    if (mItemInfo) UIManager::ShowPopupItemInfo(*mItemInfo, REFRESH_CB);
}

void UIInventory::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefTab", RefTab)("RefInvenList", RefInvenList)("TMPListEMpty", TMPListEMpty);
}
void UIInventory::OnStart() {
    if (!RefTab) return;
    for (int tab = 0; tab < std::ssize(RefTab->tabList); ++tab)
        RefTab->AddListener(tab, [this, tab] { ShowTab(tab); });
    RefTab->Initialize(0);
}
void UIInventory::ShowTab(int tab) {
    mItemList = ItemsOf(tab);
    std::ranges::stable_sort(mItemList, [](const auto& a, const auto& b) {
        return KZComparer::CompareItem(a.get(), b.get()) < 0;
    });
    Show(TMPListEMpty, mItemList.empty());
    if (!RefInvenList) return;
    RefInvenList->Show(static_cast<int>(mItemList.size()), [this, tab](engine::SceneObject& row, int idx) {
        auto* cell = row.GetComponent<UIInventoryItem>();
        if (!cell) return;
        const Item& item = *mItemList[static_cast<size_t>(idx)];
        cell->REFRESH_CB = [self = engine::Ref(this), tab] {
            if (self) self->ShowTab(tab);
        };
        cell->SetItem(item.Id, item.Cnt);
    });
    RefInvenList->MoveTo(0);
}

}  // namespace Kazven::UI
