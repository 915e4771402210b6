#include <cmath>

#include "data/framework/SaveSchedule.h"
#include "data/profile/EventSystemManager.h"
#include "data/profile/PostData.h"
#include "data/profile/UserData.h"
#include "engine/crypto/Crypto.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "foundation/KZLocalization.h"
#include "online/gameserver/PacketConnection.h"
#include "online/gameserver/VirtualServerManager.h"
#include "ui/MiniLoading.h"

namespace Kazven {

using engine::Value;
using engine::ValueMap;

namespace {

constexpr double LongestCouponAnswer = 30;  // seconds
// What the server says besides success.
constexpr int AlreadyUsed = 1, Unknown = 2;

// The JSON in an answer, which comes as the Base64 text of a zlib stream; nothing for anything else.
Value Decode(const std::string& body) {
    auto packed = engine::FromBase64(body);
    auto text = packed ? engine::Inflate(*packed) : std::nullopt;
    return text ? engine::ParseJson(engine::AsText(*text)).value_or(Value()) : Value();
}

// The server may tell the rewards of a code again: it cannot know whether they were stored. The mark is stored
// together with them, under a name that the cloud takes whatever the code looks like.
ePacketResult TakeRewards(const std::string& code, const Value& answer) {
    EventSystemManager& received = *EventSystemManager::Instance();
    const std::string mark = "coupon_" + engine::ToHexadecimal(engine::AsBytes(code));
    int result = answer["RESULT"].AsInt();
    if (result == AlreadyUsed || received.IsCompleteEvent(mark, true)) return ePacketResult::ALREADY_COUPON;
    const ValueMap& rewards = answer["REWARD"].GetMap();
    if (result == Unknown || rewards.Empty()) return ePacketResult::INVALID_COUPON;
    std::string title = KZLocalization::GetConstString("COUPON_TITLE");
    for (const auto& [itemKey, count] : rewards)
        Data::PostData::Instance()->PushPostBox(title, title, Data::ePostRewardType::Present, itemKey,
                                                std::trunc(count.AsDouble()), false);
    received.CompleteEvent(mark, true, true);
    SaveSchedule::Instance()->ForceSave2({});
    return ePacketResult::SUCCESS;
}

}  // namespace

void VirtualServerManager::SendUseCoupon(const std::string& strCouponNumber,
                                         OnCommunityPacketComplete packetComplete) {
    _CouponProcess(strCouponNumber, std::move(packetComplete)).Detach();
}

engine::Task<> VirtualServerManager::_CouponProcess(std::string strCouponNumber,
                                                    OnCommunityPacketComplete packetComplete) {
    ePacketResult result = ePacketResult::INVALID_COUPON;
    {
        MiniLoading::Guard wait = MiniLoading::BlockInput();
        const auto& user = Data::UserData::Instance()->ThisUser;
        ValueMap question{{"USER_ID", user ? user->UserUid : ""},
                          {"COUPON_NUMBER", strCouponNumber},
                          {"VERSION", engine::Get<engine::Device>().AppVersion}};
        engine::HttpRequest request{"PUT",
                                    GetGameServerSettings().CouponAddress,
                                    engine::WriteJson(question),
                                    {{"Content-Type", "application/json"}},
                                    LongestCouponAnswer};
        engine::HttpAnswer answer = co_await engine::Http::Send(request);
        result = TakeRewards(strCouponNumber, Decode(answer.body));
    }
    if (!packetComplete) co_return;
    Value data = ValueMap{{"PACKET_RESULT", ValueMap{{"RESULT", static_cast<int>(result)}}}};
    packetComplete(COUPON_NUMBER, data, result);
}

}  // namespace Kazven
