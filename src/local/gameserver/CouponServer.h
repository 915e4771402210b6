#pragma once

#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>

#include "engine/core/App.h"
#include "local/time/LocalDoor.h"

namespace Kazven {

// Redeems coupon codes; each player can use a code once. Who has used which is kept in a file of its own.
class CouponServer final : public engine::Service {
public:
    CouponServer();
    ~CouponServer() override;

    const std::string& Address() const { return door_->Address(); }

    // For tests: answers that instead. Nothing: no answer at all, where time is stepped.
    void Answer(std::optional<std::string> text);

private:
    std::optional<std::string> AnswerTo(const std::string& question);
    std::string Redeem(const std::string& code, const std::string& player);  // as JSON

    std::filesystem::path file_;  // empty: nothing is kept
    std::mutex lock_;
    std::map<std::string, std::set<std::string>> used_;  // players by code
    std::optional<std::optional<std::string>> fixedAnswer_;
    std::optional<LocalDoor> door_;  // ends before what it asks
};

}  // namespace Kazven
