#include "online/services/InstallServices.h"

#include "foundation/outer_services.h"
#include "online/services/ChatMessageManager.h"
#include "online/services/KazvenAdjust.h"
#include "online/services/KazvenAdmob.h"
#include "online/services/KazvenBilling.h"
#include "online/startup/KazvenNotificationAndroid.h"
#include "online/startup/LaterServices.h"

namespace Kazven {

namespace {

// What they ask for is answered while the road goes on.
template <class Start>
std::function<engine::Task<>()> Begin(Start start) {
    return [start] {
        start();
        return engine::Completed();
    };
}

}  // namespace

void InstallServices() {
    Outer().MakeNotification = [] { return std::make_unique<KazvenNotificationAndroid>(); };
    auto& start = LaterServices::Instance()->Start;
    start["KazvenAdjust"] = Begin(KazvenAdjust::Initialize);
    start["KazvenAdjust.TrackLogin"] = Begin(KazvenAdjust::TrackLogin);
    start["ChatMessageManager"] = Begin([] { ChatMessageManager::Instance()->Initialize(); });
    start["KazvenBilling"] = Begin([] { KazvenBilling::Instance()->Initialize(); });
    start["KazvenAdmob"] = Begin([] { KazvenAdmob::Instance()->Initialize(); });
}

}  // namespace Kazven
