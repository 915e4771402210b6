#include "screens/battle/contents/UITowerMain.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/goals/BehaviourTracker.h"
#include "data/stages/StagesData.h"
#include "engine/data/Format.h"
#include "foundation/Const.h"
#include "foundation/KZLocalization.h"
#include "screens/battle/contents/kzUIDungeonStepInfo.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UITowerMain);

using namespace Data;

namespace {

const TowerSaveData& TowerRecord() { return *StagesData::Instance()->towerSaveData; }
int NextFloor() { return TowerRecord().totalClear + 1; }

const char* DescriptionOf(ETowerClearType type) {
    switch (type) {
        case ETowerClearType::Boss_Kill: return "TOWER_BOSS_KILL_DESC";
        case ETowerClearType::Time_Survival: return "TOWER_TIME_SURVIVAL_DESC";
        case ETowerClearType::Count_Kill: return "TOWER_COUNT_KILL_DESC";
        default: return "";
    }
}

}  // namespace

void UITowerMain::Describe(engine::Fields& f) {
    DungeonScreen::Describe(f);
    f("textClearDesc", textClearDesc)("ObjConditions", ObjConditions)("textBuffs", textBuffs);
    f.Operation("OnClickStart", &UITowerMain::OnClickStart);
}

void UITowerMain::OnStart() {
    auto floors = StagesData::Instance()->GetTowerStageInfoList();
    if (floors.empty()) return;
    SetTowerBuffInfo();
    int select = std::min(NextFloor(), static_cast<int>(floors.size())) - 1;
    if (RefStepList) {
        RefStepList->OnClickInfo = [this](const StageInfo& info) { OnClickInfo(info); };
        RefStepList->SetData({floors.begin(), floors.end()}, select);
    }
    OnClickInfo(*floors[static_cast<size_t>(select)]);
}
void UITowerMain::OnClickInfo(const StageInfo& info) {
    _selectInfo = dynamic_cast<const TowerStageInfo*>(&info);
    if (!_selectInfo) return;
    ShowBoss(KZLocalization::ConstFormat("TOWER_Title", info.stageIdx), ShownMonster(info), info.monsterLv);
    _rewardList.ShowRewards(ObjReward, TfRewardContents, info.ClearRewardArray);
    const char* description = DescriptionOf(_selectInfo->eClearType);
    Write(textClearDesc,
          KZLocalization::ConstFormat(description, _selectInfo->target_kill_count, info.limitTime));
    for (size_t i = 0; i < ObjConditions.size(); ++i)
        Show(ObjConditions[i], i == static_cast<size_t>(_selectInfo->eClearType));
    Show(BtnStart, info.stageIdx == NextFloor());
}
void UITowerMain::SetTowerBuffInfo() {
    auto attack = [](int stack) {
        return engine::Format("{0:0.##%}", static_cast<double>(stack * Const::TOWER_BUFF_VALUE));
    };
    for (const auto& label : textBuffs)
        Write(label, attack(TowerRecord().buffStack) + " / " + attack(Const::MAX_TOWER_BUFF_STACK));
}

void UITowerMain::OnClickStart() {
    if (!_selectInfo || !CanStart()) return;
    if (!GameManager::Instance()->StartStage(EStageType::Tower,
                                             {.stage = NextFloor(), .buffStack = TowerRecord().buffStack}))
        return;
    BehaviourTracker::Append(EBehaviour::play_tower, 1, 0);
    GameManager::ForceSave();
    UIManager::CloseAll();
}

}  // namespace Kazven::UI
