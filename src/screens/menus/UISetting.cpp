#include "screens/menus/UISetting.h"

#include "battle/core/GameManager.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserData.h"
#include "engine/core/App.h"
#include "engine/device/Device.h"
#include "engine/routines/Waits.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/Links.h"
#include "online/gameserver/VirtualServerManager.h"
#include "screens/ShortcutManager.h"
#include "screens/menus/LoginPopups.h"
#include "ui/Parts.h"
#include "ui/Popups.h"
#include "ui/UIManager.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UISetting);
ENGINE_COMPONENT(UIConnectAccount);
ENGINE_COMPONENT(UIDeleteAccount);

using Data::SettingData;
using Data::UserData;

namespace {

constexpr float BeforeResult = 0.2f;  // seconds that the loading sign stays after an answer

std::string LoginTypeText(ELoginType type) {
    switch (type) {
        case ELoginType::Google: return KZLocalization::GetConstString("Google_Login");
        case ELoginType::Apple: return KZLocalization::GetConstString("Apple_Login");
        case ELoginType::Guest: return KZLocalization::GetConstString("Guest_Login");
        case ELoginType::None:
        case ELoginType::Debug: return KZLocalization::GetConstString("DebugLogin");
    }
    return "";
}

// From here on nothing is won, touched or counted as time away. Held until the game has quit.
MiniLoading::Guard StopPlay() {
    GameManager::Instance()->StopGame();
    UserData::Instance()->SetLastActiveTime();
    return MiniLoading::BlockInput();
}
// The state is stored; nothing else may be.
void EndGame() {
    GameManager::Instance()->ForceClear();
    SaveSchedule::Instance()->StopSaveRequestCoroutine();
    KazvenFirebase::Instance()->LOGOUT_PROCESS = true;
    BehaviourTracker::Instance()->Enable = false;
    VirtualServerManager::CloseGuildServer();
    engine::App::Current().RequestQuit();
}
void LogOut() {
    if (KazvenFirebase::Instance()->IsAnonymous()) SettingData::Delete("DEBUG_LOGIN_KEY");
    KazvenFirebase::Instance()->Logout([stopped = StopPlay()](bool success) {
        if (!success) return;
        KazvenFirebase::Instance()->SignOut();
        EndGame();
    });
}
void ChangeLanguage(ESelectLanguage language) {
    SettingData::SetLanguage(language);
    SaveSchedule::Instance()->ForceSaveWait([stopped = StopPlay()] { EndGame(); });
}

void Offer(const engine::Ref<RadioButton>& options, const std::string& present,
           std::function<void(const std::string&)> pick) {
    if (!options) return;
    options->OnToggle.Add(*options, std::move(pick));
    options->InitialSelect(present);
}
void OfferSwitch(const engine::Ref<RadioButton>& options, bool isOn, void (*set)(bool)) {
    Offer(options, isOn ? "true" : "false", [set](const std::string& value) { set(value == "true"); });
}

}  // namespace

void UISetting::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefTab", RefTab)("tmpNick", tmpNick)("tmpUID", tmpUID)("tmpServer", tmpServer)("tmpVersion",
                                                                                      tmpVersion);
    f("imgPortrait", imgPortrait)("imgPortraitFrame", imgPortraitFrame)("imgLoginType", imgLoginType);
    f("GuestColor", GuestColor)("AccountColor", AccountColor)("tmpLoginType", tmpLoginType)(
        "objLink", objLink)("objCafe", objCafe)("objDiscord", objDiscord);
    f("btnBGM", btnBGM)("btnSFX", btnSFX)("btnEffect", btnEffect)("btnCameraShake", btnCameraShake);
    f("btnFrame", btnFrame)("btnLanguage", btnLanguage);
    f.Operation("OnClickLogOut", &UISetting::OnClickLogOut)
        .Operation("OnClickDeleteAcc", &UISetting::OnClickDeleteAcc);
    f.Operation("OnClickCopyUID", &UISetting::OnClickCopyUID)
        .Operation("OnClickLink", &UISetting::OnClickLink);
    f.Operation("OnClickShowPolicy", &UISetting::OnClickShowPolicy);
    f.Operation("OnClickShowPersonal", &UISetting::OnClickShowPersonal);
    f.Operation("OnClickCafe", &UISetting::OnClickCafe)
        .Operation("OnClickDiscord", &UISetting::OnClickDiscord)
        .Operation("OnClickSendMail", &UISetting::OnClickSendMail);
}

void UISetting::OnStart() {
    OfferSwitch(btnBGM, SettingData::UseBGM(), SettingData::SetUseBGM);
    OfferSwitch(btnSFX, SettingData::UseSFX(), SettingData::SetUseSFX);
    OfferSwitch(btnEffect, SettingData::UseHitVFX(), SettingData::SetUseHitVFX);
    OfferSwitch(btnCameraShake, SettingData::CameraShake(), SettingData::SetCameraShake);
    Offer(btnFrame, std::to_string(SettingData::Frame()),
          [](const std::string& value) { SettingData::SetFrame(KZUtils::GetIntFromObject(value, 60)); });
    Offer(btnLanguage, engine::EnumName(SettingData::Language()),
          [this](const std::string& value) { OnClickLanguage(value); });
    if (RefTab) RefTab->Initialize(0);
    Initialize();
}
void UISetting::Initialize() {
    const KazvenFirebase& cloud = *KazvenFirebase::Instance();
    const Data::User& user = *UserData::Instance()->ThisUser;
    Write(tmpNick, user.Name);
    Picture(imgPortrait, UIManager::GetPortraitSprite(user.PortraitID));
    Picture(imgPortraitFrame, UIManager::GetPortraitFrameSprite(user.PortraitFrameID));
    Write(tmpServer, std::string(KazvenFirebase::SERVER_NAME));
    Write(tmpUID, user.UserUid);
    Write(tmpVersion, "Ver." + engine::Get<engine::Device>().AppVersion);
    bool isGuest = cloud.loginType == ELoginType::Guest;
    Show(objLink, isGuest);
    if (imgLoginType) imgLoginType->Color = isGuest ? GuestColor : AccountColor;
    Write(tmpLoginType, LoginTypeText(cloud.loginType));
    Show(objCafe, !GetLinks().CommunityPage.empty());
    Show(objDiscord, !GetLinks().CommunityInvitation.empty());
}

void UISetting::OnClickLanguage(const std::string& value) {
    auto language = EnumHelper::ConvertStringToEnum<ESelectLanguage>(value);
    auto* question = UIManager::ShowPopupMessage(
        KZLocalization::GetConstString("Language_Change_Message"), [language] { ChangeLanguage(language); },
        [] {});
    auto markPresent = [options = btnLanguage] {
        if (options) options->InitialSelect(engine::EnumName(SettingData::Language()));
    };
    if (question)
        question->OnClose = markPresent;
    else
        markPresent();
}
void UISetting::OnClickLogOut() {
    bool isGuest = KazvenFirebase::Instance()->IsAnonymous();
    UIManager::ShowPopupMessage(KZLocalization::GetConstString(isGuest ? "GUEST_LOGOUT_NOTI" : "LOGOUT_NOTI"),
                                LogOut, [] {});
}
void UISetting::OnClickCopyUID() {
    engine::Get<engine::Device>().SetClipboard(UserData::Instance()->ThisUser->UserUid);
    KZUtils::Tell("Copy_ClipBoard");
}
void UISetting::OnClickShowPolicy() { UIPolicyDescPopup::ShowPolicy(); }
void UISetting::OnClickShowPersonal() { UIPolicyDescPopup::ShowPersonal(); }
void UISetting::OnClickCafe() { engine::Get<engine::Device>().OpenPage(GetLinks().CommunityPage); }
void UISetting::OnClickDiscord() { ShortcutManager::GotoContents(EContents::Discord, {}, false, true); }

void UISetting::OnClickSendMail() { OnClickDiscord(); }

void UISetting::OnClickLink() {
    auto* popup = UIManager::Open<UIConnectAccount>("UIAccountLinkPopup", EUIOpenType::POPUP);
    if (!popup) return;
    popup->OnClose = [self = engine::Ref(this)] {
        if (self) self->Initialize();
    };
}
void UISetting::OnClickDeleteAcc() {
    auto* popup = UIManager::Open<UIDeleteAccount>("UIAccountDeletePopup", EUIOpenType::POPUP);
    if (!popup) return;
    popup->CB_SUCCESS = [](bool) {
        KazvenFirebase::Instance()->SignOut();
        EndGame();
    };
    popup->OnClose = [self = engine::Ref(this)] {
        if (self) self->Initialize();
    };
}

void UIConnectAccount::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f.Operation("OnClickLinkGoogle", &UIConnectAccount::OnClickLinkGoogle);
}
void UIConnectAccount::OnClickLinkGoogle() {
    waiting_ = MiniLoading::BlockInput();
    KazvenFirebase::Instance()->LinkCompleteCB = [self = engine::Ref(this)](ELinkResult result) {
        if (self) self->StartRoutine(self->EndLink(result));
    };
    KazvenFirebase::Instance()->LinkGoogle();
}
engine::Task<> UIConnectAccount::EndLink(ELinkResult result) {
    co_await engine::RealSeconds(BeforeResult);
    waiting_.reset();
    Close();
    switch (result) {
        case ELinkResult::SUCCESS:
            UIManager::ShowPopupMessage(KZLocalization::GetConstString("LINK_SUCCESS"));
            break;
        case ELinkResult::FAIL:
            UIManager::ShowPopupMessage(KZLocalization::GetConstString("LINK_FAULT"));
            break;
        case ELinkResult::CANCEL:
            UIManager::ShowPopupMessage(KZLocalization::GetConstString("LINK_CANCLE"));
            break;
        default: break;
    }
}

void UIDeleteAccount::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TmpDesc", TmpDesc)("InputDelete", InputDelete)("BtnDelete", BtnDelete);
    f.Operation("OnClickDelete", &UIDeleteAccount::OnClickDelete);
}
void UIDeleteAccount::OnStart() {
    Write(TmpDesc,
          KZLocalization::ConstFormat("DELETE_AUTH_DESC", KZLocalization::GetConstString("DELETE_AUTH_KEY")));
    if (InputDelete) {
        InputDelete->OnChange.Add(*this, [this](const std::string&) { Check(); });
        InputDelete->Focus();
    }
    Check();
}
bool UIDeleteAccount::Check() {
    bool isTyped = InputDelete && InputDelete->GetText() == KZLocalization::GetConstString("DELETE_AUTH_KEY");
    if (!BtnDelete) return false;
    isTyped ? BtnDelete->SetNormal() : BtnDelete->SetDisable();
    return isTyped;
}
void UIDeleteAccount::OnClickDelete() {
    if (!Check())
        return void(UIManager::ShowPopupMessage(KZLocalization::GetConstString("NEED_INPUT_DELETE_KEY")));
    waiting_ = MiniLoading::BlockInput();
    KazvenFirebase::Instance()->DeleteAuth([self = engine::Ref(this)](ELinkResult result) {
        if (self) self->StartRoutine(self->EndDelete(result));
    });
}
engine::Task<> UIDeleteAccount::EndDelete(ELinkResult result) {
    co_await engine::RealSeconds(BeforeResult);
    waiting_.reset();
    auto succeeded = CB_SUCCESS;
    Close();
    switch (result) {
        case ELinkResult::SUCCESS: {
            // There is nothing to go back to, whether the player has read it or not.
            auto end = [succeeded] {
                if (succeeded) succeeded(true);
            };
            auto* message = UIManager::ShowPopupMessage(KZLocalization::GetConstString("DELETE_ACC_SUCCESS"));
            if (!message) end();
            if (message) message->OnClose = end;
            break;
        }
        case ELinkResult::FAIL:
            UIManager::ShowPopupMessage(KZLocalization::GetConstString("DELETE_ACC_FAULT"));
            break;
        case ELinkResult::CANCEL:
            UIManager::ShowPopupMessage(KZLocalization::GetConstString("DELETE_ACC_CANCLE"));
            break;
        default: break;
    }
}

}  // namespace Kazven::UI
