#include "screens/menus/social/PopupMessageChangeNickName.h"

#include <algorithm>
#include <array>

#include "battle/core/GameManager.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserData.h"
#include "engine/data/Utf8.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/services/KazvenAdjust.h"
#include "online/services/RankingSystemManager.h"
#include "screens/menus/UITopBar.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(PopupMessageChangeNickName);

using namespace Data;

namespace {

constexpr double Cost = 1000;  // diamonds, from the second name on
constexpr size_t Shortest = 2, Longest = 8;

struct Range {
    char32_t from, to;
};
constexpr std::array Letters = {
    Range{U'a', U'z'},           Range{U'A', U'Z'},           Range{U'0', U'9'},            // Latin
    Range{U'\uAC00', U'\uD787'},                                                            // Hangul
    Range{U'\u3041', U'\u3094'}, Range{U'\u30A1', U'\u30F4'}, Range{U'\u30FC', U'\u30FC'},  // kana
    Range{U'\u3005', U'\u3006'}, Range{U'\u3024', U'\u3024'}, Range{U'\u4E00', U'\u9FA5'},  // ideographs
};
bool IsAllowed(char32_t letter) {
    return std::ranges::any_of(Letters,
                               [letter](Range range) { return letter >= range.from && letter <= range.to; });
}

User& Player() { return *UserData::Instance()->ThisUser; }
bool IsFree() { return Player().ChangeNickNameCount == 0; }

}  // namespace

void PopupMessageChangeNickName::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("m_InputField", m_InputField)("BtnCancel", BtnCancel)("BtnFree", BtnFree)("TMPMessage", TMPMessage);
    f("BtnOK", BtnOK).Operation("HandleBtnOk", &PopupMessageChangeNickName::HandleBtnOk);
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
    Show(BtnFree, IsFree());
    Show(BtnOK, !IsFree());
    if (BtnOK && !IsFree()) BtnOK->SetCost(ECurrency::Diamond, Cost, false);
    Show(BtnCancel, mCancelAction != nullptr);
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
    std::u32string typed = engine::FromUtf8(text), name = typed;
    std::erase_if(name, [](char32_t letter) { return !IsAllowed(letter); });
    if (name.size() > Longest) {
        name.resize(Longest);
        KZUtils::Tell("NICKNAME_LENGTH_OVER");
    } else if (name != typed) {
        KZUtils::Tell("NICKNAME_CHECK_FILTER");
    }
    if (m_InputField) m_InputField->SetTextSilently(engine::ToUtf8(name));
}

void PopupMessageChangeNickName::HandleBtnOk() {
    if (!m_InputField || waiting_) return;
    if (!IsFree() && !ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_DIAMOND, Cost))
        return KZUtils::Tell("NOT_ENOUGH_ITEM");
    inputstring = m_InputField->GetText();
    std::erase(inputstring, ' ');
    size_t length = engine::FromUtf8(inputstring).size();
    if (length < Shortest || length > Longest) {
        m_InputField->SetTextSilently("");
        return KZUtils::Tell("NICKNAME_CHECK_LENGTH");
    }
    if (std::string masked; SettingData::Instance()->GetStringFilter(inputstring, masked))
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
    // Who waits for the name must not wait for ever.
    auto goOn = [ok = std::move(mOkAction)] {
        if (ok) ok();
        UIManager::CloseAll();
    };
    if (!UIManager::ShowPopupMessageCloseAction(KZLocalization::GetConstString("Server_No_Reaction_Retry"),
                                                {}, goOn))
        goOn();
}
void PopupMessageChangeNickName::TakeName() {
    auto ok = std::move(mOkAction);
    Close();
    if (IsFree())
        KazvenAdjust::TrackMakeNickName();
    else if (!ItemsData::Instance()->UseItem(ItemsData::ITEM_ID_DIAMOND, Cost,
                                             eItemLogResult::D_CHANGE_NICKNAME, true))
        return KZUtils::Tell("NOT_ENOUGH_ITEM");
    Player().Name = inputstring;
    ++Player().ChangeNickNameCount;
    UserData::Instance()->SaveData();
    GameManager::ForceSave();
    RankingSystemManager::SendSyncAccount();
    UITopBar::RefreshProfile();
    KZUtils::Tell("Change_Success");
    if (ok) ok();
}

void PopupMessageChangeNickName::HandleBtnCancel() {
    auto cancel = std::move(mCancelAction);
    Close();
    if (cancel) cancel();
}

}  // namespace Kazven::UI
