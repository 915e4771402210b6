#include "data/framework/SaveSchedule.h"
#include "data/profile/EventSystemManager.h"
#include "data/profile/PostData.h"
#include "engine/core/Log.h"
#include "foundation/KZLocalization.h"
#include "online/gameserver/PacketFrames.h"
#include "online/gameserver/VirtualServerManager.h"

// The server keeps its posts until they are acknowledged, and tells them again with every login.
namespace Kazven {

void VirtualServerManager::TakeIn(const std::vector<MPPostBoxData>& posts, bool isLocalize) {
    EventSystemManager& received = *EventSystemManager::Instance();
    std::map<std::string, int> equal;  // posts of one time and item
    for (const MPPostBoxData& told : posts) {
        // The same post has the same name each time it is told.
        std::string name = std::to_string(told.lockTime) + "_" + std::to_string(told.itemKey);
        name += "_" + std::to_string(equal[name]++);
        // The mark is stored together with the post, and stays when that has been claimed.
        if (received.IsCompleteEvent(name, true)) continue;
        received.CompleteEvent(name, true, true);
        auto text = [=](const std::string& key) {
            return isLocalize ? key : KZLocalization::GetConstString(key);
        };
        Data::PostData::Instance()->PushPostBox(text(told.title), text(told.desc),
                                                Data::ePostRewardType::Present, std::to_string(told.itemKey),
                                                told.itemCount, isLocalize, engine::DateTime{told.lockTime});
        engine::Log::Info("VirtualServerManager",
                          "title : " + told.title + " \n lockTime : " + std::to_string(told.lockTime) + "\n");
    }
    if (posts.empty()) return;
    postsUntil_ = posts.back().lockTime;
    AcknowledgePosts();
}

// The server may forget its posts only when they are stored with the player. What fails is tried again with the
// next check.
void VirtualServerManager::AcknowledgePosts() {
    if (!postsUntil_ || acknowledging_ || !TCP_SERVER_CONNECT()) return;
    acknowledging_ = true;
    SaveSchedule::Instance()->ForceSave2([lockTime = *postsUntil_](bool saved) {
        VirtualServerManager* manager = Existing();
        if (!manager) return;
        manager->acknowledging_ = saved;
        if (!saved) return;
        SendReceivePostBox(lockTime, [lockTime](int, const PacketData& packet) {
            VirtualServerManager& manager = *Instance();
            manager.acknowledging_ = false;
            if (ErrorOf(packet) == ERROR_CODE::SUCCESS && manager.postsUntil_ == lockTime)
                manager.postsUntil_.reset();
        });
    });
}

}  // namespace Kazven
