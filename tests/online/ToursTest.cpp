#include <gtest/gtest.h>

#include "battle/core/CharacterProducer.h"
#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/damage/Damageable.h"
#include "combatants/units/CharacterBehaviour.h"
#include "combatants/units/WitchBehaviour.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputGates.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"
#include "foundation/IngameUtil.h"
#include "items/inventory/ItemsData.h"
#include "online/Game.h"
#include "online/cloud/SaveSchedule.h"
#include "progress/tutorials/TourView.h"
#include "progress/tutorials/TutorialManager.h"
#include "progress/tutorials/TutorialsData.h"
#include "progress/tutorials/kzTutoBase.h"
#include "screens/battle/hud/UIGame.h"
#include "ui/ShortcutManager.h"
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
        Game::MakeRich();
        GameManager::Instance()->RefUIGame->CheckButtonLock();
        TutorialsData::Instance()->ForceCompleteTutorial();  // no tour begins by itself
        game.Run(2);
    }

    static kzTutoBase* Present() {
        return TutorialManager::Existing()->LayerDialog->GetComponentInChildren<kzTutoBase>();
    }

    // Where the tour is due: on the screen that it names, or on the battlefield.
    void Begin(EContentsTutoType type) {
        const auto* group = TutorialsData::Instance()->GetContentsTutorialGroupInfo(type);
        ASSERT_TRUE(group);
        UIManager::CloseAll();
        game.Run(0.2);
        TutorialManager::Existing()->AddContentsTutoQueue(
            std::make_shared<const Data::ContentsTutorialGroupInfo>(*group));
        for (int tries = 0; tries < 300 && !Present(); ++tries) {
            if (group->isExistUI && !UIManager::ExistStackUI())
                ShortcutManager::GotoContents(group->existUIName == "UIWitchManagement"
                                                  ? EContents::WitchManagement
                                                  : EContents::PetManagement,
                                              {}, true, false);
            game.Run(0.1);
            // Results and offers that come meanwhile.
            if (!Present() && !group->isExistUI) UIManager::CloseAll();
        }
        ASSERT_TRUE(Present()) << "the tour does not begin";
    }

    // Does what the present step asks for: a tap anywhere, or a drag of the witch.
    void Follow(kzTutoBase& tour) {
        if (tour.CurrentInfo()->funcName == "WaitDrag") {
            const auto& witch = GameManager::Instance()->RefCharacterProducer->CurrentWitch;
            engine::Vec2 from = IngameUtil::sMainCamera->WorldToScreen(witch->GetTransform().Position().XY());
            game.Drag(from, from + engine::Vec2{0, 150});
        } else {
            if (tour.CurrentInfo()->prefab == "Spot") ExpectSeen(tour);
            game.Tap(std::string(tour.Owner().OriginalName()));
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

        const TourView& view = *tour.GetComponent<TourView>();
        if (!view.Sheet->IsActive()) return;
        const engine::Rect words = view.Sheet->GetRect()->WorldRect();
        for (const engine::SceneObject* shown : {tour.Target(), view.FingerDown.get(), view.FingerUp.get()}) {
            const engine::Rect place = shown->GetRect()->WorldRect();
            EXPECT_TRUE(!shown->IsActive() || words.Max().x <= place.Min().x ||
                        words.Min().x >= place.Max().x || words.Max().y <= place.Min().y ||
                        words.Min().y >= place.Max().y)
                << "the sheet covers " << shown->Path();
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

}  // namespace

TEST_F(Tours, LeadFromTheFirstFingerToTheLast) {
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

// These hold the fight. The connection may be lost at any of their steps.
TEST_F(Tours, GiveEverythingBackWhenTheyBreakOff) {
    for (EContentsTutoType type : {EContentsTutoType::ChallengeBoss, EContentsTutoType::PetSkill})
        for (size_t last = 1; last <= TutorialsData::Instance()->GetContentsTutoInfoList(type).size();
             ++last) {
            SCOPED_TRACE(engine::EnumName(type) + " up to step " + std::to_string(last));
            Begin(type);
            if (HasFatalFailure()) return;
            while (Present() && Present()->CurrentInfo()->step < static_cast<int>(last)) Follow(*Present());
            SaveSchedule::Instance()->NetWorkDisConnect = true;
            game.Frame();
            SaveSchedule::Instance()->NetWorkDisConnect = false;
            game.Frame();
            EXPECT_FALSE(Present());
            WaitForFight();
            ExpectNothingHeld();
        }
}
