#pragma once

#include <string>
#include <vector>

#include "engine/routines/Task.h"
#include "engine/ui/Image.h"
#include "ui/ScreenFader.h"

namespace Kazven {

// Shows the makers' marks one after the other, then goes on to the game.
class SceneLogo : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> ImageLogo;
    float LogoTime = 1.1f;  // seconds each
    std::string TransitionToScene = "SceneMain";
    ScreenFader::FadeType FadeType = ScreenFader::FadeType::Black;

    void Start() override { StartRoutine(Show()); }
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Show();
};

// Makes both scenes known and brings up what lives as long as the program.
void DefineScenes();

}  // namespace Kazven
