#include "online/gameserver/ServerClock.h"

#include "engine/core/Time.h"

namespace Kazven {

void ServerClock::BeginFrame() {
    if (ticks_ > 0) ticks_ += engine::TimeSpan::FromSeconds(engine::Time::UnscaledDelta()).ticks;
}

}  // namespace Kazven
