#pragma once

#include <string>

#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "online/cloud/KazvenFirebase.h"
#include "ui/KazvenUI.h"
#include "ui/MiniLoading.h"

namespace Kazven::UI {

class ButtonColor;
class RadioButton;
class UITab_2;

// How the game looks and sounds, and the account. Another language and signing out end the game.
class UISetting final : public KazvenUI {
public:
    engine::Ref<UITab_2> RefTab;
    engine::Ref<engine::Text> tmpNick, tmpUID, tmpServer, tmpVersion, tmpLoginType;
    engine::Ref<engine::Image> imgPortrait, imgPortraitFrame, imgLoginType;
    engine::Color GuestColor, AccountColor;  // of the sign-in's ground
    engine::Ref<engine::SceneObject> objLink, objCafe, objDiscord;
    engine::Ref<RadioButton> btnBGM, btnSFX, btnEffect, btnCameraShake, btnFrame, btnLanguage;

    void OnClickLogOut();
    void OnClickDeleteAcc();
    void OnClickCopyUID();
    void OnClickLink();
    void OnClickShowPolicy();
    void OnClickShowPersonal();
    void OnClickCafe();
    void OnClickDiscord();
    void OnClickSendMail();  // questions are answered there, too

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void Initialize();
    void OnClickLanguage(const std::string& value);
};

// Binds a guest to an account that other devices know.
class UIConnectAccount final : public KazvenUI {
public:
    void OnClickLinkGoogle();
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> EndLink(ELinkResult result);
    MiniLoading::Guard waiting_;
};

// Deletes the account once the player has typed the word that is asked for.
class UIDeleteAccount final : public KazvenUI {
public:
    engine::Ref<engine::Text> TmpDesc;
    engine::Ref<engine::InputField> InputDelete;
    engine::Ref<ButtonColor> BtnDelete;
    engine::Callback<void(bool)> CB_SUCCESS;

    bool Check();
    void OnClickDelete();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> EndDelete(ELinkResult result);
    MiniLoading::Guard waiting_;
};

}  // namespace Kazven::UI
