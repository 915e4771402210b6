#pragma once

#include <optional>
#include <string>

#include "engine/routines/Callback.h"
#include "ui/widgets/CurrencyCost.h"

namespace Kazven::UI {

// How a button differs from its own look.
struct ButtonLook {
    engine::Sprite Frame;  // none: the button's own
    engine::Color Tint{1, 1, 1, 1}, Text{1, 1, 1, 1};
    engine::Sprite Mark;  // before the label
    void Describe(engine::Fields& f);
};

// What a button says by its look, the same on every page. It can be touched in each: the screen answers, and
// tells why it cannot be used.
class ButtonColor final : public engine::Component {
public:
    engine::Ref<engine::Image> FrameBtn, Mark;
    engine::Sprite SpriteFrameNormal;    // none: what the frame shows at first
    engine::Sprite SpriteFrameShortage;  // grey
    engine::Ref<engine::Text> textLabel;
    engine::Ref<engine::Text> textDone;  // stands there instead of the label once all is done; optional
    engine::Ref<engine::SceneObject> btn;
    ButtonLook Secondary, Waiting, Locked, Done;

    void SetNormal();
    void SetSecondary();  // works, but is no longer the wanted step: the way back, the way there
    void SetShortage();   // too dear; what is lacking stands on it or beside it
    void SetDisable();    // nothing is chosen yet, or there is nothing to take
    void SetLock();       // not open yet, or not before tomorrow
    void SetDone();       // worn, claimed, bought or at its highest: a button no more
    void SetText(const std::string& text);
    void SetActive(bool b) { Owner().SetActive(b); }
    bool Active() const { return Owner().ActiveSelf(); }

    void LateUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    void Show(const ButtonLook& look);
    void MakeRoom(float room);

    std::optional<engine::Color> label_;  // while the button can be used
    engine::Ref<engine::Text> marked_;    // the mark stands before it
    float room_ = 0;                      // that the mark takes from it
};

// The button of everything that costs: it shows the price and whether there is enough, why it is locked, or
// that there is nothing more. What a tap does is the screen's matter, in every look.
class PayableButton final : public engine::Component {
public:
    engine::Ref<CurrencyCost> RefCurrencyCost;
    engine::Ref<engine::SceneObject> GroupNormal, GroupLock, GroupMax, GroupAd, GroupPurchase;
    engine::Ref<ButtonColor> Look;
    engine::Ref<engine::Text> textBuy, textLock, textMax, textAd, textPurchase;

    void SetNormal();
    void SetShortage();
    void SetDisable(const std::string& reason);
    void SetLock();  // the price stays, and what opens it stands beside the button
    void SetLock(const std::string& reason);
    void SetMax(const std::string& info);
    void SetAdItem(const std::string& text);
    void SetPurchase(const std::string& text);

    // The price, and the look that fits what the player has, also when that changes, until another look is set.
    // `convert`: large numbers as the game writes them.
    void SetCost(int itemId, double cost, bool convert);
    void SetCost(ECurrency currency, double cost, bool convert) {
        SetCost(static_cast<int>(currency), cost, convert);
    }
    engine::Callback<void()> OnPurse;  // the price has become affordable, or too dear: other words may fit
    void SetCostColor(int itemId, double cost) { SetCost(itemId, cost, true); }
    void SetCostText(const std::string& text, bool enableCurrency);
    void SetHaveCntAndCost(int itemId, const std::string& text, bool enableCurrency);
    void SetCurrencyColor(bool b);
    void SetDragonCost(int nDragonId, int nCount);
    void SetBuyText(const std::string& text);

    void SetActive(bool b) { Owner().SetActive(b); }
    bool Active() const { return Owner().ActiveSelf(); }

    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    struct Price {
        int Item;
        double Cost;
        bool WasEnough;
        bool IsEnough() const;
    };

    void ShowGroup(const engine::Ref<engine::SceneObject>& shown, void (ButtonColor::*look)());
    void Follow(Price price);

    std::optional<Price> price_;  // decides about the look
};

}  // namespace Kazven::UI
