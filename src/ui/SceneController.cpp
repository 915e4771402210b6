#include "ui/SceneController.h"

#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"

namespace Kazven {

ENGINE_COMPONENT(SceneController);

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

}  // namespace Kazven
