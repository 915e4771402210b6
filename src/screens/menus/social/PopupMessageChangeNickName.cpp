#include "screens/menus/social/PopupMessageChangeNickName.h"

#include "data/profile/Nickname.h"
#include "data/profile/SettingData.h"
#include "engine/input/Input.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/services/KazvenAdjust.h"
#include "online/services/RankingSystemManager.h"
#include "screens/battle/UITopBar.h"
#include "ui/Parts.h"
#include "ui/Popups.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PopupMessageChangeNickName);

void PopupMessageChangeNickName::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("m_InputField", m_InputField)("BtnCancel", BtnCancel)("BtnFree", BtnFree)("TMPMessage", TMPMessage);
    f("BtnOK", BtnOK).Operation("HandleBtnOk", &PopupMessageChangeNickName::HandleBtnOk);
    f.Operation("HandleEnter", &PopupMessageChangeNickName::HandleEnter);
    f.Operation("HandleBtnCancel", &PopupMessageChangeNickName::HandleBtnCancel);
}
void PopupMessageChangeNickName::SetPopup(const std::string& message, std::function<void()> okCallback,
                                          std::function<void()> cancelCallback) {
    Write(TMPMessage, message);
    mOkAction = std::move(okCallback);
    mCancelAction = std::move(cancelCallback);
    if (m_InputField && m_InputField->Placeholder)
        if (auto* holder = m_InputField->Placeholder->GetComponent<engine::Text>())
            holder->SetText(KZLocalization::GetConstString("NickChangeHolder"));
    double cost = Nickname::Cost();
    Show(BtnFree, cost == 0);
    Show(BtnOK, cost > 0);
    if (BtnOK && cost > 0) BtnOK->SetCost(ECurrency::Diamond, cost, false);
    Show(BtnCancel, mCancelAction != nullptr);
}
void PopupMessageChangeNickName::OnStart() {
    if (m_InputField) m_InputField->Focus();
}
void PopupMessageChangeNickName::OnEnable() {
    if (m_InputField)
        editing_ =
            m_InputField->OnEndEdit.Add(*this, [this](const std::string& value) { OnValueCheck(value); });
}
void PopupMessageChangeNickName::OnDisable() {
    if (m_InputField) m_InputField->OnEndEdit.Remove(editing_);
}

void PopupMessageChangeNickName::OnValueCheck(const std::string& text) {
    std::string name = Nickname::Clean(text);
    if (m_InputField) m_InputField->SetTextSilently(name);
    cleaned_ = name != text;
}
void PopupMessageChangeNickName::Update() {
    if (engine::Get<engine::Input>().Touches().empty()) cleaned_ = false;
}

void PopupMessageChangeNickName::HandleEnter() {
    if (Nickname::Cost() == 0) HandleBtnOk();
}
void PopupMessageChangeNickName::HandleBtnOk() {
    if (!m_InputField) return;
    m_InputField->Focus();  // for another name, should this one be refused
    if (waiting_ || cleaned_) return;
    if (!Nickname::CanPay()) return KZUtils::Tell("NOT_ENOUGH_DIAMOND");
    inputstring = m_InputField->GetText();
    if (!Nickname::IsLongEnough(inputstring)) {
        m_InputField->SetTextSilently("");
        return KZUtils::Tell("NICKNAME_CHECK_LENGTH");
    }
    if (std::string masked; Data::SettingData::Instance()->GetStringFilter(inputstring, masked))
        return KZUtils::Tell("Contain_Bad_Words");
    waiting_ = MiniLoading::BlockInput();
    VirtualServerManager::SendNickNameDuplicateCheck(
        inputstring, [self = engine::Ref(this)](int, const PacketData& packet) {
            if (self) self->CompleteCheckNickName(VirtualServerManager::ErrorOf(packet));
        });
}
void PopupMessageChangeNickName::CompleteCheckNickName(ERROR_CODE code) {
    waiting_.reset();
    if (code == ERROR_CODE::SUCCESS) return TakeName();
    if (code == ERROR_CODE::DUPLICATE_NICK_NAME) return KZUtils::Tell("Duplicate_ID");
    Close();
    // What waits for the name must not wait for ever.
    auto goOn = [ok = std::move(mOkAction)] {
        ok();
        UIManager::CloseAll();
    };
    auto* message = UIManager::ShowPopupMessage(KZLocalization::GetConstString("Server_No_Reaction_Retry"));
    if (!message) return goOn();
    message->OnClose = goOn;
}
void PopupMessageChangeNickName::TakeName() {
    auto ok = std::move(mOkAction);
    Close();
    bool isFirst = Nickname::Cost() == 0;
    if (!Nickname::Take(inputstring)) return;
    if (isFirst) KazvenAdjust::TrackMakeNickName();
    RankingSystemManager::SendSyncAccount();
    UITopBar::RefreshProfile();
    KZUtils::Tell("Change_Success");
    ok();
}

void PopupMessageChangeNickName::HandleBtnCancel() {
    auto cancel = std::move(mCancelAction);
    Close();
    cancel();
}

}  // namespace Kazven::UI
