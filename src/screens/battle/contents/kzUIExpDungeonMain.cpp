#include "screens/battle/contents/kzUIExpDungeonMain.h"

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/stages/StagesData.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "screens/battle/contents/kzUIDungeonStepInfo.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIExpDungeonMain);

using namespace Data;

namespace {

ExpDungeonSaveData& ExpRecord() { return *StagesData::Instance()->ExpDungeonSaveInst; }

}  // namespace

void kzUIExpDungeonMain::Describe(engine::Fields& f) {
    TicketDungeonScreen::Describe(f);
    f.Operation("OnClickSweep", &kzUIExpDungeonMain::OnClickSweep)
        .Operation("OnClickStart", &kzUIExpDungeonMain::OnClickStart);
}
std::shared_ptr<kzTicketDungeonSaveData> kzUIExpDungeonMain::Record() const {
    return StagesData::Instance()->ExpDungeonSaveInst;
}
bool kzUIExpDungeonMain::CanSweep() const { return ExpRecord().currStage >= 0; }
bool kzUIExpDungeonMain::IsStepOpen() const {
    return _selectInfo && ExpRecord().currStage + 1 >= _selectInfo->stageIdx;
}

void kzUIExpDungeonMain::OnStart() {
    ShowSteps(StagesData::Instance()->ExpDungeonInfoList, ExpRecord().currStage + 1);
}
void kzUIExpDungeonMain::OnClickInfo(const StageInfo& info) {
    _selectInfo = dynamic_cast<const ExpDungeonInfo*>(&info);
    if (!_selectInfo) return;
    ShowBoss(KZLocalization::ConstFormat("WITCH_STEP_NAME_N", info.stageIdx + 1), ShownMonster(info),
             info.bossLv);
    _rewardList.ShowRewards(ObjReward, TfRewardContents, info.ClearRewardArray);
    RefreshBtns();
}

void kzUIExpDungeonMain::OnClickSweep() {
    if (!CanSweep()) return KZUtils::Tell("No_Battle_Record");
    if (!HasTicket()) return;
    const ExpDungeonInfo& row = *StagesData::Instance()->GetExpDungeonInfo(ExpRecord().currStage);
    OpenSweep({EStageType::ExpDungeon, KZLocalization::ConstFormat("WITCH_STEP_NAME_N", row.stageIdx + 1),
               Record()->_ticketID(), eItemLogResult::SWEEP_EXP_DUNGEON, row.ClearRewardArray,
               EBehaviour::play_exp_dg});
}
void kzUIExpDungeonMain::OnClickStart() {
    if (!_selectInfo) return;
    if (!IsStepOpen()) return KZUtils::Tell("NEED_CLEAR_PREV_STAGE");
    if (!HasTicket() || !CanStart()) return;
    AskForEmptyDeck(ExpRecord().selectDeckType, [self = engine::Ref(this)] {
        if (self) self->ConfirmStart();
    });
}
void kzUIExpDungeonMain::ConfirmStart() {
    if (HasTicket() && CanStart() &&
        GameManager::Instance()->StartStage(EStageType::ExpDungeon, {.info = _selectInfo}))
        UIManager::CloseAll();
}

}  // namespace Kazven::UI
