#include "startup/SceneLogo.h"

#include "data/profile/SettingData.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Templates.h"
#include "startup/ApplicationManager.h"
#include "startup/ConnectFloors.h"
#include "ui/SceneController.h"

namespace Kazven {

ENGINE_COMPONENT(SceneLogo);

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
    ConnectFloors();
    engine::Scenes::Define("SceneLogo", [] {
        ApplicationManager::Instance();
        Data::SettingData::InitSelectLanguage();  // before the first text shows
        Build("AudioController");
        Build("ScreenFader");
        Build("SceneLogo");
    });
    engine::Scenes::Define("SceneMain", [] { Build("SceneMain"); });
}

}  // namespace Kazven
