#include "battle/hud/StageLimitTimeUI.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "foundation/Const.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "stats/decks/DeckData.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(StageLimitTimeUI);

using Data::StagesData;

namespace {

constexpr int LastSeconds = 5;  // each of them ticks

std::string NameOf(const Data::StageInfo& stage) {
    switch (stage.stageType) {
        case EStageType::Main: return stage.Name();
        case EStageType::Tower: return KZLocalization::ConstFormat("TOWER_Title", stage.stageIdx);
        case EStageType::WitchStepupDungeon: return KZLocalization::GetConstString("WitchStepup_Title");
        default: return KZLocalization::GetConstString(engine::EnumName(stage.stageType) + "_Title");
    }
}

// Tells why the road cannot be left now; true when it can.
bool MayChangeStage() {
    const GameManager& game = *GameManager::Instance();
    if (game.isContentsBlock()) return KZUtils::Tell("BLOCK_SHORTCUT_MESSAGE"), false;
    if (!game.CheckStartStage()) return KZUtils::Tell("WAIT_STAGE_LOADING"), false;
    return true;
}

}  // namespace

void StageLimitTimeUI::Describe(engine::Fields& f) {
    f("TextStageName", TextStageName)("TextLimitTime", TextLimitTime)("ImgTimeSlider", ImgTimeSlider);
    f("ObjChallengeBoss", ObjChallengeBoss)("ObjQuitBoss", ObjQuitBoss)("ObjGotoHighStage", ObjGotoHighStage);
    f("ObjOutlook", ObjOutlook)("ObjGameInfo", ObjGameInfo)("ObjTimeInfo", ObjTimeInfo)(
        "ObjStageProgressInfo", ObjStageProgressInfo);
    f("sliderStageProgress", sliderStageProgress)("Height", Height)("HeightOfName", HeightOfName);
    f.Operation("OnClickChallenge", &StageLimitTimeUI::OnClickChallenge)
        .Operation("OnClickStopBattle", &StageLimitTimeUI::OnClickStopBattle)
        .Operation("OnClickGotoHighStage", &StageLimitTimeUI::OnClickGotoHighStage);
}

void StageLimitTimeUI::SetStageInfo() {
    const StagesData& stages = *StagesData::Instance();
    if (!stages.CurrStageInfo) return;
    const Data::StageInfo& stage = *stages.CurrStageInfo;
    if (TextStageName) TextStageName->SetText(NameOf(stage));

    bool isRoad = stage.stageType == EStageType::Main;
    int frontier = Data::UserData::Instance()->HighestStage() + 1;
    bool isChallenging = isRoad && stages.ChallengeStage;
    bool isNext = isRoad && !isChallenging && stage.stageIdx == frontier;
    bool bossWaits = stages.mStage->BossBattle;
    Show(ObjGameInfo, isRoad);
    bool isTimed = !isRoad || isChallenging;
    if (engine::RectTransform* plate = Owner().GetRect())
        plate->SetHeight(isTimed || isNext ? Height : HeightOfName);
    Show(ObjTimeInfo, isTimed);
    Show(ObjQuitBoss, isTimed);
    Show(ObjChallengeBoss, isNext && bossWaits);
    Show(ObjOutlook, isNext && bossWaits);
    Show(ObjStageProgressInfo, isNext && !bossWaits);
    Show(ObjGotoHighStage, isRoad && stage.stageIdx < std::min(frontier, stages.GetMaxStageCount()));
}

void StageLimitTimeUI::UpdateTime(float remainTime, float limitTime) {
    float remaining = std::max(remainTime, 0.0f);
    int seconds = static_cast<int>(std::ceil(remaining));
    bool isShown = TextLimitTime && TextLimitTime->IsActive();
    if (std::exchange(secondsLeft_, seconds) > seconds && isShown && seconds > 0 && seconds <= LastSeconds)
        AudioController::Play("Sfx/tick");
    if (TextLimitTime) TextLimitTime->SetText(engine::Format("{0:F2}", remaining));
    if (ImgTimeSlider) ImgTimeSlider->FillAmount = limitTime > 0 ? remaining / limitTime : 0;
}
void StageLimitTimeUI::UpdateStageProgress(float time) {
    if (sliderStageProgress) sliderStageProgress->FillAmount = time / Const::STAGE_PROGRESS_WAIT_TIME;
}
void StageLimitTimeUI::UpdateStageProgress(int kill) {
    int pets = std::max(Data::DeckData::Instance()->CurrDeck()->Count(), 1);
    if (sliderStageProgress)
        sliderStageProgress->FillAmount =
            static_cast<float>(kill) / (static_cast<float>(pets) * Const::STAGE_PROGRESS_WAIT_Kill);
}

void StageLimitTimeUI::OnClickChallenge() {
    if (!MayChangeStage()) return;
    bool& isChallenging = StagesData::Instance()->ChallengeStage;
    isChallenging = !isChallenging;
    KZUtils::Tell(isChallenging ? "STAGE_CHALLENGE_START" : "STAGE_CHALLENGE_QUIT");
    GameManager::Instance()->StartStage(EStageType::Main, {.reload = false});
}
void StageLimitTimeUI::OnClickGotoHighStage() {
    if (!MayChangeStage()) return;
    StagesData::Instance()->SetCurrStage(Data::UserData::Instance()->HighestStage() + 1);
    GameManager::Instance()->StartStage(EStageType::Main, {.reload = false});
}
void StageLimitTimeUI::OnClickStopBattle() {
    GameManager& game = *GameManager::Instance();
    game.CheckStartStage() ? game.RefCurrentDirector->ForceFinishStage()
                           : KZUtils::Tell("WAIT_STAGE_LOADING");
}

}  // namespace Kazven::UI
