#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "ui/AudioController.h"
#include "ui/ItemPopups.h"
#include "ui/Popups.h"
#include "ui/Toasts.h"
#include "ui/UIManager.h"
#include "ui/widgets/UIAcquisition.h"

namespace Kazven::UI {

using enum EUIOpenType;

namespace {

// Nothing, and a line in the log, without its template.
template <class T>
T* MakeToast(const std::string& address) {
    const engine::SceneObject* prototype = engine::Templates::Find(address);
    return prototype ? engine::Instantiate(*prototype, &UIManager::Layer(ELayer::Toasts)).GetComponent<T>()
                     : nullptr;
}

template <class T = KazvenUI>
T* OpenPopup(const std::string& address, UIManager::Callback closeCb = {}, EUIOpenType type = POPUP) {
    T* popup = UIManager::Open<T>(address, type);
    if (popup) popup->OnClose = std::move(closeCb);
    return popup;
}

constexpr double kToastInterval = 0.5;  // seconds

}  // namespace

bool UIManager::TakeToastTurn() {
    double now = engine::Time::SinceStart();
    if (now - mPreToastTime < kToastInterval) return false;
    mPreToastTime = now;
    return true;
}
void UIManager::ShowToast(const std::string& message) {
    if (Instance()->TakeToastTurn()) ShowOverlapToast(message);
}
void UIManager::ShowOverlapToast(const std::string& message) {
    if (auto* toast = MakeToast<ToastMessage>("Toast")) toast->Print(message);
}
void UIManager::ShowToastNoAlphaBackGround(const std::string& message) {
    if (Instance()->TakeToastTurn()) ShowOverlapToastNoAlpha(message);
}
void UIManager::ShowOverlapToastNoAlpha(const std::string& message) {
    if (auto* toast = MakeToast<ToastMessage>("ToastNoAlpha")) toast->Print(message);
}
void UIManager::ShowToastCenter(const std::string& title, const std::string& message) {
    if (Instance()->TakeToastTurn()) ShowOverlapToastCenter(title, message);
}
void UIManager::ShowOverlapToastCenter(const std::string& title, const std::string& message) {
    if (auto* toast = MakeToast<ToastMessageCenter>("ToastCenter")) toast->Print(title, message);
}
void UIManager::ShowToastNotEnoughItem(int itemId) {
    // A held button asks many times a second.
    if (engine::Time::SinceStart() - Instance()->mPreToastTime >= kToastInterval)
        AudioController::Play("Sfx/refused");
    KZUtils::ShowToast(KZLocalization::ConstFormat("Not_Enough_Item_Name",
                                                   Data::ItemsData::Instance()->GetItemName(itemId)));
}

PopupMessage* UIManager::ShowPopupMessage(const std::string& message, Callback ok, Callback cancel) {
    auto* popup = OpenPopup<PopupMessage>("PopupMessage");
    if (popup) popup->SetPopup(message, std::move(ok), std::move(cancel));
    return popup;
}
PopupMessage* UIManager::ShowPopupMessageCloseAction(const std::string& message, Callback ok,
                                                     Callback closeAction) {
    auto* popup = OpenPopup<PopupMessage>("PopupMessage");
    if (popup) popup->SetPopupCloseAction(message, std::move(ok), std::move(closeAction));
    return popup;
}
PopupMessage* UIManager::ShowPopupTitleMessage(const std::string& title, const std::string& message,
                                               Callback ok, Callback cancel) {
    auto* popup = OpenPopup<PopupMessage>("PopupMessageTitle");
    if (popup) popup->SetPopup(title, message, std::move(ok), std::move(cancel));
    return popup;
}
PopupMessageWithItem* UIManager::ShowPopupMessageWithItem(const std::string& message, Callback ok,
                                                          Callback cancel) {
    auto* popup = OpenPopup<PopupMessageWithItem>("PopupMessageWithItem");
    if (popup) popup->SetPopup(message, std::move(ok), std::move(cancel));
    return popup;
}
PopupMessageBuy* UIManager::ShowPopupMessageBuy(const std::string& title, const std::string& message,
                                                const std::string& subTitle, int itemid, double itemcost,
                                                Callback ok, Callback cancel) {
    auto* popup = OpenPopup<PopupMessageBuy>("PopupMessageBuy");
    if (!popup) return nullptr;
    popup->SetPopup(title, message, std::move(ok), std::move(cancel));
    popup->SetBuyItemInfo(subTitle, itemid, itemcost);
    return popup;
}
UIResetPopup* UIManager::OpenUIResetPopup(const std::string& title, const std::string& subTitle,
                                          const std::string& message, int costId_3, double cost_3,
                                          int costId_4, double cost_4, int needCostId, int needCost,
                                          Callback func, Callback closeCB) {
    auto* popup = OpenPopup<UIResetPopup>("UIResetPopup", std::move(closeCB));
    if (popup)
        popup->SetPopup(title, subTitle, message, costId_3, cost_3, costId_4, cost_4, needCostId, needCost,
                        std::move(func));
    return popup;
}

void UIManager::ShowRetry(const std::string& text, Callback retry) {
    auto* popup = Open<PopupMessage>("PopupRetry", POPUP, false);
    if (popup) popup->SetPopup(text, std::move(retry), [] { engine::App::Current().RequestQuit(); });
}

PopupItemInfo* UIManager::ShowPopupItemInfo(const Data::ItemInfo& info, Callback openBoxCB,
                                            Callback closeCB) {
    auto* popup = OpenPopup<PopupItemInfo>("UIItemInfoPopup", std::move(closeCB));
    if (popup) popup->SetPopup(info, std::move(openBoxCB));
    return popup;
}
PopupUseItemBox* UIManager::ShowPopupUseItemBox(const Data::ItemInfo& info, Callback closeCB) {
    auto* popup = OpenPopup<PopupUseItemBox>("UIUseItemBoxPopup", std::move(closeCB));
    if (popup) popup->SetPopup(info);
    return popup;
}
UIAcquisition* UIManager::OpenUIAcquision(const std::vector<Data::Reward>& rewardArray, Callback closeCb,
                                          bool bUseItem) {
    auto* popup = OpenPopup<UIAcquisition>("UIAcquisition", std::move(closeCb));
    if (popup) popup->SetRewardInfo(rewardArray, bUseItem);
    return popup;
}
UIAcquisition* UIManager::OpenUIAcquision(const std::vector<Data::dReward>& rewardArray, EUIOpenType openType,
                                          Callback closeCb, bool bUseItem) {
    auto* popup = OpenPopup<UIAcquisition>("UIAcquisition", std::move(closeCb), openType);
    if (popup) popup->SetRewardInfo(rewardArray, bUseItem);
    return popup;
}
UIAcquisition* UIManager::OpenUIRewardInfo(const std::vector<Data::Reward>& rewardArray,
                                           const std::string& title, Callback closeCB) {
    auto* popup = OpenPopup<UIAcquisition>("UIAcquisition", std::move(closeCB));
    if (popup) popup->SetRewardInfo(rewardArray, title);
    return popup;
}
UIAcquisition_Effect* UIManager::OpenUIAcquisionEffect(const std::vector<Data::Reward>& rewardArray,
                                                       Callback closeCb) {
    auto* popup = OpenPopup<UIAcquisition_Effect>("UIAcquisition_Effect", std::move(closeCb));
    if (popup) popup->ShowResult(rewardArray);
    return popup;
}

KazvenUI* UIManager::OpenCouponUI(Callback closeCB) { return OpenPopup("UICouponPopup", std::move(closeCB)); }
KazvenUI* UIManager::OpenShopNormalRewardPopup(const std::vector<Data::Reward>& rewards, int boughtCount) {
    auto* popup = OpenPopup<PopupShop_NormalReward>("UIShopNormalRewardPopup");
    if (popup) popup->ShowPopup(rewards, boughtCount);
    return popup;
}

}  // namespace Kazven::UI
