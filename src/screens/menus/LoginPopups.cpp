#include "screens/menus/LoginPopups.h"

#include <algorithm>

#include "data/framework/ResHelper.h"
#include "data/profile/SettingData.h"
#include "engine/device/Device.h"
#include "foundation/KZLocalization.h"
#include "foundation/Links.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UILogin);
ENGINE_COMPONENT(UISelectServerBtn);
ENGINE_COMPONENT(UIPolicyAgreePopup);
ENGINE_COMPONENT(UIPolicyDescPopup);

void UILogin::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("SelectLoginGroup", SelectLoginGroup)("AppleLogin", AppleLogin)("GoogleMailLogin", GoogleMailLogin)(
        "DebugMode", DebugMode)("m_InputField", m_InputField)("SelectServerObject", SelectServerObject)(
        "SelectGroup", SelectGroup)
        .Operation("OnClickGoogle", &UILogin::OnClickGoogle)
        .Operation("OnClickLoginGuest", &UILogin::OnClickLoginGuest)
        .Operation("OnClickApple", &UILogin::OnClickApple)
        .Operation("OnClickDebug", &UILogin::OnClickDebug)
        .Operation("OnClickSelectServer", &UILogin::OnClickSelectServer)
        .Operation("OnClickConfirmSelectServer", &UILogin::OnClickConfirmSelectServer);
}
void UILogin::SetActiveLoginButton(bool active) {
    if (SelectLoginGroup) SelectLoginGroup->SetActive(active);
    bSelectServerMode = true;
    if (DebugMode) DebugMode->SetActive(false);
    if (AppleLogin) AppleLogin->SetActive(false);
    if (GoogleMailLogin) GoogleMailLogin->SetActive(true);
}
void UILogin::Answer(ELoginType type) {
    LoginCB(type);
    SetActiveLoginButton(false);
    Close();
}
void UILogin::OnClickDebug() {
#ifndef NDEBUG
    std::string key = m_InputField ? m_InputField->GetText() : std::string();
    std::erase(key, ' ');
    if (key.empty()) return;
    Data::SettingData::Set("DEBUG_LOGIN_KEY", key);
    Answer(ELoginType::Debug);
#endif
}

void UILogin::OnClickSelectServer() {
    bSelectServerMode = !bSelectServerMode;
    if (SelectGroup) SelectGroup->SetActive(bSelectServerMode);
}

void UISelectServerBtn::Describe(engine::Fields& f) {
    f("ServerType", ServerType)("TMPServerName", TMPServerName);
}
void UISelectServerBtn::SetServerInfo(EServerSelect server) {
    ServerType = server;
    if (TMPServerName) TMPServerName->SetText(engine::EnumName(server));
}

void UIPolicyAgreePopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("CheckPolicyImg", CheckPolicyImg)("CheckPersonalImg", CheckPersonalImg)("BtnGameStart", BtnGameStart)
        .Operation("CheckPolicy", &UIPolicyAgreePopup::CheckPolicy)
        .Operation("CheckPersonal", &UIPolicyAgreePopup::CheckPersonal)
        .Operation("OnClickOk", &UIPolicyAgreePopup::OnClickOk)
        .Operation("OnClickShowPolicy", &UIPolicyAgreePopup::OnClickShowPolicy)
        .Operation("OnClickShowPersnoal", &UIPolicyAgreePopup::OnClickShowPersnoal);
}
void UIPolicyAgreePopup::InitPage() {
    if (CheckPolicyImg) CheckPolicyImg->SetActive(bPolicyCheck);
    if (CheckPersonalImg) CheckPersonalImg->SetActive(bPersonalCheck);
    RefreshGameStartBtn();
}
void UIPolicyAgreePopup::RefreshGameStartBtn() {
    bool agrees = bPolicyCheck && bPersonalCheck;
    if (BtnGameStart) agrees ? BtnGameStart->SetNormal() : BtnGameStart->SetDisable();
}
void UIPolicyAgreePopup::CheckPolicy() {
    bPolicyCheck = !bPolicyCheck;
    InitPage();
}
void UIPolicyAgreePopup::CheckPersonal() {
    bPersonalCheck = !bPersonalCheck;
    InitPage();
}
void UIPolicyAgreePopup::OnClickOk() {
    if (!bPolicyCheck || !bPersonalCheck) return UIManager::ShowToast(KZLocalization::Get("Start/TermsNote"));
    AgreeCB(true);
    Close();
}
void UIPolicyAgreePopup::OnClickShowPolicy() { UIPolicyDescPopup::ShowPolicy(); }
void UIPolicyAgreePopup::OnClickShowPersnoal() { UIPolicyDescPopup::ShowPersonal(); }

void UIPolicyDescPopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TMPPolicyText", TMPPolicyText);
}
void UIPolicyDescPopup::ShowPolicy() {
    if (!GetLinks().TermsOfService.empty())
        return void(engine::Get<engine::Device>().OpenPage(GetLinks().TermsOfService));
    if (auto* text = UIManager::Open<UIPolicyDescPopup>("UIPolicyDescPopup", EUIOpenType::POPUP))
        text->LoadPolicy();
}
void UIPolicyDescPopup::ShowPersonal() {
    if (!GetLinks().PersonalData.empty())
        return void(engine::Get<engine::Device>().OpenPage(GetLinks().PersonalData));
    if (auto* text = UIManager::Open<UIPolicyDescPopup>("UIPolicyDescPopup", EUIOpenType::POPUP))
        text->LoadPersonal();
}
engine::Task<> UIPolicyDescPopup::Show(std::string address) {
    if (Data::SettingData::Language() != ESelectLanguage::KOR) address += "_en";
    engine::AssetText text = co_await Data::AssetCatalogManager::GetAssetAsync(address);
    if (!text || !TMPPolicyText) co_return;
    TMPPolicyText->SetText(*text);
    Data::AssetCatalogManager::ReleaseAsset(address);
}

}  // namespace Kazven::UI
