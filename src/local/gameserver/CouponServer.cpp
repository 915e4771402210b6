#include "local/gameserver/CouponServer.h"

#include <map>

#include "engine/crypto/Crypto.h"
#include "engine/data/Value.h"
#include "online/gameserver/PacketConnection.h"

namespace Kazven {

using engine::Value;
using engine::ValueMap;

namespace {

// How a request has ended, as the game reads it.
enum Result { Redeemed = 0, Unknown = 2 };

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

CouponServer::CouponServer()
    : server_(Address(), [this](const std::string& question) { return AnswerTo(question); }) {
    GetGameServerSettings().CouponAddress = Address();
}
CouponServer::~CouponServer() { GetGameServerSettings().CouponAddress.clear(); }

void CouponServer::Answer(std::optional<std::string> text) { fixedAnswer_ = std::move(text); }

std::optional<std::string> CouponServer::AnswerTo(const std::string& question) {
    if (fixedAnswer_) return *fixedAnswer_;
    Value request = engine::ParseJson(question).value_or(Value());
    auto coupon = Coupons().find(request["COUPON_NUMBER"].GetText());
    bool isKnown = coupon != Coupons().end() && !request["USER_ID"].GetText().empty();
    ValueMap answer{{"RESULT", static_cast<int>(isKnown ? Redeemed : Unknown)}};
    if (isKnown) answer.Set("REWARD", coupon->second);
    return engine::ToBase64(engine::Deflate(engine::AsBytes(engine::WriteJson(answer))));
}

}  // namespace Kazven
