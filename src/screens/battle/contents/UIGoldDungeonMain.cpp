#include "screens/battle/contents/UIGoldDungeonMain.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/stages/StagesData.h"
#include "engine/data/Format.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "screens/battle/contents/kzUIDungeonStepInfo.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/SkeletonForUI.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIGoldDungeonMain);
ENGINE_COMPONENT(kzUIGoldDungeonRankInfoPopup);
ENGINE_COMPONENT(UIGoldDungeon_RankInfoItem);
ENGINE_COMPONENT(UIGoldDungeon_SelectStageItem);

using namespace Data;

namespace {

GoldDungeonSaveData& GoldRecord() { return *StagesData::Instance()->GoldDungeonInstance; }

engine::Sprite GradeOf(int slainCount) {
    const GoldDungeonRankInfo* rank = StagesData::Instance()->GetGoldDungeonRankRate(slainCount);
    return rank ? UIManager::GetPetPotentialRankIcon(static_cast<EItemRank>(rank->rank)) : engine::Sprite();
}
double GoldIn(const std::vector<Reward>& rewards) {
    auto gold = std::ranges::find(rewards, ItemsData::ITEM_ID_GOLD, &Reward::id);
    return gold == rewards.end() ? 0 : gold->count;
}

}  // namespace

void UIGoldDungeonMain::Describe(engine::Fields& f) {
    TicketDungeonScreen::Describe(f);
    f("ImgRank", ImgRank)("textSlainCount", textSlainCount);
    f.Operation("OnClickRankInfo", &UIGoldDungeonMain::OnClickRankInfo)
        .Operation("OnClickSweep", &UIGoldDungeonMain::OnClickSweep)
        .Operation("OnClickStart", &UIGoldDungeonMain::OnClickStart);
}
std::shared_ptr<kzTicketDungeonSaveData> UIGoldDungeonMain::Record() const {
    return StagesData::Instance()->GoldDungeonInstance;
}

bool UIGoldDungeonMain::IsStepOpen() const {
    return _selectInfo && GoldRecord().AvailableStartStep(_selectInfo->stageIdx);
}

void UIGoldDungeonMain::OnStart() {
    const GoldDungeonRankInfo* rank =
        StagesData::Instance()->GetGoldDungeonRankRate(GoldRecord().BestSlainCount);
    bool opensNext = GoldRecord().BestStep >= 0 && rank && rank->isOpenNext;
    ShowSteps(StagesData::Instance()->GoldDungeonInfoList, GoldRecord().BestStep + (opensNext ? 1 : 0));
}

void UIGoldDungeonMain::OnClickInfo(const StageInfo& info) {
    _selectInfo = dynamic_cast<const GoldDungeonInfo*>(&info);
    if (!_selectInfo) return;
    int step = _selectInfo->stageIdx;
    if (_selectInfo->boss_for_ui != 0)
        ShowBoss(KZLocalization::ConstFormat("WITCH_STEP_NAME_N", step + 1), _selectInfo->boss_for_ui,
                 _selectInfo->monsterLv);
    // The page shows what breaks there; the monster tells how strong one has to be.
    Write(textBossName, KZLocalization::Get("Screen/GoldPot"));
    Show(imgBossAttr, false);
    Show(imgBossRace, false);
    if (RefSkeleton) RefSkeleton->ChangeCommonSkeletonAsset(_selectInfo->pot_skeleton_name, "Idle");
    _rewardList.ShowRewards(ObjReward, TfRewardContents, _selectInfo->GetClearReward(1));

    bool isClear = GoldRecord().IsDungeonClear(step);
    int slain = GoldRecord().GetDungeonClearCount(step);
    Show(ImgRank, isClear);
    Picture(ImgRank, GradeOf(slain));
    Write(textSlainCount,
          isClear
              ? engine::Format("{0} : {1}", KZLocalization::GetConstString("GOLD_DG_BEST_SLAIN_COUNT"), slain)
              : KZLocalization::GetConstString("No_Battle_Record"));
    RefreshBtns();
}
void UIGoldDungeonMain::RefreshBtns() {
    TicketDungeonScreen::RefreshBtns();
    if (BtnSweep) GoldRecord().BestStep < 0 ? BtnSweep->SetLock() : BtnSweep->SetNormal();
}

void UIGoldDungeonMain::OnClickRankInfo() {
    UIManager::Open("UIGoldDungeonRankInfoPopup", EUIOpenType::POPUP);
}

void UIGoldDungeonMain::OnClickSweep() {
    if (GoldRecord().BestStep < 0) return KZUtils::Tell("No_Battle_Record");
    if (!HasTicket()) return;
    // The step that has paid best.
    int chosen = 0;
    std::vector<Reward> rewards;
    for (int step = 0; step <= GoldRecord().BestStep; ++step) {
        auto gained = StagesData::Instance()->GetGoldDUngeonInfo(step)->GetClearReward(
            GoldRecord().GetDungeonClearCount(step));
        if (!rewards.empty() && GoldIn(gained) <= GoldIn(rewards)) continue;
        chosen = step;
        rewards = std::move(gained);
    }
    OpenSweep({EStageType::GoldDungeon, KZLocalization::ConstFormat("WITCH_STEP_NAME_N", chosen + 1),
               Record()->_ticketID(), eItemLogResult::D_SWEEP_GOLD_DUNGEON, rewards,
               EBehaviour::play_gold_dg});
}

void UIGoldDungeonMain::OnClickStart() {
    if (!_selectInfo) return;
    if (!IsStepOpen()) return KZUtils::Tell("NEED_CLEAR_PREV_GOLD_DUNGEON_STAGE");
    if (!HasTicket() || !CanStart()) return;
    AskForEmptyDeck(GoldRecord().selectDeckType, [self = engine::Ref(this)] {
        if (self) self->ConfirmStart();
    });
}
void UIGoldDungeonMain::ConfirmStart() {
    if (Tickets() <= 0) return KZUtils::Tell("NOT_ENOUGH_GOLD_DG_TICKET");
    if (CanStart() && GameManager::Instance()->StartStage(EStageType::GoldDungeon, {.info = _selectInfo}))
        UIManager::CloseAll();
}

// --- grades

void kzUIGoldDungeonRankInfoPopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TfRankInfoList", TfRankInfoList)("ObjRankInfoItem", ObjRankInfoItem);
}
void kzUIGoldDungeonRankInfoPopup::OnStart() {
    CellRow<UIGoldDungeon_RankInfoItem>().Show(
        ObjRankInfoItem, TfRankInfoList, StagesData::Instance()->GoldDungeonRankList,
        [](UIGoldDungeon_RankInfoItem& item, const GoldDungeonRankInfo& info) { item.SetItem(info); });
}

void UIGoldDungeon_RankInfoItem::Describe(engine::Fields& f) {
    f("ImgRank", ImgRank)("textRange", textRange)("textRate", textRate);
}
void UIGoldDungeon_RankInfoItem::SetItem(const GoldDungeonRankInfo& info) {
    Picture(ImgRank, UIManager::GetPetPotentialRankIcon(static_cast<EItemRank>(info.rank)));
    bool isLast = info.rank == StagesData::Instance()->GoldDungeonRankList.back().rank;
    Write(textRange, isLast                 ? engine::Format("{0} ~", info.min)
                     : info.min == info.max ? std::to_string(info.min)
                                            : engine::Format("{0} ~ {1}", info.min, info.max));
    Write(textRate, engine::Format("{0:P2}", info.rate));
}

void UIGoldDungeon_SelectStageItem::Describe(engine::Fields& f) {
    f("textTitle", textTitle)("textClearGold", textClearGold)("textLock", textLock);
    f("ImgClearRank", ImgClearRank)("ImgSelectFrame", ImgSelectFrame)("ObjNoRank", ObjNoRank)("ObjLock",
                                                                                              ObjLock);
    f.Operation("OnClickItem", &UIGoldDungeon_SelectStageItem::OnClickItem);
}
void UIGoldDungeon_SelectStageItem::SetItem(const GoldDungeonInfo& info, bool isSelect) {
    mInfo = &info;
    bool isClear = GoldRecord().IsDungeonClear(info.stageIdx);
    Write(textTitle, KZLocalization::ConstFormat("STAGE_N", info.stageIdx + 1));
    Show(ImgClearRank, isClear);
    if (isClear) Picture(ImgClearRank, GradeOf(GoldRecord().GetDungeonClearCount(info.stageIdx)));
    Show(ObjNoRank, !isClear);
    Write(textClearGold, KZUtils::ConvertDoubleToDisplay(info.slain_gold, 2, 0));
    if (ImgSelectFrame) ImgSelectFrame->SetEnabled(isSelect);
    Show(ObjLock, !GoldRecord().AvailableStartStep(info.stageIdx));
    Write(textLock, KZLocalization::GetConstString("NEED_CLEAR_PREV_GOLD_DUNGEON_STAGE"));
}
void UIGoldDungeon_SelectStageItem::OnClickItem() {
    if (!mInfo) return;
    if (!GoldRecord().AvailableStartStep(mInfo->stageIdx))
        KZUtils::Tell("NEED_CLEAR_PREV_GOLD_DUNGEON_STAGE");
    else
        ONCLICK_CB(*mInfo);
}

}  // namespace Kazven::UI
