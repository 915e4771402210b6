#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Value.h"
#include "foundation/MonoSingleton.h"
#include "foundation/ServerClock.h"
#include "online/gameserver/Packets.h"

namespace Kazven {

class PacketConnection;
struct PacketData;

// How a coupon request has ended.
ENGINE_ENUM(ePacketResult, SUCCESS = 0, INVALID_PACKET = 1, ALREADY_COUPON = 2, INVALID_USER = 1000,
            INVALID_COUPON = 1001, INVALID_RAID = 1018, RAID_STAGE_START_FAIL = 1040,
            INVALID_GUILD_MEMBER = 2000, INVALID_GUILD = 2001, MASTER_MEMBER = 2002,
            DUPLICATE_GUILD_NAME = 2003, FULL_GUILD_MEMBER = 2004, MASTER_LEAVE_FAILED = 2005,
            INVALID_GUILD_ATTEND = 2006, ALREADY_GUILD_ATTEND = 2007, GUILD_REJOIN_TIME = 2008)

// What the game asks of its server.
//
// Every request ends with exactly one call of its completion, always in a later frame. The body is a record of
// Packets.h:
//
//     VirtualServerManager::SendNickNameDuplicateCheck(name, [](int, const PacketData& packet) {
//         if (VirtualServerManager::ErrorOf(packet) == ERROR_CODE::SUCCESS) ...
//
// Without a connection, when it is lost, and after 15 seconds without an answer the body is empty, which
// matches no record. Requests of one kind are answered in their order.
class VirtualServerManager : public MonoSingleton<VirtualServerManager> {
public:
    VirtualServerManager();
    ~VirtualServerManager() override;

    // --- the clock

    static engine::DateTime NOW() { return ServerClock::NOW(); }
    static int64_t CURRENT_TICKS() { return ServerClock::CURRENT_TICKS(); }
    static int64_t TODAY_DATE_TICKS() { return ServerClock::TODAY_DATE_TICKS(); }
    static bool IsValidTime();  // it can be trusted, and the cloud is connected
    // The time server's own answer, whatever the clock says; -1 when it cannot be had.
    static void GetOnlineTimeAsync(ServerClock::Answer callback) {
        engine::Get<ServerClock>().AskTimeServer(std::move(callback));
    }

    // --- the connection, which renews itself; the first packet of each is the login

    void Initialize();
    static void CloseGuildServer();  // for the rest of the run
    bool TCP_SERVER_CONNECT() const;

    // --- requests

    using OnTCPPacketComplete = std::function<void(int packetID, const PacketData& packet)>;
    // What the server says to a request; NONE when it says nothing that can be read.
    static ERROR_CODE ErrorOf(const PacketData& packet);

    static void SendTCPLogin(OnTCPPacketComplete packetComplete);
    static void TestSendTCPLogin(const PKReqLogin& loginData, OnTCPPacketComplete packetComplete);
    // Nickname, portrait, frame and the first deck as others see them.
    static void SendSyncAccount(OnTCPPacketComplete packetComplete = {});
    static void SendGetUserInfo(const std::string& targetUUID, OnTCPPacketComplete packetComplete);
    static void SendNickNameDuplicateCheck(const std::string& requestNickName,
                                           OnTCPPacketComplete packetComplete);
    static void SendReceivePostBox(int64_t lockTime, OnTCPPacketComplete packetComplete);
    // `season` counts only for the time attack.
    static void SendRankingScoreUpdate(eRankingType rankingType, double score, int season,
                                       OnTCPPacketComplete packetComplete);
    static void TestSendRankingScoreUpdate(const PKReqRankingUpdate& data,
                                           OnTCPPacketComplete packetComplete);
    static void SendGetRankingList(eRankingType rankingType, OnTCPPacketComplete packetComplete);
    static void SendHeartBeat();

    // --- coupons

    // Redeems a code. Its rewards lie in the post box when `packetComplete` runs. Until just before that nothing
    // can be touched and the loading indicator shows.
    using OnCommunityPacketComplete =
        std::function<void(int packetType, const engine::Value& data, ePacketResult result)>;
    static constexpr int COUPON_NUMBER = 6;  // the packet type of all coupon answers
    static void SendUseCoupon(const std::string& strCouponNumber, OnCommunityPacketComplete packetComplete);

    void Update() override;
    void OnDestroy() override;

private:
    struct Request {
        OnTCPPacketComplete complete;
        double until;  // seconds since the start
    };

    template <class Record>
    static void Ask(ePACKETID packetType, Record request, OnTCPPacketComplete packetComplete);
    void TCPPostSendPacket(ePACKETID packetType, const std::vector<uint8_t>& body,
                           OnTCPPacketComplete packetComplete);
    void Process(const PacketData& packet);
    void FailRequests();
    bool IsOverdue() const;

    engine::Task<> connectionManageProcess();
    engine::Task<> _UpdateServerManager();
    void ShowLostClock();

    void TCPLoginResponse(const PacketData& packet);
    void TCPRankingScoreUpdateResponse(const PacketData& packet);
    void TCPUpdatePostBox(const PacketData& packet);
    void TCPChaserUpdate(const PacketData& packet);
    void TCPChaserUserUpdate(const PacketData& packet);

    void TakeIn(const std::vector<MPPostBoxData>& posts, bool isLocalize);
    void AcknowledgePosts();

    static engine::Task<> _CouponProcess(std::string strCouponNumber,
                                         OnCommunityPacketComplete packetComplete);

    std::unique_ptr<PacketConnection> m_tcpClient;
    bool loggedIn_ = false;  // the login of this connection has been sent
    std::map<ePACKETID, std::deque<Request>> m_dicTCPCompleteCallback;  // under way
    std::vector<std::pair<ePACKETID, OnTCPPacketComplete>> refused_;    // answered in the next frame
    engine::Routine connecting_, mUpdateServerManager;
    bool bDisConnectTimeServer = false;  // the popup shows
    std::optional<int64_t> postsUntil_;  // lockTime of the last post that the server still keeps for us
    bool acknowledging_ = false;
};

}  // namespace Kazven
