#pragma once

#include <string>
#include <vector>

namespace Kazven::Data {
class CharacterSkill;
class StatusRate;
}  // namespace Kazven::Data

namespace Kazven::Ingame {

// A pet or the witch on the battlefield, as her record sees her.
class CharacterBehaviour {
public:
    virtual ~CharacterBehaviour() = default;
    // Takes over the values of the record.
    virtual void ApplyData() = 0;
    virtual void AddSkill(Data::CharacterSkill& skill) = 0;
    virtual Data::StatusRate& GetStatusRate() = 0;
};

class WitchBehaviour : public CharacterBehaviour {
public:
    virtual void LoadWitchSkinCostume() = 0;
    virtual void LoadWitchWeapon() = 0;
};

// Knows the player's units that fight.
class CharacterProducer {
public:
    virtual ~CharacterProducer() = default;
    virtual CharacterBehaviour* FindDragon(const std::string& uid) = 0;
    virtual bool ExistPet(int id) = 0;
    virtual std::vector<CharacterBehaviour*> Units() = 0;
    virtual void CalcCharacterTCoolAll() = 0;
};

}  // namespace Kazven::Ingame
