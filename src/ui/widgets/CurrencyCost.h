#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/ECurrency.h"

namespace Kazven::UI {

// An icon with an amount: what something costs, or what the player has.
class CurrencyCost : public engine::Component {
public:
    engine::Ref<engine::Image> ImgIcon;
    engine::Ref<engine::Text> TextCost;
    engine::Color ColorEnableText, ColorDisableText;  // affordable, short

    void SetItemCount(int itemId, const std::string& text);
    void SetItemCount(int itemId, double count);
    void SetCurrencyCost(ECurrency currency, double cost) { SetItemCount(static_cast<int>(currency), cost); }
    void SetCountText(const std::string& text, bool isCurrencyEnable);
    void SetColor(bool bEnough);
    // Copies of a pet: owned of needed, red when they are too few.
    void SetDragonCount(int dragondId, int count);

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
