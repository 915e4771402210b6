#include <utility>

#include "battle/core/GameManager.h"
#include "battle/core/SaveSchedule.h"
#include "data/profile/UserData.h"
#include "online/gameserver/VirtualServerManager.h"

namespace Kazven::Ingame {

void GameManager::ForceSave2(std::function<void(bool)> done) {
    SaveSchedule::Instance()->ForceSave2(std::move(done));
}

void GameManager::OnResume() {
    auto* user = Data::UserData::Existing();
    if (!user || !SaveSchedule::Instance()->mInit) return;
    user->SaveResumeTime();
    VirtualServerManager::GetOnlineTimeAsync([user = engine::Ref(user)](int64_t time) {
        if (user) user->CheckResumeOfflineReward(time);
    });
}

}  // namespace Kazven::Ingame
