#pragma once

#include <optional>
#include <string>

#include "engine/core/App.h"
#include "local/dialogs/ServiceDialog.h"
#include "online/services/AdvertService.h"

namespace Kazven {

// What becomes of a video.
ENGINE_ENUM(EVideoEnd, Watched, ClosedEarly, RewardedAfterClosing, NoVideo, Refused, NoAnswer)

// The advertising service of a game on this machine: its one advert is a picture with a countdown.
class LocalAdverts final : public engine::Service, public AdvertService {
public:
    static constexpr double Length = 5;  // seconds

    bool IsAvailable = true;  // else the service cannot be made ready
    std::optional<EVideoEnd>
        End;  // of all videos; nothing: the player's choice, or watched where nobody looks

    void Initialize(const AdvertSettings& account, std::function<void(bool ready)> answered) override;
    bool IsInitialized() const override { return isInitialized_; }
    void SetUser(const std::string&) override {}
    void Load(const std::string& unit) override;
    bool IsLoaded(const std::string& unit) const override { return unit == loaded_; }
    bool Show(const std::string& unit) override;

private:
    void Tell(EAdvertEvent event);
    void Finish(EVideoEnd end);

    bool isInitialized_ = false;
    std::string loaded_;  // unit
};

// The advert. It closes by itself once it has been watched.
class AdvertDialog final : public ServiceDialog {
public:
    static constexpr int WasWatched = 1;

    engine::Ref<engine::Text> TextSeconds;

    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    double left_ = LocalAdverts::Length;
};

}  // namespace Kazven
