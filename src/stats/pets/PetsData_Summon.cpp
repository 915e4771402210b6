#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/framework/SavedFields.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/UserData.h"
#include "foundation/Const.h"
#include "foundation/ConstProb.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "foundation/ServerClock.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/PetsData.h"

namespace Kazven::Data {

namespace {

const PetInfo& OneOf(const std::vector<const PetInfo*>& rows) {
    return *rows.at(static_cast<size_t>(engine::Random::Range(0, static_cast<int>(rows.size()))));
}

}  // namespace

kzPickupSummonInfo::kzPickupSummonInfo(const Row& row)
    : id(row.Int("id")),
      pet_id(row.Int("pet_id")),
      startDate(row.Date("start_date").value_or(engine::DateTime())),
      endDate(row.Date("end_date").value_or(engine::DateTime())),
      skeletonPos{row.Float("spine_x"), row.Float("spine_y")} {}

bool kzPickupSummonInfo::IsValid() const {
    engine::DateTime now = ServerClock::NOW();
    return startDate <= now && now < endDate;
}

void kzPickupSummonSaveData::Initialize() {
    info = PetsData::Instance()->GetAvailablePickupSummon();
    if (!info) return Clear();
    if (currentId == info->id) return;
    currentId = info->id;
    fixCount = 0;
    PetsData::Instance()->SaveData(*this);
}
void kzPickupSummonSaveData::AddFixCount(int add) {
    fixCount += add;
    PetsData::Instance()->SaveData(*this);
}
void kzPickupSummonSaveData::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("currentId", currentId);
    dicData.Set("fixCount", fixCount);
}
void kzPickupSummonSaveData::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "currentId", currentId);
    ReadSaved(dicData, "fixCount", fixCount);
}

const PetsData::PetRows& PetsData::RankedDragonInfo(ERank rank) {
    if (RankedDragonInfoDic.Empty())
        for (const auto& [id, info] : PetInfoDic) RankedDragonInfoDic[info->rank].push_back(info.get());
    return RankedDragonInfoDic.At(rank);
}
int PetsData::DrawOfRank(ERank rank) { return OneOf(RankedDragonInfo(rank)).id; }
ERank PetsData::DrawRank(std::span<const float> weights) {
    return static_cast<ERank>(KZUtils::GetRandomIdx(weights));
}

int PetsData::GachaCore() {
    ERank rank = DrawRank(ConstProb::PET_RANK_PROB);
    ItemsData& items = *ItemsData::Instance();
    items.AddItem(ItemsData::ITEM_ID_SUMMON_MILEAGE, 1, eItemLogResult::UNKNOWN, false);
    UserData& user = *UserData::Instance();
    if (!user.ThisUser->FirstSummon) {
        user.ThisUser->FirstSummon = true;
        user.SaveData();
        return FirstSummonPool[engine::Random::Range(0, static_cast<int>(std::size(FirstSummonPool)))];
    }
    // A natural L keeps the mileage: only a guaranteed one pays for itself.
    if (rank == ERank::L || items.UseItem(ItemsData::ITEM_ID_SUMMON_MILEAGE, Const::SUMMON_FIX_COUNT,
                                          eItemLogResult::D_PET_SUMMON_L_FIX, true)) {
        Outer().AddReserveUI(EContents::InAppReview);
        rank = ERank::L;
    }
    return DrawOfRank(rank);
}

std::vector<std::shared_ptr<Pet>> PetsData::Summon(int count) {
    ItemsData& items = *ItemsData::Instance();
    bool hasTickets = items.UseableItem(ItemsData::ITEM_ID_SUMMON_TICKET, count);
    bool isPaid = hasTickets ? items.UseItem(ItemsData::ITEM_ID_SUMMON_TICKET, count,
                                             eItemLogResult::D_SUMMON_PET_TICKET, true)
                             : items.UseItem(ItemsData::ITEM_ID_DIAMOND, Const::DIA_COST_ONE * count,
                                             eItemLogResult::D_SUMMON_PET_DIA, true);
    std::vector<std::shared_ptr<Pet>> pets;
    if (!isPaid) {
        KZUtils::Tell("NOT_ENOUGH_DIAMOND");
        return pets;
    }
    NewGachaList.clear();
    for (int i = 0; i < count; ++i) pets.push_back(GachaPet());
    return pets;
}
std::shared_ptr<Pet> PetsData::GachaPet() {
    auto pet = AddPetObj(GachaCore(), 1, eItemLogResult::I_SUMMON_PET, true, true);
    BehaviourTracker::Append(EBehaviour::pet_summon, 1, 0);
    ItemsData::Instance()->CheckShopLimitProductAll(EBehaviour::condition_total_summon_cnt_pet, 0);
    return pet;
}

int PetsData::PickupGachaCore() {
    ERank rank = DrawRank(ConstProb::PET_RANK_PROB);
    kzPickupSummonSaveData& pickup = *pickupSummonData;
    pickup.AddFixCount(1);
    if (rank == ERank::L) {
        Outer().AddReserveUI(EContents::InAppReview);
    } else if (pickup.fixCount >= Const::PICKUP_SUMMON_FIX_CNT) {
        pickup.AddFixCount(-Const::PICKUP_SUMMON_FIX_CNT);
        Outer().AddReserveUI(EContents::InAppReview);
        rank = ERank::L;
    }
    // The featured pet counts twice. Midnight may have ended the pickup behind the open screen: who has paid
    // gets a pet all the same.
    PetRows pool = RankedDragonInfo(rank);
    if (const PetInfo* featured = GetPickupPetInfo(); featured && featured->rank == rank)
        pool.push_back(featured);
    return OneOf(pool).id;
}

std::shared_ptr<Pet> PetsData::PickupGachaPet() {
    auto pet = AddPetObj(PickupGachaCore(), 1, eItemLogResult::I_PICKUP_SUMMON, true, true);
    BehaviourTracker::Append(EBehaviour::pickup_summon, 1, 0);
    return pet;
}

int PetsData::GachaSoulStonShop() { return DrawOfRank(DrawRank(ConstProb::PET_RANK_PROB)); }
int PetsData::GetRankBoxItemId(ERank rank) { return DrawOfRank(rank); }

std::vector<int> PetsData::GetSelectPetSummonList() {
    NewGachaList.clear();
    std::vector<int> drawn;
    for (int i = 0; i < 5; ++i) {
        int id = DrawOfRank(i == 0 ? ERank::L : DrawRank(ConstProb::PET_RANK_N_R_PROB));
        drawn.push_back(id);
        if (!ExistPet(id) && std::ranges::find(NewGachaList, id) == NewGachaList.end())
            NewGachaList.push_back(id);
    }
    return drawn;
}

std::vector<Reward> PetsData::GetGachaPetRewardList(int summonCount, std::span<const float> gachaRate) {
    std::vector<Reward> rewards;
    for (int i = 0; i < summonCount; ++i) rewards.emplace_back(DrawOfRank(DrawRank(gachaRate)), 1);
    return rewards;
}

const kzPickupSummonInfo* PetsData::GetAvailablePickupSummon() const {
    for (const auto& [id, info] : pickupSummonDic)
        if (info.IsValid()) return &info;
    return nullptr;
}
const PetInfo* PetsData::GetPickupPetInfo() const {
    return pickupSummonData->info ? FindDragonInfoById(pickupSummonData->info->pet_id) : nullptr;
}
engine::DateTime PetsData::GetPickupSummonEndDate() const {
    return pickupSummonData->info ? pickupSummonData->info->endDate : engine::DateTime::MaxValue();
}
engine::Vec2 PetsData::GetPickupSummonSkeletonPos() const {
    return pickupSummonData->info ? pickupSummonData->info->skeletonPos : engine::Vec2();
}

}  // namespace Kazven::Data
