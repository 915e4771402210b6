#pragma once

#include <functional>

#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "online/cloud/KazvenFirebase.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

// Asks with which account to play. The sign-in by a typed id is for development builds.
class UILogin : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> SelectLoginGroup, AppleLogin, GoogleMailLogin, DebugMode;
    engine::Ref<engine::InputField> m_InputField;
    std::function<void(ELoginType)> LoginCB;

    void SetActiveLoginButton(bool active);
    void OnClickGoogle() { Answer(ELoginType::Google); }
    void OnClickLoginGuest() { Answer(ELoginType::Guest); }
    void OnClickApple() { Answer(ELoginType::Apple); }
    void OnClickDebug();
    void Describe(engine::Fields& f) override;

private:
    void Answer(ELoginType type);
};

// Nobody plays without having agreed to both.
class UIPolicyAgreePopup : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> CheckPolicyImg, CheckPersonalImg;
    engine::Ref<engine::Button> BtnGameStart;
    std::function<void(bool)> AgreeCB;

    void InitPage();
    void CheckPolicy();
    void CheckPersonal();
    void OnClickOk();
    void OnClickShowPolicy();
    void OnClickShowPersnoal();
    void Describe(engine::Fields& f) override;

private:
    void RefreshGameStartBtn();
    bool bPolicyCheck = false, bPersonalCheck = false;
};

// One of the texts that are agreed to.
class UIPolicyDescPopup : public KazvenUI {
public:
    engine::Ref<engine::Text> TMPPolicyText;

    void LoadPolicy() { StartRoutine(Show("Json/policy")); }
    void LoadPersonal() { StartRoutine(Show("Json/personal")); }
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Show(std::string address);
};

}  // namespace Kazven::UI
