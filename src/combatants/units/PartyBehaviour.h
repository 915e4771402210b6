#pragma once

#include "combatants/units/CharacterBehaviour.h"
#include "engine/skeleton/SkeletonData.h"

namespace Kazven::Ingame {

// What the witch and the pets have in common: the battle moves them between waiting and attacking, and their
// skills are cast by the animation "Skill", which brings them back to attacking.
class PartyBehaviour : public CharacterBehaviour {
public:
    bool IsCastSkill = false;  // a skill has begun since the unit was made or revived
    bool IsUsekill = false;    // it has done its work

    using MonoStateMachine::ChangeState;
    void ChangeState(EDragonState state) { MonoStateMachine::ChangeState(engine::EnumName(state)); }

    // --- for the states
    void BeginSkill();
    // A skill that was cut off before it did its work is ready again.
    void RefundSkill();

protected:
    // True when the unit stands there with it.
    bool ShowSkeleton(const engine::SkeletonAsset& data, const std::string& skin = {});

private:
    void OnSkeletonEvent(const engine::SkeletonEvent& event);
    void OnAnimationEnd(const std::string& animation);
};

// A state of one of them.
template <class Unit>
class PartyState : public ICharacterState {
public:
    explicit PartyState(Unit& charBh) : CharBh(charBh) {}

protected:
    Unit& CharBh;  // owns the state
};

}  // namespace Kazven::Ingame
