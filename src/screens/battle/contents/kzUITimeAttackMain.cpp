#include "screens/battle/contents/kzUITimeAttackMain.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/framework/UIHelper.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/services/RankingSystemManager.h"
#include "screens/ShortcutManager.h"
#include "screens/growth/pets/kzUIPetDeckManagement.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUITimeAttackRankingItem);
ENGINE_COMPONENT(kzUITimeAttackSeasonRewardItem);
ENGINE_COMPONENT(kzUITimeAttackMain);
ENGINE_COMPONENT(kzUITimeAttackShop_GridItem);
ENGINE_COMPONENT(kzUITimeAttackShop);

using namespace Data;

namespace {

constexpr int LastRankByNumber = 100;  // after it the percentage says more

const std::optional<MPChaserServerInfo>& Season() {
    return RankingSystemManager::Instance()->TimeAttackServerData;
}
const std::optional<PKResRankingRankerList>& Ranking() {
    return RankingSystemManager::Instance()->TimeAttackRankingData;
}
std::string Word(const char* key) { return KZLocalization::GetConstString(key); }

}  // namespace

// --- places

void kzUITimeAttackRankingItem::Describe(engine::Fields& f) {
    f("ImgRankIcon", ImgRankIcon)("ImgPortrait", ImgPortrait)("ImgPortraitFrame", ImgPortraitFrame);
    f("TextRank", TextRank)("TextNick", TextNick)("TextScore", TextScore);
    f("ObjRankingData", ObjRankingData)("ObjEmpty", ObjEmpty);
}
void kzUITimeAttackRankingItem::ShowPlayer(int portrait, int frame, const std::string& nick, double score) {
    Picture(ImgPortrait, UIManager::GetPortraitSprite(portrait));
    Picture(ImgPortraitFrame, UIManager::GetPortraitFrameSprite(frame));
    Write(TextNick, nick);
    Write(TextScore, KZUtils::ConvertDoubleToDisplay(score));
}
void kzUITimeAttackRankingItem::SetRankingData(const PKUserInfoBase& player, const MPRankingData& ranking) {
    ShowPlayer(player.portrait_key, player.portrait_frame_key, player.userNick, ranking.score);
    Picture(ImgRankIcon,
            engine::Sprite::Find("AtlasScreens/" + UIHelper::GetRankingTrophyIcon(ranking.ranking)));
    Show(TextRank, ranking.ranking >= UIHelper::FirstPlainRank);
    Write(TextRank, std::to_string(ranking.ranking));
}
void kzUITimeAttackRankingItem::SetMyRankingData(int rank, float percentile, double score) {
    Show(ObjRankingData, rank != -1);
    Show(ObjEmpty, rank == -1);
    if (rank == -1) return;
    const User& user = *UserData::Instance()->ThisUser;
    ShowPlayer(user.PortraitID, user.PortraitFrameID, user.Name, score);
    Show(ImgRankIcon, false);
    Write(TextRank, rank <= LastRankByNumber ? KZLocalization::ConstFormat("RANKING_WORD", rank)
                                             : engine::Format("{0}%", percentile));
}

void kzUITimeAttackSeasonRewardItem::kzUITimeAttackSeasonReward::Describe(engine::Fields& f) {
    f("imgIcon", imgIcon)("textCnt", textCnt);
}
void kzUITimeAttackSeasonRewardItem::Describe(engine::Fields& f) {
    f("textRank", textRank)("refSeasonRewards", refSeasonRewards);
}
void kzUITimeAttackSeasonRewardItem::SetData(const TimeAttackSeasonRewardInfo& info) {
    Write(textRank, info.strRank());
    for (size_t i = 0; i < refSeasonRewards.size(); ++i) {
        const auto& [icon, count] = refSeasonRewards[i];
        Show(icon, i < info.rewards.size());
        Show(count, i < info.rewards.size());
        if (i >= info.rewards.size()) continue;
        Picture(icon, UIManager::GetItemSprite(info.rewards[i].id));
        Write(count, "x" + KZUtils::ConvertItemCountToDisplay(info.rewards[i].id, info.rewards[i].count));
    }
}

// --- the season

void kzUITimeAttackMain::Describe(engine::Fields& f) {
    TicketDungeonScreen::Describe(f);
    f("objLoadUI", objLoadUI)("objMainUI", objMainUI)("objLoadingRanking", objLoadingRanking);
    f("objEmptyRankingText", objEmptyRankingText)("refTab", refTab)("refRankingListView", refRankingListView);
    f("refSeasonRewardListView", refSeasonRewardListView)("objRankingView", objRankingView);
    f("objSeasonRewardView", objSeasonRewardView)("refMyRanking", refMyRanking)("textSeasonState",
                                                                                textSeasonState);
    f.Operation("OnClickTab", &kzUITimeAttackMain::OnClickTab)
        .Operation("OnClickStart", &kzUITimeAttackMain::OnClickStart)
        .Operation("OnClickSweep", &kzUITimeAttackMain::OnClickSweep)
        .Operation("OnClickGotoShop", &kzUITimeAttackMain::OnClickGotoShop)
        .Operation("OnClickPreset", &kzUITimeAttackMain::OnClickPreset);
}
std::shared_ptr<kzTicketDungeonSaveData> kzUITimeAttackMain::Record() const {
    return StagesData::Instance()->timeAttackSaveData;
}
bool kzUITimeAttackMain::CanSweep() const { return Ranking() && Ranking()->requesterScore > 0; }
// A player who has a score sees what it is good for, also without a ticket.
void kzUITimeAttackMain::RefreshBtns() {
    TicketDungeonScreen::RefreshBtns();
    Show(BtnSweep, CanSweep());
    if (BtnSweep) Tickets() > 0 ? BtnSweep->SetNormal() : BtnSweep->SetShortage();
}

void kzUITimeAttackMain::Initialize() {
    const auto& stages = StagesData::Instance()->timeAttackStageList;
    if (stages.empty()) return;
    _stageInfo = stages.front().get();
    RankingSystemManager::Instance()->TimeAttackUpdateCb = [self = engine::Ref(this)] {
        if (self) self->SetData();
    };
    if (refTab) {
        refTab->OnToggle.Add(*this, [this](const std::string& value) { OnClickTab(value); });
        refTab->InitialSelect("Ranking");
    }
    SetData();
}
void kzUITimeAttackMain::SetData() {
    Show(objLoadUI, !Season());
    Show(objMainUI, Season().has_value());
    if (!Season()) return;
    _rewardList.ShowRewards(ObjReward, TfRewardContents, _stageInfo->ClearRewardArray);
    ShowBoss("", _stageInfo->boss, _stageInfo->bossLv);
    SetList();
    SetSeasonText();
    RefreshBtns();
}

void kzUITimeAttackMain::OnClickTab(const std::string& value) {
    showsRewards_ = value == "Reward";
    SetList();
}
void kzUITimeAttackMain::SetList() {
    Show(objRankingView, false);
    Show(objLoadingRanking, false);
    Show(objEmptyRankingText, false);
    Show(objSeasonRewardView, showsRewards_);
    Show(refMyRanking, !showsRewards_);
    if (refMyRanking) refMyRanking->SetMyRankingData(-1, 0, 0);
    if (!showsRewards_) return SetRankingList();
    const auto& rewards = StagesData::Instance()->timeAttackSeasonRewardInfoList;
    if (refSeasonRewardListView)
        refSeasonRewardListView->Show(static_cast<int>(rewards.size()),
                                      [&rewards](engine::SceneObject& row, int idx) {
                                          if (auto* item = row.GetComponent<kzUITimeAttackSeasonRewardItem>())
                                              item->SetData(rewards[static_cast<size_t>(idx)]);
                                      });
}
void kzUITimeAttackMain::SetRankingList() {
    Show(objLoadingRanking, true);
    RankingSystemManager::GetTimeAttackRankingData([self = engine::Ref(this)] {
        if (self) self->RefreshRankingList();
    });
}
void kzUITimeAttackMain::RefreshRankingList() {
    RefreshBtns();
    if (showsRewards_) return;
    Show(objLoadingRanking, false);
    size_t count = Ranking() ? std::min(Ranking()->listRanker.size(), Ranking()->listRankingData.size()) : 0;
    Show(objRankingView, true);
    Show(objEmptyRankingText, count == 0);
    if (refRankingListView)
        refRankingListView->Show(static_cast<int>(count), [](engine::SceneObject& row, int idx) {
            auto* item = row.GetComponent<kzUITimeAttackRankingItem>();
            auto at = static_cast<size_t>(idx);
            if (item && Ranking() && at < Ranking()->listRanker.size())
                item->SetRankingData(Ranking()->listRanker[at], Ranking()->listRankingData[at]);
        });
    if (Ranking() && refMyRanking)
        refMyRanking->SetMyRankingData(Ranking()->requesterRanking, Ranking()->requesterRankingPer,
                                       Ranking()->requesterScore);
}

void kzUITimeAttackMain::SetSeasonText() {
    _c_RefreshSeasonTime.Stop();
    switch (Season()->chaserState) {
        case EChaserState::ING: _c_RefreshSeasonTime = StartRoutine(RefreshSeasonTime()); return;
        case EChaserState::CALC:
        case EChaserState::END_CALC: return Write(textSeasonState, Word("RANKINGDG_SEASON_CALC"));
        default: return Write(textSeasonState, Word("RANKINGDG_SEASON_END"));
    }
}
engine::Task<> kzUITimeAttackMain::RefreshSeasonTime() {
    engine::DateTime end{Season()->nextSeasonStartTicks};
    for (; VirtualServerManager::NOW() < end; co_await engine::Seconds(1))
        Write(textSeasonState, KZLocalization::ConstFormat("RANKINGDG_REMAIN_SEASON_TIME",
                                                           OtherExtension::TOLocalStringSpendTimeShort(
                                                               end - VirtualServerManager::NOW())));
    Write(textSeasonState, Word("RANKINGDG_SEASON_CALC"));
}

bool kzUITimeAttackMain::IsSeasonOpen() const {
    if (!Season() || !_stageInfo)
        KZUtils::Tell("CONTENTS_SERVER_ERROR_TOAST");
    else if (Season()->chaserState != EChaserState::ING)
        KZUtils::Tell("NOW_CACL_ING_TIMEATTACK");
    else
        return true;
    return false;
}
void kzUITimeAttackMain::OnClickStart() {
    if (!IsSeasonOpen() || !HasTicket() || !CanStart()) return;
    AskForEmptyDeck(StagesData::Instance()->timeAttackSaveData->selectDeckType, [self = engine::Ref(this)] {
        if (self) self->ConfirmStart();
    });
}
void kzUITimeAttackMain::ConfirmStart() {
    if (HasTicket() && CanStart() &&
        GameManager::Instance()->StartStage(EStageType::TimeAttack, {.info = _stageInfo}))
        UIManager::CloseAll();
}
void kzUITimeAttackMain::OnClickSweep() {
    if (!IsSeasonOpen()) return;
    if (!CanSweep()) return KZUtils::Tell("NO_HAVE_CURRENT_SEASON_PLAY_DATA_TO_SWEEP");
    if (HasTicket())
        OpenSweep({EStageType::TimeAttack, Word("SWEEP_TimeAttak"), Record()->_ticketID(),
                   eItemLogResult::I_TIMEATTACK_SWEEP, _stageInfo->ClearRewardArray,
                   EBehaviour::play_timeattack});
}
void kzUITimeAttackMain::OnClickGotoShop() {
    ShortcutManager::GotoContents(EContents::TimeAttackShop, {}, false, true);
}
void kzUITimeAttackMain::OnClickPreset() {
    auto record = StagesData::Instance()->timeAttackSaveData;
    if (auto* editor = dynamic_cast<kzUIPetDeckManagement*>(ShortcutManager::GotoPetDeckManagement()))
        editor->Initialize(static_cast<EDeckType>(record->selectDeckType), record, false, {});
}

// --- the shop

void kzUITimeAttackShop_GridItem::Describe(engine::Fields& f) {
    f("textName", textName)("textBuyCount", textBuyCount)("imgIcon", imgIcon)("btnBuy", btnBuy);
    f.Operation("OnClickBuy", &kzUITimeAttackShop_GridItem::OnClickBuy);
}
void kzUITimeAttackShop_GridItem::SetData(const TimeAttackShopInfo& info) {
    _info = &info;
    int left = info.limit - StagesData::Instance()->GetTimeAttackShopBuyCount(info.key);
    Write(textName, info.name());
    Picture(imgIcon, UIManager::GetItemSprite(info.reward.id));
    Write(textBuyCount, info.limit == -1
                            ? Word("AVAILABLE_BUY_CNT") + ": " + Word("Infinity")
                            : engine::Format("{0}: {1}/{2}", Word("AVAILABLE_BUY_CNT"), left, info.limit));
    if (btnBuy) btnBuy->SetCost(info.cost.id, info.cost.count, true);
    if (btnBuy && info.limit != -1 && left <= 0) btnBuy->SetMax(KZLocalization::Get("Event/SoldOut"));
}
void kzUITimeAttackShop_GridItem::OnClickBuy() {
    std::vector<Reward> goods =
        _info ? StagesData::Instance()->PurchaseTimeAttackShop(*_info) : std::vector<Reward>();
    if (goods.empty()) return;
    UIManager::OpenUIAcquision(goods);
    BuyCB();
}

void kzUITimeAttackShop::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("refGridView", refGridView);
}
void kzUITimeAttackShop::Initialize() {
    _infoList = StagesData::Instance()->GetTimeAttackShopInfoList();
    if (!refGridView) return;
    refGridView->Show(static_cast<int>(_infoList.size()), [this](engine::SceneObject& row, int idx) {
        auto* item = row.GetComponent<kzUITimeAttackShop_GridItem>();
        if (!item) return;
        item->SetData(*_infoList[static_cast<size_t>(idx)]);
        item->BuyCB = [this] { refGridView->Refresh(); };
    });
}

}  // namespace Kazven::UI
