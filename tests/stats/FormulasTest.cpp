#include <gtest/gtest.h>

#include "data/framework/CsvReader.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/PortraitsData.h"
#include "data/stages/StagesData.h"
#include "items/collection/CollectionData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "stats/GlobalBuffManager.h"
#include "stats/characters/CharacterExtension.h"
#include "stats/decks/DeckData.h"
#include "stats/monsters/MonstersData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

StatusClass Stats(std::initializer_list<std::pair<EStatType, float>> values) {
    StatusClass stats;
    for (auto [type, value] : values) stats[type] = value;
    return stats;
}

}  // namespace

TEST(StatFormulas, WitchMultipliesWhatTheAccountAdds) {
    using enum EStatType;
    struct Case {
        const char* what;
        StatusClass base, fromLab, fromPets, equipment, step;
        float attack;
    };
    const Case Cases[] = {
        {"gear and step",
         Stats({{Atk, 100}}),
         {},
         {},
         Stats({{AtkMulty, 2.5f}}),
         Stats({{AtkPer, 0.1f}}),
         275},
        {"two sources",
         Stats({{Atk, 100}}),
         Stats({{Atk, 50}, {AtkPer, 0.1f}}),
         Stats({{AtkMulty, 0.2f}}),
         Stats({{AtkMulty, 1}}),
         {},
         198},
        {"a lowered percentage does not count",
         Stats({{Atk, 100}, {AtkPer, -0.5f}}),
         {},
         {},
         Stats({{AtkMulty, 1}}),
         {},
         100},
        {"a lowered multiplier does",
         Stats({{Atk, 100}, {AtkMulty, -0.5f}}),
         {},
         {},
         Stats({{AtkMulty, 1}}),
         {},
         50},
        {"bare hands", Stats({{Atk, 100}}), {}, {}, {}, {}, 0},
    };
    Player player;
    Witch& witch = *WitchsData::Instance()->CurrentWitch();
    auto& pools = GlobalBuffManager::Instance()->GlobalStatusDicForUI;
    for (auto& [source, byReceiver] : pools) byReceiver[EApplyType::Base].Clear();
    for (const Case& c : Cases) {
        witch.StatBase = c.base;
        witch.StatEq = c.equipment;
        witch.StepupStat = c.step;
        pools[EGlobalBuff_Status_Dic_Type::Lab][EApplyType::Base] = c.fromLab;
        pools[EGlobalBuff_Status_Dic_Type::Pet][EApplyType::Base] = c.fromPets;
        witch.CalculateStat();
        EXPECT_FLOAT_EQ(witch.Stat.Atk, c.attack) << c.what;
    }
}

TEST(StatFormulas, PetTakesItsShareOfTheWitch) {
    Player player(
        Tables{{"PetEliteTable",
                "rank,elite,limit_level,is_max,multiply_atk,multiply_def,multiply_hp,multiply_recovery\n"
                "U,0,100,true,1.5,1,1,1\n"}});
    for (auto& [source, byReceiver] : GlobalBuffManager::Instance()->GlobalStatusDicForUI)
        byReceiver[EApplyType::Base].Clear();
    WitchsData::Instance()->CurrentWitch()->StatBase = Stats({{EStatType::Atk, 100}});
    Pet& pet = *PetsData::Instance()->FindDragonDataById(PetsData::StartDragon_1);
    auto row = std::make_shared<PetInfo>(*pet.TableInfo);
    row->orgStatus.Atk = 1.2f;
    row->addStatus.Atk = 0.1f;
    pet.TableInfo = row;
    EXPECT_FLOAT_EQ(CharacterExtension::CalculateJustStat(pet, 5).Atk, 240);
    EXPECT_FLOAT_EQ(CharacterExtension::CalculateJustStat(pet, 1).Atk, 180);
}

TEST(StatFormulas, MonstersGrowWithTheCubeOfTheirLevel) {
    Player player;
    auto row = std::make_shared<MonsterInfo>(MonstersData::Instance()->FindTableInfo(210001));
    row->orgStatus = Status(10, 1, 10, 0, 0, 0);
    Monster grown(*row, 10, 10);
    EXPECT_EQ(grown.Stat.Atk, 1100);
    EXPECT_FLOAT_EQ(grown.Stat.Def, 2.9850841f);
    EXPECT_EQ(grown.Stat.Hp, 10050);
    // Single precision on every machine: one below the exact factor.
    row->orgStatus.Hp = 1;
    EXPECT_EQ(Monster(*row, 300, 300).Stat.Hp, 27'000'004);

    // The first bosses of the main road are eased, wherever they are shown.
    StageInfo stage = *StagesData::Instance()->GetMainStageInfo(1);
    row->isBoss = true;
    const float full = Monster(*row, stage.bossLv, 1).Stat.Hp;
    struct Case {
        EStageType type;
        int stage;
        float share;
    };
    using enum EStageType;
    for (Case c :
         {Case{Main, 3, 0.5f}, {Main, 4, 0.75f}, {Main, 100, 0.75f}, {Main, 101, 1}, {ExpDungeon, 3, 1}}) {
        stage.stageType = c.type;
        stage.stageIdx = c.stage;
        Monster boss(*row, stage);
        EXPECT_FLOAT_EQ(boss.Stat.Hp, full * c.share) << "stage " << c.stage;
        EXPECT_EQ(boss.Lv, stage.bossLv);
        EXPECT_EQ(boss.ShowLv, c.stage);
    }
}

// Every change is added as it happens. At any time the sums must be those of a fresh count.
TEST(GlobalBuffs, ChangesAddUpToAFreshCount) {
    Player player;
    PetsData& pets = *PetsData::Instance();
    EquipmentsData& equipments = *EquipmentsData::Instance();
    LabsData& lab = *LabsData::Instance();
    GlobalBuffManager& account = *GlobalBuffManager::Instance();
    CollectionData& collections = *CollectionData::Instance();
    auto anyPet = [&]() -> Pet& {
        int place = engine::Random::Range(0, static_cast<int>(pets.PetObjectDic.Size()));
        return *(pets.PetObjectDic.begin() + place)->second;
    };
    std::vector<std::function<void()>> changes = {
        [&] { pets.AddPetObj(pets.GetRandomPetInfo()->id, 3, eItemLogResult::UNKNOWN, false, true); },
        [&] { anyPet().LevelUp(3); },
        [&] {
            Pet& pet = anyPet();
            for (int grade = 0; grade < 3; ++grade) pet.EliteUp();  // far enough to count its bonuses twice
        },
        [&] {
            equipments.AddEquipment(731001 + engine::Random::Range(0, 24), 1, eItemLogResult::UNKNOWN, false);
        },
        [&] {
            Equipment& staff = *equipments.GetEquipmentObjectById(EquipmentsData::mDefaultStaff);
            if (!staff.IsMaxLv()) staff.ForceLevelup();
        },
        [&] { lab.EndLabResearch(*lab.FindResearchInfoById(1)); },
        [&] { WitchsData::Instance()->AddWitchSkin(960002, eItemLogResult::UNKNOWN, false); },
        [&] {
            BehaviourTracker::Append(EBehaviour::slain_monster, 1000, 0);
            PortraitsData::Instance()->RewardAll(EPortraitType::Title);
        },
        [&] {
            collections.CollectionLevelUp(1);
            account.ComputeCollectionBuffLevelUp(collections.GetCollectionInfo(1),
                                                 collections.collectionSaveDataDic[1]->level);
        },
    };
    for (int i = 0; i < 150; ++i)
        changes[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(changes.size())))]();

    auto pools = account.GlobalStatusDicForUI;
    GlobalBuffStatusRate rates = account.BuffStatusRate;
    account.CleanComputeBuffAll();
    account.CleanComputeBuffAll();  // a second count must not lose what the first one marked
    for (const auto& [source, byReceiver] : pools)
        for (const auto& [receiver, stats] : byReceiver)
            for (size_t type = 0; type < StatusClass::Count; ++type)
                EXPECT_NEAR(stats.StatArr[type], account.GlobalStatusDicForUI[source][receiver].StatArr[type],
                            1e-3)
                    << engine::EnumName(source) << " " << engine::EnumName(receiver) << " " << type;
    EXPECT_NEAR(rates.Boss_Dmg, account.BuffStatusRate.Boss_Dmg, 1e-3);
    using Source = EGlobalBuff_Status_Dic_Type;
    for (auto source : {Source::Lab, Source::Pet, Source::Equipment, Source::Collection, Source::Portrait,
                        Source::WitchSkin})
        EXPECT_NE(account.GlobalStatusDicForUI[source][EApplyType::Base], StatusClass())
            << engine::EnumName(source) << " gave nothing to compare";
}

TEST(GlobalBuffs, GoldIsRoundedOnlyWhenItIsRaised) {
    Battle battle;
    auto pet = PetsData::Instance()->FindDragonDataById(PetsData::StartDragon_1);
    DeckData::Instance()->AddPet(pet->Uid);
    Ingame::PetBehaviour& fighting = battle.AddPet(pet, {-4, 0});
    GlobalBuffManager::Instance()->BuffStatusRate = {};
    EXPECT_EQ(GlobalBuffManager::CalcStageGold(123.7), 123.7);
    pet->PotentialListDic[EPetPotentialPreset::SECOND] = {{EStatType::GoldPer, 0.25f}};
    pet->PotentialPresetChange(EPetPotentialPreset::SECOND);
    EXPECT_EQ(GlobalBuffManager::CalcStageGold(123), 153);
    fighting.BuffStatusRate.GoldUp = 1;  // of a skill
    EXPECT_EQ(GlobalBuffManager::CalcStageGold(123), 307);
}

TEST(Skills, KeepWhatStandsBeforeAFaultInTheirRow) {
    World world;
    world.ExpectErrors();
    struct Case {
        const char* cell;
        bool atCaster;
    };
    for (Case c : {Case{"True", true}, {"false", false}, {"", true}, {"0", true}}) {
        std::string table = "id,loc_name,category,vfx_override_owner,type\n7,Skill/X,Pet,";
        SkillInfo skill(CsvReader::Read(table + c.cell + ",unheard\n", "SkillTable").front());
        EXPECT_EQ(skill.vfxOverrideOwner, c.atCaster) << '"' << c.cell << '"';
    }
    ASSERT_EQ(world.Errors.size(), 4u);
    EXPECT_NE(world.Errors.front().find("skill : 7"), std::string::npos) << world.Errors.front();
}

TEST(Skills, GrowWithTheirLevelAndTellIt) {
    const std::string header =
        "id,loc_name,category,attr,type,cool,rate,target,target_count,dmg_base,dmg_add_stat,dmg_add_rate,"
        "buff_id1,buff_id2,buff_id3,"
        "buff_id4,buff_target_count1,buff_duration1,buff_target1,buff_traget_filter1,buff_condition1,loc_"
        "desc,desc_value_00,"
        "desc_value_01,desc_value_02,desc_value_03,desc_value_04,desc_value_05,desc_value_06,desc_value_07,"
        "desc_value_08,"
        "desc_value_09,desc_value_10,desc_value_11,max_lv,lvup_stat_01,lvup_stat_02,lvup_stat_03,lvup_stat_"
        "04,lvup_stat_05,"
        "max_value_01,max_value_02\n";
    Player player(Tables{
        {"SkillTable",
         header + "1001,Skill/X,Pet,Water,active,7.125,0.5,enemy_random,2,100,atk,0.5,5001,0,0,0,1,4,self,"
                  "none,use_active,{0} {1:P0} {2}s [{3}],dmg_base,dmg_add_rate,buff_duration_1,"
                  "buff_trigger_value_1,none,none,none,none,none,none,none,none,5,dmg_base,buff_duration_1,"
                  "none,none,none,300,8\n"}});
    Pet owner(PetsData::Instance()->PetInfoDic.At(PetsData::StartDragon_1));
    owner.Stat.Atk = 1000;
    CharacterSkill skill;
    skill.InitSkill(1001, 1);
    skill.OwnerCharacter = &owner;
    GlobalBuffManager::Instance()->PotentialStatus[EStatType::SkillDmg] = 0.2f;
    GlobalBuffManager::Instance()->BuffStatusRate.Skill_Dmg = 0;
    EXPECT_FLOAT_EQ(skill.Damage(), 720);
    EXPECT_FLOAT_EQ(skill.CoolTime(), 7.12f);
    skill.LevelUp(1);
    EXPECT_EQ(skill.BaseDamage(), 150);
    EXPECT_EQ(skill.BuffDuration(0), 5);
    EXPECT_EQ(skill.Desc(), "150 50% 5s []");
    skill.LevelUp(4);
    EXPECT_EQ(skill.BaseDamage(), 350);  // nothing caps it
    EXPECT_THROW(skill.BuffDuration(1), std::out_of_range);
    skill.InitSkill(4711, 1);
    EXPECT_THROW(skill.Title(), std::exception);
}
