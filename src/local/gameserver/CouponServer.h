#pragma once

#include <mutex>
#include <optional>
#include <string>

#include "engine/core/App.h"
#include "local/time/LocalDoor.h"

namespace Kazven {

// Tells what a coupon code holds, as often as it is asked: an answer may get lost, and the game end before it has
// stored the rewards. Which codes a player has used is kept with him.
class CouponServer final : public engine::Service {
public:
    CouponServer();
    ~CouponServer() override;

    const std::string& Address() const { return door_->Address(); }

    // For tests: answers that instead. Nothing: no answer at all, where time is stepped.
    void Answer(std::optional<std::string> text);

private:
    std::optional<std::string> AnswerTo(const std::string& question);

    std::mutex lock_;
    std::optional<std::optional<std::string>> fixedAnswer_;
    std::optional<LocalDoor> door_;  // ends before what it asks
};

}  // namespace Kazven
