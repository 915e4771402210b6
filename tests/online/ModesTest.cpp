#include <gtest/gtest.h>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "data/profile/WitchsData.h"
#include "engine/input/InputGates.h"
#include "items/stages/StagesData.h"
#include "online/Game.h"
#include "screens/battle/contents/kzUIContentsResult.h"
#include "stats/witch/Witch.h"
#include "support/Holdings.h"
#include "ui/UIManager.h"

namespace Kazven::Ingame {

namespace {

using Data::ItemsData;
using Data::StagesData;

constexpr int Tickets = 5;

struct Mode {
    const char* name;
    EStageType type;
    std::function<StageStart()> start;
    int ticket;  // item, 0: free
    bool paysWhenLost;
};

const std::vector<Mode>& Modes() {
    static const std::vector<Mode> modes{
        {"attributes", EStageType::AttrDungeon,
         [] {
             const Data::AttrDungeonInfo* step =
                 StagesData::Instance()->GetAttrDungeonInfoList(EAttr::Fire)[0];
             StagesData::Instance()->attrDungeonSaveData->currAttrDungeonInfo = step;  // as its screen does
             return StageStart{.stage = step->stageId};
         },
         ItemsData::ITEM_ID_ATTR_DG_TICKET, false},
        {"gold", EStageType::GoldDungeon,
         [] { return StageStart{.info = StagesData::Instance()->GetGoldDUngeonInfo(0)}; },
         ItemsData::ITEM_ID_GOLD_DG_TICKET, true},
        {"experience", EStageType::ExpDungeon,
         [] { return StageStart{.info = StagesData::Instance()->GetExpDungeonInfo(0)}; },
         ItemsData::ITEM_ID_EXP_DG_TICKET, false},
        {"tower", EStageType::Tower, [] { return StageStart{.stage = 1}; }, 0, false},
        {"time attack", EStageType::TimeAttack,
         [] { return StageStart{.info = StagesData::Instance()->timeAttackStageList.front().get()}; },
         ItemsData::ITEM_ID_TIMEATTACK_TICKET, false},
        {"trial", EStageType::WitchStepupDungeon,
         [] { return StageStart{.info = StagesData::Instance()->GetWitchStepupDungeonInfo(1)}; }, 0, false},
    };
    return modes;
}

UI::KazvenUI* Result() {
    std::vector<IStageOutcomeScreen*> shown = engine::FindComponents<IStageOutcomeScreen>();
    return shown.empty() ? nullptr : dynamic_cast<UI::KazvenUI*>(shown.front());
}
void Leave(UI::KazvenUI& result) {
    auto* timed = dynamic_cast<UI::StageOutcomeScreen*>(&result);
    timed ? timed->OnClickOK() : result.Close();
}
void WaitUntil(Game& game, const std::function<bool()>& holds) {
    for (int tenths = 0; tenths < 600 && !holds(); ++tenths) game.Run(0.1);
    ASSERT_TRUE(holds());
}

}  // namespace

// From the main stage into each mode and back, won and lost: the ticket is paid once, and play goes on.
TEST(Modes, LeadBackToTheMainStage) {
    Game game;
    game.SignIn();
    game.Enter();
    GameManager& battle = *GameManager::Instance();
    for (const Mode& mode : Modes()) {
        for (bool isWon : {false, true}) {
            SCOPED_TRACE(std::string(mode.name) + (isWon ? ", won" : ", lost"));
            if (mode.ticket) Have(mode.ticket, Tickets);
            double held = Count(mode.ticket);
            WaitUntil(game, [&] { return battle.CheckStartStage(); });
            ASSERT_TRUE(battle.StartStage(mode.type, mode.start()));
            WaitUntil(game, [&] { return battle.CheckStartStage(); });
            EXPECT_TRUE(battle.isContentsBlock());

            battle.RefCurrentDirector->FinishStage(isWon);
            WaitUntil(game, [] { return Result() != nullptr; });
            game.Run(2);
            Leave(*Result());
            WaitUntil(game, [&] { return !battle.isContentsBlock() && battle.CheckStartStage(); });
            UI::UIManager::CloseAll();  // the mode's own screen
            int paid = mode.ticket && (isWon || mode.paysWhenLost);
            EXPECT_EQ(Count(mode.ticket), held - paid);
            EXPECT_FALSE(battle.IsPaused());
            EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches));
        }
    }
}

}  // namespace Kazven::Ingame
