#include "ui/widgets/PayableButton.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PayableButton);
ENGINE_COMPONENT(ButtonColor);

namespace {

constexpr float MarkRoom = 1.55f;  // in sizes of the label
constexpr float MarkSize = 0.8f;   // in its room

}  // namespace

// --- what a button says by its look

void ButtonLook::Describe(engine::Fields& f) { f("Frame", Frame)("Tint", Tint)("Text", Text)("Mark", Mark); }
void ButtonColor::Describe(engine::Fields& f) {
    f("FrameBtn", FrameBtn)("Mark", Mark)("SpriteFrameNormal", SpriteFrameNormal);
    f("SpriteFrameShortage", SpriteFrameShortage)("textLabel", textLabel)("textDone", textDone)("btn", btn);
    f("Secondary", Secondary)("Waiting", Waiting)("Locked", Locked)("Done", Done);
}
void ButtonColor::SetNormal() { Show({}); }
void ButtonColor::SetSecondary() { Show(Secondary); }
void ButtonColor::SetShortage() { Show({SpriteFrameShortage, {}, {}, {}}); }
void ButtonColor::SetDisable() { Show(Waiting); }
void ButtonColor::SetLock() { Show(Locked); }
void ButtonColor::SetDone() { Show(Done); }
void ButtonColor::SetText(const std::string& text) { Write(textLabel, text); }

void ButtonColor::Show(const ButtonLook& look) {
    if (FrameBtn) {
        if (!SpriteFrameNormal) SpriteFrameNormal = FrameBtn->Picture;
        FrameBtn->Picture = look.Frame ? look.Frame : SpriteFrameNormal;
        FrameBtn->Color = look.Tint;
    }
    if (textLabel) {
        if (!label_) label_ = textLabel->Color;
        textLabel->Color = *label_ * look.Text;
    }
    MakeRoom(0);
    bool isOver = &look == &Done && textDone;
    if (textDone) UI::Show(textLabel, !isOver);
    UI::Show(Mark, static_cast<bool>(look.Mark));
    marked_ = Mark && look.Mark ? (isOver ? textDone : textLabel) : nullptr;
    if (!marked_) return;
    Mark->Picture = look.Mark;
    MakeRoom(marked_->Size * MarkRoom);
}
void ButtonColor::MakeRoom(float room) {
    engine::RectTransform* rect = marked_ ? marked_->GetRect() : nullptr;
    if (rect) rect->SetOffsets(rect->OffsetMin() + engine::Vec2{room - room_, 0}, rect->OffsetMax());
    room_ = rect ? room : 0;
}
// Texts come and go with languages and numbers, and shrink.
void ButtonColor::LateUpdate() {
    if (!marked_) return;
    MakeRoom(std::min(room_, marked_->Extent().y / marked_->LineSpacing * MarkRoom));
    const engine::RectTransform& text = *marked_->GetRect();
    engine::Vec2 middle = text.LocalPosition().XY() + text.LocalRect().Center();
    Mark->GetRect()->SetSize({room_ * MarkSize, room_ * MarkSize});
    Mark->GetRect()->SetLocalPosition({middle - engine::Vec2{(marked_->Extent().x + room_) / 2, 0}, 0});
}

// --- the price

void PayableButton::Describe(engine::Fields& f) {
    f("RefCurrencyCost", RefCurrencyCost)("GroupNormal", GroupNormal)("GroupLock", GroupLock);
    f("GroupMax", GroupMax)("GroupAd", GroupAd)("GroupPurchase", GroupPurchase)("Look", Look);
    f("textBuy", textBuy)("textLock", textLock)("textMax", textMax)("textAd", textAd)("textPurchase",
                                                                                      textPurchase);
}

void PayableButton::ShowGroup(const engine::Ref<engine::SceneObject>& shown, void (ButtonColor::*look)()) {
    price_.reset();
    for (const auto& group : {GroupNormal, GroupLock, GroupMax, GroupAd, GroupPurchase})
        if (group) group->SetActive(group == shown);
    if (Look) (Look.get()->*look)();
}

void PayableButton::SetNormal() { ShowGroup(GroupNormal, &ButtonColor::SetNormal); }
void PayableButton::SetShortage() { ShowGroup(GroupNormal, &ButtonColor::SetShortage); }
void PayableButton::SetDisable(const std::string& reason) {
    ShowGroup(GroupLock, &ButtonColor::SetDisable);
    Write(textLock, reason);
}
void PayableButton::SetLock() { ShowGroup(GroupNormal, &ButtonColor::SetLock); }
void PayableButton::SetLock(const std::string& reason) {
    ShowGroup(GroupLock, &ButtonColor::SetLock);
    Write(textLock, reason);
}
void PayableButton::SetMax(const std::string& info) {
    ShowGroup(GroupMax, &ButtonColor::SetDone);
    Write(textMax, info);
}
void PayableButton::SetAdItem(const std::string& text) {
    ShowGroup(GroupAd, &ButtonColor::SetNormal);
    Write(textAd, text);
}
void PayableButton::SetPurchase(const std::string& text) {
    ShowGroup(GroupPurchase, &ButtonColor::SetNormal);
    Write(textPurchase, text);
}

void PayableButton::SetCost(int itemId, double cost, bool convert) {
    if (RefCurrencyCost)
        RefCurrencyCost->SetItemCount(
            itemId, convert ? KZUtils::ConvertItemCountToDisplay(itemId, cost) : engine::Format("{0}", cost));
    Follow({itemId, cost, false});
}
bool PayableButton::Price::IsEnough() const {
    return Cost <= Data::ItemsData::Instance()->GetItemCount(Item);
}
void PayableButton::Follow(Price price) {
    price.WasEnough = price.IsEnough();
    price.WasEnough ? SetNormal() : SetShortage();
    SetCurrencyColor(price.WasEnough);
    price_ = price;
}
// The fight goes on below, and pays.
void PayableButton::Update() {
    if (!price_ || price_->IsEnough() == price_->WasEnough) return;
    Follow(*price_);
    OnPurse();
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

}  // namespace Kazven::UI
