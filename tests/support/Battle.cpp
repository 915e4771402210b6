#include "support/Battle.h"

#include <gtest/gtest.h>

#include "battle/directors/kzGameDirector.h"
#include "data/framework/SaveSchedule.h"
#include "data/stages/StagesData.h"
#include "engine/templates/Templates.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// The parts of the battlefield that units need, wired as the game wires them.
constexpr const char* Field = R"({
    "GameManager": { "RefCharacterProducer": "Party", "RefMonsterProducer": "Monsters", "RefTargetManager": "Targets",
        "RefSkeletonManager": "Skeletons", "RefDragonMovementManager": "Drag", "RefScreenRatioHelper": "Camera", "DefaultHomingTarget": "HomingTarget" },
    "children": [
        { "name": "Camera", "Camera": {}, "ScreenRatioHelper": { "IngameCamera": "Camera" } },
        { "name": "Party", "CharacterProducer": { "DragonPool": "Party" } },
        { "name": "Monsters", "MonsterProducer": { "MonsterGround": "Monsters", "CommonBulletPool": "CommonBulletPool",
            "MonsterCommonPrefab": "@MonsterCommon" } },
        { "name": "Targets", "TargetManager": { "RefDragonProducer": "Party", "RefMonsterProducer": "Monsters" } },
        { "name": "Skeletons", "SkeletonManager": { "RefDragonProducer": "Party", "RefMonsterProducer": "Monsters" } },
        { "name": "Drag", "WitchMovementManager": { "Fence": ["Drag/Top", "Drag/Bottom", "Drag/Left", "Drag/Right"] }, "children": [
            { "name": "Top", "position": [0, 10] }, { "name": "Bottom", "position": [0, -10] },
            { "name": "Left", "position": [-15, 0] }, { "name": "Right", "position": [-1, 0] } ] },
        { "name": "HomingTarget", "position": [26, 0] },
        { "name": "DragonBulletPool" }, { "name": "BossBulletPool" },
        { "name": "CommonBulletPool", "BulletPool": { "prefab": "@Bullet", "PoolParent": "CommonBulletPool" } } ] })";

// Nobody comes and nothing ends.
class OpenField final : public kzGameDirector {
public:
    OpenField() { isDoneLoad = true; }
    bool isContents() const override { return false; }
    void StartStage(const StageStart&) override {}
    void EndStage_Win(EStageEndType) override {}
    void EndStage_Fail() override {}

private:
    engine::Task<> LoadWaveInfoChild() override { return engine::Completed(); }
    engine::Task<> StartWaveChild() override { return engine::Completed(); }
    void _FinishStage(bool) override {}
};

}  // namespace

Battle::Battle(const Tables& tables) : Player(tables, "build/content") {
    Data::StagesData::Instance()->SetMainStageInfo();
    engine::Instantiate(*engine::Templates::Parse("Field", Field));
    game = GameManager::Instance();
    party = game->RefCharacterProducer.get();
    monsters = game->RefMonsterProducer.get();
    game->GameSpeed = 1;
    game->RefCurrentDirector = std::make_shared<OpenField>();
    game->StartActAllBehaviours();
    Await(monsters->PoolingMonster());
    SaveSchedule::Instance()->mInit = true;
}

WitchBehaviour& Battle::AddWitch() {
    Await([](CharacterProducer& party) -> engine::Task<> { co_await party.LoadWitch(); }(*party));
    return *party->CurrentWitch;
}
PetBehaviour& Battle::AddPet(int id, engine::Vec3 place) {
    auto record = std::make_shared<Data::Pet>(Data::PetsData::Instance()->PetInfoDic.At(id));
    record->CalculateStat();
    return AddPet(record, place);
}
PetBehaviour& Battle::AddPet(const std::shared_ptr<Data::Pet>& record, engine::Vec3 place) {
    Await([](CharacterProducer& party, std::shared_ptr<Data::Pet> pet, engine::Vec3 place) -> engine::Task<> {
        co_await party.MakePet(std::move(pet), place);
    }(*party, record, place));
    return dynamic_cast<PetBehaviour&>(*party->FindDragon(record->Uid));
}
MonsterBehaviour& Battle::AddMonster(int id, engine::Vec3 place) {
    SpawnMonsterInfo info;
    info.monsterIdx = id;
    info.startPos = info.endPos = place;
    EXPECT_TRUE(monsters->MakeMonster(info)) << "monster " << id;
    return dynamic_cast<MonsterBehaviour&>(*monsters->MonsterBhList.back());
}
void Battle::Kill(CharacterBehaviour& unit) {
    unit.RefDamageable->CurrentHp = 0;
    unit.RefDamageable->CheckDie(1, nullptr);
}
