/*
 * Shows what the player has of gold, diamonds and further items in a bar above the screens.
 * Callbacks from ItemsData lead to Refresh, which writes the counts anew unless they are held.
 * UI_CurrencyIds runs parallel to UI_Currencys and says which item each slot shows. OnStart sizes
 * it and hands this menu to UIManager, where the static HoldCounts finds it.
 */
#include "ui/UIMenu.h"

#include "items/inventory/ItemsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/CurrencyCost.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIMenu);

using Data::ItemsData;

namespace {

void ShowCount(const engine::Ref<CurrencyCost>& counter, int id) {
    if (counter && counter->Owner().IsActive())
        counter->SetItemCount(id, ItemsData::Instance()->GetItemCount(id));
}

}  // namespace

void UIMenu::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("UI_Gold", UI_Gold)("UI_Diamond", UI_Diamond)("UI_Currencys", UI_Currencys)("ObjUI_Topbar",
                                                                                  ObjUI_Topbar);
}
void UIMenu::OnStart() {
    UI_CurrencyIds.assign(UI_Currencys.size(), 0);
    SetUITopbar(false);
    UIManager::Instance()->RefUIMenu = *this;
}
void UIMenu::Initialize() {
    for (int id : {ItemsData::ITEM_ID_GOLD, ItemsData::ITEM_ID_DIAMOND}) {
        ItemsData::Instance()->RegisterItemCB(id, *this, [this](Data::Item&) { Refresh(); });
        // Noted here too, so that AddCustomCurrency adds no second callback when a slot is to show
        // gold or diamonds.
        mCurrencyList.insert(id);
    }
}

void UIMenu::SetUITopbar(bool active) {
    Show(ObjUI_Topbar, active);
    if (!active) ClearCustomCurrency();
    Refresh();
}
void UIMenu::Refresh() const {
    if (areCountsHeld_) return;
    ShowCount(UI_Gold, ItemsData::ITEM_ID_GOLD);
    ShowCount(UI_Diamond, ItemsData::ITEM_ID_DIAMOND);
    for (size_t i = 0; i < UI_CurrencyIds.size(); ++i)
        if (UI_CurrencyIds[i] != 0) ShowCount(UI_Currencys[i], UI_CurrencyIds[i]);
}

void UIMenu::AddCustomCurrency(int idx, int itemId) {
    if (idx < 0 || idx >= std::ssize(UI_CurrencyIds)) return;
    UI_CurrencyIds[static_cast<size_t>(idx)] = itemId;
    const auto& counter = UI_Currencys[static_cast<size_t>(idx)];
    Show(counter, true);
    if (counter) counter->SetItemCount(itemId, ItemsData::Instance()->GetItemCount(itemId));
    // ClearCustomCurrency empties the slots but keeps the callbacks, so an item that is shown
    // again needs no new one. An id whose registration returned false is not noted and is tried
    // again next time.
    if (mCurrencyList.contains(itemId)) return;
    if (ItemsData::Instance()->RegisterItemCB(itemId, *this, [this](Data::Item&) { Refresh(); }))
        mCurrencyList.insert(itemId);
}
void UIMenu::ClearCustomCurrency() {
    for (const auto& counter : UI_Currencys) Show(counter, false);
    UI_CurrencyIds.assign(UI_Currencys.size(), 0);
}
void UIMenu::HoldCounts(bool hold) {
    const auto& menu = UIManager::Instance()->RefUIMenu;
    if (!menu) return;
    menu->areCountsHeld_ = hold;
    // When a hold ends, this catches up on what has changed meanwhile; when one begins, Refresh
    // returns at once.
    menu->Refresh();
}

}  // namespace Kazven::UI
