#include "screens/battle/UITopBar.h"

#include "battle/core/GameManager.h"
#include "engine/templates/Fields.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/menus/shop/UIShop.h"
#include "screens/menus/social/kzUIUserProfile.h"
#include "ui/widgets/CurrencyCost.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UITopBar);

using Data::ItemsData;

void UITopBar::Describe(engine::Fields& f) {
    f("RefProfile", RefProfile)("Gold", Gold)("Diamond", Diamond)
        .Operation("GotoDiaShop", &UITopBar::GotoDiaShop);
}

void UITopBar::Initialize() {
    for (int id : {ItemsData::ITEM_ID_GOLD, ItemsData::ITEM_ID_DIAMOND})
        ItemsData::Instance()->RegisterItemCB(id, *this, [this](Data::Item&) { Refresh(); });
    if (RefProfile) RefProfile->SetAllInfo();
    Refresh();
}
void UITopBar::Refresh() {
    const ItemsData& items = *ItemsData::Instance();
    if (Gold) Gold->SetItemCount(ItemsData::ITEM_ID_GOLD, items.GetItemCount(ItemsData::ITEM_ID_GOLD));
    if (Diamond)
        Diamond->SetItemCount(ItemsData::ITEM_ID_DIAMOND, items.GetItemCount(ItemsData::ITEM_ID_DIAMOND));
    if (RefProfile) RefProfile->SetPowerInfo();
}
void UITopBar::RefreshProfile() {
    UIGame* screen = UIGame::Present();
    if (!screen || !screen->RefUITopbar) return;
    if (kzUIUserProfile* profile = screen->RefUITopbar->RefProfile.get()) profile->SetAllInfo();
}
void UITopBar::GotoDiaShop() {
    if (GameManager::Instance()->isContentsBlock()) return KZUtils::Tell("BLOCK_SHORTCUT_MESSAGE");
    if (!ShortcutManager::CheckCondition(EContents::Shop, true)) return;
    if (auto* shop = dynamic_cast<UIShop*>(ShortcutManager::GotoShop()))
        shop->Force_Select = EProductType::Diamond;
}

}  // namespace Kazven::UI
