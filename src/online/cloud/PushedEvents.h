#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/data/OrderedMap.h"
#include "engine/data/Value.h"
#include "foundation/Singleton.h"

namespace Kazven {

// Events that operators push to all players. The cloud reads them; who turns them into posts fills the
// functions in.
struct PushedEvents : Singleton<PushedEvents> {
    using ReadEvent = void(const std::string& key, const engine::Value& event);
    using ReadMark = void(const std::string& key, int64_t ticks);
    std::function<void()> ClearData = [] {};
    std::function<ReadEvent> ReadData = [](auto&&...) {};
    std::function<ReadMark> ReadCompleteEvent = [](auto&&...) {};
    engine::OrderedMap<std::string, int64_t> DeliveryData;  // delivered and not saved yet: ticks by event
};

}  // namespace Kazven
