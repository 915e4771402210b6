#pragma once

#include "startup/KazvenNotification.h"

namespace Kazven {

// The one message of the game: the reward for the time away is nearly full.
class KazvenNotificationAndroid final : public KazvenNotification {
public:
    void Initialize() override { Clear(); }  // what an earlier run has left
    void Send(engine::DateTime time, const std::string& title, const std::string& message) override;
    void SendTest(const std::string& title, const std::string& message) override { Send({}, title, message); }
    void Register() override;
    void Clear() override;
};

}  // namespace Kazven
