#pragma once

#include <functional>
#include <string>

#include "engine/input/InputGates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

// A text with one or two buttons.
class PopupMessage : public KazvenUI {
public:
    engine::Ref<engine::Text> TMPDesc;
    engine::Ref<engine::SceneObject> BtnCancel;

    void SetPopup(const std::string& text, std::function<void()> ok, std::function<void()> cancel);
    void OnClickOk();
    void OnClickCancel();
    engine::GateGuard Blocks;  // held while it is open
    void Describe(engine::Fields& f) override;

private:
    // Its buttons close it even while closing is blocked.
    void Answer(std::function<void()>& answer);
    std::function<void()> ok_, cancel_;
};

// This version may not play on: to the store, or out.
class PopupNeedUpdate : public KazvenUI {
public:
    engine::Ref<engine::Text> TMPDesc;

    void SetPopup(const std::string& version);
    void Quit();
    void GotoStore();
    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    engine::GateGuard closing_;
};

// A line that rises and fades.
class Toast : public engine::Component {
public:
    engine::Ref<engine::Text> Label;
    void Show(const std::string& text);
    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    float age_ = 0;
};

}  // namespace Kazven::UI
