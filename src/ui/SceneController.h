#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/routines/Task.h"
#include "engine/ui/Image.h"
#include "foundation/MonoSingleton.h"
#include "ui/ScreenFader.h"

namespace Kazven {

// Changes scenes behind the fader. While one change is under way, others are ignored.
class SceneController : public MonoSingleton<SceneController> {
public:
    std::string CurrentSceneName;

    static void TransitionToScene(const std::string& scene, ScreenFader::FadeType type);
    static void TransitionToScene(const std::string& scene, std::function<void()> loaded);
    static void TransitionToSceneWithoutLoading(const std::string& scene);
    static bool Transitioning() { return Instance()->m_Transitioning; }

private:
    static void Begin(const std::string& scene, ScreenFader::FadeType type, std::function<void()> loaded);
    engine::Task<> Transition(std::string scene, ScreenFader::FadeType type, std::function<void()> loaded);

    bool m_Transitioning = false;
};

}  // namespace Kazven
