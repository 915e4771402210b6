#pragma once

#include <functional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/routines/Callback.h"
#include "online/services/OutsideService.h"

namespace Kazven {

// The game's account at the advertising service. A deployment sets it.
struct AdvertSettings {
    std::string MediaId, MediaSecret;
};

inline AdvertSettings& GetAdvertSettings() {
    static AdvertSettings settings;
    return settings;
}

ENGINE_ENUM(EAdvertEvent, Loaded, FailedToLoad, FailedToShow, Opened, Closed, Rewarded)

// Plays videos that are rewarded. Answers and events come on the main thread, never inside the call that asked.
class AdvertService : public OutsideService<AdvertService> {
public:
    virtual void Initialize(const AdvertSettings& account, std::function<void(bool ready)> answered) = 0;
    virtual bool IsInitialized() const = 0;
    virtual void SetUser(const std::string& id) = 0;  // who is rewarded

    virtual void Load(const std::string& unit) = 0;
    virtual bool IsLoaded(const std::string& unit) const = 0;
    virtual bool Show(const std::string& unit) = 0;  // false: it will not

    engine::Callback<void(EAdvertEvent event, const std::string& detail)> OnEvent;
};

}  // namespace Kazven
