#include <gtest/gtest.h>

#include "battle/core/BackgroundProducer.h"
#include "battle/core/BackgroundScroller.h"
#include "combatants/bullets/Launchers.h"
#include "data/stages/StagesData.h"
#include "engine/draw/SpriteRenderer.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"
#include "stats/pets/PetsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// After a place without a picture, the one before it comes back.
TEST(Backgrounds, AreMadeWhenTheyDoNotStand) {
    Battle battle;
    battle.ExpectErrors();
    engine::SceneObject& field = engine::CreateObject("Background");
    auto& background = field.AddComponent<BackgroundProducer>();
    background.BackgroundContainer = field;
    const std::string& forest = Data::StagesData::Instance()->CurrStageInfo->bgPrefab;
    for (const std::string& key : {forest, std::string("Nowhere"), forest}) {
        ASSERT_TRUE(background.CheckBgChange(key)) << key;
        background.Clear();
        battle.Await([](BackgroundProducer& background, std::string key) -> engine::Task<> {
            co_await background.MakeStageBg(std::move(key));
        }(background, key));
        EXPECT_EQ(background.currentManager != nullptr, key == forest);
    }
    EXPECT_FALSE(background.CheckBgChange(forest));
}

// The game runs for days: what stands on the ground stays where it is, and its row has no gap.
TEST(Backgrounds, KeepThingsOnTheirGround) {
    constexpr float Width = 48, Share = 0.00625f;  // of the ground's picture, that passes in a second
    World world;
    engine::SceneObject& field = engine::CreateObject("Field");
    auto add = [](engine::SceneObject& owner, EBackgroundMode mode, float speed) -> BackgroundScroller& {
        auto& layer = owner.AddComponent<BackgroundScroller>();
        layer.Mode = mode;
        layer.ScrollSpeed = speed;
        layer.ContainerSize = Width;
        layer.StartScroll();
        return layer;
    };
    auto& ground = add(engine::CreateObject("Ground"), EBackgroundMode::Quad, Share);
    auto& tiles = ground.Owner().AddComponent<engine::TiledSprite>();
    auto& things = add(engine::CreateObject("Things", &field), EBackgroundMode::Sprite, Share * Width);
    for (int frame = 0; frame < 500'000; ++frame) {
        ground.UpdateScroll(0.02f);
        things.UpdateScroll(0.02f);
    }
    std::vector<float> places;
    for (const auto& row : field.Children()) places.push_back(row->GetTransform().LocalPosition().x);
    std::ranges::sort(places);
    ASSERT_EQ(places.size(), 3);
    EXPECT_NEAR(places[0], -tiles.Offset.x * Width, 0.05f);
    EXPECT_NEAR(places[1], places[0] + Width, 0.01f);
    EXPECT_NEAR(places[2], places[1] + Width, 0.01f);
}

// Main stages let monsters walk in on the row of their place, the tower lets them appear there.
TEST(WaveScripts, NamePlaces) {
    struct Case {
        const char* place;
        bool canWalk;
        engine::Vec3 from, to;
    } constexpr Cases
        [] =
            {
                {"P11", true, {24, 6}, {1, 6}}, {"P67", true, {24, -9}, {19, -9}},
                {"S21", false, {}, {24, 3}},    {"O12", false, {}, {29, 0}},
                {"P11;P12", false, {}, {0, 0}},  // only main stages name several at once
                {"P18", false, {}, {0, 0}},     {"", false, {}, {0, 0}},
            };
    for (const Case& each : Cases) {
        SCOPED_TRACE(each.place);
        SpawnMonsterInfo appears(Battle::Puddling, each.place, 0), walks;
        EXPECT_TRUE(appears.startPos == each.to && appears.endPos == each.to);
        EXPECT_EQ(appears.speed, 0);
        if (!each.canWalk) {
            EXPECT_THROW(walks.ParseMove(Battle::Puddling, each.place, 0), std::runtime_error);
            continue;
        }
        walks.ParseMove(Battle::Puddling, each.place, 0);
        EXPECT_TRUE(walks.startPos == each.from && walks.endPos == each.to);
        EXPECT_GT(walks.speed, 0);
    }
}

// One object serves every mode, whichever has used it first.
TEST(MonsterProducer, PooledMonstersForgetTheirLastMode) {
    Battle battle;
    battle.AddPet(Battle::Whisk);
    MonsterProducer& monsters = *battle.monsters;
    battle.Await(monsters.PrePoolingMonster("boss_ladymarrow"));
    auto at = [](int id) {
        SpawnMonsterInfo info;
        info.monsterIdx = id;
        info.startPos = info.endPos = {10, 0};
        return info;
    };
    struct Case {
        const char* name;
        std::function<bool()> make;
        bool isSpecial, fires;
    } cases[] = {
        {"gold dungeon", [&] { return monsters.MakeGoldDungeonMonster(Battle::Puddling, {10, 0}, 1, {}); },
         false, false},
        {"tower", [&] { return monsters.MakeTowerMonster(at(Battle::Puddling)); }, false, true},
        {"main stage", [&] { return monsters.MakeMonster(at(Battle::Puddling)); }, false, true},
        {"special boss", [&] { return monsters.MakeSpecialBoss(at(Battle::Ladymarrow)); }, true, false},
        {"boss", [&] { return monsters.MakeMonster(at(Battle::Ladymarrow)); }, false, false},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ASSERT_TRUE(each.make());
        auto& list = each.isSpecial ? monsters.SpecialMonsterBhList : monsters.MonsterBhList;
        ASSERT_EQ(list.size(), 1);
        EXPECT_EQ(monsters.Empty(), each.isSpecial);
        CharacterBehaviour& unit = *list.front();
        battle.Run(3);
        EXPECT_EQ(unit.IsFiring, each.fires);
        for (const auto& launcher : unit.LauncherArray) EXPECT_TRUE(launcher->GetLauncherBulletPool());
        Battle::Kill(unit);
        EXPECT_TRUE(list.empty());
        battle.Run(2);
        EXPECT_FALSE(unit.Owner().IsActive());
    }
    // Nothing comes without its pool.
    EXPECT_FALSE(monsters.checkExistPool("boss_stewpot"));
    battle.ExpectErrors();
    EXPECT_FALSE(monsters.MakeMonster(at(211022)));
    EXPECT_TRUE(monsters.Empty());
}

TEST(MonsterProducer, TheMainStagePaysForKills) {
    Battle battle;
    battle.AddPet(Battle::Whisk);
    Data::ItemsData& items = *Data::ItemsData::Instance();
    const Data::StageInfo& stage = *Data::StagesData::Instance()->CurrStageInfo;
    double gold = items.GetItemCount(Data::ItemsData::ITEM_ID_GOLD);
    double obsidian = items.GetItemCount(Data::ItemsData::ITEM_ID_OBSIDIAN);
    ASSERT_GT(stage.goldMonster, 0);
    Data::GlobalBuffManager::Instance()->BuffStatusRate.Increase_Stage_Gold = 1;  // pays double

    MonsterBehaviour& killed = battle.AddMonster(Battle::Puddling);
    battle.AddMonster(Battle::Puddling);
    engine::Random::Script({0});  // the luckiest draw
    Battle::Kill(killed);
    EXPECT_EQ(battle.monsters->ClearMonsterAll(), 1);
    EXPECT_EQ(battle.monsters->ClearMonsterAll(), 0);
    EXPECT_EQ(items.GetItemCount(Data::ItemsData::ITEM_ID_GOLD), gold + 2 * stage.goldMonster);
    EXPECT_EQ(items.GetItemCount(Data::ItemsData::ITEM_ID_OBSIDIAN), obsidian + 1);
    EXPECT_EQ(Data::StagesData::Instance()->SlainMonsterForUI, 1);
}

// The player may change the deck while a pet is being made.
TEST(CharacterProducer, OnlyWantedPetsStayOnTheField) {
    Battle battle;
    auto record = std::make_shared<Data::Pet>(Data::PetsData::Instance()->PetInfoDic.At(Battle::Whisk));
    struct Case {
        const char* name;
        std::function<void()> meanwhile;
        int stand;
    } cases[] = {
        {"nothing happens", [] {}, 1},
        {"taken off the field", [&] { battle.party->RemoveDragon(record->Uid); }, 0},
        {"the field is cleared", [&] { battle.party->ClearDragon(); }, 0},
        {"asked for twice", [&] { battle.party->MakePet(record, {}).Detach(); }, 1},
        {"taken off and asked for again",
         [&] {
             battle.party->RemoveDragon(record->Uid);
             battle.party->MakePet(record, {}).Detach();
         },
         1},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        battle.party->MakePet(record, {}).Detach();
        each.meanwhile();
        battle.Run(0.5);
        EXPECT_EQ(battle.party->CharacterBhList.size(), each.stand);
        EXPECT_EQ(battle.party->DragonPool->ChildCount(), each.stand);
        battle.party->ClearDragon();
        battle.Frame();
    }
}

}  // namespace
