#include "battle/core/SaveSchedule.h"
#include "data/profile/PostData.h"
#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "foundation/KZLocalization.h"
#include "online/gameserver/PacketFrames.h"
#include "online/gameserver/VirtualServerManager.h"

// The server keeps its posts until they are acknowledged, and tells them again with every login.
namespace Kazven {

using Data::Post;
using Data::PostData;

namespace {

constexpr int DaysToClaim = 14;

}  // namespace

void VirtualServerManager::TakeIn(const std::vector<MPPostBoxData>& posts, bool isLocalize) {
    PostData& box = *PostData::Instance();
    std::map<std::string, int> equal;  // posts of one time and item
    for (const MPPostBoxData& told : posts) {
        // The same post has the same Uid each time it is told.
        std::string uid = std::to_string(told.lockTime) + "_" + std::to_string(told.itemKey);
        uid += "_" + std::to_string(equal[uid]++);
        const auto& removed = box.HASH_DELETE_DB_DELIVERY;
        if (box.m_dicPostInstance.Contains(uid) || std::ranges::find(removed, uid) != removed.end()) continue;
        auto text = [=](const std::string& key) {
            return isLocalize ? key : KZLocalization::GetConstString(key);
        };
        auto post = std::make_shared<Post>();
        post->Uid = uid;
        post->Title = text(told.title);
        post->Desc = text(told.desc);
        post->RewardKey = std::to_string(told.itemKey);
        post->RewardCount = told.itemCount;
        post->isLocalize = isLocalize;
        post->DateToDelete = NOW().AddDays(DaysToClaim).ticks;
        box.PushPostBox(post);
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
