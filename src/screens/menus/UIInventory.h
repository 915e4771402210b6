#pragma once

#include <memory>
#include <vector>

#include "engine/routines/Callback.h"
#include "ui/KazvenUI.h"
#include "ui/widgets/UIItemCommon.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
class Item;
}

namespace Kazven::UI {

class UITab_2;

// Something that the player owns. A dot marks what can be opened.
class UIInventoryItem final : public UIItemCommon {
public:
    engine::Ref<engine::SceneObject> ObjRedDot;
    engine::Callback<void()> REFRESH_CB;

    using UIItemCommon::SetItem;
    void SetItem(const Data::ItemInfo* info, double count) override;
    void OnClickItem() override;
    void Describe(engine::Fields& f) override;
};

// The bag: boxes, things, and copies of pets.
class UIInventory final : public KazvenUI {
public:
    engine::Ref<UITab_2> RefTab;
    engine::Ref<engine::RecyclingList> RefInvenList;
    engine::Ref<engine::Text> TMPListEMpty;

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    using Items = std::vector<std::shared_ptr<Data::Item>>;
    void ShowTab(int tab);

    Items mItemList;
};

}  // namespace Kazven::UI
