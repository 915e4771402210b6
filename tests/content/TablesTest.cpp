#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "content/ShippedTable.h"
#include "data/goals/MiscellaneousData.h"
#include "data/goals/kzQuestUtil.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/templates/Templates.h"
#include "foundation/enums/EApplyType.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EEquipmentType.h"
#include "foundation/enums/EPetEliteSpecial.h"
#include "foundation/enums/ERankBoxRewardType.h"
#include "foundation/enums/EStatType.h"
#include "foundation/enums/EUserSummonLevelType.h"
#include "items/collection/CollectionData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "screens/tutorials/kzTutoBase.h"
#include "stats/monsters/MonstersData.h"
#include "stats/pets/PetsData.h"
#include "stats/skills/SkillsData.h"
#include "stats/witch/WitchsData.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

namespace {

std::string Where(const Row& row, const std::string& column) {
    return row.Table() + " line " + std::to_string(row.Line()) + ", " + column + ": \"" + row.Text(column) +
           "\"";
}

const std::vector<std::string> ItemTables = {
    "ItemTable",         "ItemBundleTable", "ItemRankBoxTable", "ItemShopProductTable",
    "ItemTimeGoldTable", "PetTable",        "EquipmentTable",   "WitchSkinTable"};

}  // namespace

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

// What opens something is looked up at any moment; a counted action has no value then, and the thing stays
// shut.
TEST(Tables, OpenThingsByStates) {
    Player player;
    struct Condition {
        const char *table, *type, *keyId;
    };
    constexpr Condition Conditions[] = {{"ContentsLockTable", "type", "key_id"},
                                        {"ShopLimitProductTable", "condition_type", "condition_key_id"},
                                        {"ContentsTutorialGroupTable", "condition_type", "condition_key_id"},
                                        {"WitchSkinTable", "quest_type", "quest_key_id"}};
    for (const Condition& condition : Conditions)
        for (const Row& row : Rows(condition.table)) {
            auto type = row.Enum<EBehaviour>(condition.type);
            bool isState = kzQuestUtil::GetBehaviourValue(type, row.Int(condition.keyId)).has_value();
            EXPECT_TRUE(isState || type == EBehaviour::none) << Where(row, condition.type);
        }
}

TEST(Tables, AskForNoMoreThanAPlayerCanReach) {
    Player player;
    StagesData& stages = *StagesData::Instance();
    PetsData& pets = *PetsData::Instance();
    LabsData& laboratory = *LabsData::Instance();
    Witch& witch = *WitchsData::Instance()->CurrentWitch();
    UserData::Instance()->SetHighestStage(stages.GetMaxStageCount());
    for (const auto& [id, row] : pets.PetInfoDic)
        pets.AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false);
    for (const auto& [id, row] : laboratory.LabResearchInfoDic)
        while (laboratory.GetResearchLv(id) < row->maxLv) laboratory.EndLabResearch(*row);
    for (WitchStat& stat : witch.WitchStatList) stat.Lv = stat.TableInfo->maxLv;
    witch.WitchStep = static_cast<int>(WitchsData::Instance()->WitchStepInfoList.size()) - 1;
    stages.towerSaveData->totalClear = static_cast<int>(stages.TowerInfoDic.Size());
    for (const auto& [id, row] : stages.mAttrDungeonInfoDic)
        stages.attrDungeonSaveData->AttrDungeonStepDic[row->attribute] = row->stageIdx;

    struct Goals {
        const char *table, *type, *keyId, *value;
    };
    constexpr Goals Places[] = {{"PortraitTable", "quest_type", "key_id", "quest_value"},
                                {"WitchSkinTable", "quest_type", "quest_key_id", "quest_value"},
                                {"AchievementTable", "type", "key_id", "goal"}};
    for (const Goals& goals : Places)
        for (const Row& row : Rows(goals.table)) {
            auto most =
                kzQuestUtil::GetBehaviourValue(row.Enum<EBehaviour>(goals.type), row.Int(goals.keyId));
            int levels = std::max(row.Int("max_level"), 1);  // an achievement's goals grow with each
            EXPECT_GE(most.value_or(std::numeric_limits<int>::max()), row.Int(goals.value) * levels)
                << Where(row, goals.value);
        }
}

TEST(Tables, HaveEveryItemThatTheRulesUse) {
    Player player;
    std::set<int> items;
    for (const std::string& table : ItemTables)
        for (const Row& row : Rows(table))
            EXPECT_TRUE(items.insert(row.Int("id")).second) << Where(row, "id") << " stands twice";
    using Items = ItemsData;
    for (int id : {Items::ITEM_ID_GOLD,
                   Items::ITEM_ID_SUMMON_MILEAGE,
                   Items::ITEM_ID_DIAMOND,
                   Items::ITEM_ID_CASH,
                   Items::ITEM_ID_PET_EXP_POTION,
                   Items::ITEM_ID_SUMMON_TICKET,
                   Items::ITEM_ID_SUMMON_BOOK_TICKET,
                   Items::ITEM_ID_SUMMON_STAFF_TICKET,
                   Items::ITEM_ID_DICE,
                   Items::ITEM_ID_RESEARCH_COIN,
                   Items::ITEM_ID_TIMEATTACK_TOKEN,
                   Items::ITEM_ID_SOUL_STONE,
                   Items::ITEM_ID_PICKUP_SUMMON_TICKET,
                   Items::ITEM_ID_ARCANE_STONE,
                   Items::ITEM_ID_OBSIDIAN,
                   Items::ITEM_ID_BOOK_LEVELUP_STONE,
                   Items::ITEM_ID_STAFF_LEVELUP_STONE,
                   Items::ITEM_ID_ATTR_DG_TICKET,
                   Items::ITEM_ID_GOLD_DG_TICKET,
                   Items::ITEM_ID_EXP_DG_TICKET,
                   Items::ITEM_ID_TIMEATTACK_TICKET,
                   Items::ITEM_ID_AD_PASS,
                   Items::ITEM_ID_SELECT_PET_R,
                   Items::ITEM_ID_SELECT_PET_SR})
        EXPECT_TRUE(Items::Instance()->FindItemInfo(id)) << id << ", which the game itself pays or asks for";
    for (int id : {Items::ITEM_ID_GOLD, Items::ITEM_ID_DIAMOND})
        EXPECT_EQ(Items::Instance()->FindItemInfo(id)->limit_count, 0) << id << " has a cap";
}

TEST(Tables, LetPetsOfAllRanksGrow) {
    Player player;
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
            for (auto stat :
                 {EStatType::AtkMulty, EStatType::DefMulty, EStatType::HpMulty, EStatType::RecoveryMulty})
                EXPECT_GE(grade.Status[stat], 1) << engine::EnumName(rank) << " " << i;
        }
    }
    for (const auto& [id, pet] : pets.PetInfoDic)
        for (float factor :
             {pet->orgStatus.Atk, pet->orgStatus.Def, pet->orgStatus.Hp, pet->orgStatus.Recovery})
            EXPECT_TRUE(factor > 0.1f && factor < 5) << id << " has a stat that is no factor";
    for (auto part : engine::EnumMembers<EGrowthBuffType>()) {
        ASSERT_TRUE(pets.GetPetGrowthInfo(part));
        EXPECT_EQ(pets.GetPetGrowthInfo(part)->value_base, part <= EGrowthBuffType::Recovery ? 1 : 0);
    }
}

TEST(Tables, LetEquipmentBeMergedAndRaised) {
    Player player;
    const EquipmentsData& equipments = *EquipmentsData::Instance();
    EXPECT_TRUE(equipments.HaveEquipment(EquipmentsData::mDefaultStaff) &&
                equipments.HaveEquipment(EquipmentsData::mDefaultBook));
    std::set<int> earlier;
    for (const auto& [id, info] : equipments.EquipmentInfoDic) {
        EXPECT_FALSE(earlier.contains(info->nextGradeId)) << id << " merges into an earlier row";
        EXPECT_GE(info->CostStack, 1) << id;
        earlier.insert(id);
        for (int level = 1; level < info->maxLv; ++level)
            EXPECT_TRUE(equipments.FindLevelupCost(level, info->grade))
                << id << " has no price at level " << level;
        bool isStaff = info->equipType == EEquipmentType::Staff;
        for (auto stat : isStaff ? std::array{EStatType::AtkMulty, EStatType::DefMulty}
                                 : std::array{EStatType::HpMulty, EStatType::RecoveryMulty})
            EXPECT_GT(info->baseStat[stat], 0) << id << " makes a stat of the witch 0";
    }
}

TEST(Tables, GiveSkillsAndBonusesAnEffect) {
    Player player;
    for (const auto& [id, skill] : SkillsData::Instance()->SkillInfoDic) {
        EXPECT_TRUE(skill->addValueDic.Empty() || skill->maxLv >= 2) << id;
        CharacterSkill slot;
        slot.InitSkill(id, 1);
        Pet owner(PetsData::Instance()->PetInfoDic.At(PetsData::StartDragon_1));
        slot.OwnerCharacter = &owner;
        EXPECT_NO_THROW(slot.Desc()) << id << " describes a buff that it does not give";
    }
    for (const auto& [id, buff] : SkillsData::Instance()->GlobalBuffInfoDic) {
        constexpr std::array OfPets{EStatType::AtkPer,      EStatType::DefPer,        EStatType::HpPer,
                                    EStatType::RecoveryPer, EStatType::AtkMulty,      EStatType::DefMulty,
                                    EStatType::HpMulty,     EStatType::RecoveryMulty, EStatType::GoldPer,
                                    EStatType::BossDmg,     EStatType::Obsidianper,   EStatType::SkillDmg};
        EXPECT_TRUE(buff->ApplyType != EApplyType::Witch && buff->StatType != EStatType::NormalDmg)
            << id << " reaches nobody";
        EXPECT_TRUE(buff->ApplyType < EApplyType::Pet ||
                    std::ranges::find(OfPets, buff->StatType) != OfPets.end())
            << id;
    }
}

TEST(Tables, FillEveryBox) {
    Player player;
    const PetsData& pets = *PetsData::Instance();
    const EquipmentsData& equipments = *EquipmentsData::Instance();
    auto yields = [](const ItemRankBoxInfo& box, EEquipmentType type) {
        return box.boxType == ERankBoxRewardType::Equipment ||
               (box.boxType == ERankBoxRewardType::Staff && type == EEquipmentType::Staff) ||
               (box.boxType == ERankBoxRewardType::Book && type == EEquipmentType::Book);
    };
    for (const auto& [id, box] : ItemsData::Instance()->ItemRankBoxInfoDic)
        for (size_t i = 0; i < box->weightArray.size(); ++i) {
            bool isPet =
                box->boxType == ERankBoxRewardType::Pet || box->boxType == ERankBoxRewardType::SelectPet;
            auto drawn = [&](const auto& row) {
                return row.second->itemRank == box->itemRankList.at(i) && yields(*box, row.second->equipType);
            };
            EXPECT_TRUE(isPet ? !pets.FindPetInfoListByRank(box->charRankList.at(i)).empty()
                              : std::ranges::any_of(equipments.EquipmentInfoDic, drawn))
                << id << " yields nothing for its weight " << i;
        }
    for (const auto& [id, bundle] : ItemsData::Instance()->ItemBundleInfoDic) {
        EXPECT_GT(bundle->weightSum, 0) << id;
        for (const auto& entry : bundle->bundleList)
            EXPECT_FALSE(ItemsData::Instance()->ItemBundleInfoDic.Contains(entry.itemId))
                << id << " may yield itself";
    }
}

TEST(Tables, LeadThroughStagesAndDungeons) {
    Player player;
    const StagesData& stages = *StagesData::Instance();
    std::set<int> roadGroups;
    for (const auto& stage : stages.mStageInfoList) {
        roadGroups.insert(stage->group_id);
        EXPECT_TRUE(MonstersData::Instance()->FindTableInfo(stage->boss).isBoss)
            << "stage " << stage->stageIdx;
        EXPECT_GT(stage->limitTime, 0) << "stage " << stage->stageIdx;
    }
    // The road's scripts name several places at once, which the tower cannot read.
    for (const auto& [idx, floor] : stages.TowerInfoDic)
        EXPECT_FALSE(roadGroups.contains(floor->group_id)) << "floor " << idx << " has the waves of a stage";
    for (const auto& [id, group] : stages._stageGroupInfoDic) EXPECT_FALSE(group.monsterIds.empty()) << id;
    for (int count : {0, 1, 24, 25, 60, 99, 100, 100'000})
        EXPECT_EQ(std::ranges::count_if(
                      stages.GoldDungeonRankList,
                      [count](const auto& rank) { return rank.min <= count && count <= rank.max; }),
                  1)
            << count << " slain monsters";
    EXPECT_FALSE(stages.GetGoldDungeonRankRate(0)->isOpenNext) << "who has slain nothing";
    EXPECT_EQ(stages.WitchStepupDungeonInfoList.Size(), Rows("WitchStepupDungeonTable").size());
    // A score needs a witch who lives through the whole minute.
    const auto* lock = MiscellaneousData::Instance()->ContentsLockInfoDic.Find(EContents::TimeAttack);
    ASSERT_TRUE(lock);
    EXPECT_LE(stages.timeAttackStageList.front()->bossLv,
              stages.mStageInfoList.at(static_cast<size_t>(lock->value) - 1)->monsterLv);

    // Sweeps and results know one count only.
    std::vector<const StageInfo*> all;
    for (const auto& stage : stages.mStageInfoList) all.push_back(stage.get());
    for (const auto& [idx, floor] : stages.TowerInfoDic) all.push_back(floor.get());
    for (const auto& step : stages.GoldDungeonInfoList) all.push_back(step.get());
    for (const auto& step : stages.ExpDungeonInfoList) all.push_back(step.get());
    for (const auto& step : stages.timeAttackStageList) all.push_back(step.get());
    for (EAttr attr : {EAttr::Water, EAttr::Fire, EAttr::Nature, EAttr::Light, EAttr::Dark})
        for (const AttrDungeonInfo* step : stages.GetAttrDungeonInfoList(attr)) all.push_back(step);
    for (const StageInfo* stage : all)
        for (const Reward& reward : stage->ClearRewardArray)
            EXPECT_EQ(reward.min_max_type, ERewardMinMaxType::NONE)
                << engine::EnumName(stage->stageType) << " " << stage->stageIdx;
}

// What shows these rewards knows one count only.
TEST(Tables, RewardProgressWithFixedCounts) {
    Player player;
    for (const auto& [id, condition] : CollectionData::Instance()->collectionConditionInfoDic)
        EXPECT_EQ(condition.reward.min_max_type, ERewardMinMaxType::NONE) << "collection condition " << id;
    for (const auto& [kind, levels] : UserData::Instance()->SummonLevelInfoDic)
        for (const auto& [level, row] : levels)
            EXPECT_EQ(row.reward.min_max_type, ERewardMinMaxType::NONE)
                << engine::EnumName(kind) << " level " << level;
}

TEST(Tables, OfferExpeditionsOfEveryRank) {
    Player player;
    const ExpeditionData& expeditions = *ExpeditionData::Instance();
    int slots = 0;
    for (const ExpeditionInfo& level : expeditions.ExpeditionInfoList) {
        EXPECT_LE(level.MaxSlotCnt, slots + 1) << "level " << level.Lv;
        slots = level.MaxSlotCnt;
        for (size_t rank = 0; rank < level.ProbArray.size(); ++rank)
            EXPECT_TRUE(level.ProbArray[rank] == 0 ||
                        expeditions.ExpeditionPoolDic.Contains(static_cast<int>(rank) + 1))
                << "rank " << rank + 1;
    }
    for (const auto& [rank, offers] : expeditions.ExpeditionPoolDic)
        for (const auto& offer : offers)
            EXPECT_TRUE(offer->Time > 0 && !offer->ConditionTypeArray.empty()) << offer->Id;
}

TEST(Tables, GiveSevenDayQuestsToTheirEvent) {
    std::map<std::string, std::string> weeks;  // by event
    for (const Row& row : Rows("TotalEventTable")) weeks[row.Text("key")] = row.Text("table_id");
    for (const Row& row : Rows("EventQuest_SevenDayQuestTable"))
        EXPECT_EQ(weeks[row.Text("event_id")], row.Text("seven_day_quest_id")) << Where(row, "event_id");
}

// What stands on those screens is tested where the tours are played.
TEST(Tables, SendToursToWhatExists) {
    Player player(Tables(), "build/content");
    std::map<std::string, kzTutoBase*> tours;
    for (const Row& row : Rows("ContentsTutorialGroupTable")) {
        const engine::SceneObject* prototype = engine::Templates::Find(row.Text("prefab"));
        tours[row.Text("type")] = prototype ? prototype->GetComponent<kzTutoBase>() : nullptr;
        EXPECT_TRUE(tours[row.Text("type")]) << Where(row, "prefab");
        std::string screen = row.Text("exist_ui_name");
        EXPECT_TRUE(screen.empty() || engine::Templates::Find(screen)) << Where(row, "exist_ui_name");
    }
    for (const Row& row : Rows("ContentsTutorialTable")) {
        const kzTutoBase* tour = tours[row.Text("type")];
        if (!tour) continue;
        for (const char* column : {"prefab", "prefab_sub"})
            EXPECT_TRUE(tour->Owner().Find(row.Text(column))) << Where(row, column);
        std::string function = row.Text("func_name"), name = row.Text("param1");
        EXPECT_TRUE(function.empty() || tour->Offers(function)) << Where(row, "func_name");
        name = name.substr(0, name.find(';'));
        EXPECT_TRUE(!name.starts_with("UI") || engine::Templates::Find(name)) << Where(row, "param1");
    }
}

TEST(Tables, ShowContentsNotBeforeTheyOpen) {
    std::map<std::string, int> opens;  // at which stage
    for (const Row& row : Rows("ContentsLockTable"))
        if (row.Text("type") == "reach_stg") opens[row.Text("contents")] = row.Int("value");
    std::vector<int> stageAt{0};  // that the player has reached as a step of the guide begins
    for (const Row& row : Rows("TutorialBasicTable"))
        stageAt.push_back(
            std::max(stageAt.back(), row.Text("quest_type") == "reach_stg" ? row.Int("quest_value") : 0));
    std::map<std::string, int> begins;
    for (const Row& row : Rows("ContentsTutorialGroupTable")) {
        int value = row.Int("condition_value");
        if (row.Text("condition_type") == "reach_stg") begins[row.Text("type")] = value;
        if (row.Text("condition_type") == "tutorial_step")
            begins[row.Text("type")] = stageAt.at(static_cast<size_t>(value));
    }
    for (const Row& row : Rows("ContentsTutorialTable"))
        for (const char* column : {"param1", "param2"}) {
            auto lock = opens.find(row.Text(column));
            auto tour = begins.find(row.Text("type"));
            EXPECT_TRUE(lock == opens.end() || tour == begins.end() || lock->second <= tour->second)
                << Where(row, column) << " is still closed";
        }
}
