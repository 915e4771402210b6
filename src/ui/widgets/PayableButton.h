#pragma once

#include <string>

#include "ui/widgets/CurrencyCost.h"

namespace Kazven::UI {

// The button of everything that costs: it shows the price and whether there is enough, why it is locked, or
// that there is nothing more. What a tap does is the screen's matter, in every look.
class PayableButton final : public engine::Component {
public:
    engine::Ref<CurrencyCost> RefCurrencyCost;
    engine::Ref<engine::SceneObject> GroupNormal, GroupLock, GroupMax, GroupAd, GroupPurchase;
    engine::Ref<engine::Image> FrameBtn;
    engine::Sprite SpriteFrameNormal, SpriteFrameShortage;
    engine::Ref<engine::Text> textBuy, textLock, textMax, textAd, textPurchase;

    void SetNormal();
    void SetShortage();
    void SetLock(const std::string& reason);
    void SetMax(const std::string& info);
    void SetAdItem(const std::string& text);
    void SetPurchase(const std::string& text);

    // The price, and the look that fits what the player has. `convert`: large numbers as the game writes them.
    void SetCost(int itemId, double cost, bool convert);
    void SetCost(ECurrency currency, double cost, bool convert) {
        SetCost(static_cast<int>(currency), cost, convert);
    }
    void SetCostColor(int itemId, double cost) { SetCost(itemId, cost, true); }
    void SetCostText(const std::string& text, bool enableCurrency);
    void SetHaveCntAndCost(int itemId, const std::string& text, bool enableCurrency);
    void SetCurrencyColor(bool b);
    void SetDragonCost(int nDragonId, int nCount);
    void SetBuyText(const std::string& text);

    void SetActive(bool b) { Owner().SetActive(b); }
    bool Active() const { return Owner().ActiveSelf(); }

    void Describe(engine::Fields& f) override;

private:
    void ShowGroup(const engine::Ref<engine::SceneObject>& shown, const engine::Sprite& frame);
};

// A button with a normal and a pale look. It can be touched in both.
class ButtonColor final : public engine::Component {
public:
    engine::Ref<engine::Image> FrameBtn;
    engine::Sprite SpriteFrameNormal, SpriteFrameShortage;
    engine::Ref<engine::Text> textLabel;
    engine::Ref<engine::SceneObject> btn;

    void SetNormal();
    void SetDisable();
    void SetText(const std::string& text);
    void SetActive(bool b) { Owner().SetActive(b); }
    bool Active() const { return Owner().ActiveSelf(); }

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
