#include <gtest/gtest.h>

#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "stats/witch/WitchsData.h"
#include "support/Holdings.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

TEST(Stages, OnlyAWonChallengeLeadsOn) {
    Player player;
    StagesData& stages = *StagesData::Instance();
    stages.SetMainStageInfo();
    stages.ProceedStage();
    EXPECT_EQ(stages.CurrStage(), 1);
    EXPECT_EQ(UserData::Instance()->HighestStage(), 1);
    stages.ChallengeStage = true;
    stages.ProceedStage();
    EXPECT_EQ(stages.CurrStage(), 2);
    stages.SetCurrStage(stages.GetMaxStageCount());
    stages.SetMainStageInfo();
    stages.ProceedStage();
    EXPECT_EQ(stages.CurrStage(), stages.GetMaxStageCount());
    EXPECT_EQ(UserData::Instance()->HighestStage(), stages.GetMaxStageCount());
}

TEST(Stages, AnEasierStepOfADungeonTakesNoRecordAway) {
    Player player;
    StagesData& stages = *StagesData::Instance();
    AttrDungeonSaveData& attributes = *stages.attrDungeonSaveData;
    ExpDungeonSaveData& experience = *stages.ExpDungeonSaveInst;
    GoldDungeonSaveData& gold = *stages.GoldDungeonInstance;
    for (int ticket : {attributes._ticketID(), experience._ticketID(), gold._ticketID()}) Have(ticket, 1);
    const AttrDungeonInfo& first = *stages.mAttrDungeonInfoDic.begin()->second;
    attributes.currAttrDungeonInfo = &first;
    attributes.AttrDungeonStepDic.Set(first.attribute, 7);
    experience.currStage = gold.BestStep = 7;
    attributes.ClearAttrDungeon();
    experience.Clear(*stages.ExpDungeonInfoList.front());
    gold.ClearGoldDungeon(0, 70);
    EXPECT_EQ(attributes.GetAttrStep(first.attribute), 7);
    EXPECT_EQ(experience.currStage, 7);
    EXPECT_EQ(gold.BestStep, 7);
}

TEST(Stages, ALookThatOneOpensHelpsAtOnce) {
    Player player;
    const WitchSkin& look = *WitchsData::Instance()->GetWitchSkinInfo(962002);
    StagesData::Instance()->SetCurrStage(49);
    StagesData::Instance()->LogMainStage();
    EXPECT_FALSE(look.IsBuffOn);
    StagesData::Instance()->SetCurrStage(50);
    StagesData::Instance()->LogMainStage();
    EXPECT_TRUE(look.IsBuffOn);
}

TEST(Tower, HelpGrowsWithDefeatsUpToItsTopUntilAFloorIsWon) {
    Player player;
    TowerSaveData& tower = *StagesData::Instance()->towerSaveData;
    for (int defeat = 0; defeat < 25; ++defeat) tower.TowerBuffStackUp();
    EXPECT_EQ(tower.buffStack, 20);
    tower.TowerClear(*StagesData::Instance()->GetTowerStageInfo(1));
    EXPECT_EQ(tower.buffStack, 0);
}
