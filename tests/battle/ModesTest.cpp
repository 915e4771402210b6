#include <gtest/gtest.h>

#include <random>

#include "battle/directors/kzGameDirector.h"
#include "battle/units/FieldTeam.h"
#include "combatants/bullets/BulletPool.h"
#include "data/framework/SaveSchedule.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/ui/Text.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "screens/battle/contents/kzUIContentsResult.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;
using Data::ItemsData;
using Data::StagesData;

namespace {

enum class End { Killed, TimeOver, BothAtOnce, WitchFell, Stopped };
constexpr End Ends[] = {End::Killed, End::TimeOver, End::BothAtOnce, End::WitchFell, End::Stopped};
constexpr const char* EndNames[] = {"killed", "time over", "both at once", "the witch fell", "stopped"};
constexpr const char* WhyLost[] = {"", "Screen/LostTime", "Screen/LostTime", "Screen/LostWitch", ""};

struct Mode {
    const char* name;
    std::function<void()> start;
    int ticket;  // 0: none
    const char *won, *lost;
    std::function<int()> record;  // how far the player has come
    std::string ends;             // for each end W: won, L: lost, -: the fight goes on
};

class Modes : public testing::Test {
protected:
    Modes() {
        Data::UserData::Instance()->SetHighestStage(0);
        for (int ticket : {ItemsData::ITEM_ID_ATTR_DG_TICKET, ItemsData::ITEM_ID_EXP_DG_TICKET,
                           ItemsData::ITEM_ID_GOLD_DG_TICKET})
            items.AddItem(ticket, 99, eItemLogResult::UNKNOWN, false);
    }

    void Start(EStageType type, const StageStart& start) {
        ASSERT_TRUE(battle.game->StartStage(type, start));
        for (int frame = 0; frame < 1200 && !battle.game->CheckStartStage(); ++frame) battle.Frame();
        ASSERT_TRUE(battle.game->CheckStartStage());
        battle.game->SetDragonFiringAll(false);
        battle.Frame();
    }
    void StartTower(ETowerClearType type) {
        for (const auto& [floor, row] : stages.TowerInfoDic) {
            if (row->eClearType != type) continue;
            stages.towerSaveData->totalClear = floor - 1;
            Start(EStageType::Tower, {.stage = floor, .buffStack = 1});
            EXPECT_GT(battle.party->CurrentWitch->BuffStatusRate.AtkRate, 1) << "help after a defeat";
            return;
        }
    }

    // The screen that shows how the stage has ended.
    static UI::StageOutcomeScreen* Outcome() {
        std::vector<UI::StageOutcomeScreen*> shown = engine::FindComponents<UI::StageOutcomeScreen>();
        return shown.empty() ? nullptr : shown.front();
    }
    void KillAll() {
        for (const auto& unit : std::vector(battle.monsters->MonsterBhList))
            if (unit && !unit->Dead) Battle::Kill(*unit);
    }
    void Bring(End end) {
        kzGameDirector& director = *battle.game->RefCurrentDirector;
        HasSaved();
        for (int frame = 0; frame < 60 && battle.monsters->Empty(); ++frame) battle.Frame();
        if (end == End::TimeOver || end == End::BothAtOnce) director.LapTime = 1e6f;
        if (end == End::BothAtOnce) KillAll();
        if (end == End::WitchFell) Battle::Kill(*battle.party->CurrentWitch);
        if (end == End::Stopped) director.ForceFinishStage();
        isSaved = HasSaved();
        for (int frame = 0; frame < 600 && !Outcome(); ++frame) {
            if (end == End::Killed) KillAll();
            battle.Frame();
            isSaved = HasSaved() || isSaved;
        }
    }
    // A save was asked for since the last call: so soon after that one it still waits.
    static bool HasSaved() {
        bool waits = SaveSchedule::SAVE_WAIT();
        SaveSchedule::Instance()->ForceSave2({});
        return waits;
    }
    double Wealth(int ticket) const {
        double sum = 0;
        for (const auto& [id, item] : items.OwnedItemDic)
            if (id != ticket) sum += items.GetItemCount(id);
        return sum;
    }
    // The player takes note, and the main stage goes on.
    void Leave() {
        if (auto* shown = Outcome())
            shown->OnClickOK();
        else
            battle.game->StartGame();
        auto isBack = [&] {
            return battle.game->CheckStartStage() && !battle.game->isContentsBlock() && !Outcome();
        };
        for (int frame = 0; frame < 600 && !isBack(); ++frame) battle.Frame();
        EXPECT_TRUE(isBack());
        EXPECT_FALSE(battle.game->IsPaused());
    }

    Battle battle;
    ItemsData& items = *ItemsData::Instance();
    StagesData& stages = *StagesData::Instance();
    bool isSaved = false;  // when the end came
};

TEST_F(Modes, PayWhatIsWonAndLeadBackToTheMainStage) {
    Data::Witch& witch = *Data::WitchsData::Instance()->CurrentWitch();
    auto floors = [&] { return stages.towerSaveData->totalClear; };
    const Mode modes[] = {
        {"boss of the main stage",
         [&] {
             stages.ChallengeStage = true;
             Start(EStageType::Main, {.reload = true});
         },
         0, "UIContentsResult_Main", "UIContentsFail_Main",
         [] { return Data::UserData::Instance()->HighestStage(); }, "WLWLL"},
        {"tower, boss", [&] { StartTower(ETowerClearType::Boss_Kill); }, 0, "UIContentsResult_Tower",
         "UIContentsFail_Tower", floors, "WLLLL"},
        {"tower, so many kills", [&] { StartTower(ETowerClearType::Count_Kill); }, 0,
         "UIContentsResult_Tower", "UIContentsFail_Tower", floors, "WLLLL"},
        {"tower, so much time", [&] { StartTower(ETowerClearType::Time_Survival); }, 0,
         "UIContentsResult_Tower", "UIContentsFail_Tower", floors, "-WWLL"},
        {"attributes",
         [&] {
             const Data::AttrDungeonInfo& row = *stages.mAttrDungeonInfoDic.begin()->second;
             stages.attrDungeonSaveData->currAttrDungeonInfo = &row;
             stages.attrDungeonSaveData->AttrDungeonStepDic.Clear();
             Start(EStageType::AttrDungeon, {.stage = row.stageId});
         },
         ItemsData::ITEM_ID_ATTR_DG_TICKET, "UIContentsResult_Attr", "UIContentsFail_Attr",
         [&] { return static_cast<int>(stages.attrDungeonSaveData->AttrDungeonStepDic.Size()); }, "WLLLL"},
        {"experience",
         [&] {
             stages.ExpDungeonSaveInst->currStage = -1;
             Start(EStageType::ExpDungeon, {.info = stages.ExpDungeonInfoList.front().get()});
         },
         ItemsData::ITEM_ID_EXP_DG_TICKET, "UIContentsResult_Exp", "UIContentsFail_Exp",
         [&] { return stages.ExpDungeonSaveInst->currStage; }, "WLLLL"},
        {"gold",
         [&] {
             stages.GoldDungeonInstance->BestStep = -1;
             Start(EStageType::GoldDungeon, {.info = stages.GoldDungeonInfoList.front().get()});
         },
         ItemsData::ITEM_ID_GOLD_DG_TICKET, "UIContentsResult_Gold", "UIContentsFail_Exp",
         [&] { return stages.GoldDungeonInstance->BestStep; }, "WWWWL"},
        {"the witch's trial",
         [&] { Start(EStageType::WitchStepupDungeon, {.info = stages.GetWitchStepupDungeonInfo(1)}); }, 0,
         "UIContentsResult", "UIContentsResult_Fail", [&] { return witch.WitchStep; }, "WLLLL"},
    };
    for (const Mode& mode : modes)
        for (End end : Ends) {
            auto place = static_cast<size_t>(end);
            SCOPED_TRACE(std::string(mode.name) + ", " + EndNames[place]);
            mode.start();
            if (HasFatalFailure()) return;
            int record = mode.record();
            double tickets = items.GetItemCount(mode.ticket), wealth = Wealth(mode.ticket);
            Bring(end);
            bool isWon = mode.ends[place] == 'W';
            auto* shown = Outcome();
            std::string_view screen = shown ? shown->Owner().OriginalName() : "-";
            EXPECT_EQ(screen, mode.ends[place] == '-' ? "-" : isWon ? mode.won : mode.lost);
            if (mode.ends[place] == 'L') {
                EXPECT_EQ(shown->textErrorDesc->GetText(),
                          *WhyLost[place] ? KZLocalization::Get(WhyLost[place]) : "");
            }
            EXPECT_EQ(mode.record() - record, isWon);
            EXPECT_EQ(tickets - items.GetItemCount(mode.ticket), isWon && mode.ticket != 0);
            EXPECT_EQ(Wealth(mode.ticket) > wealth, isWon);
            EXPECT_TRUE(isSaved || !isWon);
            Leave();
        }
    auto& gold = *stages.GoldDungeonInstance;
    for (int slain : {69, 70}) {
        gold.ClearGoldDungeon(0, slain);
        EXPECT_EQ(gold.AvailableStartStep(1), slain == 70) << "the next one opens from grade 4 on";
    }
}

// Whatever a player does in ten minutes: a stage can always be started, and nothing of the earlier ones is left.
TEST_F(Modes, LeaveNothingBehind) {
    constexpr double Minutes = 10;
    GameManager& game = *battle.game;
    SaveSchedule& saving = *SaveSchedule::Instance();
    std::mt19937 dice(1);
    auto draw = [&dice](size_t count) { return dice() % count; };
    double played = 0;
    auto play = [&](double seconds) {
        for (played += seconds; seconds > 0; seconds -= 1.0 / 30) battle.Frame(1.0 / 30);
    };
    std::vector<std::weak_ptr<kzGameDirector>> directors;
    const std::pair<EStageType, StageStart> starts[] = {
        {EStageType::Main, {.reload = false}},
        {EStageType::Main, {.reload = true}},
        {EStageType::Tower, {.stage = 1}},
        {EStageType::AttrDungeon, {.stage = stages.mAttrDungeonInfoDic.begin()->second->stageId}},
        {EStageType::ExpDungeon, {.info = stages.ExpDungeonInfoList.front().get()}},
        {EStageType::GoldDungeon, {.info = stages.GoldDungeonInfoList.front().get()}},
        {EStageType::WitchStepupDungeon, {.info = stages.GetWitchStepupDungeonInfo(1)}},
        {EStageType::TimeAttack, {.info = stages.timeAttackStageList.front().get()}}};
    auto start = [&] {
        const auto& [type, how] = starts[draw(std::size(starts))];
        if (game.StartStage(type, how)) directors.push_back(game.RefCurrentDirector);
    };
    auto pet = Data::PetsData::Instance()->AddPetObj(110101, 1, eItemLogResult::UNKNOWN, false, false);
    auto& decks = *Data::DeckData::Instance();
    auto preset = static_cast<Data::EDeckType>(decks.CurrDeck()->UseIdx);
    const std::function<void()> actions[] = {start,
                                             start,
                                             [&] {  // to the main stage, from wherever
                                                 if (game.CheckStartStage())
                                                     game.RefCurrentDirector->ForceFinishStage();
                                             },
                                             [&] {
                                                 if (WitchBehaviour* witch = battle.party->CurrentWitch.get();
                                                     witch && !witch->Dead)
                                                     Battle::Kill(*witch);
                                             },
                                             [&] { KillAll(); },
                                             [&] {  // a question, over which something else begins
                                                 game.PauseGame();
                                                 play(1);
                                                 if (draw(2) == 0) start();
                                                 play(1);
                                                 game.ResumeGame();
                                             },
                                             [&] {
                                                 saving.NetWorkDisConnect = true;
                                                 game.PauseGame();
                                                 play(2);
                                                 saving.NetWorkDisConnect = false;
                                                 game.ResumeGame();
                                             },
                                             [&] {
                                                 if (decks.RemoveDragon(preset, pet->Uid) < 0)
                                                     decks.AddPet(preset, pet->Uid);
                                                 FieldTeam::Follow(preset);
                                             }};
    game.StartGame();
    while (played < Minutes * 60) {
        play(0.1 + static_cast<double>(draw(40)) / 10);
        if (auto* shown = Outcome()) shown->OnClickOK();
        actions[draw(std::size(actions))]();
    }

    for (int second = 0; second < 60 && !(game.CheckStartStage() && game.StartStage(starts[1].first, {}));
         ++second) {
        if (auto* shown = Outcome()) shown->OnClickOK();
        play(1);
    }
    play(3);
    EXPECT_TRUE(game.CheckStartStage());
    EXPECT_FALSE(game.IsPaused());
    EXPECT_FALSE(battle.monsters->Empty());
    EXPECT_EQ(battle.party->CharacterBhList.size(), 1 + decks.CurrDeck()->Count());
    EXPECT_GT(directors.size(), 50);
    for (const auto& director : directors) EXPECT_TRUE(director.expired());

    game.ForceClear();
    play(4);
    auto isAwake = [](const engine::SceneObject* object) { return object->IsActive(); };
    EXPECT_EQ(std::ranges::count_if(battle.monsters->MonsterGround->Children(), isAwake), 0);
    EXPECT_EQ(battle.party->DragonPool->ChildCount(), 0);
    int flying = 0;
    engine::Get<BulletPools>().ForAwake([&flying](BulletObject&) { ++flying; });
    EXPECT_EQ(flying, 0);
}

}  // namespace
