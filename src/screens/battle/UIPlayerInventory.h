#pragma once

#include <memory>

#include "engine/data/OrderedMap.h"
#include "items/inventory/ItemInfo.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::Data {
class Item;
}

namespace Kazven::UI {

// An everyday item with how much of it the player has, at any moment.
class UIPlayerInventoryItem final : public UIItemCommon {
public:
    void Initialize(const Data::ItemInfo& info);
    void Initialize();  // the first one has been gained
    int Id() const { return mItemInfo ? mItemInfo->id : 0; }

private:
    void RefreshItem(double count);

    std::shared_ptr<Data::Item> mItem;  // nothing while none is owned
};

// What the player carries for every day, over the battle.
class UIPlayerInventory final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> itemTemplate;

    void Initialize();
    void CreateItem(const std::shared_ptr<Data::Item>& item);
    void Describe(engine::Fields& f) override;

private:
    static bool IsShown(const Data::ItemInfo& info);
    void AddCell(const Data::ItemInfo& info);

    engine::OrderedMap<int, engine::Ref<UIPlayerInventoryItem>> m_ItemListDic;
};

}  // namespace Kazven::UI

namespace Kazven::KZComparer {
// By the id of the item; a cell that is destroyed counts as absent.
int CompareInventoryItem(const UI::UIPlayerInventoryItem* item1, const UI::UIPlayerInventoryItem* item2);
}  // namespace Kazven::KZComparer
