#include "data/framework/SaveSchedule.h"
#include "data/profile/EventSystemManager.h"
#include "data/profile/PlayerIds.h"
#include "data/profile/PostData.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "foundation/KZLocalization.h"
#include "foundation/OuterServices.h"
#include "online/cloud/EndOfGame.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/services/ChatMessageManager.h"

namespace Kazven {

using engine::Value;

void KazvenFirebase::SyncConnectListener() {
    DB_Connect = true;
    Listen(CloudDatabase::Current().ListenValue(Root.Child(".info").Child("connected"),
                                                [this](const Value& connected) {
                                                    if (connected.IsNothing()) return;
                                                    DB_Connect = connected.AsBool();
                                                    // Sent later, it would go over what another device has
                                                    // stored meanwhile.
                                                    if (!DB_Connect) DiscardSaves();
                                                }));
}

// The operator may turn a switch at any time.
void KazvenFirebase::SyncOperator() {
    CloudNode switches = _root_Login.Child("GATE_WAY").Child("__connect_info");
    if (!_gatewayInfo->connectInfo) _gatewayInfo->connectInfo.emplace();
    auto listen = [&](const char* name, auto change) {
        Listen(
            CloudDatabase::Current().ListenValue(switches.Child(name), [this, change](const Value& record) {
                if (!record.IsNothing() && _gatewayInfo && _gatewayInfo->connectInfo)
                    change(*_gatewayInfo->connectInfo, record);
            }));
    };
    listen("user_kick_info", [](kzFirebase_ConnectInfo& info, const Value& record) {
        info.userKickInfo.Parse(record);
        info.userKickInfo.CheckUserKick();
    });
    listen("disconnect_info", [](kzFirebase_ConnectInfo& info, const Value& record) {
        info.disconnectInfo.Parse(record);
        info.disconnectInfo.CheckDisconnect();
    });
    listen("version_info", [](kzFirebase_ConnectInfo& info, const Value& record) {
        info.versionInfo.Parse(record);
        info.versionInfo.CheckVersion();
    });
    listen("ingame_message_info", [](kzFirebase_ConnectInfo& info, const Value& record) {
        info.ingamemessageInfo.Parse(record);
        info.ingamemessageInfo.CheckIngameMessage();
    });
}

void KazvenFirebase::SyncPostListener() {
    CloudNode posts =
        Root.Child(engine::EnumName(EDataType::PostsData)).Child(PlayerIds::Instance()->UserUid);
    Listen(CloudDatabase::Current().ListenChildAdded(
        posts, [this](const std::string& name, const Value& record) {
            if (record.IsNothing()) return;
            try {
                // The game's own are known; so are those that came with the other records, expired ones too.
                auto post = Data::Post::Read(name, record);
                if (post->IsEditorReward <= 0 || !post->CheckValid()) return;
                Data::PostData::Instance()->PushPostBox(post);
                _PostForceRefresh();
            } catch (const std::exception& failure) {
                engine::Log::Error("Cloud", std::string("post Error: ") + failure.what());
            }
        }));
}

void KazvenFirebase::EventCheck() {
    Listen(CloudDatabase::Current().ListenValue(Root.Child("PUSH").Child("EVENT"), [](const Value& events) {
        EventSystemManager& pushed = *EventSystemManager::Instance();
        pushed.ClearData();
        for (const auto& [key, event] : events.GetMap()) {
            try {
                if (!event.IsNothing()) pushed.ReadData(key, event);
            } catch (const std::exception& failure) {
                engine::Log::Warn("Cloud", "event " + key + " is passed over: " + failure.what());
            }
        }
    }));
}

void KazvenFirebase::SyncDeviceRecord() {
    CloudDatabase::Current().StopListening(deviceListener_);
    deviceListener_ = CloudDatabase::Current().ListenValue(DeviceRecord(), [this](const Value& record) {
        const Value& device = record["DeviceID"];
        if (!device.IsNothing() && device.GetText() != engine::Get<engine::Device>().Identifier)
            StopForOtherDevice();
    });
}

void KazvenFirebase::StopForOtherDevice() {
    CloudDatabase::Current().StopListening(std::exchange(deviceListener_, 0));
    SaveSchedule& saving = *SaveSchedule::Instance();
    saving.DUPLICATE_LOGIN = true;
    DiscardSaves();
    CloudDatabase::Current().DiscardUpdates(_root_Login.database);
    saving.StopSaveRequestCoroutine();
    Outer().StopGame();
    UI::EndOfGame::Tell(KZLocalization::GetConstString("Duplicate_Ligin_Message"));
}

void KazvenFirebase::RealeaseListener() {
    CloudDatabase& database = CloudDatabase::Current();
    for (int listener : std::exchange(listeners_, {})) database.StopListening(listener);
    database.StopListening(std::exchange(deviceListener_, 0));
    if (auto* chat = ChatMessageManager::Existing()) chat->RealeaseListener();
}

}  // namespace Kazven
