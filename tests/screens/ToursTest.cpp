#include <gtest/gtest.h>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "battle/hud/CharacterSkillBtn.h"
#include "battle/hud/CharacterSkillPlate.h"
#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/damage/Damageable.h"
#include "combatants/skills/IActiveSkill.h"
#include "combatants/units/CharacterBehaviour.h"
#include "combatants/units/WitchBehaviour.h"
#include "data/framework/SaveSchedule.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/SettingData.h"
#include "data/stages/StagesData.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputGates.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Body.h"
#include "engine/world/Collider.h"
#include "foundation/IngameUtil.h"
#include "foundation/OuterServices.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/growth/witch/UIWitchManagement_EquipGroup.h"
#include "screens/growth/witch/UIWitchManagement_Equip_InfoGroup.h"
#include "screens/tutorials/TourView.h"
#include "screens/tutorials/TutorialManager.h"
#include "screens/tutorials/TutorialsData.h"
#include "screens/tutorials/kzTutoBase.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Game.h"
#include "support/Holdings.h"
#include "ui/UIManager.h"

using namespace Kazven;
using Data::ItemsData;
using Data::TutorialsData;

namespace {

// A player who may enter everything, in front of a battle that goes on.
class Tours : public testing::Test {
protected:
    Game game;

    void SetUp() override {
        game.SignIn();
        game.Enter();
        Prepare();
    }
    void Prepare() {
        Game::MakeRich();
        GameManager::Instance()->RefUIGame->CheckButtonLock();
        TutorialsData::Instance()->ForceCompleteTutorial();  // no tour begins by itself
        game.Run(2);
    }

    static kzTutoBase* Present() {
        return TutorialManager::Existing()->LayerDialog->GetComponentInChildren<kzTutoBase>();
    }

    static void LineUp(EContentsTutoType type) {
        TutorialManager::Existing()->AddContentsTutoQueue(
            std::make_shared<const Data::ContentsTutorialGroupInfo>(
                *TutorialsData::Instance()->GetContentsTutorialGroupInfo(type)));
    }
    // By itself, once no boss is there and no outcome covers the field.
    bool Comes() {
        for (int tries = 0; tries < 600 && !Present(); ++tries) {
            game.Run(0.1);
            UIManager::CloseAll();
        }
        return Present();
    }
    // The stage begins anew, with its boss or without.
    void Fight(bool boss) {
        GameManager& battle = *GameManager::Instance();
        for (int tries = 0; tries < 300 && !battle.CheckStartStage(); ++tries) game.Run(0.1);
        Data::StagesData::Instance()->ChallengeStage = boss;
        ASSERT_TRUE(battle.StartStage(EStageType::Main, {.reload = false}));
        for (int tries = 0; tries < 300 && !battle.CheckStartStage(); ++tries) game.Run(0.1);
    }

    // Where the tour is due: on the screen that it names, or on the battlefield.
    void Begin(EContentsTutoType type) {
        const auto* group = TutorialsData::Instance()->GetContentsTutorialGroupInfo(type);
        ASSERT_TRUE(group);
        UIManager::CloseAll();
        game.Run(0.2);
        if (type == EContentsTutoType::ChallengeBoss) Fight(true);
        if (type == EContentsTutoType::AutoSkill) Data::SettingData::SetAutoSkill(false);
        if (type == EContentsTutoType::PetDeck) Data::DeckData::Instance()->CurrDeck()->ClearDontSave();
        if (group->isExistUI) LineUp(type);
        for (int tries = 0; tries < 300 && !Present(); ++tries) {
            if (group->isExistUI && !UIManager::ExistStackUI())
                ShortcutManager::GotoContents(group->existUIName == "UIWitchManagement"
                                                  ? EContents::WitchManagement
                                                  : EContents::PetManagement,
                                              {}, true, false);
            game.Run(0.1);
            if (Present() || group->isExistUI) continue;
            UIManager::CloseAll();  // results and offers that come meanwhile
            // Not by the queue, which would leave a minute between two.
            const bool isBossThere = Data::StagesData::Instance()->ChallengeStage;
            if (GameManager::Instance()->CheckStartStage() && !UIManager::IsCovered() &&
                isBossThere == (type == EContentsTutoType::ChallengeBoss))
                TutorialManager::Existing()->OpenContentsTuto(
                    std::make_shared<const Data::ContentsTutorialGroupInfo>(*group));
        }
        ASSERT_TRUE(Present()) << "the tour does not begin";
        // Where the words of a tour would lie.
        GameManager::Instance()->RefCharacterProducer->CurrentWitch->RefRigidBody->Place({-3, -5});
    }

    // Does what the present step asks for: a tap, or a drag of the witch.
    void Follow(kzTutoBase& tour) {
        if (tour.CurrentInfo()->funcName == "WaitDrag") {
            const auto& witch = GameManager::Instance()->RefCharacterProducer->CurrentWitch;
            const engine::Camera& camera = *IngameUtil::sMainCamera;
            const engine::Rect place = witch->RefCollider->Bounds();
            const engine::Vec2 low = camera.WorldToScreen(place.Min());
            ExpectWordsBeside(tour, {low, camera.WorldToScreen(place.Max()) - low}, "the witch");
            ExpectNoButtonInReach();
            engine::Vec2 from = camera.WorldToScreen(witch->GetTransform().Position().XY());
            game.Drag(from, from + engine::Vec2{0, 150});
        } else {
            const bool isPointing = tour.CurrentInfo()->prefab == "Spot";
            if (isPointing) ExpectSeen(tour);
            const char* place = isPointing && tour.WaitsForTarget() ? "/Spot/Pointer/Ring" : "";
            game.Tap(std::string(tour.Owner().OriginalName()) + place);
        }
        game.Run(0.1);
    }

    // What is pointed at shows below the tour, and the sheet leaves it free.
    static void ExpectSeen(kzTutoBase& tour) {
        ASSERT_TRUE(tour.Target()) << "nothing is pointed at";
        const engine::Rect target = tour.Target()->GetRect()->WorldRect();
        auto* glass = tour.Owner().GetComponent<engine::WidgetGroup>();
        if (!glass) glass = &tour.Owner().AddComponent<engine::WidgetGroup>();
        glass->Touchable = false;
        const engine::SceneObject* below = engine::Get<engine::Pointers>().ObjectAt(target.Center());
        glass->Touchable = true;
        EXPECT_TRUE(below && (below->IsBelow(*tour.Target()) || tour.Target()->IsBelow(*below)))
            << tour.Target()->Path() << " lies below " << (below ? below->Path() : "nothing");

        ExpectWordsBeside(tour, *tour.Target());
        // A staff or a pet stands anywhere in its list.
        TourView& view = *tour.GetComponent<TourView>();
        const engine::Vec2 reach = (view.GetRect()->Size() - engine::Vec2{200, 200}) * 0.5f;
        engine::SceneObject& cell = engine::CreateObject("Cell", tour.Owner().Parent());
        cell.AddComponent<engine::Image>().Touchable = false;
        cell.GetRect()->SetSize({160, 160});
        for (float x : {-1.f, -0.5f, 0.f, 0.5f, 1.f})
            for (float y : {-1.f, -0.5f, 0.f, 0.5f, 1.f}) {
                cell.GetRect()->SetAnchoredPosition(reach * engine::Vec2{x, y});
                view.PointAt(cell);
                ExpectWordsBeside(tour, cell);
            }
        view.PointAt(*tour.Target());
        engine::Destroy(cell);
    }
    static void ExpectWordsBeside(const kzTutoBase& tour, const engine::SceneObject& target) {
        const TourView& view = *tour.GetComponent<TourView>();
        const engine::SceneObject* free[]{&target, view.FingerDown.get(), view.FingerUp.get()};
        for (const engine::SceneObject* shown : free)
            if (shown->IsActive()) ExpectWordsBeside(tour, shown->GetRect()->WorldRect(), shown->Path());
    }
    static void ExpectWordsBeside(const kzTutoBase& tour, const engine::Rect& place,
                                  const std::string& what) {
        const engine::SceneObject& sheet = *tour.GetComponent<TourView>()->Sheet;
        const engine::Rect words = sheet.GetRect()->WorldRect();
        EXPECT_TRUE(!sheet.IsActive() || words.Max().x <= place.Min().x || words.Min().x >= place.Max().x ||
                    words.Max().y <= place.Min().y || words.Min().y >= place.Max().y)
            << "the words cover " << what << " at " << place.Center().x << ", " << place.Center().y;
    }
    // What opened behind the tour could not be closed.
    static void ExpectNoButtonInReach() {
        for (auto* button :
             GameManager::Instance()->RefUIGame->Owner().GetComponentsInChildren<engine::Button>()) {
            const engine::Rect place = button->GetRect()->WorldRect();
            const engine::SceneObject* touched = engine::Get<engine::Pointers>().ObjectAt(place.Center());
            EXPECT_FALSE(touched && touched->IsBelow(button->Owner())) << button->Owner().Path();
        }
    }

    // The next stage may have begun meanwhile.
    void WaitForFight() {
        const GameManager& battle = *GameManager::Instance();
        for (int tries = 0; tries < 300 && !battle.RefCurrentDirector->IsFighting(); ++tries) {
            game.Run(0.1);
            UIManager::CloseAll();
        }
    }
    static void ExpectNothingHeld() {
        for (engine::Gate gate : engine::EnumMembers<engine::Gate>())
            EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(gate)) << engine::EnumName(gate);
        const GameManager& battle = *GameManager::Instance();
        EXPECT_TRUE(battle.RefCurrentDirector->IsFighting());
        EXPECT_FALSE(battle.RefCurrentDirector->isStopLabTime);
        EXPECT_FALSE(battle.RefCharacterProducer->CurrentWitch->RefDamageable->Invulnerable);
        for (const auto& monster : battle.RefMonsterProducer->MonsterBhList)
            EXPECT_TRUE(!monster || !monster->RefDamageable->Invulnerable);
    }

    static std::string Where(const kzTutoBase& tour) {
        const auto& step = *tour.CurrentInfo();
        return engine::EnumName(step.type) + " step " + std::to_string(step.step);
    }
};

struct WindowSize {
    int width, height;
};
class ToursInWindows : public Tours, public testing::WithParamInterface<WindowSize> {
protected:
    void SetUp() override {
        game.SignIn();
        game.Enter();
        game.Restart(GetParam().width, GetParam().height);
        game.Enter();
        Prepare();
    }
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Sizes, ToursInWindows,
                         testing::Values(WindowSize{1920, 1080}, WindowSize{1440, 1080},
                                         WindowSize{2400, 1080}, WindowSize{1080, 1080}),
                         [](const auto& size) {
                             return std::to_string(size.param.width) + "x" +
                                    std::to_string(size.param.height);
                         });

TEST_P(ToursInWindows, LeadFromTheFirstFingerToTheLast) {
    const ItemsData& items = *ItemsData::Instance();
    for (EContentsTutoType type : engine::EnumMembers<EContentsTutoType>()) {
        if (type == EContentsTutoType::UserBuff) continue;  // it would show what does not exist
        SCOPED_TRACE(engine::EnumName(type));
        std::map<int, double> before;
        for (const auto& [id, info] : items.ItemInfoDic) before[id] = items.GetItemCount(id);
        Begin(type);
        if (HasFatalFailure()) return;
        for (int taps = 0; Present(); ++taps) {
            ASSERT_LT(taps, 200) << Where(*Present()) << " has no end";
            SCOPED_TRACE(Where(*Present()));
            Follow(*Present());
        }
        game.Run(3);  // what it has begun for the player
        UIManager::CloseAll();
        WaitForFight();
        ExpectNothingHeld();
        before.erase(ItemsData::ITEM_ID_SUMMON_MILEAGE);  // it turns into legends by itself
        for (const auto& [id, count] : before)
            EXPECT_GE(items.GetItemCount(id), count) << "it has cost " << id;
    }
}

TEST_F(Tours, AndWhatOpensByItselfWaitForEachOther) {
    UI::KazvenUI* outcome = UIManager::Open("PopupMessage", UI::EUIOpenType::UNDER_UI_STACK, false);
    TutorialManager::Existing()->AddContentsTutoQueue(std::make_shared<const Data::ContentsTutorialGroupInfo>(
        *TutorialsData::Instance()->GetContentsTutorialGroupInfo(EContentsTutoType::WitchStaffSummon)));
    game.Run(5);
    EXPECT_FALSE(Present());
    outcome->Close();
    for (int tries = 0; tries < 300 && !Present(); ++tries) {
        UIManager::CloseAll();  // offers
        game.Run(0.1);
    }
    ASSERT_TRUE(Present());

    Outer().OpenUIOfflineReward(engine::TimeSpan::Of(0, 8, 0, 0), {});
    while (Present()) {
        EXPECT_FALSE(Game::Shows("UIOfflineReward"));
        Follow(*Present());
    }
    game.WaitFor("UIOfflineReward");
}

// Whoever was in a menu while the boss came and fell is told of the next one. The outcome of his fight covers the
// skills; and while one cools down the tour's glass would lie over every button, and nothing would tell why.
TEST_F(Tours, WaitForTheFightThatSuitsThem) {
    for (auto [type, needsBoss] :
         {std::pair(EContentsTutoType::PetSkill, false), {EContentsTutoType::ChallengeBoss, true}}) {
        SCOPED_TRACE(engine::EnumName(type));
        auto skill = [] {
            return GameManager::Instance()
                ->RefUIGame->RefCharacterSkillPlate->characterSkillBtnList.front()
                ->GetSkill();
        };
        Fight(!needsBoss);
        skill()->ResetSkillCool();
        LineUp(type);
        for (int i = 0; i < 30 && Data::StagesData::Instance()->ChallengeStage != needsBoss; ++i) {
            game.Run(0.1);
            EXPECT_FALSE(Present());
        }
        Fight(needsBoss);
        if (!needsBoss) {
            skill()->SetMaxSkillCool();
            game.Run(2);
            EXPECT_FALSE(Present());
            skill()->ResetSkillCool();
        }
        for (int tries = 0; tries < 30 && !Present(); ++tries) game.Run(0.1);
        ASSERT_TRUE(Present());
        Present()->DoneTuto();
        game.Frame();
    }
}

// Messages that cannot wait show and are answered at every step, also while the tour holds the fight.
TEST_F(Tours, LetUrgentMessagesPass) {
    for (EContentsTutoType type : {EContentsTutoType::ChallengeBoss, EContentsTutoType::WitchStaffSummon}) {
        Begin(type);
        if (HasFatalFailure()) return;
        while (Present()) {
            SCOPED_TRACE(Where(*Present()));
            int step = Present()->CurrentInfo()->step, answers = 0;
            UIManager::ShowRetry("Saving fails", [&answers] { ++answers; });
            game.Run(0.3);
            game.Tap("PopupRetry/Frame/Content/Buttons/Ok");
            EXPECT_EQ(answers, 1);
            UIManager::Open("UIDisConnectNetWork", UI::EUIOpenType::POPUP, false);
            game.Frame();
            EXPECT_TRUE(SaveSchedule::Instance()->NetWorkDisConnect);
            game.Run(2);
            EXPECT_FALSE(SaveSchedule::Instance()->NetWorkDisConnect);
            ASSERT_TRUE(Present()) << "it has ended";
            if (Present()->CurrentInfo()->step == step) Follow(*Present());
        }
        game.Run(3);
        UIManager::CloseAll();
        WaitForFight();
        ExpectNothingHeld();
    }
}

TEST_F(Tours, TakeTheBestInHandBeforeItIsStrengthened) {
    auto& equipments = *Data::EquipmentsData::Instance();
    for (auto [type, best] : {std::pair(EContentsTutoType::WitchStaffLevelup, 731006),
                              std::pair(EContentsTutoType::WitchBookLevelup, 732006)}) {
        equipments.AddEquipment(best, 1, eItemLogResult::UNKNOWN, false);
        Begin(type);
        if (HasFatalFailure()) return;
        while (Present()) Follow(*Present());
        EXPECT_TRUE(equipments.GetEquipmentObjectById(best)->HaveOwner()) << best;
    }
}

// The sheet of one that she lacks may be open.
TEST_F(Tours, StrengthenWhatSheHas) {
    auto& equipments = *Data::EquipmentsData::Instance();
    equipments.AddEquipment(731006, 1, eItemLogResult::UNKNOWN, false);
    Data::WitchsData::Instance()->CurrentWitch()->EquipmentItem(*equipments.GetEquipmentObjectById(731006));
    ShortcutManager::GotoContents(EContents::WitchManagement, {}, true, false);
    game.Tap("UIWitchManagement/RefTab/Staffs");
    game.Run(0.5);
    engine::FindComponents<UI::UIWitchManagement_EqListItem>().back()->OnClickItem();
    const auto* sheet = engine::FindComponent<UI::UIWitchManagement_Equip_InfoGroup>();
    ASSERT_TRUE(sheet && !sheet->IsOwned());
    Have(ItemsData::ITEM_ID_STAFF_LEVELUP_STONE, 0);
    LineUp(EContentsTutoType::WitchStaffLevelup);
    game.Run(3);
    EXPECT_FALSE(Present()) << "it would point at a price that she cannot pay";
    Have(ItemsData::ITEM_ID_STAFF_LEVELUP_STONE, 100);
    game.Run(3);
    while (Present() && Present()->CurrentInfo()->param1 != "UIWitchEquipmentInfo;RefBtnLevelup")
        Follow(*Present());
    ASSERT_TRUE(Present());
    EXPECT_TRUE(sheet->IsOwned());
}

// Tours wait for a quiet moment, and she may have the staff in hand before that.
TEST_F(Tours, SpareWhoHasDoneItAlready) {
    auto& equipments = *Data::EquipmentsData::Instance();
    Data::Witch& witch = *Data::WitchsData::Instance()->CurrentWitch();
    for (int id : {731006, 732006}) equipments.AddEquipment(id, 1, eItemLogResult::UNKNOWN, false);
    for (EContentsTutoType type :
         {EContentsTutoType::WitchStaff, EContentsTutoType::WitchStepup, EContentsTutoType::PetDeck,
          EContentsTutoType::Tower, EContentsTutoType::PetGrowth, EContentsTutoType::WitchBook})
        LineUp(type);
    for (EBehaviour deed : {EBehaviour::play_tower, EBehaviour::pet_growth_up, EBehaviour::book_lv_up})
        BehaviourTracker::Append(deed, 1, 0);
    witch.EquipmentItem(*equipments.GetEquipmentObjectById(731006));
    witch.StepupWitch();
    Data::DeckData::Instance()->AddPet(Data::PetsData::Instance()->FindDragonDataById(110101)->Uid);
    game.Run(5);
    EXPECT_FALSE(Present());
    equipments.AddEquipment(731007, 1, eItemLogResult::UNKNOWN, false);
    LineUp(EContentsTutoType::WitchStaff);
    EXPECT_TRUE(Comes());
}

// The fight, not a menu. What the guide asks for comes first then.
TEST_F(Tours, LeaveAMinuteToWatch) {
    LineUp(EContentsTutoType::WitchStaffSummon);
    ASSERT_TRUE(Comes());
    Present()->DoneTuto();
    LineUp(EContentsTutoType::WitchBookSummon);
    LineUp(EContentsTutoType::Tower);
    UIManager::Open("UIQuest", UI::EUIOpenType::UNDER_TOPBAR);
    game.Run(70);
    UIManager::CloseAll();
    game.Run(20);
    EXPECT_FALSE(Present());
    ASSERT_TRUE(Comes());
    EXPECT_EQ(Present()->CurrentInfo()->type, EContentsTutoType::Tower);
}

// She has drawn it, and the game ends before anybody tells her to wear it.
TEST(ToursOfNewcomers, ComeAfterARestartToo) {
    Game game;
    game.SignIn();
    game.Enter();
    Data::EquipmentsData::Instance()->AddEquipment(731006, 1, eItemLogResult::UNKNOWN, false);
    game.Restart();
    game.Enter();
    auto* layer = TutorialManager::Existing()->LayerDialog.get();
    for (int tries = 0; tries < 100 && !layer->GetComponentInChildren<kzTutoBase>(); ++tries) game.Run(0.1);
    auto* tour = layer->GetComponentInChildren<kzTutoBase>();
    ASSERT_TRUE(tour);
    EXPECT_EQ(tour->CurrentInfo()->type, EContentsTutoType::WitchStaff);
}

// Whoever reads on, or is about to touch something else, buys nothing.
TEST_F(Tours, PressOnlyWhatIsTouched) {
    Begin(EContentsTutoType::WitchStaffSummon);
    game.Run(5);  // until the words are complete
    const auto* step = Present()->CurrentInfo();
    game.Drag({-700, 0}, {-700, 0});
    EXPECT_EQ(Present()->CurrentInfo(), step);
    Follow(*Present());
    EXPECT_NE(Present()->CurrentInfo(), step);
}

// The last finger points at a button that no step presses: a click on it does. Whatever else ends the tour is free.
TEST_F(Tours, EndWithAClickThatReachesItsButton) {
    auto& equipments = *Data::EquipmentsData::Instance();
    constexpr int Staff = 731006;
    equipments.AddEquipment(Staff, 1, eItemLogResult::UNKNOWN, false);
    const engine::Vec2 elsewhere{-700, 0};
    for (auto [pressesIt, releasesIt] :
         {std::pair(false, false), {false, true}, {true, false}, {true, true}}) {
        Begin(EContentsTutoType::WitchStaffLevelup);
        if (HasFatalFailure()) return;
        while (Present()->CurrentInfo()->param1 != "UIWitchEquipmentInfo;RefBtnLevelup") Follow(*Present());
        game.Run(5);  // until the words are complete
        const engine::Vec2 place = Present()->Target()->GetRect()->WorldRect().Center();
        game.Drag(pressesIt ? place : elsewhere, releasesIt ? place : elsewhere);
        EXPECT_FALSE(Present());
        EXPECT_EQ(equipments.GetEquipmentObjectById(Staff)->Lv, pressesIt && releasesIt ? 2 : 1);
    }
}

// These hold the fight. The game may end at any of their steps.
TEST_F(Tours, GiveEverythingBackWhenTheyBreakOff) {
    for (EContentsTutoType type : {EContentsTutoType::ChallengeBoss, EContentsTutoType::PetSkill})
        for (size_t last = 1; last <= TutorialsData::Instance()->GetContentsTutoInfoList(type).size();
             ++last) {
            SCOPED_TRACE(engine::EnumName(type) + " up to step " + std::to_string(last));
            Begin(type);
            if (HasFatalFailure()) return;
            while (Present() && Present()->CurrentInfo()->step < static_cast<int>(last)) Follow(*Present());
            SaveSchedule::Instance()->FORCE_EXIT = true;
            game.Frame();
            SaveSchedule::Instance()->FORCE_EXIT = false;
            game.Frame();
            EXPECT_FALSE(Present());
            WaitForFight();
            ExpectNothingHeld();
        }
}
