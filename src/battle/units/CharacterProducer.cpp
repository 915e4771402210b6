#include "battle/units/CharacterProducer.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/presentation/VFXController.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/units/PetBehaviour.h"
#include "combatants/units/WitchBehaviour.h"
#include "data/framework/ResHelper.h"
#include "data/stages/StagesData.h"
#include "engine/templates/Fields.h"
#include "stats/GlobalBuffManager.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(CharacterProducer);

void CharacterProducer::Describe(engine::Fields& f) { f("DragonPool", DragonPool); }

// --- making the party

void CharacterProducer::PrepareLoad(Data::EDeckType eDeckType) {
    Data::GlobalBuffManager::Instance()->ComputePetPotential(*(*Data::DeckData::Instance())[eDeckType]);
}

template <class Unit>
engine::Task<Unit*> CharacterProducer::Make(std::shared_ptr<Data::Character> record, engine::Vec3 place) {
    expected_.insert(record->Uid);
    engine::Ref<Unit> unit = co_await Build<Unit>(record, place);
    bool isWanted = expected_.erase(record->Uid) > 0 && !FindDragon(record->Uid);
    if (!unit) co_return nullptr;
    if (!isWanted) {
        Discard(*unit);
        co_return nullptr;
    }
    unit->ChangeState(EDragonState::Entry);
    CharacterBhList.emplace_back(unit);
    if (VFXController* effects = VFXController::Existing()) effects->PoolingCharacterVFX(*unit);
    co_return unit.get();
}

template <class Unit>
engine::Task<Unit*> CharacterProducer::Build(std::shared_ptr<Data::Character> record, engine::Vec3 place) {
    std::string address = record->Code();
    engine::SceneObject* prefab = co_await Data::ResHelper::GetDragonPrefabAsync(address);
    if (!prefab) co_return nullptr;  // told by the loader
    engine::Ref<Unit> unit = engine::Instantiate(*prefab, DragonPool.get()).template GetComponent<Unit>();
    Data::ResHelper::ReleaseAsset(address);
    unit->GetTransform().SetPosition(place);
    unit->RefGameManager = RefGameManager;
    unit->InitData(record);
    unit->InitState();
    unit->InitStatusUI();
    bool stands = co_await unit->InitSkeleton();
    if (stands) co_return unit.get();
    if (unit) Discard(*unit);
    co_return nullptr;
}

engine::Task<PetBehaviour*> CharacterProducer::MakePet(std::shared_ptr<Data::Pet> dragonData,
                                                       engine::Vec3 initPos) {
    return Make<PetBehaviour>(std::move(dragonData), initPos);
}
engine::Task<WitchBehaviour*> CharacterProducer::MakeWitch(std::shared_ptr<Data::Witch> lordData) {
    engine::Vec3 place{lordData->Pos.x, lordData->Pos.y, 0};
    WitchBehaviour* witch = co_await Make<WitchBehaviour>(std::move(lordData), place);
    CurrentWitch = witch;
    co_return witch;
}

engine::Task<bool> CharacterProducer::LoadWitch() {
    const auto* witch =
        Data::WitchsData::Instance()->WitchDic.Find(Data::StagesData::Instance()->DragonLordId());
    if (!witch) co_return false;
    (*witch)->CalculateStat();
    co_return co_await MakeWitch(*witch) != nullptr;
}
engine::Task<> CharacterProducer::LoadSelectDeckDragon(Data::EDeckType value) {
    const auto& decks = Data::DeckData::Instance()->DeckList;
    if (static_cast<size_t>(value) >= decks.size()) co_return;
    // The player may change the deck while it is being made.
    for (const Data::Deck::Entry& slot : std::vector(decks[static_cast<size_t>(value)]->DeckPets)) {
        if (!slot || slot->Empty()) continue;
        if (auto pet = Data::PetsData::Instance()->FindDragonDataByUid(slot->Did))
            co_await MakePet(pet, slot->Pos);
    }
}

// --- who stands there

CharacterBehaviour* CharacterProducer::FindDragon(const std::string& uid) const {
    for (const auto& unit : CharacterBhList)
        if (unit && unit->CharData->Uid == uid) return unit.get();
    return nullptr;
}
bool CharacterProducer::ExistPet(int id) const {
    return std::ranges::any_of(CharacterBhList,
                               [id](const auto& unit) { return unit && unit->CharData->Id == id; });
}
int CharacterProducer::FindPetCount(EAttr attr) const {
    return static_cast<int>(std::ranges::count_if(CharacterBhList, [attr](const auto& unit) {
        return unit && unit->CharType() == ECharType::Pet && unit->Attr() == attr;
    }));
}
int CharacterProducer::FindPetCount(ERace race) const {
    return static_cast<int>(std::ranges::count_if(CharacterBhList, [race](const auto& unit) {
        return unit && unit->CharType() == ECharType::Pet && unit->Race() == race;
    }));
}

// --- leaving

void CharacterProducer::Discard(CharacterBehaviour& unit) {
    BuffManager::Instance()->RemoveCasterBuff(unit);
    BuffManager::Instance()->OnDie(unit);
    unit.GiveBackStatusUI();
    unit.ClearBulletPool();
    if (auto* witch = dynamic_cast<WitchBehaviour*>(&unit)) witch->ClearWitchBulletPool();
    if (VFXController* effects = VFXController::Existing()) effects->ClearCharacterVFX(unit);
    engine::Destroy(unit.Owner());
}
void CharacterProducer::RemoveDragon(const std::string& uid) {
    expected_.erase(uid);
    RemoveDragon(FindDragon(uid));
}
void CharacterProducer::RemoveDragon(CharacterBehaviour* dragonBh) {
    if (!dragonBh) return;
    std::erase(CharacterBhList, dragonBh);
    Discard(*dragonBh);
}
void CharacterProducer::ExcludeDragon(PetBehaviour& dragon) {
    std::erase(CharacterBhList, static_cast<CharacterBehaviour*>(&dragon));
}
void CharacterProducer::IncludeDragon(PetBehaviour& dragon) { CharacterBhList.emplace_back(dragon); }
void CharacterProducer::ClearDragon() {
    expected_.clear();
    for (const auto& unit : std::exchange(CharacterBhList, {}))
        if (unit) Discard(*unit);
}

}  // namespace Kazven::Ingame
