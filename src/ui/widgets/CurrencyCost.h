#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/ECurrency.h"

namespace Kazven::UI {

// An icon with an amount: what something costs, or how much the player has.
class CurrencyCost final : public engine::Component {
public:
    engine::Ref<engine::Image> imgIcon;
    engine::Ref<engine::Text> textCost;
    engine::Color ColorEnableText, ColorDisableText;  // there is enough, there is not

    void SetItemCount(int itemId, const std::string& text);
    void SetItemCount(int itemId, double count);
    void SetCurrencyCost(ECurrency currency, double cost) { SetItemCount(static_cast<int>(currency), cost); }
    void SetCountText(const std::string& text, bool isCurrencyEnable);
    void SetColor(bool bEnough);
    // Copies of a pet: held, and wanted.
    void SetDragonCount(int dragondId, int count);

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
