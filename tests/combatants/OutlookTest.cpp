#include <gtest/gtest.h>

#include "battle/directors/kzGameDirector.h"
#include "combatants/damage/Outlook.h"
#include "data/stages/StageRecords.h"
#include "data/stages/StagesData.h"
#include "screens/battle/contents/kzUIContentsResult.h"
#include "stats/decks/DeckData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;
using namespace Kazven::Data;

namespace {

using Stages = std::vector<const StageInfo*>;

// The hardest fight that looks good is won, the easiest that looks poor is lost.
TEST(Outlook, IsWhatTheFightsBearOut) {
    Battle battle;
    StagesData& stages = *StagesData::Instance();
    Witch& witch = *WitchsData::Instance()->CurrentWitch();

    auto wins = [&](EStageType type, const StageStart& start) {
        EXPECT_TRUE(battle.game->StartStage(type, start));
        std::vector<UI::StageOutcomeScreen*> shown;
        for (int frame = 0; frame < 90 * 30 && shown.empty(); ++frame) {
            battle.Frame(1.0 / 30);
            shown = engine::FindComponents<UI::StageOutcomeScreen>();
        }
        if (shown.empty()) return ADD_FAILURE() << "the fight has no end", false;
        bool hasWon = shown.front()->Owner().OriginalName().find("Result") != std::string::npos;
        shown.front()->OnClickOK();
        for (int frame = 0; frame < 600 && !battle.game->CheckStartStage(); ++frame) battle.Frame();
        return hasWon;
    };
    auto floors = [&](ETowerClearType type) {
        Stages found;
        for (const TowerStageInfo* floor : stages.GetTowerStageInfoList())
            if (floor->eClearType == type) found.push_back(floor);
        return found;
    };
    auto climb = [&](const StageInfo& floor) {
        stages.towerSaveData->totalClear = floor.stageIdx - 1;
        return wins(EStageType::Tower, {.stage = floor.stageIdx});
    };
    auto explore = [&](const StageInfo& step) { return wins(EStageType::ExpDungeon, {.info = &step}); };

    // However strong a shot is, it fells one: who has trained attack alone falls before the crowd does.
    WitchStat& attack = witch.WitchStatList.front();
    attack.Levelup(20000, true);
    const StageInfo& crowd = *floors(ETowerClearType::Count_Kill)[2];
    EXPECT_NE(OutlookOf(crowd, *DeckData::Instance()->CurrDeck()), EOutlook::Good);
    EXPECT_FALSE(climb(crowd));
    attack.Levelup(-20000, true);

    for (WitchStat& stat : witch.WitchStatList)
        if (stat.TableInfo->ConditionStepUp == 0) stat.Levelup(1000, true);
    Stages steps;
    for (const auto& step : stages.ExpDungeonInfoList) steps.push_back(step.get());

    struct Mode {
        const char* name;
        Stages steps;
        std::function<bool(const StageInfo&)> fight;
    };
    const Mode modes[] = {{"a boss", steps, explore},
                          {"so many kills", floors(ETowerClearType::Count_Kill), climb},
                          {"so much time", floors(ETowerClearType::Time_Survival), climb}};
    for (const Mode& mode : modes) {
        SCOPED_TRACE(mode.name);
        const StageInfo *lastGood = nullptr, *firstPoor = nullptr;
        for (const StageInfo* step : mode.steps) {
            EOutlook outlook = OutlookOf(*step, *DeckData::Instance()->CurrDeck());
            if (outlook == EOutlook::Good) lastGood = step;
            if (outlook == EOutlook::Poor && !firstPoor) firstPoor = step;
        }
        ASSERT_TRUE(lastGood && firstPoor);
        EXPECT_TRUE(mode.fight(*lastGood));
        EXPECT_FALSE(mode.fight(*firstPoor));
    }
}

}  // namespace
