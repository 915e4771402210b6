#include "data/framework/CsvReader.h"
#include "data/framework/SavedFields.h"
#include "foundation/Const.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "online/gameserver/VirtualServerManager.h"
#include "stats/pets/PetsData.h"
#include "ui/ShortcutManager.h"

#include <algorithm>

namespace Kazven::Data {

namespace {

constexpr int PoolSize = 20;
constexpr int OfferedPets = 8;

std::vector<int> ReadInts(const Value& list) {
    std::vector<int> numbers;
    for (const Value& number : SavedList(list)) numbers.push_back(KZUtils::GetIntFromObject(number));
    return numbers;
}

}  // namespace

Lab_AlchemyInfo::Lab_AlchemyInfo(const Row& row) : Id(row.Int("id")) {
    for (int i = 0; i < PoolSize; ++i) {
        std::string reward = "pool_" + std::to_string(i), rate = "pool_rate_" + std::to_string(i);
        if (!row.Has(reward) || !row.Has(rate) || row.Text(reward).empty()) break;
        PoolRewardArray.emplace_back(row.Text(reward));
        PoolRateArray.push_back(row.Float(rate));
    }
}

Reward Lab_AlchemyInfo::Gacha() const {
    return PoolRewardArray.empty() ? Reward() : PoolRewardArray[static_cast<size_t>(KZUtils::GetRandomIdx(PoolRateArray))];
}

bool LabsData::AvailableLabAlchemy() const {
    return ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_OBSIDIAN, Const::LAB_ALCHEMY_COST);
}
bool LabsData::AvailableLab() const {
    return AvailableLabResearch() || (ShortcutManager::CheckCondition(EContents::LabAlchemy, false) && AvailableLabAlchemy());
}

bool Lab_DecompositionShop::CheckReset() {
    if (todayTick >= VirtualServerManager::TODAY_DATE_TICKS()) return false;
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
    if (const Value* value = dicData.Find("todayTick")) todayTick = KZUtils::GetLongFromObject(*value);
    if (const Value* value = dicData.Find("rollCnt")) rollCnt = KZUtils::GetIntFromObject(*value);
    if (const Value* value = dicData.Find("petList")) petList = ReadInts(*value);
    if (const Value* value = dicData.Find("buyList")) buyList = ReadInts(*value);
}

}  // namespace Kazven::Data
