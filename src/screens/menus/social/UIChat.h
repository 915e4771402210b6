#pragma once

#include <string>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "online/services/ChatMessageManager.h"
#include "ui/KazvenUI.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::UI {

// A message: on the left those of others, on the right the player's own.
class UIChatItem final : public engine::Component {
public:
    struct Side {
        engine::Ref<engine::SceneObject> Root, rtRank,
            rtTitle;  // the grounds of rank and title fit their texts
        engine::Ref<engine::Image> ImgPortrait, ImgFrame, ImgTitle;
        engine::Ref<engine::Text> tmpNick, tmpRank, tmpTitle, tmpMessage;
        void Describe(engine::Fields& f);
    };
    Side My, Other;
    engine::Ref<engine::SceneObject> ObjBanButton;
    engine::Callback<void()> REFRESH_CB;

    void Init(const stChatMessageData& message, bool activeBan);
    void OnClickBan();
    void Describe(engine::Fields& f) override;

private:
    void SetChat(const Side& side);
    stChatMessageData mMessage;
};

class UIChatBanListGridItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgPortraitFrame, ImgPortrait;
    engine::Ref<engine::Text> TMPBlockUser;
    engine::Callback<void()> REFRESH_CB;

    void SetItem(const ChatBanUser& user);
    void OnClickRemoveBlackList();
    void Describe(engine::Fields& f) override;

private:
    std::string uid_;
};

// The public channel, without those whom the player has blocked.
class UIChat final : public engine::Component {
public:
    engine::Ref<engine::InputField> InputField;
    engine::Ref<engine::SceneObject> objLock;  // over all, for players without a name
    engine::Ref<engine::RecyclingList> RefChatList, RefBlackList;
    engine::Ref<engine::SceneObject> ObjChat, ObjBlackList, ObjBlackListEmpty, ObjChatEmpty;
    engine::Ref<engine::SceneObject> ObjGround;  // of the messages; makes room for the list of the blocked
    engine::Ref<engine::Text> TMPBanButton;

    void Initialize();
    void OnClickSubmit();
    void OnClickShowBanList();

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    bool IsBanListOpen() const { return ObjBlackList && ObjBlackList->ActiveSelf(); }
    void ShowBanList(bool isOpen);
    void RefreshChat();  // from what the chat holds
    void PushUp();
    void RefreshBanUserGrid();

    std::vector<stChatMessageData> listMessageData;
    int adding_ = 0, removing_ = 0;
    float width_ = 0;  // of the ground without that list
};

class UIChatMain final : public KazvenUI {
public:
    engine::Ref<UIChat> RefChat;
    void OnStart() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
