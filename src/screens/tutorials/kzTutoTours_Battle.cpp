#include <cmath>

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
#include "data/goals/BehaviourTracker.h"
#include "data/profile/SettingData.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Image.h"
#include "engine/world/Collider.h"
#include "foundation/IngameUtil.h"
#include "foundation/KZUtils.h"
#include "screens/battle/UIGame.h"
#include "screens/tutorials/TourView.h"
#include "screens/tutorials/kzTutoBase.h"

// Tours of the battlefield. Their tables name these functions.
namespace Kazven {

// A pet's skill is cast. Until then the stage's time and kills stand still.
class kzTuto_PetSkill final : public kzTutoBase {
public:
    kzTuto_PetSkill() {
        Offer("StopProgressing", [this](const StepInfo&) { StopProgress(true); });
        Offer("WaitPetSkillCool", [this](const StepInfo&) {
            WaitAndNext([button = engine::Ref(FirstSkill())] {
                return button && button->GetSkill() && button->GetSkill()->cCool <= 0;
            });
        });
        Offer("UseSkill", [this](const StepInfo& info) {
            FirstSkill().OnClickSkill();
            StopProgress(false);
            WaitAndNext(KZUtils::GetFloatFromString(info.param1, 0));
        });
        Offer("WaitAndNext",
              [this](const StepInfo& info) { WaitAndNext(KZUtils::GetFloatFromString(info.param1, 0)); });
    }
    void OnDestroy() override { StopProgress(false); }

private:
    static UI::CharacterSkillBtn& FirstSkill() {
        const auto& plate = BattleScreen().RefCharacterSkillPlate;
        if (!plate || plate->characterSkillBtnList.empty()) Fail("there are no skills");
        return *plate->characterSkillBtnList.front();
    }
    void StopProgress(bool stop) {
        if (auto director = stopped_.lock()) director->isStopLabTime = false;
        stopped_.reset();
        if (!stop) return;
        stopped_ = GameManager::Instance()->RefCurrentDirector;
        if (auto director = stopped_.lock()) director->isStopLabTime = true;
    }

    std::weak_ptr<Ingame::kzGameDirector> stopped_;
};
ENGINE_COMPONENT(kzTuto_PetSkill);

// Skills are cast by themselves from now on.
class kzTuto_AutoSkill final : public kzTutoBase {
public:
    kzTuto_AutoSkill() {
        // Whoever has switched them on knows how.
        Offer("CheckAuto", [this](const StepInfo&) {
            if (Data::SettingData::AutoSkill()) return DoneTuto();
            NextStep();
        });
        Offer("OnClickAutoSkill", [this](const StepInfo&) {
            const auto& plate = BattleScreen().RefCharacterSkillPlate;
            if (!plate) Fail("there are no skills");
            plate->OnClickAutoSkill();
            MoveOnSoon();
        });
    }
};
ENGINE_COMPONENT(kzTuto_AutoSkill);

// Units are dragged out of a boss's way. The fight waits, and nobody can be hurt.
class kzTuto_ChallengeBoss final : public kzTutoBase {
public:
    engine::Ref<engine::Image> TapArea;           // lets fingers through to the field while one is to drag
    engine::Ref<engine::SceneObject> FingerDrag;  // glides from the witch to where she could go

    kzTuto_ChallengeBoss() {
        Offer("WaitLoad", [this](const StepInfo& info) {
            double hold = KZUtils::GetFloatFromString(info.param1, 0);
            WaitAndNext([this, hold, since = -1.0]() mutable {
                const GameManager& game = *GameManager::Instance();
                if (since < 0) {
                    if (!game.CheckStartStage() || game.RefMonsterProducer->MonsterBhList.empty())
                        return false;
                    HoldFight();
                    since = engine::Time::SinceStart();
                }
                return engine::Time::SinceStart() - since >= hold;
            });
        });
        Offer("WaitDrag", [this](const StepInfo&) {
            moved_ = BehaviourTracker::Get(EBehaviour::character_move);
            CheckDrag(true);
            ChooseWay();
        });
        Offer("OnEndDrag", [this](const StepInfo&) {
            CheckDrag(false);  // a tap on the sheet leads on, too
            ReleaseFight();
            Jump(1);
        });
    }
    void Describe(engine::Fields& f) override {
        kzTutoBase::Describe(f);
        f("TapArea", TapArea)("FingerDrag", FingerDrag);
    }
    void Update() override {
        if (!_checkDrag) return;
        ShowTheWay();
        if (BehaviourTracker::Get(EBehaviour::character_move) == moved_) return;
        CheckDrag(false);
        Jump(1);
    }
    void OnDestroy() override { ReleaseFight(); }

private:
    void CheckDrag(bool isAwaited) {
        _checkDrag = isAwaited;
        if (TapArea) TapArea->Touchable = !isAwaited;
    }
    void HoldFight() {
        const GameManager& game = *GameManager::Instance();
        held_ = game.RefCurrentDirector;
        game.RefCurrentDirector->PauseWave();
        auto shield = [this](const auto& units) {
            for (const auto& unit : units)
                if (unit && unit->RefDamageable && !unit->RefDamageable->Invulnerable) {
                    unit->RefDamageable->EnableInvulnerability();
                    shielded_.push_back(unit->RefDamageable);
                }
        };
        shield(game.RefCharacterProducer->CharacterBhList);
        shield(game.RefMonsterProducer->MonsterBhList);
    }
    void ReleaseFight() {
        if (auto director = held_.lock()) director->ResumeWave();
        held_.reset();
        for (const auto& unit : shielded_)
            if (unit) unit->DisableInvulnerability();
        shielded_.clear();
    }
    // The finger leads her towards the middle of the field, wherever she has been put. No words cover that way.
    void ChooseWay() {
        constexpr float Middle = -2, Long = 3;  // units
        const auto& witch = GameManager::Instance()->RefCharacterProducer->CurrentWitch;
        auto* view = GetComponent<TourView>();
        if (!witch || !view || !IngameUtil::sMainCamera) return;
        way_ = {0, witch->GetTransform().Position().y < Middle ? Long : -Long};
        engine::Rect place = witch->RefCollider->Bounds();
        const engine::Vec2 corners[]{place.Min(), place.Max(), place.Min() + way_, place.Max() + way_};
        engine::Rect all = engine::Rect::Around(corners);
        engine::Vec2 low = IngameUtil::sMainCamera->WorldToScreen(all.Min());
        view->KeepFree({low, IngameUtil::sMainCamera->WorldToScreen(all.Max()) - low});
    }
    void ShowTheWay() const {
        const auto& witch = GameManager::Instance()->RefCharacterProducer->CurrentWitch;
        if (!witch || !FingerDrag || !IngameUtil::sMainCamera) return;
        auto share = static_cast<float>(std::fmod(engine::Time::SinceStart(), 1.0));
        engine::Vec2 world = witch->GetTransform().Position().XY() + way_ * share;
        engine::Vec2 screen = IngameUtil::sMainCamera->WorldToScreen(world);
        FingerDrag->GetRect()->SetLocalPosition(engine::Vec3(GetTransform().LocalPoint(screen)));
    }

    bool _checkDrag = false;
    int moved_ = 0;     // drags so far
    engine::Vec2 way_;  // that the finger shows once a second, in units
    std::weak_ptr<Ingame::kzGameDirector> held_;
    std::vector<engine::Ref<Ingame::Damageable>> shielded_;
};
ENGINE_COMPONENT(kzTuto_ChallengeBoss);

}  // namespace Kazven
