#include "ui/UIManager.h"

#include "battle/core/GameManager.h"
#include "battle/core/SaveSchedule.h"
#include "engine/core/Time.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/outer_services.h"
#include "items/inventory/ItemsData.h"
#include "online/services/AudioController.h"
#include "online/startup/ApplicationManager.h"
#include "ui/Popups.h"

namespace Kazven::UI {

namespace {

constexpr int FirstLayer = 10, LayerStep = 10, ToastLayer = 100;
constexpr double BetweenToasts = 0.5;  // seconds

}  // namespace

// The canvas of that height, made when it is first needed.
engine::SceneObject& UIManager::Layer(int order) {
    std::string name = "Layer" + std::to_string(order);
    if (engine::SceneObject* layer = engine::FindObject(name)) return *layer;
    engine::SceneObject& layer = engine::CreateObject(name);
    layer.AddComponent<engine::Canvas>().SortingOrder = order;
    layer.KeepAcrossScenes();
    return layer;
}

KazvenUI* UIManager::Open(const std::string& address, EUIOpenType type, bool useStack) {
    const SaveSchedule* saving = SaveSchedule::Existing();
    if ((saving && saving->NetWorkDisConnect) || Instance()->Stack.Exist(address)) return nullptr;
    engine::SceneObject* prototype = engine::Templates::Find(address);
    if (!prototype) return nullptr;
    engine::SceneObject& opened =
        engine::Instantiate(*prototype, &Layer(FirstLayer + LayerStep * static_cast<int>(type)));
    auto* screen = opened.GetComponent<KazvenUI>();
    if (!screen) screen = &opened.AddComponent<UICommon>();
    screen->OpenType = type;
    screen->OnStack = useStack;
    if (useStack) Instance()->Stack.Push(*screen);
    if (ExistStackUI()) AudioController::SetUIAudio();
    return screen;
}
void UIManager::Close() {
    if (engine::Get<engine::InputGates>().IsOpen(engine::Gate::Closing)) Instance()->Stack.Pop();
    if (!ExistStackUI()) AudioController::RevertUIAudio();
}
void UIManager::CloseAll() {
    if (engine::Get<engine::InputGates>().IsOpen(engine::Gate::Closing)) Instance()->Stack.CloseAll();
    if (!ExistStackUI()) AudioController::RevertUIAudio();
}

void UIManager::Hold(engine::Gate gate, bool hold) {
    gates_[static_cast<size_t>(gate)] = hold ? engine::GateGuard(gate) : engine::GateGuard();
}
void UIManager::AllBlock(bool blocked) {
    Instance()->Blocked = blocked;
    Instance()->Hold(engine::Gate::All, blocked);
}

void UIManager::ShowToast(const std::string& text, bool overlap) {
    double now = engine::Time::SinceStart();
    if (!overlap && now - Instance()->toastAt_ < BetweenToasts) return;
    engine::SceneObject* prototype = engine::Templates::Find("Toast");
    if (!prototype) return;
    engine::SceneObject& toast = engine::Instantiate(*prototype, &Layer(ToastLayer));
    if (auto* message = toast.GetComponent<Toast>()) message->Show(text);
    if (!overlap) Instance()->toastAt_ = now;
}
void UIManager::ShowToastNotEnoughItem(int itemId) {
    KZUtils::ShowToast(KZLocalization::ConstFormat("Not_Enough_Item_Name",
                                                   Data::ItemsData::Instance()->GetItemName(itemId)));
}

void UIManager::ShowPopupMessage(const std::string& text, Callback ok, Callback cancel) {
    if (auto* popup = Open<PopupMessage>("PopupMessage", EUIOpenType::POPUP))
        popup->SetPopup(text, std::move(ok), std::move(cancel));
}
void UIManager::ShowForceDisconnectPopupMessage(const std::string& text, Callback end) {
    SaveSchedule::Instance()->FORCE_EXIT = true;
    auto* popup = Open<PopupMessage>("PopupForceDisConnect", EUIOpenType::POPUP, false);
    if (!popup) return;
    popup->SetPopup(text, end, {});
    popup->OnClose = end;
}
void UIManager::ShowNeedUpdatePopup(const std::string& version) {
    if (auto* popup = Open<PopupNeedUpdate>("PopupNeedUpdate", EUIOpenType::POPUP, false))
        popup->SetPopup(version);
}
void UIManager::ShowNetworkLost() {
    auto* popup = Open<PopupMessage>("PopupForceDisConnect", EUIOpenType::POPUP, false);
    if (!popup) return;
    popup->SetPopup(KZLocalization::GetConstString("Network_Disconnect_Please_Retry"),
                    ApplicationManager::QuitApp, {});
    SaveSchedule::Instance()->ForceSave2({});  // perhaps only the clock is lost
    SaveSchedule::Instance()->NetWorkDisConnect = true;
}
void UIManager::ShowRetry(const std::string& text, Callback retry) {
    auto* popup = Open<PopupMessage>("PopupRetry", EUIOpenType::POPUP, false);
    if (popup) popup->SetPopup(text, std::move(retry), ApplicationManager::QuitApp);
}

void UIManager::Install() {
    OuterServices& outer = Outer();
    outer.ShowToast = ShowToast;
    outer.ShowToastNoAlpha = [](const std::string& text) { ShowToast(text, false); };
    outer.ShowPopupMessage = [](const std::string& text) { ShowPopupMessage(text); };
    outer.GameSpeed = [] { return GameManager::Instance()->GameSpeed; };
}

}  // namespace Kazven::UI
