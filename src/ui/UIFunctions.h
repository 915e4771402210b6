#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace Kazven::UI {

// What buttons of templates do without code of their own.
class UIFunctions final : public engine::Component {
public:
    void OpenUITemplate(const std::string& address);
    void OpenUITemplateUnderTopbar(const std::string& address);
    void OpenUITemplateWithFX(const std::string& address) { OpenUITemplate(address); }
    void CloseCurrutnUI();
    void ShowToast(const std::string& message);
    void ShowPopup(const std::string& message);
    void OnOffObject(engine::SceneObject* object);
    void OnOffEnable(engine::SceneObject* object);  // what it draws
    void GotoSceneMain() { GotoScene("SceneMain"); }
    void GotoSceneLogo() { GotoScene("SceneLogo"); }
    void GotoScene(const std::string& sceneName);
    void QuitApp();

    void Describe(engine::Fields& f) override;
};

// Art that covers a screen of 16:9 grows with wider ones.
void CoverWideScreen(const engine::SceneObject& art);

}  // namespace Kazven::UI
