#include "online/gameserver/VirtualServerManager.h"

#include <algorithm>
#include <array>
#include <utility>

#include "data/framework/SaveSchedule.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/gameserver/PacketConnection.h"
#include "online/gameserver/PacketFields.h"
#include "online/services/RankingSystemManager.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "ui/UIManager.h"

namespace Kazven {

ENGINE_COMPONENT(VirtualServerManager);

namespace {

constexpr double BeforeConnecting = 2, BetweenChecks = 3, LongestAnswer = 15;  // seconds
constexpr auto BetweenHeartBeats = engine::TimeSpan::Of(0, 0, 1, 0);

template <class Record>
Record Signed() {
    Record request;
    if (const auto& user = Data::UserData::Instance()->ThisUser) {
        request.userUUID = user->UserUid;
        request.userNick = user->Name;
    }
    return request;
}

}  // namespace

ERROR_CODE VirtualServerManager::ErrorOf(const PacketData& packet) {
    auto answer = ReadPacket<PKResBase>(packet.BodyData);
    return answer ? answer->errorCode : ERROR_CODE::NONE;
}

bool VirtualServerManager::IsValidTime() {
    return KazvenFirebase::Instance()->DB_Connect && engine::Get<ServerClock>().IsValidTime();
}

// --- the connection

VirtualServerManager::VirtualServerManager() = default;
VirtualServerManager::~VirtualServerManager() = default;

void VirtualServerManager::Initialize() {
    mUpdateServerManager.Stop();
    mUpdateServerManager = StartRoutine(_UpdateServerManager());
    connecting_.Stop();
    connecting_ = StartRoutine(connectionManageProcess());
}

void VirtualServerManager::CloseGuildServer() {
    VirtualServerManager* manager = Existing();
    if (!manager) return;
    manager->connecting_.Stop();
    manager->m_tcpClient.reset();
    manager->FailRequests();
}
void VirtualServerManager::OnDestroy() { m_tcpClient.reset(); }

bool VirtualServerManager::TCP_SERVER_CONNECT() const { return m_tcpClient && m_tcpClient->IsOpen(); }

engine::Task<> VirtualServerManager::connectionManageProcess() {
    const auto& gateway = KazvenFirebase::Instance()->_gatewayInfo;
    std::string address = gateway ? gateway->contentsServer : "";
    if (address.empty()) co_return;
    const GameServerSettings& settings = GetGameServerSettings();
    while (true) {
        co_await engine::RealSeconds(BeforeConnecting);
        m_tcpClient = settings.Connect(address, settings.m_serverPort);
        co_await engine::Until([this] { return m_tcpClient->GetState() == PacketConnection::State::Closed; });
    }
}

void VirtualServerManager::Update() {
    for (auto& [packetType, complete] : std::exchange(refused_, {}))
        complete(static_cast<int>(packetType), PacketData{static_cast<int16_t>(packetType), 0, {}});
    if (!m_tcpClient) return;
    if (!loggedIn_ && m_tcpClient->IsOpen()) {
        loggedIn_ = true;
        SendTCPLogin({});
    }
    // A completion may close the connection.
    PacketData packet;
    for (int i = 0; i < PacketConnection::MostAFrame && m_tcpClient && m_tcpClient->Receive(packet); ++i)
        Process(packet);
    if (!m_tcpClient) return;
    if (IsOverdue()) {
        engine::Log::Warn("VirtualServerManager", "the game server does not answer");
        m_tcpClient->Close();  // a late answer would meet somebody else's request
    }
    if (m_tcpClient->GetState() == PacketConnection::State::Closed) FailRequests();
}

bool VirtualServerManager::IsOverdue() const {
    return std::ranges::any_of(m_dicTCPCompleteCallback, [](const auto& entry) {
        return !entry.second.empty() && entry.second.front().until <= engine::Time::RealSinceStart();
    });
}

void VirtualServerManager::FailRequests() {
    loggedIn_ = false;
    for (auto& [packetType, requests] : std::exchange(m_dicTCPCompleteCallback, {}))
        for (Request& request : requests)
            if (request.complete) refused_.emplace_back(packetType, std::move(request.complete));
}

void VirtualServerManager::TCPPostSendPacket(ePACKETID packetType, const std::vector<uint8_t>& body,
                                             OnTCPPacketComplete packetComplete) {
    if (!loggedIn_ || !TCP_SERVER_CONNECT()) {
        if (packetComplete) refused_.emplace_back(packetType, std::move(packetComplete));
        return;
    }
    if (packetType != ePACKETID::HEART_BEAT)
        m_dicTCPCompleteCallback[packetType].push_back(
            {std::move(packetComplete), engine::Time::RealSinceStart() + LongestAnswer});
    m_tcpClient->Send(PacketToBytes::Make(packetType, body));
}

void VirtualServerManager::Process(const PacketData& packet) {
    using Handler = void (VirtualServerManager::*)(const PacketData&);
    static constexpr std::array<std::pair<ePACKETID, Handler>, 5> Handlers{{
        {ePACKETID::LOGIN, &VirtualServerManager::TCPLoginResponse},
        {ePACKETID::RANKING_SCORE_UPDATE, &VirtualServerManager::TCPRankingScoreUpdateResponse},
        {ePACKETID::POST_BOX_UPDATE, &VirtualServerManager::TCPUpdatePostBox},
        {ePACKETID::CHASER_UPDATE, &VirtualServerManager::TCPChaserUpdate},
        {ePACKETID::CHASER_USER_UPDATE, &VirtualServerManager::TCPChaserUserUpdate},
    }};
    auto packetType = static_cast<ePACKETID>(packet.PacketID);
    OnTCPPacketComplete complete;
    if (auto requests = m_dicTCPCompleteCallback.find(packetType);
        requests != m_dicTCPCompleteCallback.end() && !requests->second.empty()) {
        complete = std::move(requests->second.front().complete);
        requests->second.pop_front();
    }
    for (const auto& [handled, handler] : Handlers)
        if (handled == packetType) (this->*handler)(packet);
    if (complete) complete(packet.PacketID, packet);
}

// --- requests

template <class Record>
void VirtualServerManager::Ask(ePACKETID packetType, Record request, OnTCPPacketComplete packetComplete) {
    if (VirtualServerManager* manager = Instance())
        manager->TCPPostSendPacket(packetType, WritePacket(std::move(request)), std::move(packetComplete));
}

void VirtualServerManager::SendTCPLogin(OnTCPPacketComplete packetComplete) {
    auto request = Signed<PKReqLogin>();
    if (const auto& user = Data::UserData::Instance()->ThisUser) {
        request.portrait_tkey = user->PortraitID;
        request.portrait_frame_tkey = user->PortraitFrameID;
        request.play_time = user->UserStat.TotalPlayTime;
    }
    TestSendTCPLogin(request, std::move(packetComplete));
}
void VirtualServerManager::TestSendTCPLogin(const PKReqLogin& loginData, OnTCPPacketComplete packetComplete) {
    Ask(ePACKETID::LOGIN, loginData, std::move(packetComplete));
}

void VirtualServerManager::SendSyncAccount(OnTCPPacketComplete packetComplete) {
    auto request = Signed<PKReqSyncAccount>();
    if (const auto& user = Data::UserData::Instance()->ThisUser) {
        request.portrait_tkey = user->PortraitID;
        request.portrait_frame_tkey = user->PortraitFrameID;
    }
    if (const auto& decks = Data::DeckData::Instance()->DeckList; decks.size() > 1)
        for (const auto& entry : decks[static_cast<size_t>(Data::EDeckType::PRESET_1)]->DeckPets) {
            MPDeckInfo& slot = request.decks.emplace_back();
            auto pet = entry ? Data::PetsData::Instance()->FindDragonDataByUid(entry->Did) : nullptr;
            if (pet) slot = {pet->Id, pet->Lv, 0, pet->Elite};
        }
    Ask(ePACKETID::SYNC_ACCOUNT, request, std::move(packetComplete));
}

void VirtualServerManager::SendGetUserInfo(const std::string& targetUUID,
                                           OnTCPPacketComplete packetComplete) {
    auto request = Signed<PKReqGetUserInfo>();
    request.targetUserUUID = targetUUID;
    Ask(ePACKETID::USER_INFO, request, std::move(packetComplete));
}
void VirtualServerManager::SendNickNameDuplicateCheck(const std::string& requestNickName,
                                                      OnTCPPacketComplete packetComplete) {
    auto request = Signed<PKReqNickNameDuplicate>();
    request.requestNickName = requestNickName;
    Ask(ePACKETID::NICK_NAME_DUPLICATE, request, std::move(packetComplete));
}
void VirtualServerManager::SendReceivePostBox(int64_t lockTime, OnTCPPacketComplete packetComplete) {
    auto request = Signed<PKReqPostBoxReceive>();
    request.lockTime = lockTime;
    Ask(ePACKETID::POST_BOX_RECEIVE, request, std::move(packetComplete));
}
void VirtualServerManager::SendRankingScoreUpdate(eRankingType rankingType, double score, int season,
                                                  OnTCPPacketComplete packetComplete) {
    auto request = Signed<PKReqRankingUpdate>();
    request.RankingType = rankingType;
    request.Score = score;
    if (rankingType == eRankingType::CHASER) request.Season = season;
    TestSendRankingScoreUpdate(request, std::move(packetComplete));
}
void VirtualServerManager::TestSendRankingScoreUpdate(const PKReqRankingUpdate& data,
                                                      OnTCPPacketComplete packetComplete) {
    Ask(ePACKETID::RANKING_SCORE_UPDATE, data, std::move(packetComplete));
}
void VirtualServerManager::SendGetRankingList(eRankingType rankingType, OnTCPPacketComplete packetComplete) {
    auto request = Signed<PKReqRankingRankerList>();
    request.RankingType = rankingType;
    Ask(ePACKETID::RANKING_RANKER_LIST_GET, request, std::move(packetComplete));
}
void VirtualServerManager::SendHeartBeat() {
    if (VirtualServerManager* manager = Existing()) manager->TCPPostSendPacket(ePACKETID::HEART_BEAT, {}, {});
}

// --- what the server tells

void VirtualServerManager::TCPLoginResponse(const PacketData& packet) {
    RankingSystemManager& ranking = *RankingSystemManager::Instance();
    auto answer = ReadPacket<PKResLogin>(packet.BodyData);
    if (!answer) return;
    if (answer->errorCode != ERROR_CODE::SUCCESS) {
        ranking.TimeAttackServerData.reset();
        ranking.TimeAttackCurrUserPrevSeasonData.reset();
        return;
    }
    TakeIn(answer->listPostBoxData, false);
    ranking.TimeAttackServerData = answer->chaserServerInfo;
    ranking.TimeAttackCurrUserPrevSeasonData = answer->chaserUserInfo;
    if (answer->chaserServerInfo)
        Data::StagesData::Instance()->SetTimeAttackSeason(
            static_cast<int>(answer->chaserServerInfo->seasonIndex));
    // Play asks for it when it begins, which may be before there is a connection.
    if (SaveSchedule::HasPlayBegun() && !ranking.StageRankingData)
        RankingSystemManager::GetStageRankingData({});
}

// The first score gives the player a place.
void VirtualServerManager::TCPRankingScoreUpdateResponse(const PacketData& packet) {
    if (ErrorOf(packet) == ERROR_CODE::SUCCESS && RankingSystemManager::Instance()->MyRankingStage() <= 0)
        RankingSystemManager::GetStageRankingData({});
}

void VirtualServerManager::TCPUpdatePostBox(const PacketData& packet) {
    if (auto answer = ReadAccepted<PKResPostBoxUpdate>(packet.BodyData)) TakeIn(answer->listPostBox, true);
}

void VirtualServerManager::TCPChaserUpdate(const PacketData& packet) {
    auto answer = ReadPacket<PKResUpdateChaser>(packet.BodyData);
    if (!answer) return;
    RankingSystemManager& ranking = *RankingSystemManager::Instance();
    ranking.TimeAttackServerData.reset();
    if (answer->errorCode != ERROR_CODE::SUCCESS) return;
    ranking.TimeAttackServerData = answer->chaserServerInfo;
    if (answer->chaserServerInfo)
        Data::StagesData::Instance()->SetTimeAttackSeason(
            static_cast<int>(answer->chaserServerInfo->seasonIndex));
    ranking.TimeAttackUpdateCb();
}

void VirtualServerManager::TCPChaserUserUpdate(const PacketData& packet) {
    auto answer = ReadPacket<PKResUpdateChaserUser>(packet.BodyData);
    if (!answer) return;
    RankingSystemManager& ranking = *RankingSystemManager::Instance();
    ranking.TimeAttackCurrUserPrevSeasonData.reset();
    if (answer->errorCode != ERROR_CODE::SUCCESS) return;
    ranking.TimeAttackCurrUserPrevSeasonData = answer->chaserUserInfo;
    ranking.TimeAttackUpdateCb();
}

// --- the routine of every three seconds

engine::Task<> VirtualServerManager::_UpdateServerManager() {
    int64_t lastHeartBeat = 0;
    while (true) {
        co_await engine::RealSeconds(BetweenChecks);
        if (!IsValidTime()) {
            ShowLostClock();
        } else if (lastHeartBeat + BetweenHeartBeats.ticks < CURRENT_TICKS()) {
            lastHeartBeat = CURRENT_TICKS();
            SendHeartBeat();
        }
        AcknowledgePosts();
    }
}

void VirtualServerManager::ShowLostClock() {
    if (bDisConnectTimeServer) return;
    UI::KazvenUI* popup = UIManager::Open("UIDisConnectNetWork", UI::EUIOpenType::POPUP, false);
    if (!popup) return;  // another message keeps it from opening: the next check tries again
    bDisConnectTimeServer = true;
    popup->OnClose = [] {
        if (VirtualServerManager* manager = Existing()) manager->bDisConnectTimeServer = false;
    };
}

}  // namespace Kazven
