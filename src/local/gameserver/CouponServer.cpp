#include "local/gameserver/CouponServer.h"

#include <vector>

#include "engine/core/Files.h"
#include "engine/crypto/Crypto.h"
#include "engine/data/Value.h"
#include "online/gameserver/PacketConnection.h"

namespace Kazven {

using engine::Value;
using engine::ValueList;
using engine::ValueMap;

namespace {

constexpr size_t LongestQuestion = 4096;

// How a request has ended, as the game reads it.
enum Result { Redeemed, AlreadyUsed, Unknown };

// Items by code. The first one stands in the welcome notice.
const std::map<std::string, ValueMap>& Coupons() {
    static const std::map<std::string, ValueMap> coupons{
        {"MOONRING", {{"600003", 1000}, {"600006", 10}}},
        {"WHISKPURR", {{"600005", 5000}, {"600015", 10}}},
        {"MIDNIGHTBREW", {{"600003", 500}, {"600007", 10}, {"600008", 10}}},
    };
    return coupons;
}

}  // namespace

CouponServer::CouponServer() {
    const auto& data = engine::App::Current().Options().data;
    if (!data.empty()) file_ = data / "coupons.json";
    if (auto text = engine::ReadFile(file_))
        if (auto stored = engine::ParseJson(*text))
            for (const auto& [code, players] : stored->GetMap())
                for (const Value& player : players.GetList()) used_[code].insert(player.GetText());
    door_.emplace("/coupon", LongestQuestion,
                  [this](const std::string& question) { return AnswerTo(question); });
    GetGameServerSettings().CouponAddress = Address();
}
CouponServer::~CouponServer() { GetGameServerSettings().CouponAddress.clear(); }

void CouponServer::Answer(std::optional<std::string> text) {
    std::lock_guard guard(lock_);
    fixedAnswer_ = std::move(text);
}

std::optional<std::string> CouponServer::AnswerTo(const std::string& question) {
    std::lock_guard guard(lock_);
    if (fixedAnswer_) return *fixedAnswer_;
    Value request = engine::ParseJson(question).value_or(Value());
    std::string answer = Redeem(request["COUPON_NUMBER"].GetText(), request["USER_ID"].GetText());
    return engine::ToBase64(engine::Deflate(engine::AsBytes(answer)));
}

std::string CouponServer::Redeem(const std::string& code, const std::string& player) {
    auto result = [](Result result) { return ValueMap{{"RESULT", static_cast<int>(result)}}; };
    auto coupon = Coupons().find(code);
    if (coupon == Coupons().end() || player.empty()) return engine::WriteJson(result(Unknown));
    if (!used_[code].insert(player).second) return engine::WriteJson(result(AlreadyUsed));

    ValueMap used;
    for (const auto& [usedCode, players] : used_)
        used.Set(usedCode, ValueList(players.begin(), players.end()));
    if (!file_.empty() && !engine::WriteFileSafely(file_, engine::WriteJson(used))) {
        used_[code].erase(player);
        return "";  // it could be used again
    }
    ValueMap answer = result(Redeemed);
    answer.Set("REWARD", coupon->second);
    return engine::WriteJson(answer);
}

}  // namespace Kazven
