#include "screens/battle/contents/UIStepupDungeon.h"

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/stages/StagesData.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "screens/battle/contents/kzUIDungeonStepInfo.h"
#include "screens/growth/witch/UIWitchManagement_StepupConditionItem.h"
#include "stats/witch/WitchsData.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIStepupDungeon);

using namespace Data;

namespace {

const Witch& TheWitch() { return *WitchsData::Instance()->CurrentWitch(); }
// What the step after that trial asks for.
const WitchStepInfo* NextStep(const WitchStepupDungeonInfo& info) {
    return WitchsData::Instance()->GetWitchStepInfo(info.stageId + 1);
}

}  // namespace

void UIStepupDungeon::Describe(engine::Fields& f) {
    DungeonScreen::Describe(f);
    f("RefConditions", RefConditions).Operation("OnClickStart", &UIStepupDungeon::OnClickStart);
}

void UIStepupDungeon::OnStart() {
    int step = TheWitch().WitchStep;
    const WitchStepupDungeonInfo* next = StagesData::Instance()->GetWitchStepupDungeonInfo(step);
    if (!next) return Close();
    if (RefStepList) {
        RefStepList->OnClickInfo = [this](const StageInfo& info) { OnClickInfo(info); };
        kzUIDungeonStepInfo::List list;
        for (const auto& [idx, row] : StagesData::Instance()->WitchStepupDungeonInfoList)
            list.push_back(row.get());
        RefStepList->SetData(std::move(list), step);
    }
    OnClickInfo(*next);
}
void UIStepupDungeon::OnClickInfo(const StageInfo& info) {
    _selectInfo = dynamic_cast<const WitchStepupDungeonInfo*>(&info);
    if (!_selectInfo) return;
    ShowBoss(KZLocalization::ConstFormat("WITCH_STEP_NAME_N", info.stageIdx + 2), info.boss, info.bossLv);
    _rewardList.ShowRewards(ObjReward, TfRewardContents, _selectInfo->rewardArray);
    const WitchStepInfo* next = NextStep(*_selectInfo);
    for (size_t i = 0; i < RefConditions.size(); ++i) {
        int id = next && i < next->Conditions.size() ? next->Conditions[i] : 0;
        RefConditions[i]->SetActive(id != 0);
        if (id != 0) RefConditions[i]->SetInfo(id);
    }
    if (!BtnStart) return;
    bool isDone = TheWitch().WitchStep > _selectInfo->stageId;
    bool isOpen = TheWitch().WitchStep == _selectInfo->stageId && (!next || next->CheckCondition());
    isDone ? BtnStart->SetDone() : isOpen ? BtnStart->SetNormal() : BtnStart->SetLock();
    BtnStart->SetText(isDone ? KZLocalization::GetConstString("ALREADY_DONE_STEPUP")
                             : KZLocalization::Get("Screen/Start"));
}

void UIStepupDungeon::OnClickStart() {
    if (!_selectInfo) return;
    if (TheWitch().WitchStep > _selectInfo->stageId) return KZUtils::Tell("ALREADY_DONE_WITCH_STEPUP");
    if (TheWitch().WitchStep != _selectInfo->stageId) return KZUtils::Tell("WRONG_STAGE_SELECT");
    if (const WitchStepInfo* next = NextStep(*_selectInfo); next && !next->CheckCondition())
        return KZUtils::Tell("NOT_ENOUGH_STEPUP_CONDITION");
    AskForEmptyDeck(TheWitch().SelectDeckType, [self = engine::Ref(this)] {
        if (self) self->ConfirmStart();
    });
}
void UIStepupDungeon::ConfirmStart() {
    if (CanStart() &&
        GameManager::Instance()->StartStage(EStageType::WitchStepupDungeon, {.info = _selectInfo}))
        UIManager::CloseAll();
}

}  // namespace Kazven::UI
