#include "ui/Popups.h"

#include <algorithm>
#include <utility>

#include "battle/core/SaveSchedule.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "foundation/KZLocalization.h"
#include "online/startup/ApplicationManager.h"
#include "online/startup/Links.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PopupMessage);
ENGINE_COMPONENT(PopupNeedUpdate);
ENGINE_COMPONENT(Toast);

void PopupMessage::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TMPDesc", TMPDesc)("BtnCancel", BtnCancel)
        .Operation("OnClickOk", &PopupMessage::OnClickOk)
        .Operation("OnClickCancel", &PopupMessage::OnClickCancel);
}
void PopupMessage::SetPopup(const std::string& text, std::function<void()> ok, std::function<void()> cancel) {
    if (TMPDesc) TMPDesc->SetText(text);
    ok_ = std::move(ok);
    cancel_ = std::move(cancel);
    if (BtnCancel) BtnCancel->SetActive(cancel_ != nullptr);
}
void PopupMessage::OnClickOk() { Answer(ok_); }
void PopupMessage::OnClickCancel() { Answer(cancel_); }
void PopupMessage::Answer(std::function<void()>& answer) {
    auto run = std::exchange(answer, {});
    OnStack ? UIManager::CloseAnyway() : Close();
    if (run) run();
}

void PopupNeedUpdate::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TMPDesc", TMPDesc)
        .Operation("Quit", &PopupNeedUpdate::Quit)
        .Operation("GotoStore", &PopupNeedUpdate::GotoStore);
}
void PopupNeedUpdate::SetPopup(const std::string& version) {
    if (TMPDesc) TMPDesc->SetText(KZLocalization::ConstFormat("NEED_UPDATE_POPUP_DESC", version));
}
void PopupNeedUpdate::OnStart() {
    SaveSchedule& saving = *SaveSchedule::Instance();
    if (ApplicationManager::Init) saving.SaveAndStop();
    saving.NetWorkDisConnect = saving.FORCE_EXIT = true;
    closing_ = engine::GateGuard(engine::Gate::Closing);
}
void PopupNeedUpdate::Quit() { ApplicationManager::QuitApp(); }
void PopupNeedUpdate::GotoStore() {
    if (!GetLinks().StorePage.empty()) engine::Get<engine::Device>().OpenPage(GetLinks().StorePage);
    ApplicationManager::QuitApp();
}

void Toast::Describe(engine::Fields& f) { f("Label", Label); }
void Toast::Show(const std::string& text) {
    if (Label) Label->SetText(text);
}
void Toast::Update() {
    constexpr float Shown = 1.6f, Fading = 0.4f, Rise = 40;  // seconds, seconds, reference pixels a second
    age_ += engine::Time::Delta();
    if (auto* group = GetComponent<engine::WidgetGroup>())
        group->Alpha = std::clamp((Shown - age_) / Fading, 0.0f, 1.0f);
    if (engine::RectTransform* rect = GetRect())
        rect->SetAnchoredPosition(rect->AnchoredPosition() + engine::Vec2{0, Rise * engine::Time::Delta()});
    if (age_ >= Shown) engine::Destroy(Owner());
}

}  // namespace Kazven::UI
