#pragma once

#include <optional>
#include <vector>

#include "foundation/Singleton.h"
#include "items/inventory/DropEventsData.h"

namespace Kazven {

// The events during which slain monsters and time away bring an extra item.
class DropEventManager : public Singleton<DropEventManager> {
public:
    std::vector<Data::DropEvent> mCurrentDropEvent;    // in the order of their table
    std::optional<Data::DropEvent> mCurrentTutoEvent;  // that of a story book

    void Initialize();
    // Looks anew which ones run, at the start and with each new day. Bonus items of events that are over go.
    void GetCurrentDropEvent();
    const Data::DropEvent* GetCurrentTutoEvent();
    const Data::DropEvent* GetStoryBookDropEvent(int dropeventID);
};

}  // namespace Kazven
