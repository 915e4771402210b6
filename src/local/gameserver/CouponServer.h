#pragma once

#include <optional>
#include <string>

#include "engine/core/App.h"
#include "engine/net/Http.h"

namespace Kazven {

// Tells what a coupon code holds, as often as it is asked: an answer may get lost, and the game end before it has
// stored the rewards. Which codes a player has used is kept with him.
class CouponServer final : public engine::Service {
public:
    CouponServer();
    ~CouponServer() override;

    static std::string Address() { return "http://127.0.0.1/coupon"; }

    // For tests: answers that instead. Nothing: no answer at all.
    void Answer(std::optional<std::string> text);

private:
    std::optional<std::string> AnswerTo(const std::string& question);

    std::optional<std::optional<std::string>> fixedAnswer_;
    engine::Http::MemoryServer server_;
};

}  // namespace Kazven
