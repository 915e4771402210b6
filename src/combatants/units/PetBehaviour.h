#pragma once

#include "combatants/units/PartyBehaviour.h"

namespace Kazven::Data {
class Pet;
}

namespace Kazven::UI {
class CharacterSkillBtn;
}

namespace Kazven::Ingame {

// A pet of the deck that fights. A dead one stays on the field, faded, until the party is restored.
class PetBehaviour final : public PartyBehaviour {
public:
    engine::Ref<UI::CharacterSkillBtn> RefSkillBtn;  // set by the button

    std::shared_ptr<Data::Pet> Pet_Data() const;
    float Aspd() const override;

    void InitState() override;
    void InitData(const std::shared_ptr<Data::Character>& data) override;
    // False when there is no skeleton, or the unit was removed meanwhile.
    engine::Task<bool> InitSkeleton();
    void CastSkill(const Data::SkillInfo& skillInfo) override;
    void OnDie(Damageable& damageable) override;
    void Revive() override;
};

}  // namespace Kazven::Ingame
