#pragma once

#include <string>

#include "battle/core/GameManager.h"
#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/damage/Damageable.h"
#include "combatants/units/MonsterBehaviour.h"
#include "combatants/units/PetBehaviour.h"
#include "combatants/units/WitchBehaviour.h"
#include "support/Player.h"

// A fight of the shipped game without screens: units are put onto an open field by hand, and the game manager
// steps them.
class Battle : public Player {
public:
    static constexpr int Whisk = 110208, Puddling = 210001, Ladymarrow = 211015;

    explicit Battle(const Tables& tables = {});

    Kazven::Ingame::WitchBehaviour& AddWitch();
    Kazven::Ingame::PetBehaviour& AddPet(int id, engine::Vec3 place = {-4, 0});
    Kazven::Ingame::PetBehaviour& AddPet(const std::shared_ptr<Kazven::Data::Pet>& record,
                                         engine::Vec3 place);
    // Walks in from the right when it has a way to go.
    Kazven::Ingame::MonsterBehaviour& AddMonster(int id, engine::Vec3 place = {10, 0});
    // As a hit does it.
    static void Kill(Kazven::Ingame::CharacterBehaviour& unit);

    Kazven::Ingame::GameManager* game = nullptr;
    Kazven::Ingame::CharacterProducer* party = nullptr;
    Kazven::Ingame::MonsterProducer* monsters = nullptr;
};
