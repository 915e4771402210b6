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
engine::Task<> Begin(void (*start)()) {
    start();
    co_return;
}

}  // namespace

void InstallServices() {
    Outer().MakeNotification = [] { return std::make_unique<KazvenNotificationAndroid>(); };
    auto& start = LaterServices::Instance()->Start;
    start["KazvenAdjust"] = [] { return Begin(KazvenAdjust::Initialize); };
    start["KazvenAdjust.TrackLogin"] = [] { return Begin(KazvenAdjust::TrackLogin); };
    start["ChatMessageManager"] = [] { return Begin([] { ChatMessageManager::Instance()->Initialize(); }); };
    start["KazvenBilling"] = [] { return Begin([] { KazvenBilling::Instance()->Initialize(); }); };
    start["KazvenAdmob"] = [] { return Begin([] { KazvenAdmob::Instance()->Initialize(); }); };
}

}  // namespace Kazven
