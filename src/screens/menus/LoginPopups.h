#pragma once

#include "engine/input/InputGates.h"
#include "engine/routines/Callback.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "online/cloud/KazvenFirebase.h"
#include "ui/KazvenUI.h"

namespace Kazven::Enums {

ENGINE_ENUM(EServerSelect, KOR = 1, KOR_2 = 2, GLOBAL = 100, IOS_1 = 1000)

}  // namespace Kazven::Enums

namespace Kazven::UI {

using Enums::EServerSelect;
class ButtonColor;

// Asks with which account to play. The sign-in by a typed id is for development builds.
class UILogin : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> SelectLoginGroup, AppleLogin, GoogleMailLogin, DebugMode;
    engine::Ref<engine::InputField> m_InputField;
    // Shows developers which servers there are; the choice changes nothing yet.
    engine::Ref<engine::SceneObject> SelectServerObject, SelectGroup;
    engine::Callback<void(ELoginType)> LoginCB;

    void SetActiveLoginButton(bool active);
    void OnClickGoogle() { Answer(ELoginType::Google); }
    void OnClickLoginGuest() { Answer(ELoginType::Guest); }
    void OnClickApple() { Answer(ELoginType::Apple); }
    void OnClickDebug();
    void OnClickSelectServer();
    void OnClickConfirmSelectServer(int /*server*/) { OnClickSelectServer(); }
    void Awake() override { closing_ = engine::GateGuard(engine::Gate::Closing); }
    void Describe(engine::Fields& f) override;

private:
    void Answer(ELoginType type);
    engine::GateGuard closing_;
    bool bSelectServerMode = false;  // the list of servers is open
};

// A server in that list.
class UISelectServerBtn : public engine::Component {
public:
    EServerSelect ServerType = EServerSelect::KOR;
    engine::Ref<engine::Text> TMPServerName;

    void Awake() override { SetServerInfo(ServerType); }
    void SetServerInfo(EServerSelect server);
    void Describe(engine::Fields& f) override;
};

// Nobody plays without having agreed to both.
class UIPolicyAgreePopup : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> CheckPolicyImg, CheckPersonalImg;
    engine::Ref<ButtonColor> BtnGameStart;
    engine::Callback<void(bool)> AgreeCB;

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

    // The page of the deployment; without one the text that comes with the game.
    static void ShowPolicy();
    static void ShowPersonal();

    void LoadPolicy() { StartRoutine(Show("Json/policy")); }
    void LoadPersonal() { StartRoutine(Show("Json/personal")); }
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Show(std::string address);
};

}  // namespace Kazven::UI
