#include "ui/widgets/PayableButton.h"

#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PayableButton);
ENGINE_COMPONENT(ButtonColor);

void PayableButton::Describe(engine::Fields& f) {
    f("RefCurrencyCost", RefCurrencyCost)("GroupNormal", GroupNormal)("GroupLock", GroupLock);
    f("GroupMax", GroupMax)("GroupAd", GroupAd)("GroupPurchase", GroupPurchase);
    f("FrameBtn", FrameBtn)("SpriteFrameNormal", SpriteFrameNormal)("SpriteFrameShortage",
                                                                    SpriteFrameShortage);
    f("textBuy", textBuy)("textLock", textLock)("textMax", textMax)("textAd", textAd)("textPurchase",
                                                                                      textPurchase);
}

void PayableButton::ShowGroup(const engine::Ref<engine::SceneObject>& shown, const engine::Sprite& frame) {
    for (const auto& group : {GroupNormal, GroupLock, GroupMax, GroupAd, GroupPurchase})
        if (group) group->SetActive(group == shown);
    if (FrameBtn && frame) FrameBtn->Picture = frame;
}

void PayableButton::SetNormal() { ShowGroup(GroupNormal, SpriteFrameNormal); }
void PayableButton::SetShortage() { ShowGroup(GroupNormal, SpriteFrameShortage); }
void PayableButton::SetLock(const std::string& reason) {
    ShowGroup(GroupLock, SpriteFrameShortage);
    Write(textLock, reason);
}
void PayableButton::SetMax(const std::string& info) {
    ShowGroup(GroupMax, SpriteFrameShortage);
    Write(textMax, info);
}
void PayableButton::SetAdItem(const std::string& text) {
    ShowGroup(GroupAd, SpriteFrameNormal);
    Write(textAd, text);
}
void PayableButton::SetPurchase(const std::string& text) {
    ShowGroup(GroupPurchase, SpriteFrameNormal);
    Write(textPurchase, text);
}

void PayableButton::SetCost(int itemId, double cost, bool convert) {
    if (RefCurrencyCost)
        RefCurrencyCost->SetItemCount(
            itemId, convert ? KZUtils::ConvertItemCountToDisplay(itemId, cost) : engine::Format("{0}", cost));
    bool isEnough = cost <= Data::ItemsData::Instance()->GetItemCount(itemId);
    isEnough ? SetNormal() : SetShortage();
    SetCurrencyColor(isEnough);
}
void PayableButton::SetCostText(const std::string& text, bool enableCurrency) {
    if (RefCurrencyCost) RefCurrencyCost->SetCountText(text, enableCurrency);
}
void PayableButton::SetHaveCntAndCost(int itemId, const std::string& text, bool enableCurrency) {
    if (!RefCurrencyCost) return;
    RefCurrencyCost->SetItemCount(itemId, text);
    SetCostText(text, enableCurrency);
}
void PayableButton::SetCurrencyColor(bool b) {
    if (RefCurrencyCost) RefCurrencyCost->SetColor(b);
}
void PayableButton::SetDragonCost(int nDragonId, int nCount) {
    if (RefCurrencyCost) RefCurrencyCost->SetDragonCount(nDragonId, nCount);
}
void PayableButton::SetBuyText(const std::string& text) {
    if (textBuy) textBuy->SetText(text);
}

// --- two looks

void ButtonColor::Describe(engine::Fields& f) {
    f("FrameBtn", FrameBtn)("SpriteFrameNormal", SpriteFrameNormal)("SpriteFrameShortage",
                                                                    SpriteFrameShortage);
    f("textLabel", textLabel)("btn", btn);
}
void ButtonColor::SetNormal() {
    if (FrameBtn && SpriteFrameNormal) FrameBtn->Picture = SpriteFrameNormal;
}
void ButtonColor::SetDisable() {
    if (FrameBtn && SpriteFrameShortage) FrameBtn->Picture = SpriteFrameShortage;
}
void ButtonColor::SetText(const std::string& text) {
    if (textLabel) textLabel->SetText(text);
}

}  // namespace Kazven::UI
