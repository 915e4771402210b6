#include "ui/UIFunctions.h"

#include "engine/core/App.h"
#include "engine/device/Device.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Graphic.h"
#include "foundation/KZUtils.h"
#include "ui/SceneController.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIFunctions);

void UIFunctions::Describe(engine::Fields& f) {
    f.Operation("OpenUITemplate", &UIFunctions::OpenUITemplate)
        .Operation("OpenUITemplateUnderTopbar", &UIFunctions::OpenUITemplateUnderTopbar)
        .Operation("OpenUITemplateWithFX", &UIFunctions::OpenUITemplateWithFX)
        .Operation("CloseCurrutnUI", &UIFunctions::CloseCurrutnUI)
        .Operation("ShowToast", &UIFunctions::ShowToast)
        .Operation("ShowPopup", &UIFunctions::ShowPopup)
        .Operation("OnOffObject", &UIFunctions::OnOffObject)
        .Operation("OnOffEnable", &UIFunctions::OnOffEnable)
        .Operation("GotoSceneMain", &UIFunctions::GotoSceneMain)
        .Operation("GotoSceneLogo", &UIFunctions::GotoSceneLogo)
        .Operation("GotoScene", &UIFunctions::GotoScene)
        .Operation("QuitApp", &UIFunctions::QuitApp);
}

void UIFunctions::OpenUITemplate(const std::string& address) { UIManager::Open(address, EUIOpenType::POPUP); }
void UIFunctions::OpenUITemplateUnderTopbar(const std::string& address) {
    UIManager::Open(address, EUIOpenType::UNDER_TOPBAR);
}
void UIFunctions::CloseCurrutnUI() { UIManager::Close(); }
void UIFunctions::ShowToast(const std::string& message) { KZUtils::ShowToast(message); }
void UIFunctions::ShowPopup(const std::string& message) { UIManager::ShowPopupMessage(message); }
void UIFunctions::OnOffObject(engine::SceneObject* object) {
    if (object) object->SetActive(!object->ActiveSelf());
}
void UIFunctions::OnOffEnable(engine::SceneObject* object) {
    if (auto* graphic = object ? object->GetComponent<engine::Graphic>() : nullptr)
        graphic->SetEnabled(!graphic->Enabled());
}
void UIFunctions::GotoScene(const std::string& sceneName) {
    SceneController::TransitionToScene(sceneName, ScreenFader::FadeType::Black);
}
void UIFunctions::QuitApp() { engine::App::Current().RequestQuit(); }

void CoverWideScreen(const engine::SceneObject& art) {
    constexpr float Drawn = 16.0f / 9;
    engine::Vec2 screen = engine::Get<engine::Device>().Screen;
    if (float wider = screen.x / screen.y / Drawn; wider > 1)
        art.GetTransform().SetLocalScale({wider, wider, 1});
}

}  // namespace Kazven::UI
