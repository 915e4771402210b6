#include "startup/KazvenNotificationAndroid.h"

#include <algorithm>

#include "data/framework/SaveSchedule.h"
#include "data/profile/UserData.h"
#include "engine/device/Notifications.h"
#include "foundation/KZLocalization.h"
#include "online/gameserver/VirtualServerManager.h"

namespace Kazven {

// The game's clock is not the device's: what counts is how long it takes until then.
void KazvenNotificationAndroid::Send(engine::DateTime time, const std::string& title,
                                     const std::string& message) {
    double seconds = (time - VirtualServerManager::NOW()).TotalSeconds();
    engine::Notifications::Schedule(std::max(seconds, 0.0), title, message);
}

void KazvenNotificationAndroid::Register() {
    if (!engine::Get<ServerClock>().INIT_TIME || !SaveSchedule::HasPlayBegun()) return;
    auto wait = engine::TimeSpan::FromSeconds(Data::UserData::GetPushTimeForMaxOfflineReward());
    Send(VirtualServerManager::NOW() + wait, KZLocalization::GetConstString("CONST_APP_NAME"),
         KZLocalization::GetConstString("OFFLINE_LOCAL_PUSH"));
}

void KazvenNotificationAndroid::Clear() { engine::Notifications::CancelAll(); }

}  // namespace Kazven
