#pragma once

#include <string>

#include "engine/data/DateTime.h"

namespace Kazven {

// Messages that reach players while they are away.
class KazvenNotification {
public:
    static KazvenNotification& Instance();
    virtual ~KazvenNotification() = default;

    virtual void Initialize() = 0;
    virtual void Send(engine::DateTime time, const std::string& title, const std::string& message) = 0;
    virtual void SendTest(const std::string& title, const std::string& message) = 0;  // at once
    // The player leaves: plans what is to be told meanwhile.
    virtual void Register() = 0;
    // The player is back: drops all that has not been sent.
    virtual void Clear() = 0;
};

}  // namespace Kazven
