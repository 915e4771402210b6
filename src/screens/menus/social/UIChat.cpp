#include "screens/menus/social/UIChat.h"

#include <algorithm>
#include <array>

#include "data/profile/PortraitsData.h"
#include "data/profile/UserData.h"
#include "engine/data/Numbers.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Arrival.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIChatItem);
ENGINE_COMPONENT(UIChatBanListGridItem);
ENGINE_COMPONENT(UIChat);
ENGINE_COMPONENT(UIChatMain);

using Data::PortraitsData;
using Data::UserData;

namespace {

constexpr float BesideText = 20, AroundMessage = 140, BetweenLists = 20;  // reference pixels

// Places among the stages, from the first one on; the last colour is everybody else's.
constexpr std::array RankColors = {"<color=red>{0}</color>", "<color=#F140FF>{0}</color>",
                                   "<color=#00C0FF>{0}</color>", "<color=#84FF00>{0}</color>",
                                   "<color=#989898>{0}</color>"};
std::string RankText(int64_t place) {
    if (place <= 0) return KZLocalization::ConstFormat("RANKING_WORD", "-");
    size_t color = place <= 3 ? static_cast<size_t>(place - 1) : place <= 10 ? 3 : 4;
    return engine::Format(RankColors[color], "[" + KZLocalization::ConstFormat("RANKING_WORD", place) + "]");
}

void FitWidth(const engine::Ref<engine::SceneObject>& ground, const engine::Ref<engine::Text>& label) {
    if (ground && label) ground->GetRect()->SetWidth(label->PreferredSize().x + BesideText);
}

}  // namespace

void UIChatItem::Side::Describe(engine::Fields& f) {
    f("Root", Root)("rtRank", rtRank)("rtTitle", rtTitle)("ImgPortrait", ImgPortrait)("ImgFrame", ImgFrame);
    f("ImgTitle", ImgTitle)("tmpNick", tmpNick)("tmpRank", tmpRank)("tmpTitle", tmpTitle)("tmpMessage",
                                                                                          tmpMessage);
}
void UIChatItem::Describe(engine::Fields& f) {
    f("My", My)("Other", Other)("ObjBanButton", ObjBanButton)
        .Operation("OnClickBan", &UIChatItem::OnClickBan);
}
void UIChatItem::Init(const stChatMessageData& message, bool activeBan) {
    mMessage = message;
    bool isMine = mMessage.USER_ID == UserData::Instance()->ThisUser->Uid;
    Show(My.Root, isMine);
    Show(Other.Root, !isMine);
    Show(ObjBanButton, !isMine && activeBan);
    SetChat(isMine ? My : Other);
}
void UIChatItem::SetChat(const Side& side) {
    Picture(side.ImgPortrait, UIManager::GetPortraitSprite(mMessage.PORTRAIT));
    Picture(side.ImgFrame, UIManager::GetPortraitFrameSprite(mMessage.PORTRAIT_FRAME));
    const PortraitsData& portraits = *PortraitsData::Instance();
    std::string title = portraits.GetPortraitTitleName(mMessage.PORTRAIT_TITLE);
    Write(side.tmpTitle, title.empty() ? KZLocalization::GetConstString("NO_EQUIPO_PORTRAIT_TITLE") : title);
    if (side.tmpTitle) side.tmpTitle->Color = portraits.GetPortraitTitleTextColor(mMessage.PORTRAIT_TITLE);
    if (side.ImgTitle) side.ImgTitle->Color = portraits.GetPortraitTitleBackColor(mMessage.PORTRAIT_TITLE);
    Write(side.tmpNick, mMessage.SENDER);
    Write(side.tmpRank, RankText(mMessage.SCORE));
    FitWidth(side.rtTitle, side.tmpTitle);
    FitWidth(side.rtRank, side.tmpRank);
    Write(side.tmpMessage, mMessage.MESSAGE);
    if (!side.tmpMessage) return;
    float width = side.tmpMessage->Owner().GetRect()->Size().x;
    Owner().GetRect()->SetHeight(side.tmpMessage->PreferredSize(width).y + AroundMessage);
}
void UIChatItem::OnClickBan() {
    ChatMessageManager::Instance()->AddBanUser(mMessage);
    REFRESH_CB();
}

void UIChatBanListGridItem::Describe(engine::Fields& f) {
    f("ImgPortraitFrame", ImgPortraitFrame)("ImgPortrait", ImgPortrait)("TMPBlockUser", TMPBlockUser);
    f.Operation("OnClickRemoveBlackList", &UIChatBanListGridItem::OnClickRemoveBlackList);
}
void UIChatBanListGridItem::SetItem(const ChatBanUser& user) {
    uid_ = user.uid;
    int frame = user.portraitFrameID, portrait = user.portraitID;
    Picture(ImgPortraitFrame, UIManager::GetPortraitFrameSprite(
                                  frame != 0 ? frame : PortraitsData::CONST_DEFAULT_PORTRAIT_FRAME_ID));
    Picture(ImgPortrait, UIManager::GetPortraitSprite(
                             portrait != 0 ? portrait : PortraitsData::CONST_DEFAULT_PORTRAIT_ID));
    Write(TMPBlockUser, user.nick);
}
void UIChatBanListGridItem::OnClickRemoveBlackList() {
    ChatMessageManager::Instance()->RemoveBanUser(uid_);
    REFRESH_CB();
}

void UIChat::Describe(engine::Fields& f) {
    f("InputField", InputField)("objLock", objLock)("RefChatList", RefChatList)("RefBlackList", RefBlackList);
    f("ObjChat", ObjChat)("ObjBlackList", ObjBlackList)("ObjBlackListEmpty", ObjBlackListEmpty);
    f("ObjGround", ObjGround)("ObjChatEmpty", ObjChatEmpty)("TMPBanButton", TMPBanButton);
    f.Operation("OnClickSubmit", &UIChat::OnClickSubmit)
        .Operation("OnClickShowBanList", &UIChat::OnClickShowBanList);
}
void UIChat::Awake() {
    if (ObjGround) width_ = ObjGround->GetRect()->Size().x;
}
void UIChat::Initialize() {
    bool hasName = UserData::Instance()->ThisUser->ChangeNickNameCount > 0;
    Show(objLock, !hasName);
    if (hasName && InputField) InputField->Focus();
}
void UIChat::OnEnable() {
    Show(ObjChat, true);
    ShowBanList(false);
    ChatMessageManager& chat = *ChatMessageManager::Instance();
    adding_ = chat.ACTION_ADD.Add(*this, [this](const stChatMessageData&) {
        RefreshChat();
        PushUp();
    });
    removing_ = chat.ACTION_REMOVE.Add(*this, [this](const stChatMessageData&) { RefreshChat(); });
}
void UIChat::OnDisable() {
    ChatMessageManager* chat = ChatMessageManager::Existing();
    if (!chat) return;
    chat->ACTION_ADD.Remove(adding_);
    chat->ACTION_REMOVE.Remove(removing_);
}

void UIChat::RefreshChat() {
    ChatMessageManager& chat = *ChatMessageManager::Instance();
    listMessageData = chat.LIST_MESSAGE_DATA();
    std::erase_if(listMessageData,
                  [&chat](const stChatMessageData& message) { return chat.IsBanned(message.USER_ID); });
    Show(ObjChatEmpty, listMessageData.empty());
    if (!RefChatList) return;
    RefChatList->Show(static_cast<int>(listMessageData.size()), [this](engine::SceneObject& row, int idx) {
        auto* item = row.GetComponent<UIChatItem>();
        if (!item) return;
        item->REFRESH_CB = [this] {
            RefreshChat();
            RefreshBanUserGrid();
        };
        // Row 0 lies at the lower edge.
        item->Init(listMessageData[listMessageData.size() - 1 - static_cast<size_t>(idx)], IsBanListOpen());
    });
}
// The newest message pushes the others up, if it shows.
void UIChat::PushUp() {
    engine::SceneObject* newest = RefChatList ? RefChatList->RowOf(0) : nullptr;
    if (!newest) return;
    float height = newest->GetRect()->Size().y + RefChatList->Spacing.y;
    for (int i = 0; i < RefChatList->Count(); ++i)
        if (engine::SceneObject* row = RefChatList->RowOf(i))
            Arrival::Begin(*row, {0, -height}, 0.15f, 0, i == 0);
}
void UIChat::OnClickSubmit() {
    if (!InputField) return;
    if (const std::string& text = InputField->GetText(); !engine::Trimmed(text).empty())
        ChatMessageManager::Instance()->SendMessage(text);
    InputField->SetTextSilently("");
    InputField->Focus();  // for the next line
}

void UIChat::OnClickShowBanList() { ShowBanList(!IsBanListOpen()); }
void UIChat::ShowBanList(bool isOpen) {
    Show(ObjBlackList, isOpen);
    if (ObjGround && ObjBlackList)
        ObjGround->GetRect()->SetWidth(isOpen ? width_ - ObjBlackList->GetRect()->Size().x - BetweenLists
                                              : width_);
    Write(TMPBanButton, KZLocalization::Get(isOpen ? "Screen/CloseBlockList" : "Screen/BlockList"));
    RefreshChat();
    if (isOpen) RefreshBanUserGrid();
}
void UIChat::RefreshBanUserGrid() {
    const auto& banned = ChatMessageManager::Instance()->BanUserList();
    Show(ObjBlackListEmpty, banned.empty());
    if (!RefBlackList) return;
    RefBlackList->Show(static_cast<int>(banned.size()), [this](engine::SceneObject& row, int idx) {
        auto* item = row.GetComponent<UIChatBanListGridItem>();
        const auto& users = ChatMessageManager::Instance()->BanUserList();
        if (!item || static_cast<size_t>(idx) >= users.size()) return;
        item->REFRESH_CB = [this] {
            RefreshChat();
            RefreshBanUserGrid();
        };
        item->SetItem(users[static_cast<size_t>(idx)]);
    });
}

void UIChatMain::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefChat", RefChat);
}
void UIChatMain::OnStart() {
    if (RefChat) RefChat->Initialize();
}

}  // namespace Kazven::UI
