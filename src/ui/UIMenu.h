#pragma once

#include <set>
#include <vector>

#include "ui/KazvenUI.h"

namespace Kazven::UI {

class CurrencyCost;

// The upper edge of all submenus: gold, diamonds, and what else the open screen is about.
class UIMenu final : public KazvenUI {
public:
    engine::Ref<CurrencyCost> UI_Gold, UI_Diamond;
    std::vector<engine::Ref<CurrencyCost>> UI_Currencys;
    engine::Ref<engine::SceneObject> ObjUI_Topbar;
    std::vector<int> UI_CurrencyIds;  // of each further slot; 0: free

    void Initialize();  // when play begins
    void SetUITopbar(bool active);
    // A further currency; ids beyond the last slot are not shown.
    void AddCustomCurrency(int idx, int itemId);
    void ClearCustomCurrency();
    // Counts that are held don't change: what has been won may still be a secret.
    static void HoldCounts(bool hold);

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void Refresh() const;

    std::set<int> mCurrencyList;  // items that are followed already
    bool areCountsHeld_ = false;
};

}  // namespace Kazven::UI
