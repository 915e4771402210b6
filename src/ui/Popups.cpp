#include "ui/Popups.h"

#include <utility>

#include "engine/objects/Scenes.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "ui/UIManager.h"
#include "ui/widgets/CurrencyCost.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PopupMessage);
ENGINE_COMPONENT(PopupMessageBuy);
ENGINE_COMPONENT(PopupMessageWithItem);
ENGINE_COMPONENT(UIResetPopup);

void PopupMessage::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TMPTitle", TMPTitle)("TMPDesc", TMPDesc)("BtnCancel", BtnCancel)
        .Operation("HandleBtnOk", &PopupMessage::HandleBtnOk)
        .Operation("HandleBtnCancel", &PopupMessage::HandleBtnCancel);
}
void PopupMessage::SetPopup(const std::string& message, Answer ok, Answer cancel) {
    if (TMPDesc) TMPDesc->SetText(message);
    mOkAction = std::move(ok);
    mCancelAction = std::move(cancel);
    if (BtnCancel && !mCancelAction) BtnCancel->SetActive(false);
}
void PopupMessage::SetPopup(const std::string& title, const std::string& message, Answer ok, Answer cancel) {
    if (TMPTitle) TMPTitle->SetText(title);
    SetPopup(message, std::move(ok), std::move(cancel));
}
void PopupMessage::SetPopupCloseAction(const std::string& message, Answer ok, Answer closeAction) {
    if (TMPDesc) TMPDesc->SetText(message);
    mOkAction = std::move(ok);
    OnClose = std::move(closeAction);
}
void PopupMessage::CloseWith(Answer& answer) {
    auto run = std::exchange(answer, {});
    OnStack ? UIManager::CloseAnyway() : Close();
    run();
}

void PopupMessageBuy::Describe(engine::Fields& f) {
    PopupMessage::Describe(f);
    f("TMPSubTitle", TMPSubTitle)("RefCost", RefCost)("LookOk", LookOk);
}
void PopupMessageBuy::SetBuyItemInfo(const std::string& strSubTitle, int itemid, double costcount) {
    if (TMPSubTitle) TMPSubTitle->SetText(strSubTitle);
    bool isEnough = Data::ItemsData::Instance()->GetItemCount(itemid) >= costcount;
    if (LookOk) isEnough ? LookOk->SetNormal() : LookOk->SetShortage();
    if (!RefCost) return;
    RefCost->SetItemCount(itemid, costcount);
    RefCost->SetColor(isEnough);
}

void PopupMessageWithItem::Describe(engine::Fields& f) {
    PopupMessage::Describe(f);
    f("ObjItem", ObjItem)("ItemsTransform", ItemsTransform);
}
void PopupMessageWithItem::AddItem(const Data::Reward& itemInfo) {
    if (!ObjItem) return;
    if (auto* cell = engine::Instantiate(*ObjItem, ItemsTransform.get()).GetComponent<UIItemCommon>())
        cell->SetItem(itemInfo);
}

void UIResetPopup::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("TMPTitle", TMPTitle)("TMPSubTitle", TMPSubTitle)("TMPDesc", TMPDesc)("Costs", Costs)("NeedCost",
                                                                                            NeedCost)
        .Operation("BtnConfirm", &UIResetPopup::BtnConfirm);
}
void UIResetPopup::Cost::Set(int itemId, double count) const {
    if (Icon) Icon->Picture = UIManager::GetItemSprite(itemId);
    if (Count) Count->SetText(KZUtils::ConvertDoubleToDisplay(count));
}
void UIResetPopup::SetPopup(const std::string& title, const std::string& subTitle, const std::string& message,
                            int costId_3, double cost_3, int costId_4, double cost_4, int needCostId,
                            int needCost, std::function<void()> func) {
    if (TMPTitle) TMPTitle->SetText(title);
    if (TMPSubTitle) TMPSubTitle->SetText(subTitle);
    if (TMPDesc) TMPDesc->SetText(message);
    if (Costs.size() > 2) Costs[2].Set(costId_3, cost_3);
    if (Costs.size() > 3) Costs[3].Set(costId_4, cost_4);
    NeedCost.Set(needCostId, needCost);
    mFunc = std::move(func);
}
void UIResetPopup::BtnConfirm() {
    mFunc();
    UIManager::Close();
}

}  // namespace Kazven::UI
