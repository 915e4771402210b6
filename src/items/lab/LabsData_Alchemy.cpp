#include <algorithm>

#include "battle/core/GameManager.h"
#include "data/framework/CsvReader.h"
#include "data/framework/SavedFields.h"
#include "foundation/Const.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/startup/BehaviourTracker.h"
#include "stats/pets/PetsData.h"
#include "ui/ShortcutManager.h"
#include "ui/UIManager.h"

namespace Kazven::Data {

namespace {

constexpr int PoolSize = 20;
constexpr int OfferedPets = 8;

// Tells the player what is missing when the price cannot be paid.
bool Pay(int itemId, double price, eItemLogResult reason) {
    bool paid = ItemsData::Instance()->UseItem(itemId, price, reason, true);
    if (!paid) UIManager::ShowToastNotEnoughItem(itemId);
    return paid;
}

}  // namespace

Lab_AlchemyInfo::Lab_AlchemyInfo(const Row& row) : Id(row.Int("id")) {
    for (int i = 0; i < PoolSize; ++i) {
        std::string reward = "pool_" + std::to_string(i), rate = "pool_rate_" + std::to_string(i);
        if (!row.Has(reward) || !row.Has(rate) || row.Text(reward).empty()) break;
        PoolRewardArray.push_back(row.GetReward(reward));
        PoolRateArray.push_back(row.Float(rate));
    }
}

Reward Lab_AlchemyInfo::Gacha() const {
    return PoolRewardArray.empty()
               ? Reward()
               : PoolRewardArray[static_cast<size_t>(KZUtils::GetRandomIdx(PoolRateArray))];
}

bool LabsData::AvailableLabAlchemy() const {
    return ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_OBSIDIAN, Const::LAB_ALCHEMY_COST);
}
bool LabsData::AvailableLab() const {
    return AvailableLabResearch() ||
           (ShortcutManager::CheckCondition(EContents::LabAlchemy, false) && AvailableLabAlchemy());
}

std::vector<Reward> LabsData::DoAlchemy(int runs) {
    if (runs < 1 || LabAlchemyInfoList.empty()) return {};
    double price = static_cast<double>(Const::LAB_ALCHEMY_COST) * runs;
    if (!Pay(ItemsData::ITEM_ID_OBSIDIAN, price, eItemLogResult::D_DO_ALCHEMY)) return {};
    std::vector<Reward> draws;
    for (int i = 0; i < runs; ++i) draws.push_back(LabAlchemyInfoList.front().Gacha());
    auto& items = *ItemsData::Instance();
    std::vector<Reward> rewards = items.ArrangeReward(draws);
    bool hasDiamonds = std::ranges::find(rewards, ItemsData::ITEM_ID_DIAMOND, &Reward::id) != rewards.end();
    items.AcquireReward(rewards, eItemLogResult::I_ALCHEMY_REWARD, hasDiamonds, true, false);
    BehaviourTracker::Append(EBehaviour::do_alchemy, runs, 0);
    GameManager::ForceSave();
    return rewards;
}

bool Lab_DecompositionShop::Reroll() {
    if (rollCnt >= maxRollCnt) {
        KZUtils::ShowToast(KZLocalization::GetConstString("NO_MORE_SHOP_RESET"));
        return false;
    }
    if (!Pay(ItemsData::ITEM_ID_SOUL_STONE, GetRerollCost(), eItemLogResult::D_DECOMPOSITION_REROLL))
        return false;
    RollPetList(true);
    GameManager::ForceSave();
    return true;
}

bool Lab_DecompositionShop::Purchase(int id) {
    auto& pets = *PetsData::Instance();
    const PetInfo* pet = AvailableBuy(id) ? pets.FindDragonInfoById(id) : nullptr;
    if (!pet) {
        KZUtils::ShowToast(KZLocalization::GetConstString("CAN_NOT_PURCHASE"));
        return false;
    }
    int price = PetsData::GetBuySoulstoneCnt(pet->rank);
    if (!Pay(ItemsData::ITEM_ID_SOUL_STONE, price, eItemLogResult::D_DECOMPOSITION_SHOP)) return false;
    BuyPet(id);
    pets.AddPetObj(id, 1, eItemLogResult::I_DECOMPOSITION_SHOP, true, true);
    GameManager::ForceSave();
    return true;
}

bool Lab_DecompositionShop::CheckReset() {
    if (todayTick == VirtualServerManager::TODAY_DATE_TICKS()) return false;
    todayTick = VirtualServerManager::TODAY_DATE_TICKS();
    RollPetList(false);
    rollCnt = 0;
    LabsData::Instance()->SaveData(*this);
    return true;
}

void Lab_DecompositionShop::RollPetList(bool addCnt) {
    buyList.clear();
    petList.clear();
    for (int i = 0; i < OfferedPets; ++i) petList.push_back(PetsData::Instance()->GachaSoulStonShop());
    if (addCnt) ++rollCnt;
    LabsData::Instance()->SaveData(*this);
}

bool Lab_DecompositionShop::AvailableBuy(int id) const {
    return std::ranges::find(petList, id) != petList.end() && std::ranges::find(buyList, id) == buyList.end();
}
void Lab_DecompositionShop::BuyPet(int id) {
    buyList.push_back(id);
    LabsData::Instance()->SaveData(*this);
}

void Lab_DecompositionShop::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("todayTick", todayTick);
    dicData.Set("rollCnt", rollCnt);
    dicData.Set("petList", ValueList(petList.begin(), petList.end()));
    dicData.Set("buyList", ValueList(buyList.begin(), buyList.end()));
}

void Lab_DecompositionShop::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "todayTick", todayTick);
    ReadSaved(dicData, "rollCnt", rollCnt);
    ReadSaved(dicData, "petList", petList);
    ReadSaved(dicData, "buyList", buyList);
}

}  // namespace Kazven::Data
