#include <gtest/gtest.h>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "battle/hud/CharacterSkillBtn.h"
#include "battle/hud/CharacterStatusUI.h"
#include "battle/hud/StageLimitTimeUI.h"
#include "battle/presentation/DamageText.h"
#include "battle/presentation/DamageTextController.h"
#include "battle/presentation/RollingCurrencyController.h"
#include "battle/units/CharacterProducer.h"
#include "combatants/damage/Damageable.h"
#include "combatants/damage/kzDamageInfo.h"
#include "combatants/skills/IActiveSkill.h"
#include "combatants/units/WitchBehaviour.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Finger.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/world/Body.h"
#include "foundation/IngameUtil.h"
#include "foundation/KZLocalization.h"
#include "foundation/OuterServices.h"
#include "items/equipment/EquipmentsData.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/battle/UIStageClearItemList.h"
#include "screens/battle/contents/kzUIContentsResult.h"
#include "screens/menus/QuestShortcut.h"
#include "screens/menus/events/kzUIShopLimitProduct.h"
#include "screens/tutorials/TutorialManager.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Game.h"
#include "support/Holdings.h"
#include "ui/ScreenFader.h"
#include "ui/Toasts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

struct BattleScreen : testing::Test {
    Game game;

    BattleScreen() {
        // An offer that opens by itself: none of the shipped ones does.
        game.Table("ShopLimitProductTable",
                   "id,tab_icon,buy_hour,product_id,condition_type,condition_value,sync_condition,force_show,"
                   "prefab,ui_deco_main,ui_deco_sub_1,ui_deco_sub_2\n"
                   "1,tab_limited,24,810101,reach_stg,10,true,true,"
                   "UILimitProduct_Pet,offer_growth,diamond_1,tab_ticket");
        game.SignIn();
        game.Enter();
    }
    static GameManager& Battle() { return *GameManager::Instance(); }
    void WaitUntil(const std::function<bool()>& holds) {
        for (int tenths = 0; tenths < 600 && !holds(); ++tenths) game.Run(0.1);
        ASSERT_TRUE(holds());
    }
};

}  // namespace

TEST_F(BattleScreen, ATapCastsASkillAndALongPressExplainsIt) {
    constexpr const char *First = "UIGame/Skills/Skill1", *Info = "UIGame/SkillInfo";
    const auto& button = *engine::Finger::Find(First)->GetComponent<CharacterSkillBtn>();
    auto isReady = [&] { return button.GetSkill()->cCool <= 0; };
    WaitUntil(isReady);

    auto& input = engine::Get<engine::Input>();
    input.Press(engine::Finger::SpotOf(First).position);
    game.Run(0.8);
    EXPECT_FALSE(game.Shows(Info));
    game.Run(0.4);
    EXPECT_TRUE(game.Shows(Info));
    input.Release();
    game.Run(0.1);
    EXPECT_FALSE(game.Shows(Info));
    EXPECT_TRUE(isReady()) << "reading is no casting";

    game.Tap(First);
    EXPECT_FALSE(isReady());

    for (const auto& unit : Battle().RefCharacterProducer->CharacterBhList)
        if (unit->CharType() == ECharType::Pet) {
            unit->GetDamageable()->CurrentHp = 0;
            unit->GetDamageable()->CheckDie(1, nullptr);
        }
    game.Tap(First);
    EXPECT_EQ(engine::FindComponents<ToastMessage>().size(), 1) << "a fallen pet tells why it casts nothing";
}

TEST_F(BattleScreen, EveryBossIsAnnouncedAndSeen) {
    constexpr int Ladymarrow = 211015;
    for (int time = 1; time <= 2; ++time) {
        engine::Task<> warning = Battle().RefUIGame->ShowBossWarning(Ladymarrow, 5);
        warning.Start();
        game.Run(2.2);
        EXPECT_TRUE(game.Shows("UIGame/Warning/Boss")) << time;
        for (int tenths = 0; tenths < 100 && !warning.IsDone(); ++tenths) game.Run(0.1);
        EXPECT_TRUE(warning.IsDone()) << time;
        EXPECT_FALSE(game.Shows("UIGame/Warning")) << time;
    }
}

TEST_F(BattleScreen, TheOperatorsMessageShowsWhileItIsSwitchedOn) {
    for (auto [isOn, language, isShown] : {std::tuple(true, "KOR", true),
                                           {false, "KOR", false},
                                           {true, "KOR", true},
                                           {true, "JA", false}}) {  // nothing that the player could read
        game.Cloud().Write(
            {"login", {"GATE_WAY", "__connect_info", "ingame_message_info"}},
            engine::ValueMap{{"show", isOn}, {"messages", engine::ValueMap{{language, "Tea"}}}});
        game.Run(1.2);
        EXPECT_EQ(game.Shows("UIGame/Message/Plate"), isShown) << isOn << language;
    }
}

TEST_F(BattleScreen, ABarOverAUnitShowsWhoIsHurtOrChanged) {
    auto& witch = *Battle().RefCharacterProducer->CurrentWitch;
    const auto& bar = dynamic_cast<CharacterStatusUI&>(*witch.CharStatUI);
    Ingame::Damageable& health = *witch.GetDamageable();
    auto setHealth = [&](float share) {
        health.CurrentHp = share * health.MaxHp();
        health.OnHealthSet(health);
    };
    setHealth(0.5f);
    EXPECT_TRUE(bar.IsActive());
    EXPECT_FLOAT_EQ(bar.MainSlider->FillAmount, 0.5f);
    setHealth(1);
    EXPECT_FALSE(bar.IsActive());
    witch.CharStatUI->RefreshBuffIcon({});  // a buff has come
    EXPECT_TRUE(bar.IsActive());
    EXPECT_FLOAT_EQ(bar.MainSlider->FillAmount, 1);
}

TEST_F(BattleScreen, AGiftIsInReachWhereverTheWitchStands) {
    WaitUntil([] { return Battle().CheckStartStage(); });
    for (engine::Vec2 place : {engine::Vec2{-21, 5.5f}, {-14, 5.5f}, {-21, 1}, {-8, -4}}) {
        Battle().RefCharacterProducer->CurrentWitch->RefRigidBody->Place(place);
        Battle().RefUIGame->SetInGameAdReward(true);
        game.Run(0.1);
        const auto* onHer =
            engine::Canvas::TopmostAt(IngameUtil::sMainCamera->WorldToScreen(place + engine::Vec2{0, 1}));
        EXPECT_FALSE(onHer && onHer->Name == "Balloon") << "she cannot be moved";
        game.Tap("UIGame/Gift/Balloon");
        game.Run(0.5);
        EXPECT_TRUE(game.Shows("UIIngameAdRewardPopup")) << place.x << ", " << place.y;
        game.Back();
        game.Run(0.5);
    }
}

TEST_F(BattleScreen, AWayToTheHighestStageShowsBelowIt) {
    Data::StagesData& stages = *Data::StagesData::Instance();
    const int last = stages.GetMaxStageCount();
    struct Case {
        int won, present;
        bool isShown;
    };
    for (Case c : {Case{9, 9, true}, {9, 10, false}, {last, last - 1, true}, {last, last, false}}) {
        Data::UserData::UserStat().HighestStage = c.won;
        stages.SetCurrStage(c.present);
        stages.SetMainStageInfo();
        Battle().RefUIGame->RefStageLimitTimeUI->SetStageInfo();
        EXPECT_EQ(Game::Shows("UIGame/Stage/Highest"), c.isShown) << c.won << " won, at " << c.present;
    }
}

TEST_F(BattleScreen, AQuestWhosePlaceIsClosedKeepsItsPage) {
    ShortcutManager::GotoContents(EContents::Quest, {}, true, true);
    kzQuestUtil::QuestShortcut(EBehaviour::play_tower);
    EXPECT_TRUE(UIManager::IsExistUI("UIQuest"));
    Data::UserData::Instance()->SetHighestStage(10);
    kzQuestUtil::QuestShortcut(EBehaviour::play_tower);
    EXPECT_FALSE(UIManager::IsExistUI("UIQuest"));
    EXPECT_TRUE(UIManager::IsExistUI("UITowerMain"));
}

TEST_F(BattleScreen, TheBannerOfASkillCoversNobody) {
    auto pet = std::make_shared<Data::Pet>(Data::PetsData::Instance()->PetInfoDic.At(110208));
    auto distance = [&](float height) {  // of the banner from whoever stands there
        Battle().RefUIGame->ShowSkill(pet);
        game.Run(0.6);
        engine::Rect banner = engine::Finger::Find("UIGame/CutIn/Strip")->GetRect()->WorldRect();
        game.Run(1);
        return std::abs(banner.Center().y - IngameUtil::sMainCamera->WorldToScreen({-14, height}).y);
    };
    const auto& party = Battle().RefCharacterProducer->CharacterBhList;
    for (float height : {6.0f, 4.0f, -3.0f, -10.0f, 0.0f}) {
        party.front()->GetTransform().SetPosition({-14, height, 0});
        EXPECT_GT(distance(height), 180) << height;
    }
    party.back()->GetTransform().SetPosition({-14, -5, 0});
    EXPECT_GT(distance(-5), 130) << "a pet below the witch";
}

// Whoever is hit at the edge of the field, or before he comes onto it.
TEST_F(BattleScreen, NumbersOfHitsKeepClearOfTheItemsAndTheMenu) {
    auto& numbers = *Ingame::DamageTextController::Instance();
    Ingame::kzDamageInfo hit;
    hit.position = {24, 9, 0};
    hit.damage = 1;
    for (int i = 0; i < 10; ++i) numbers.PrintDamageText(hit);
    auto shown = engine::FindComponents<Ingame::DamageText>();
    EXPECT_GE(shown.size(), 10);
    for (const auto& number : shown) {
        engine::Vec3 place = number->GetTransform().Position();
        EXPECT_TRUE(place.x < 20 && place.y < 8) << place.x << ' ' << place.y;
    }
}

// A dozen of them can tick at once.
TEST_F(BattleScreen, NumbersOfPoisonLeaveHitsTheirPlace) {
    auto& numbers = *Ingame::DamageTextController::Instance();
    numbers.ReturnToPoolAll();
    Ingame::kzDamageInfo hit;
    hit.damage = 1;
    for (auto type : {Ingame::EDamageType::Buff, Ingame::EDamageType::Normal}) {
        hit.damageType = type;
        numbers.PrintDamageText(hit);
    }
    auto shown = engine::FindComponents<Ingame::DamageText>();
    ASSERT_EQ(shown.size(), 2);
    std::ranges::sort(shown, {}, [](const auto& number) { return number->RefText->Size; });
    auto order = [](const auto& number) {
        return number->Owner().template GetComponent<engine::WorldCanvas>()->SortingOrder;
    };
    EXPECT_LT(shown[0]->RefText->Size, shown[1]->RefText->Size);
    EXPECT_LT(order(shown[0]), order(shown[1]));
    EXPECT_FLOAT_EQ(shown[1]->GetTransform().Position().y, hit.position.y);

    // The blow that finishes somebody off is of the same kind, but no tick.
    numbers.ReturnToPoolAll();
    hit.damageType = Ingame::EDamageType::Buff;
    hit.target = *Battle().RefCharacterProducer->CurrentWitch;
    hit.damage = hit.target->Hp();
    numbers.PrintDamageText(hit);
    EXPECT_FALSE(engine::FindComponents<Ingame::DamageText>().front()->IsMinor());
}

// Numbers that nobody sees would pile up all night.
TEST_F(BattleScreen, SleepLeavesThePoolsAsTheyAre) {
    auto count = [] { return engine::FindObject("DamageTextPool")->ChildCount(); };
    WaitUntil([] { return Battle().CheckStartStage(); });
    size_t before = count();
    Battle().SleepMode = true;
    game.Run(60);
    EXPECT_EQ(count(), before);
}

// They would cover the slider that wakes the game.
TEST_F(BattleScreen, WhatOpensByItselfWaitsForTheEndOfSleep) {
    auto isOffered = [] { return !engine::FindComponents<kzUIShopLimitProduct>().empty(); };
    Battle().SleepMode = true;
    Outer().OpenUIOfflineReward(engine::TimeSpan::Of(0, 8, 0, 0), {});
    Data::UserData::Instance()->SetHighestStage(10);
    Items().CheckShopLimitProductAll();
    ASSERT_FALSE(Items().validShopLimitProductList.empty());
    game.Run(5);
    EXPECT_FALSE(isOffered() || game.Shows("UIOfflineReward"));
    Battle().SleepMode = false;
    game.WaitFor("UIOfflineReward");
    EXPECT_FALSE(isOffered()) << "one after the other";
    UIManager::CloseAll();
    WaitUntil(isOffered);
}

// Monsters go on falling behind a screen, and the player may quit there.
TEST_F(BattleScreen, WhatFliesIsThePlayersAtOnce) {
    constexpr int Acorn = 670001, Drops = 50;
    const engine::SceneObject& pool = *engine::FindObject("DropEventPool");
    auto flying = [&pool] {
        return std::ranges::count_if(pool.Children(), [](const auto* icon) { return icon->ActiveSelf(); });
    };
    ASSERT_TRUE(UIManager::Open("UIQuest", EUIOpenType::UNDER_TOPBAR));
    for (bool isCovered : {true, false}) {
        SCOPED_TRACE(isCovered);
        Have(Acorn, 0);
        for (int i = 0; i < Drops; ++i)
            Ingame::RollingCurrencyController::Instance()->CustomRoll({5, 0, 0}, 2, "", Acorn, 1);
        EXPECT_EQ(Count(Acorn), Drops);
        EXPECT_EQ(flying(), isCovered ? 0 : Drops);
        UIManager::CloseAll();
    }
    game.Run(2);
    EXPECT_EQ(flying(), 0);
    EXPECT_EQ(Count(Acorn), Drops);
}

TEST_F(BattleScreen, AWayToGrowLeadsThereAndThenBackToTheDungeon) {
    Game::Earn(1);
    Data::UserData::Instance()->SetHighestStage(10);
    WaitUntil([] { return Battle().CheckStartStage(); });
    ASSERT_TRUE(Battle().StartStage(EStageType::Tower, {.stage = 1}));
    WaitUntil([] { return Battle().CheckStartStage(); });
    Battle().FailStage();
    game.WaitFor("UIContentsFail_Tower");
    auto& lost = *engine::FindComponents<kzUIContentsFail>().front();
    EXPECT_EQ(lost.textAdvice->GetText(), KZLocalization::Get("Screen/AdviceSummon"));
    lost.OnClickGoto(EContents::Lab);
    EXPECT_TRUE(game.Shows("UIContentsFail_Tower")) << "that way is still locked";
    lost.OnClickGoto(EContents::WitchManagement);
    const engine::WidgetGroup& dark = *ScreenFader::Instance()->FaderCanvasGroup;
    WaitUntil([&] {
        EXPECT_TRUE(UIManager::IsCovered() || dark.Alpha > 0.9f)
            << "the field flashes up between two screens";
        return game.Shows("UIWitchManagement");
    });
    for (const char* screen : {"UIWitchManagement", "UITowerMain"}) {
        game.WaitFor(screen);
        EXPECT_EQ(UIManager::Instance()->Stack.Count(), 1) << screen;
        UIManager::Close();
    }
}

TEST_F(BattleScreen, OfTwoWaysToGrowOnlyTheFirstOpens) {
    Data::UserData::Instance()->SetHighestStage(10);
    WaitUntil([] { return Battle().CheckStartStage(); });
    Battle().FailStage();
    game.WaitFor("UIContentsFail_Main");
    for (const char* way : {"Training", "Pet"})
        game.Tap("UIContentsFail_Main/Panel/Frame/Body/" + std::string(way));
    game.WaitFor("UIWitchManagement");
    UIManager::Close();
    game.Run(2);
    EXPECT_FALSE(UIManager::ExistStackUI());
}

TEST_F(BattleScreen, APageMayCloseTogetherWithTheSummonsThatItOpened) {
    Game::MakeRich();
    WaitUntil([] { return Battle().CheckStartStage(); });
    for (const char* button : {"UIGame/Menu/Witch", "UIWitchManagement/Body/RefTab/Staffs",
                               "UIWitchManagement/Body/RefEquipGroup/Summon"}) {
        game.Tap(button);
        game.Run(0.5);
    }
    EXPECT_EQ(UIManager::Instance()->Stack.Count(), 2);
    UIManager::CloseAll();
    game.Run(0.5);
}

TEST_F(BattleScreen, WhatIsSummonedFromASheetCanBeWornThere) {
    Game::MakeRich();
    WaitUntil([] { return Battle().CheckStartStage(); });
    auto tap = [this](const std::string& path) {
        game.Tap(path);
        game.Run(0.5);
    };
    tap("UIGame/Menu/Witch");
    for (const char* button :
         {"RefTab/Staffs", "RefEquipGroup/List/CellEquipment[1]/Frame", "RefEquipGroup/Summon"})
        tap(std::string("UIWitchManagement/Body/") + button);
    auto& staffs = *Data::EquipmentsData::Instance();
    const int second = staffs.GetEquipmentInfoListByType(EEquipmentType::Staff)[1]->id;
    ASSERT_FALSE(staffs.HaveEquipment(second));
    staffs.AddEquipment(second, 1, eItemLogResult::UNKNOWN, false);
    tap("UISummonAll/Top/Back");
    tap("UIWitchEquipmentInfo/Sheet/RefBtnEquip");
    EXPECT_EQ(Data::WitchsData::Instance()->CurrentWitch()->Worn(EEquipmentType::Staff)->Id, second);
}

TEST_F(BattleScreen, AWayToGrowOpensUntilItsPageHasFaded) {
    Data::UserData::Instance()->SetHighestStage(10);
    WaitUntil([] { return Battle().CheckStartStage(); });
    Battle().FailStage();
    game.WaitFor("UIContentsFail_Main");
    auto& page = *engine::Finger::Find("UIContentsFail_Main")->GetComponent<engine::WidgetGroup>();
    WaitUntil([&page] { return page.Alpha < 1; });
    game.Tap("UIContentsFail_Main/Panel/Frame/Body/Training");
    game.WaitFor("UIWitchManagement");
}

// Most bosses win while the player looks after the party. The page that tells it has closed when he is back.
TEST_F(BattleScreen, ABossWhoHasWonUnseenIsToldOnReturn) {
    auto callBoss = [&] {
        WaitUntil([] { return Battle().CheckStartStage(); });
        Data::StagesData::Instance()->ChallengeStage = true;
        ASSERT_TRUE(Battle().StartStage(EStageType::Main, {.reload = false}));
        WaitUntil([] { return Battle().CheckStartStage(); });
    };
    struct Case {
        double away;  // seconds until he is back; the page closes after four
        bool isCalledAgain, isTold;
    };
    for (Case c :
         {Case{9, false, true}, {3.5, false, true}, {2, false, false}, {0, false, false}, {9, true, false}}) {
        SCOPED_TRACE(testing::Message() << c.away << " s away, called again: " << c.isCalledAgain);
        for (int defeats = 0; defeats < 2; ++defeats) {
            if (c.away > 0) UIManager::Open("UIQuest", EUIOpenType::UNDER_TOPBAR);
            callBoss();
            Battle().FailStage();
            game.WaitFor("UIContentsFail_Main");
            double passed = 0;
            WaitUntil([&] {
                if ((passed += 0.1) > c.away) UIManager::CloseAll();
                return !game.Shows("UIContentsFail_Main");
            });
        }
        if (c.isCalledAgain) callBoss();
        UIManager::CloseAll();
        game.Run(1.5);                           // too short to notice it
        UIGame::Present()->OnClickRewardList();  // the tally lies there, too
        EXPECT_FALSE(game.Shows("UIGame/Defeat"));
        UIGame::Present()->RefStageClearRewardList->OnClickHide();
        UIManager::Open("UIQuest", EUIOpenType::UNDER_TOPBAR);
        game.Run(9);
        for (bool isFirst : {true, false}) {
            UIManager::CloseAll();
            game.Run(3);
            EXPECT_EQ(game.Shows("UIGame/Defeat"), isFirst && c.isTold);
            game.Run(6);
            UIManager::Open("UIQuest", EUIOpenType::UNDER_TOPBAR);
        }
        UIManager::CloseAll();
    }
}

TEST_F(BattleScreen, WhatIsToldLeavesTheBossesLifeInSight) {
    WaitUntil([] { return Battle().CheckStartStage(); });
    Battle().RefUIGame->SetBossInfo(true, true, 1, "");
    auto place = [](const char* path) { return engine::Finger::Find(path)->GetRect()->WorldRect(); };
    for (bool isFalling : {false, true}) {
        SCOPED_TRACE(isFalling);
        if (isFalling) Battle().RefCurrentDirector->FinishStage(true);  // the outcome does not show yet
        TutorialManager::Existing()->ShowTutorialDone(ETutorialDoneFloatingType::Guide);
        game.Run(0.5);
        UIManager::ShowOverlapToast("news");
        game.Run(0.5);
        engine::Rect notice = place("TutorialDoneFloating/Toast");
        EXPECT_LT(notice.Max().y, place("UIGame/Boss").Min().y);
        EXPECT_LT(engine::FindComponents<ToastMessage>().front()->GetRect()->WorldRect().Max().y,
                  notice.Min().y);
        game.Run(2);
    }
}

TEST_F(BattleScreen, TheBackKeyLeavesThePageOfAFight) {
    WaitUntil([] { return Battle().CheckStartStage(); });
    UIGame::Present()->HandleSlider();
    Battle().FailStage();
    game.Back();
    game.Run(0.1);
    EXPECT_FALSE(UIGame::Present()->IsMenuOpen()) << "the page does not show yet";
    game.WaitFor("UIContentsFail_Main/Panel");  // which closes by itself, but later
    game.Back();
    game.Run(1);
    EXPECT_FALSE(game.Shows("PopupMessage"));
    EXPECT_FALSE(game.Shows("UIContentsFail_Main"));
}

// A dungeon waits for the answer, and goes on as fast as before.
TEST_F(BattleScreen, GivingUpIsAskedFirst) {
    Have(Data::ItemsData::ITEM_ID_GOLD_DG_TICKET, 1);
    WaitUntil([] { return Battle().CheckStartStage(); });
    float speed = Battle().GameSpeed;
    ASSERT_TRUE(Battle().StartStage(EStageType::GoldDungeon,
                                    {.info = Data::StagesData::Instance()->GetGoldDUngeonInfo(0)}));
    UIGame::Present()->HandleDungeonFinish();
    EXPECT_FALSE(UIManager::ExistStackUI()) << "it is still loading";
    WaitUntil([] { return Battle().CheckStartStage(); });
    game.Run(1);
    for (bool givesUp : {false, true}) {
        game.Tap("UIGame/Stage/Quit");
        game.Run(0.5);
        EXPECT_TRUE(Battle().IsPaused());
        if (givesUp)
            game.Tap("PopupMessage/Ok");
        else
            game.Back();
        game.Run(0.1);
        EXPECT_FALSE(Battle().IsPaused());
        EXPECT_EQ(Battle().GameSpeed, speed);
        EXPECT_TRUE(Battle().isContentsBlock());
    }
    EXPECT_EQ(Count(Data::ItemsData::ITEM_ID_GOLD_DG_TICKET), 1) << "who gives up pays nothing";
    WaitUntil([] { return !Battle().isContentsBlock(); });  // its result closes by itself
}

// On the road the fight goes on behind the question, and the next stage may have begun.
TEST_F(BattleScreen, ALateAnswerGivesUpNothingElse) {
    for (bool isLate : {true, false}) {
        SCOPED_TRACE(isLate);
        WaitUntil([] { return Battle().CheckStartStage(); });
        UIGame::Present()->HandleDungeonFinish();
        if (isLate) {
            ASSERT_TRUE(Battle().StartStage(EStageType::Main, {.reload = false}));
            WaitUntil([] { return Battle().CheckStartStage(); });
        }
        game.Run(0.5);
        game.Tap("PopupMessage/Ok");
        EXPECT_EQ(Battle().RefCurrentDirector->IsFighting(), isLate);
    }
}

}  // namespace Kazven::UI
