#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/ERace.h"
#include "stats/decks/Deck.h"

namespace Kazven::Data {
class Character;
class Pet;
class Witch;
}  // namespace Kazven::Data

namespace Kazven::Ingame {

class CharacterBehaviour;
class GameManager;
class PetBehaviour;
class WitchBehaviour;

// Makes and holds the player's side: the witch and the pets of the deck.
class CharacterProducer final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> DragonPool;  // below which they stand
    engine::Ref<GameManager> RefGameManager;
    // The witch first, then the pets in the order of their slots.
    std::vector<engine::Ref<CharacterBehaviour>> CharacterBhList;
    engine::Ref<WitchBehaviour> CurrentWitch;

    void PrepareLoad(Data::EDeckType eDeckType);
    // False when she could not be made.
    engine::Task<bool> LoadWitch();
    engine::Task<> LoadSelectDeckDragon(Data::EDeckType value);
    // Nothing when it could not be made, or is not wanted any more: it was removed meanwhile, or stands there
    // already.
    engine::Task<PetBehaviour*> MakePet(std::shared_ptr<Data::Pet> dragonData, engine::Vec3 initPos);
    engine::Task<WitchBehaviour*> MakeWitch(std::shared_ptr<Data::Witch> lordData);

    bool ExistPet(const std::string& uid) const { return FindDragon(uid) != nullptr; }
    bool ExistPet(int id) const;
    CharacterBehaviour* FindDragon(const std::string& uid) const;
    int FindPetCount(EAttr attr) const;
    int FindPetCount(ERace race) const;

    void RemoveDragon(const std::string& uid);
    void RemoveDragon(CharacterBehaviour* dragonBh);
    void ExcludeDragon(PetBehaviour& dragon);
    void IncludeDragon(PetBehaviour& dragon);
    void ClearDragon();

    void Describe(engine::Fields& f) override;

private:
    template <class Unit>
    engine::Task<Unit*> Make(std::shared_ptr<Data::Character> record, engine::Vec3 place);
    template <class Unit>
    engine::Task<Unit*> Build(std::shared_ptr<Data::Character> record, engine::Vec3 place);
    // The unit and all that it has put on the field.
    static void Discard(CharacterBehaviour& unit);

    std::set<std::string> expected_;  // uids of those that are being made
};

}  // namespace Kazven::Ingame
