#include "online/startup/SceneController.h"

#include "data/profile/SettingData.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Templates.h"
#include "foundation/OuterServices.h"
#include "online/startup/ApplicationManager.h"
#include "online/startup/ConnectRules.h"
#include "online/startup/KazvenNotificationAndroid.h"
#include "ui/UIManager.h"

namespace Kazven {

ENGINE_COMPONENT(SceneController);
ENGINE_COMPONENT(SceneLogo);

void SceneController::Begin(const std::string& scene, ScreenFader::FadeType type,
                            std::function<void()> loaded) {
    SceneController& controller = *Instance();
    if (controller.m_Transitioning) return;
    controller.m_Transitioning = true;
    controller.StartRoutine(controller.Transition(scene, type, std::move(loaded)));
}
void SceneController::TransitionToScene(const std::string& scene, ScreenFader::FadeType type) {
    Begin(scene, type, {});
}
void SceneController::TransitionToScene(const std::string& scene, std::function<void()> loaded) {
    Begin(scene, ScreenFader::FadeType::Black, std::move(loaded));
}
void SceneController::TransitionToSceneWithoutLoading(const std::string& scene) {
    if (!Transitioning()) engine::Scenes::Load(scene);
}

engine::Task<> SceneController::Transition(std::string scene, ScreenFader::FadeType type,
                                           std::function<void()> loaded) {
    ScreenFader::InitLoadingCanvas();
    CurrentSceneName = scene;
    co_await ScreenFader::FadeSceneOut(type);
    co_await engine::NextFrame();
    engine::Scenes::Load(scene);
    co_await engine::NextFrame();
    ScreenFader::ShowProgress(1);
    if (loaded) loaded();
    co_await ScreenFader::FadeSceneIn();
    m_Transitioning = false;
}

void SceneLogo::Describe(engine::Fields& f) {
    f("ImageLogo", ImageLogo)("LogoTime", LogoTime)("TransitionToScene", TransitionToScene)("FadeType",
                                                                                            FadeType);
}
engine::Task<> SceneLogo::Show() {
    for (const auto& logo : ImageLogo)
        if (logo) logo->SetActive(false);
    for (size_t i = 0; i < ImageLogo.size(); ++i) {
        if (ImageLogo[i]) ImageLogo[i]->SetActive(true);
        co_await engine::Seconds(LogoTime);
        if (ImageLogo[i] && i + 1 < ImageLogo.size()) ImageLogo[i]->SetActive(false);
    }
    SceneController::TransitionToScene(TransitionToScene, FadeType);
}

namespace {

void Build(const char* address) {
    if (engine::SceneObject* prototype = engine::Templates::Find(address)) engine::Instantiate(*prototype);
}

}  // namespace

void DefineScenes() {
    ConnectRules();
    Outer().MakeNotification = [] { return std::make_unique<KazvenNotificationAndroid>(); };
    engine::Scenes::Define("SceneLogo", [] {
        ApplicationManager::Instance();
        UIManager::Install();
        Data::SettingData::InitSelectLanguage();  // before the first text shows
        Build("AudioController");
        Build("ScreenFader");
        Build("SceneLogo");
    });
    engine::Scenes::Define("SceneMain", [] { Build("SceneMain"); });
}

}  // namespace Kazven
