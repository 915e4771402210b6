#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/profile/Push.h"
#include "engine/data/OrderedMap.h"
#include "engine/data/Value.h"
#include "foundation/Singleton.h"

namespace Kazven {

// Gifts that operators push to players without an update. Those with dates come once, the others once a day
// between two times of day; each arrives as a post.
class EventSystemManager : public Singleton<EventSystemManager> {
public:
    std::vector<Data::Push> m_listAllData;
    // The day on which each was received. The game server's posts are marked here, too.
    engine::OrderedMap<std::string, int64_t> m_dicCompleteData;
    engine::OrderedMap<std::string, int64_t> m_dicDeliveryData;  // the same for what is not saved yet

    // Takes an event of the cloud in, when it is for this player. Throws when something is missing in it.
    void ReadData(const std::string& strKey, const engine::Value& data);
    void ReadCompleteEvent(const std::string& strKey, int64_t lTicks);
    void ClearData() { m_listAllData.clear(); }  // what was received stays known
    void RemoveData(const std::string& strKey);

    // Puts what is due into the post box.
    void DeliverDueEvents();
    std::vector<Data::Push> GetCurrentValidEvent(int64_t lCurrentTicks) const;
    bool IsCompleteEvent(const std::string& strKey, bool bHaveDate) const;
    // Received today. `bDBDelivery`: the next save tells the cloud.
    void CompleteEvent(const std::string& strKey, bool bHaveDate, bool bDBDelivery);
};

}  // namespace Kazven
