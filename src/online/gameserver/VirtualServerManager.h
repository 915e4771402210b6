#pragma once

#include "online/gameserver/ServerClock.h"

namespace Kazven {

// What the game asks of its server.
class VirtualServerManager {
public:
    static engine::DateTime NOW() { return engine::Get<ServerClock>().Now(); }
    static int64_t CURRENT_TICKS() { return NOW().ticks; }
    static int64_t TODAY_DATE_TICKS() { return NOW().Date().ticks; }  // midnight of today
    // The time server's own answer, whatever the clock says; -1 when it cannot be had.
    static void GetOnlineTimeAsync(ServerClock::Answer callback) {
        engine::Get<ServerClock>().AskTimeServer(std::move(callback));
    }
};

}  // namespace Kazven
