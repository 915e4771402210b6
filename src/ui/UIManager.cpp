#include "ui/UIManager.h"

#include <algorithm>
#include <ranges>

#include "data/framework/SaveSchedule.h"
#include "engine/device/Device.h"
#include "engine/input/InputGates.h"
#include "engine/objects/Scenes.h"
#include "engine/settings/StoredSettings.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "foundation/IngameUtil.h"
#include "foundation/ObjectPool.h"
#include "foundation/OuterServices.h"
#include "ui/AudioController.h"
#include "ui/UIMenu.h"

namespace Kazven::UI {

namespace {

constexpr const char *PromotionShown = "PROMOTION_SHOW", *SoloPromotionShown = "SOLOPROMOTION_SHOW";

bool MayClose() { return engine::Get<engine::InputGates>().IsOpen(engine::Gate::Closing); }

bool IsUnderTopbar(const KazvenUI& screen) {
    return screen.OpenType == EUIOpenType::UNDER_MENU || screen.OpenType == EUIOpenType::UNDER_TOPBAR;
}

}  // namespace

engine::SceneObject& UIManager::Layer(ELayer order) {
    std::string name = "Layer" + std::to_string(static_cast<int>(order));
    if (engine::SceneObject* layer = engine::FindObject(name)) return *layer;
    engine::SceneObject& layer = engine::CreateObject(name);
    layer.AddComponent<engine::Canvas>().SortingOrder = static_cast<int>(order);
    layer.KeepAcrossScenes();
    return layer;
}

KazvenUI* UIManager::Open(const std::string& address, EUIOpenType type, bool useStack) {
    const SaveSchedule* saving = SaveSchedule::Existing();
    if ((saving && saving->NetWorkDisConnect) || IsExistUI(address)) return nullptr;
    const engine::SceneObject* prototype = engine::Templates::Find(address);
    if (!prototype) return nullptr;
    int order = static_cast<int>(ELayer::Screens) +
                static_cast<int>(ELayer::BetweenScreenTypes) * static_cast<int>(type);
    engine::SceneObject& opened = engine::Instantiate(*prototype, &Layer(static_cast<ELayer>(order)));
    auto* screen = opened.GetComponent<KazvenUI>();
    if (!screen) screen = &opened.AddComponent<UICommon>();
    screen->OpenType = type;
    screen->OnStack = useStack;
    screen->_orgCurrency = screen->Currency_Ids;
    if (useStack) {
        Instance()->Stack.Push(*screen);
        if (type != EUIOpenType::POPUP) ShowCurrencies(screen->Currency_Ids);
    } else {
        Instance()->besideStack_.emplace_back(*screen);
    }
    if (ExistStackUI()) FollowStack();
    return screen;
}

void UIManager::Close() {
    if (MayClose())
        CloseAnyway();
    else if (!ExistStackUI())
        FollowStack();
}
void UIManager::CloseAnyway() {
    UIStack& stack = Instance()->Stack;
    stack.Pop();
    // Popups leave the bar to the screen below them.
    auto screens = stack.Screens() | std::views::reverse;
    auto page = std::ranges::find_if(
        screens, [](const auto& screen) { return screen->OpenType != EUIOpenType::POPUP; });
    ShowCurrencies(page == screens.end() ? std::vector<int>() : (*page)->Currency_Ids);
    FollowStack();
}
void UIManager::CloseAll() {
    if (MayClose()) Instance()->Stack.CloseAll();
}

const std::vector<engine::Ref<KazvenUI>>& UIManager::OpenBesideStack() {
    std::erase_if(besideStack_, [](const auto& screen) { return !screen; });
    return besideStack_;
}
bool UIManager::IsCovered() { return ExistStackUI() || !Instance()->OpenBesideStack().empty(); }
bool UIManager::IsFieldInSight() {
    return !ExistStackUI() && std::ranges::none_of(Instance()->OpenBesideStack(), [](const auto& screen) {
        return screen->Owner().template GetComponentInChildren<engine::Image>();
    });
}
bool UIManager::IsPopupOnTop() {
    const KazvenUI* top = Instance()->Stack.Peek();
    return ExistUrgentMessage() || (top ? top->OpenType == EUIOpenType::POPUP : IsCovered());
}
bool UIManager::ExistUrgentMessage() {
    return std::ranges::any_of(Instance()->OpenBesideStack(),
                               [](const auto& screen) { return screen->OpenType == EUIOpenType::POPUP; });
}

void UIManager::FollowStack() {
    const auto& screens = Instance()->Stack.Screens();
    bool isOpen = !screens.empty();
    bool isAsleep = Outer().IsAsleep();
    // Behind popups the dimmed fight goes on.
    bool isCovered = isAsleep || std::ranges::any_of(screens, [](const auto& screen) {
                         return screen->OpenType != EUIOpenType::POPUP;
                     });
    IngameUtil::EnableMainCamera(!isCovered);
    SetActiveCanvasCurrency(!isOpen);
    // The battlefield has its own.
    if (const auto& menu = Instance()->RefUIMenu)
        menu->SetUITopbar(
            std::ranges::any_of(screens, [](const auto& screen) { return IsUnderTopbar(*screen); }));
    isOpen || isAsleep ? AudioController::SetUIAudio() : AudioController::RevertUIAudio();
}

void UIManager::SetActiveCanvasCurrency(bool b) {
    auto& layer = Instance()->mCanvasCurrency;
    if (!layer) layer = engine::FindObject(engine::EnumName(Core::EPoolParent::CurrencyPool));
    if (layer) layer->SetActive(b);
}
void UIManager::ShowCurrencies(const std::vector<int>& ids) {
    const auto& menu = Instance()->RefUIMenu;
    if (!menu) return;
    menu->ClearCustomCurrency();
    for (int slot = 0; slot < std::ssize(ids); ++slot) menu->AddCustomCurrency(slot, ids[slot]);
}

engine::SceneObject& UIManager::Register(Callback callback) {
    engine::SceneObject& object = engine::CreateObject("UICallback");
    auto& screen = object.AddComponent<UICallback>();
    screen.PopCallback = std::move(callback);
    screen.OnStack = true;
    Instance()->Stack.Push(screen);
    return object;
}
void UIManager::CloseOpenNoti() {
    if (!MayClose()) return;
    Instance()->Stack.Pop();
    if (ExistStackUI()) return;
    IngameUtil::EnableMainCamera(true);
    SetActiveCanvasCurrency(true);
}

void UIManager::SetLogin() {
    auto isDue = [](const char* key) {
        return engine::StoredSettings::GetInt(key) != engine::Device::DayOfMonth();
    };
    SHOW_SOLO_PROMOTION = isDue(SoloPromotionShown);
    SHOW_PROMOTION = isDue(PromotionShown);
}
void UIManager::SetPromotionSaveDay() {
    engine::StoredSettings::SetInt(PromotionShown, engine::Device::DayOfMonth());
}
void UIManager::SetSoloPromotionSaveDay() {
    engine::StoredSettings::SetInt(SoloPromotionShown, engine::Device::DayOfMonth());
}

}  // namespace Kazven::UI
