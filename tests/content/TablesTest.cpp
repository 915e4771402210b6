#include "data/framework/CsvReader.h"
#include "data/framework/Reward.h"
#include "engine/core/Files.h"
#include "foundation/enums/EApplyType.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EBuffCondition.h"
#include "foundation/enums/EBuffEffectType.h"
#include "foundation/enums/EBuffTarget.h"
#include "foundation/enums/EBuffType.h"
#include "foundation/enums/EContents.h"
#include "foundation/enums/EEquipmentType.h"
#include "foundation/enums/EExpeditionConditionType.h"
#include "foundation/enums/EItemType.h"
#include "foundation/enums/EPetEliteSpecial.h"
#include "foundation/enums/EPortraitType.h"
#include "foundation/enums/EProductType.h"
#include "foundation/enums/ERankBoxRewardType.h"
#include "foundation/enums/ESkillCategory.h"
#include "foundation/enums/ESkillTarget.h"
#include "foundation/enums/ESkillType.h"
#include "foundation/enums/ESkillValueType.h"
#include "foundation/enums/EStatType.h"
#include "foundation/enums/ETermType.h"
#include "foundation/enums/ETowerClearType.h"
#include "foundation/enums/EUserSummonLevelType.h"
#include "foundation/enums/EWitchSkinBuyType.h"
#include "foundation/enums/EWitchSkinType.h"
#include "foundation/enums/eUserConditionCustom.h"
#include "data/profile/UserData.h"
#include "data/profile/WitchsData.h"
#include "items/collection/CollectionData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "items/stages/MonstersData.h"
#include "items/stages/StagesData.h"
#include "stats/pets/PetsData.h"
#include "stats/skills/SkillsData.h"
#include "support/Player.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <set>
#include <sstream>

using namespace Kazven;
using namespace Kazven::Data;

namespace {

std::vector<Row> Rows(const std::string& table) {
    auto csv = engine::ReadFile("content/tables/" + table + ".csv");
    EXPECT_TRUE(csv) << table << " is missing";
    return csv ? CsvReader::Read(*csv, table) : std::vector<Row>();
}

std::string Where(const Row& row, const std::string& column) {
    return row.Table() + " line " + std::to_string(row.Line()) + ", " + column + ": \"" + row.Text(column) + "\"";
}

// "id skill_0..5" names id, skill_0 … skill_5.
std::vector<std::string> Columns(const std::string& names) {
    std::vector<std::string> columns;
    std::istringstream words(names);
    for (std::string word; words >> word;) {
        auto dots = word.find("..");
        if (dots == std::string::npos) {
            columns.push_back(word);
            continue;
        }
        auto digits = word.find_last_not_of("0123456789", dots - 1) + 1;
        for (int i = std::stoi(word.substr(digits, dots - digits)); i <= std::stoi(word.substr(dots + 2)); ++i)
            columns.push_back(word.substr(0, digits) + std::to_string(i));
    }
    return columns;
}

void ForCells(const std::string& table, const std::string& columns,
              const std::function<void(const Row&, const std::string&)>& check) {
    for (const Row& row : Rows(table))
        for (const std::string& column : Columns(columns))
            if (row.Has(column)) check(row, column);
}

const std::vector<std::string> ItemTables = {"ItemTable",       "ItemBundleTable", "ItemRankBoxTable", "ItemShopProductTable",
                                             "ItemTimeGoldTable", "PetTable",        "EquipmentTable",   "WitchSkinTable"};

// Ids of a table, or of everything that can be held ("items").
const std::set<int>& Ids(const std::string& table) {
    static std::map<std::string, std::set<int>> known;
    std::set<int>& ids = known[table];
    if (!ids.empty()) return ids;
    for (const std::string& source : table == "items" ? ItemTables : std::vector{table})
        for (const Row& row : Rows(source)) ids.insert(row.Int("id"));
    return ids;
}

}  // namespace

TEST(Tables, NameWhatExists) {
    struct Reference {
        const char *table, *columns, *target;
    };
    constexpr Reference References[] = {
        {"SkillTable", "buff_id1..4", "BuffTable"},
        {"MonsterTable", "skill_0..5 skill_common_0..1", "SkillTable"},
        {"StageTable", "boss", "MonsterTable"},
        {"StageTable", "group_id", "StageGroupTable"},
        {"StageGroupTable", "monster_id_0..20", "MonsterTable"},
        {"TowerStageTable", "boss_id", "MonsterTable"},
        {"TowerStageTable", "group_id", "StageGroupTable"},
        {"AttrDungeonTable", "boss", "MonsterTable"},
        {"WitchStepupDungeonTable", "boss", "MonsterTable"},
        {"GoldDungeonTable", "boss_for_ui", "MonsterTable"},
        {"ExpDungeonTable", "boss", "MonsterTable"},
        {"TimeAttackStageTable", "boss", "MonsterTable"},
        {"WitchStepInfoTable", "condition_1 condition_2", "EquipmentTable"},
        {"WitchSkinTable", "buff_id", "GlobalBuffTable"},
        {"WitchSkinTable", "product_id", "ItemShopProductTable"},
        {"EquipmentTable", "next_grade_id", "EquipmentTable"},
        {"EquipmentTable", "skill_id", "SkillTable"},
        {"EquipmentTable", "effect_0..1", "GlobalBuffTable"},
        {"PetTable", "skill_active_0 skill_passive_0", "SkillTable"},
        {"PetTable", "global_buff_0..3", "GlobalBuffTable"},
        {"PickupSummonTable", "pet_id", "PetTable"},
        {"ItemBundleTable", "item_00 item_01 item_02 item_03 item_04 item_05", "items"},
        {"ItemShopProductTable", "price_type", "ItemTable"},
        {"ItemShopProductTable", "prior", "ItemShopProductTable"},
        {"ItemShopProductTable", "user_condition", "UserConditionTable"},
        {"ShopLimitProductTable", "product_id", "ItemShopProductTable"},
        {"LabResearchTable", "buff_id", "GlobalBuffTable"},
        {"CollectionTable", "condition_id_start condition_id_end", "CollectionConditionTable"},
        {"CollectionTable", "buff_id", "GlobalBuffTable"},
        {"CollectionConditionTable", "pet_id_0..5", "PetTable"},
        {"PortraitTable", "buff_id", "GlobalBuffTable"},
        {"DropEventTable", "dropItemId plus_item", "ItemTable"},
    };
    for (const Reference& reference : References)
        ForCells(reference.table, reference.columns, [&](const Row& row, const std::string& column) {
            int id = row.Int(column);
            EXPECT_TRUE(id == 0 || Ids(reference.target).contains(id)) << Where(row, column) << " is not in " << reference.target;
        });

    struct Rewards {
        const char *table, *columns;
    };
    constexpr Rewards RewardCells[] = {
        {"StageTable", "clear_reward_0..3 off_reward_0..3"},   {"TowerStageTable", "reward_0..2"},
        {"AttrDungeonTable", "reward_0..2"},                   {"WitchStepupDungeonTable", "reward_0..2"},
        {"GoldDungeonTable", "clearReward_0..2"},              {"ExpDungeonTable", "clear_reward_0..3"},
        {"TimeAttackSeasonRewardTable", "reward_1..2"},        {"TimeAttackStageTable", "clear_reward_0..3"},
        {"TimeAttackShopTable", "reward cost"},                {"UserSummonLevelTable", "reward"},
        {"ItemShopProductTable", "content_0..9"},              {"LabAlchemyTable", "pool_0..19"},
        {"CollectionConditionTable", "reward"},                {"ExpeditionPoolTable", "reward"},
    };
    for (const Rewards& cells : RewardCells)
        ForCells(cells.table, cells.columns, [](const Row& row, const std::string& column) {
            Reward reward(row.Text(column));
            if (reward.id == 0) return;
            EXPECT_TRUE(Ids("items").contains(reward.id)) << Where(row, column) << " names no item";
            EXPECT_GT(reward.count, 0) << Where(row, column);
            EXPECT_LE(reward.min_count, reward.max_count) << Where(row, column);
        });
}

template <class E>
void ExpectMembers(const std::string& table, const std::string& columns) {
    ForCells(table, columns, [](const Row& row, const std::string& column) {
        std::string name = row.Text(column);
        EXPECT_TRUE(name.empty() || engine::EnumValue<E>(name)) << Where(row, column) << " is no " << NamesOf(E()).Type();
    });
}

// The game itself takes an unknown name for the first member.
TEST(Tables, SpellMembersOfEnumerations) {
    ExpectMembers<EBehaviour>("ContentsLockTable", "type");
    ExpectMembers<EContents>("ContentsLockTable", "contents");
    ExpectMembers<EAttr>("SkillTable", "attr");
    ExpectMembers<ESkillCategory>("SkillTable", "category");
    ExpectMembers<ESkillType>("SkillTable", "type");
    ExpectMembers<ESkillTarget>("SkillTable", "target");
    ExpectMembers<EBuffEffectType>("SkillTable", "target_filter buff_traget_filter1..4");
    ExpectMembers<EBuffTarget>("SkillTable", "buff_target1..4");
    ExpectMembers<EBuffCondition>("SkillTable", "buff_condition1..4");
    ExpectMembers<ESkillValueType>("SkillTable", "desc_value_00 desc_value_01 desc_value_02 desc_value_03 desc_value_04 "
                                                 "desc_value_05 desc_value_06 desc_value_07 lvup_stat_01 lvup_stat_02");
    ExpectMembers<EBuffEffectType>("BuffTable", "code");
    ExpectMembers<EBuffType>("BuffTable", "buff");
    ExpectMembers<EApplyType>("GlobalBuffTable", "apply_type");
    ExpectMembers<EStatType>("GlobalBuffTable", "stat_type");
    ExpectMembers<ERank>("MonsterTable", "rank");
    ExpectMembers<ETowerClearType>("TowerStageTable", "clear_type");
    ExpectMembers<EUserSummonLevelType>("UserSummonLevelTable", "summon_type");
    ExpectMembers<EUserSummonLevelType>("UserSummonItemTable", "summon_type");
    ExpectMembers<EStatType>("WitchStatTable", "stat_type");
    ExpectMembers<EWitchSkinType>("WitchSkinTable", "type");
    ExpectMembers<EWitchSkinBuyType>("WitchSkinTable", "buy_type");
    ExpectMembers<EBehaviour>("WitchSkinTable", "quest_type");
    ExpectMembers<EStatType>("EquipmentTable", "stat_type_0..1");
    ExpectMembers<EEquipmentType>("EquipmentTable", "eq_type");
    ExpectMembers<EStatType>("PetTable", "elite_special_type");
    ExpectMembers<ERank>("PetTable", "rank");
    ExpectMembers<EPetEliteSpecial>("PetEliteTable", "special");
    ExpectMembers<EStatType>("PetPotentialTable", "stat_type");
    ExpectMembers<EItemRank>("PetPotentialTable", "rank");
    ExpectMembers<ERankBoxRewardType>("ItemRankBoxTable", "item_type");
    ExpectMembers<EProductType>("ItemShopProductTable", "product_type");
    ExpectMembers<ETermType>("ItemShopProductTable", "term");
    ExpectMembers<EProductType>("ShopListTable", "product_type");
    ExpectMembers<EBehaviour>("ShopLimitProductTable", "condition_type");
    ExpectMembers<eUserConditionCustom>("UserConditionTable", "conditiontype");
    ExpectMembers<EExpeditionConditionType>("ExpeditionPoolTable", "type_0..9");
    ExpectMembers<EPortraitType>("PortraitTable", "type");
    ExpectMembers<EBehaviour>("PortraitTable", "quest_type");
    for (const std::string& table : ItemTables) {
        if (table != "WitchSkinTable") ExpectMembers<EItemType>(table, "type");
        ExpectMembers<EItemRank>(table, "item_rank");
    }
}

// These leave out rows that they cannot use.
TEST(Tables, AreReadWhole) {
    Player player;
    const SkillsData& skills = *SkillsData::Instance();
    const PetsData& pets = *PetsData::Instance();
    const std::pair<const char*, size_t> Kept[] = {{"BuffTable", skills.mBuffTable.Size()},
                                                   {"PetGrowthTable", pets.PetGrowthInfoDic.Size()},
                                                   {"PetPotentialTable", pets.PetPotentialInfoDic.Size()},
                                                   {"PickupSummonTable", pets.pickupSummonDic.Size()}};
    for (const auto& [table, rows] : Kept) EXPECT_EQ(rows, Rows(table).size()) << table;
}

TEST(Tables, LeadFromLevelToLevel) {
    Player player;
    const WitchsData& witchs = *WitchsData::Instance();
    EXPECT_TRUE(witchs.CurrentWitch()) << "a new player has no witch";
    for (const WitchStatInfo& stat : witchs.WitchStatInfoList)
        EXPECT_NE(stat.GoldFactor_Divide, 0) << "the price of witch stat " << stat.id << " has no end";
    for (const auto& [rank, slots] : PetsData::Instance()->PetPotentialConditionInfoListDic)
        for (size_t i = 1; i < slots.size(); ++i)
            EXPECT_LT(slots[i - 1].needLv, slots[i].needLv) << engine::EnumName(rank) << " slot " << i;

    const UserData& user = *UserData::Instance();
    for (auto kind : {EUserSummonLevelType::Equip_Summon_Staff, EUserSummonLevelType::Equip_Summon_Book}) {
        const auto* levels = user.SummonLevelInfoDic.Find(kind);
        const auto* outcomes = user.SummonItemInfoDic.Find(kind);
        ASSERT_TRUE(levels && outcomes) << engine::EnumName(kind);
        int next = 1;
        for (const auto& [level, row] : *levels) {
            EXPECT_EQ(level, next++) << engine::EnumName(kind);
            for (const auto& [column, weight] : row.diaProbGradeDic) {
                const int* equipment = outcomes->dicItemId.Find(column);
                EXPECT_TRUE(equipment && EquipmentsData::Instance()->GetEquipmentInfoById(*equipment))
                    << engine::EnumName(kind) << " level " << level << ", " << column << " yields nothing";
            }
        }
    }
}

TEST(Tables, HoldWhatTheRulesCountOn) {
    Player player;
    std::set<int> items;
    for (const std::string& table : ItemTables)
        for (const Row& row : Rows(table)) EXPECT_TRUE(items.insert(row.Int("id")).second) << Where(row, "id") << " stands twice";
    for (int id : {600001, 600003}) EXPECT_EQ(ItemsData::Instance()->FindItemInfo(id)->limit_count, 0) << id << " has a cap";

    const PetsData& pets = *PetsData::Instance();
    for (int id : PetsData::FirstSummonPool) EXPECT_TRUE(pets.FindDragonInfoById(id)) << id;
    EXPECT_TRUE(pets.FindDragonInfoById(PetsData::StartDragon_1));
    for (ERank rank : {ERank::R, ERank::U, ERank::E, ERank::L}) {
        EXPECT_FALSE(pets.FindPetInfoListByRank(rank).empty()) << engine::EnumName(rank);
        const auto* grades = pets.GetPetEliteInfoList(rank);
        ASSERT_TRUE(grades) << engine::EnumName(rank);
        std::set<EPetEliteSpecial> specials;
        for (size_t i = 0; i < grades->size(); ++i) {
            const PetEliteInfo& grade = (*grades)[i];
            EXPECT_EQ(grade.elite, static_cast<int>(i)) << engine::EnumName(rank);
            EXPECT_EQ(grade.isMax, i + 1 == grades->size()) << engine::EnumName(rank) << " " << i;
            EXPECT_TRUE(grade.special == EPetEliteSpecial::None || specials.insert(grade.special).second);
            for (auto stat : {EStatType::AtkMulty, EStatType::DefMulty, EStatType::HpMulty, EStatType::RecoveryMulty})
                EXPECT_GE(grade.Status[stat], 1) << engine::EnumName(rank) << " " << i;
        }
    }
    for (const auto& [id, pet] : pets.PetInfoDic)
        for (float factor : {pet->orgStatus.Atk, pet->orgStatus.Def, pet->orgStatus.Hp, pet->orgStatus.Recovery})
            EXPECT_TRUE(factor > 0.1f && factor < 5) << id << " has a stat that is no factor";
    for (auto part : engine::EnumMembers<EGrowthBuffType>()) {
        ASSERT_TRUE(pets.GetPetGrowthInfo(part));
        EXPECT_EQ(pets.GetPetGrowthInfo(part)->value_base, part <= EGrowthBuffType::Recovery ? 1 : 0);
    }

    const EquipmentsData& equipments = *EquipmentsData::Instance();
    EXPECT_TRUE(equipments.HaveEquipment(EquipmentsData::mDefaultStaff) && equipments.HaveEquipment(EquipmentsData::mDefaultBook));
    std::set<int> earlier;
    for (const auto& [id, info] : equipments.EquipmentInfoDic) {
        EXPECT_FALSE(earlier.contains(info->nextGradeId)) << id << " merges into an earlier row";
        EXPECT_GE(info->CostStack, 1) << id;
        earlier.insert(id);
        for (int level = 1; level < info->maxLv; ++level)
            EXPECT_TRUE(equipments.FindLevelupCost(level, info->grade)) << id << " has no price at level " << level;
        bool isStaff = info->equipType == EEquipmentType::Staff;
        for (auto stat : isStaff ? std::array{EStatType::AtkMulty, EStatType::DefMulty}
                                 : std::array{EStatType::HpMulty, EStatType::RecoveryMulty})
            EXPECT_GT(info->baseStat[stat], 0) << id << " makes a stat of the witch 0";
    }

    for (const auto& [id, skill] : SkillsData::Instance()->SkillInfoDic) {
        EXPECT_TRUE(skill->addValueDic.Empty() || skill->maxLv >= 2) << id;
        CharacterSkill slot;
        slot.InitSkill(id, 1);
        Pet owner(pets.PetInfoDic.At(PetsData::StartDragon_1));
        slot.OwnerCharacter = &owner;
        EXPECT_NO_THROW(slot.Desc()) << id << " describes a buff that it does not give";
    }
    for (const auto& [id, buff] : SkillsData::Instance()->GlobalBuffInfoDic) {
        constexpr std::array OfPets{EStatType::AtkPer,   EStatType::DefPer,   EStatType::HpPer,         EStatType::RecoveryPer,
                                    EStatType::AtkMulty, EStatType::DefMulty, EStatType::HpMulty,       EStatType::RecoveryMulty,
                                    EStatType::GoldPer,  EStatType::BossDmg,  EStatType::Obsidianper,   EStatType::SkillDmg};
        EXPECT_TRUE(buff->ApplyType != EApplyType::Witch && buff->StatType != EStatType::NormalDmg) << id << " reaches nobody";
        EXPECT_TRUE(buff->ApplyType < EApplyType::Pet || std::ranges::find(OfPets, buff->StatType) != OfPets.end()) << id;
    }

    for (const auto& [id, box] : ItemsData::Instance()->ItemRankBoxInfoDic)
        for (size_t i = 0; i < box->weightArray.size(); ++i) {
            bool isPet = box->boxType == ERankBoxRewardType::Pet || box->boxType == ERankBoxRewardType::SelectPet;
            EXPECT_TRUE(isPet ? !pets.FindPetInfoListByRank(box->charRankList.at(i)).empty()
                              : std::ranges::any_of(equipments.EquipmentInfoDic, [&](const auto& row) {
                                    return row.second->itemRank == box->itemRankList.at(i);
                                }))
                << id;
        }
    for (const auto& [id, bundle] : ItemsData::Instance()->ItemBundleInfoDic) {
        EXPECT_GT(bundle->weightSum, 0) << id;
        for (const auto& entry : bundle->bundleList)
            EXPECT_FALSE(ItemsData::Instance()->ItemBundleInfoDic.Contains(entry.itemId)) << id << " may yield itself";
    }

    const StagesData& stages = *StagesData::Instance();
    for (const auto& stage : stages.mStageInfoList) {
        EXPECT_TRUE(MonstersData::Instance()->FindTableInfo(stage->boss).isBoss) << "stage " << stage->stageIdx;
        EXPECT_GT(stage->limitTime, 0) << "stage " << stage->stageIdx;
    }
    for (const auto& [id, group] : stages._stageGroupInfoDic) EXPECT_FALSE(group.monsterIds.empty()) << id;
    for (int count : {0, 1, 24, 25, 60, 99, 100, 100'000})
        EXPECT_EQ(std::ranges::count_if(stages.GoldDungeonRankList,
                                        [count](const auto& rank) { return rank.min <= count && count <= rank.max; }),
                  1)
            << count << " slain monsters";
    EXPECT_EQ(stages.WitchStepupDungeonInfoList.Size(), Rows("WitchStepupDungeonTable").size());

    const ExpeditionData& expeditions = *ExpeditionData::Instance();
    int slots = 0;
    for (const ExpeditionInfo& level : expeditions.ExpeditionInfoList) {
        EXPECT_LE(level.MaxSlotCnt, slots + 1) << "level " << level.Lv;
        slots = level.MaxSlotCnt;
        for (size_t rank = 0; rank < level.ProbArray.size(); ++rank)
            EXPECT_TRUE(level.ProbArray[rank] == 0 || expeditions.ExpeditionPoolDic.Contains(static_cast<int>(rank) + 1))
                << "rank " << rank + 1;
    }
    for (const auto& [rank, offers] : expeditions.ExpeditionPoolDic)
        for (const auto& offer : offers) EXPECT_TRUE(offer->Time > 0 && !offer->ConditionTypeArray.empty()) << offer->Id;
}
