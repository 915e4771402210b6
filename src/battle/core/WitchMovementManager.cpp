#include "battle/core/WitchMovementManager.h"

#include <algorithm>

#include "combatants/units/CharacterBehaviour.h"
#include "data/goals/BehaviourTracker.h"
#include "data/goals/ContentsLock.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Pointer.h"
#include "engine/world/Body.h"
#include "foundation/IngameUtil.h"
#include "foundation/motion/Approach.h"
#include "stats/decks/DeckData.h"
#include "stats/witch/WitchsData.h"
#include "ui/UIManager.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(WitchMovementManager);

namespace {

constexpr float SpeedAgainstOthers = 2;  // while the unit touches another one

}  // namespace

void WitchMovementManager::Describe(engine::Fields& f) {
    f("IsBlockMove", IsBlockMove)("DragonSpeed", DragonSpeed);
    f("DragonColliderRadius", DragonColliderRadius)("Fence", Fence);
}

void WitchMovementManager::Start() {
    if (Fence.size() < 4) return;
    auto place = [this](size_t edge) { return Fence[edge]->GetTransform().Position(); };
    fence_ = {place(0).y - DragonColliderRadius, place(1).y + DragonColliderRadius,
              place(2).x + DragonColliderRadius, place(3).x - DragonColliderRadius};
}

void WitchMovementManager::ChangeDragonMoveArea(float rate) {
    savedFence_ = fence_;
    fence_ = {fence_.up * rate, fence_.down * rate, fence_.left * rate, fence_.right * rate};
}
void WitchMovementManager::ResetDragonMoveArea() { fence_ = savedFence_; }

void WitchMovementManager::OnTouchBegan() {
    mTargetScript = nullptr;
    int finger = engine::Get<engine::Input>().Touches().front().finger;
    if (engine::Get<engine::Pointers>().IsOverWidget(finger)) return;
    if (UIManager::ExistStackUI() || !ContentsLock::CheckCondition(EContents::MoveCharacter, false)) return;
    engine::SceneObject* touched = IngameUtil::CastRayByLayerMask("Character");
    auto* unit = touched ? touched->GetComponent<CharacterBehaviour>() : nullptr;
    if (!unit || unit->Dead) return;
    unit->InitPhysics();
    mTargetScript = unit;
}

void WitchMovementManager::OnTouchMoved() {
    if (mTargetScript && mTargetScript->Dead) mTargetScript = nullptr;
    if (!mTargetScript || IsBlockMove || !IngameUtil::sMainCamera) return;
    CharacterBehaviour& unit = *mTargetScript;
    engine::Vec2 finger = IngameUtil::sMainCamera->ScreenToWorld({mMovingTouchPos.x, mMovingTouchPos.y});
    engine::Vec3 place = Action::Approach(unit.GetTransform().Position(), finger,
                                          unit.IsColliding ? SpeedAgainstOthers : DragonSpeed);
    place.x = std::clamp(place.x, fence_.left, fence_.right);
    place.y = std::clamp(place.y, fence_.down, fence_.up);
    unit.RefRigidBody->Place(place);
}

void WitchMovementManager::OnTouchEnded() {
    if (!mTargetScript) return;
    CharacterBehaviour& unit = *mTargetScript;
    engine::Vec3 place = unit.GetTransform().Position();
    if (unit.CharType() == ECharType::Witch) {
        Data::WitchsData::Instance()->UpdateLordPos(place);
    } else {
        Data::DeckData& decks = *Data::DeckData::Instance();
        decks.UpdateSelectDeckDragon(static_cast<Data::EDeckType>(decks.CurrDeck()->UseIdx),
                                     unit.CharData->Uid, place);
    }
    mTargetScript = nullptr;
    BehaviourTracker::Append(EBehaviour::character_move, 1, 0);
}

}  // namespace Kazven::Ingame
