#include "stats/pets/PetsData.h"

#include <algorithm>

#include "data/framework/LoadRows.h"
#include "data/goals/BehaviourTracker.h"
#include "foundation/Const.h"
#include "foundation/ContainerExtension.h"
#include "foundation/KZUtils.h"
#include "foundation/LogManager.h"
#include "stats/GlobalBuffManager.h"
#include "stats/characters/CharacterExtension.h"
#include "stats/decks/DeckData.h"

namespace Kazven::Data {

ENGINE_COMPONENT(PetsData);

engine::Task<> PetsData::InitializeAsync() {
    co_await LoadRows(PetInfoDic, "PetTable");
    PetGrowthInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("PetGrowthTable")) {
        PetGrowthInfo info(row);
        PetGrowthInfoDic.Add(info.parts, info);
    }
    PetEliteInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("PetEliteTable")) {
        PetEliteInfo info(row);
        PetEliteInfoDic[info.rank].push_back(info);
    }
    PetPotentialConditionInfoListDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("PetPotentialConditionTable")) {
        PetPotentialConditionInfo info(row);
        PetPotentialConditionInfoListDic[info.eRank].push_back(info);
    }
    PetPotentialInfoDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("PetPotentialTable")) {
        PetPotentialInfo info(row);
        PetPotentialInfoDic.Add(info.Id, info);
    }
    pickupSummonDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("PickupSummonTable")) {
        kzPickupSummonInfo info(row);
        pickupSummonDic.Add(info.id, info);
    }
    RankedDragonInfoDic.Clear();
    PetObjectDic.Clear();
    NewGachaList.clear();
    PetLoadAfterSaveDic.Clear();
    pickupSummonData = std::make_shared<kzPickupSummonSaveData>();
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
}

std::vector<std::shared_ptr<Pet>> PetsData::AddStartingPet() {
    if (!PetInfoDic.Contains(StartDragon_1)) return {};
    return {AddPetObj(StartDragon_1, 1, eItemLogResult::UNKNOWN, false, false)};
}

void PetsData::AfterInitialize() {
    for (const auto& pet : AddStartingPet()) DeckData::Instance()->AddPet(EDeckType::PRESET_1, pet->Uid);
}

void PetsData::BeforeDataLoad(EDataType type) {
    KazvenData::BeforeDataLoad(type);
    if (type == EDataType::Pet) PetObjectDic.Clear();
}

void PetsData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    if (type == EDataType::PickupSummon) pickupSummonData->Parse(record.GetMap());
    if (type != EDataType::Pet) return;
    auto pet = std::make_shared<Pet>();
    pet->Parse(record.GetMap());
    const auto* info = PetInfoDic.Find(pet->Id);
    if (!info || PetObjectDic.Contains(pet->Id)) return;
    pet->InitLoadDataFromServer(*info);
    PetObjectDic.Add(pet->Id, pet);
}

void PetsData::AfterWork() {
    for (const auto& [id, pet] : PetLoadAfterSaveDic)
        if (FindDragonDataById(id) == pet) SaveData(*pet);
    PetLoadAfterSaveDic.Clear();
}

std::shared_ptr<Pet> PetsData::MakeNewDragon(int did, int lv) {
    auto pet = std::make_shared<Pet>(PetInfoDic.At(did));
    CharacterExtension::CalculateStat(*pet, lv);
    return pet;
}

std::shared_ptr<Pet> PetsData::AddPetObj(int id, int stack, eItemLogResult log, bool useLog,
                                         bool globalBuff) {
    std::shared_ptr<Pet> pet;
    if (const auto* owned = PetObjectDic.Find(id)) {
        pet = *owned;
        pet->SetStack(pet->Stack() + stack);
    } else {
        pet = MakeNewDragon(id, 1);
        if (stack > 1) pet->SetStack(stack - 1);
        PetObjectDic.Add(id, pet);
        NewGachaList.push_back(id);
        if (globalBuff) GlobalBuffManager::Instance()->ComputePetLevelBuffUnit(*pet, 0, true);
    }

    // The behaviours of ranks and attributes follow the order of those enumerations.
    auto nth = [](EBehaviour first, auto member) {
        return static_cast<EBehaviour>(static_cast<int>(first) + static_cast<int>(member));
    };
    BehaviourTracker::Append(EBehaviour::get_pet, stack, 0);
    BehaviourTracker::Append(EBehaviour::get_pet_id, stack, id);
    if (pet->Rank <= ERank::L) BehaviourTracker::Append(nth(EBehaviour::get_pet_R, pet->Rank), stack, 0);
    if (pet->Attr() < EAttr::None)
        BehaviourTracker::Append(nth(EBehaviour::get_pet_water, pet->Attr()), stack, 0);
    SaveData(*pet);
    if (useLog) LogManager::AddLog(id, stack, pet->Stack() - stack, pet->Stack(), log);
    return pet;
}

bool PetsData::UseStack(int id, int stack) {
    auto pet = FindDragonDataById(id);
    if (!pet || pet->Stack() < stack) {
        KZUtils::PopupError(pet ? eERROR_CODE::PET_NOT_ENOUGH_STACK : eERROR_CODE::PET_NOT_EXIST);
        return false;
    }
    pet->SetStack(pet->Stack() - stack);
    return true;
}

void PetsData::CalculateStatAll() {
    for (const auto& [id, pet] : PetObjectDic) pet->CalculateStat();
}

const PetInfo* PetsData::FindDragonInfoById(int id) const { return PetInfoDic.FindPointee(id); }
const PetInfo* PetsData::FindDragonInfoByCode(const std::string& code) const {
    for (const auto& [id, info] : PetInfoDic)
        if (info->code == code) return info.get();
    return nullptr;
}
std::vector<const PetInfo*> PetsData::FindPetInfoListByRank(ERank rank) const {
    PetRows rows;
    for (const auto& [id, info] : PetInfoDic)
        if (info->rank == rank) rows.push_back(info.get());
    return rows;
}
std::vector<const PetInfo*> PetsData::GetNotExistPetListByRank(ERank rank) const {
    PetRows rows = FindPetInfoListByRank(rank);
    std::erase_if(rows, [this](const PetInfo* info) { return ExistPet(info->id); });
    return rows;
}
const PetInfo* PetsData::GetRandomPetInfo() const {
    return PetInfoDic.Empty() ? nullptr : ContainerExtension::GetRandom(PetInfoDic).get();
}
std::vector<const PetInfo*> PetsData::GetRandomPetInfoList(int count) const {
    PetRows drawn;
    while (!PetInfoDic.Empty() && drawn.size() < std::min(static_cast<size_t>(count), PetInfoDic.Size()))
        if (const PetInfo* info = GetRandomPetInfo(); std::ranges::find(drawn, info) == drawn.end())
            drawn.push_back(info);
    return drawn;
}

int PetsData::GetLimitLv(const Character& pet) const {
    const PetEliteInfo* grade = GetPetEliteInfo(pet);
    return grade ? grade->limitLv : 0;
}
int PetsData::KnownElite(const Character& pet) const {
    const auto* grades = GetPetEliteInfoList(pet);
    return grades ? std::clamp(pet.Elite, 0, static_cast<int>(grades->size()) - 1) : 0;
}
const PetEliteInfo* PetsData::GetPetEliteInfo(ERank rank, int elite) const {
    const auto* grades = PetEliteInfoDic.Find(rank);
    return grades && elite >= 0 && elite < static_cast<int>(grades->size())
               ? &(*grades)[static_cast<size_t>(elite)]
               : nullptr;
}
int PetsData::GetPetEliteSpecial(EPetEliteSpecial special, ERank rank) const {
    const auto* grades = PetEliteInfoDic.Find(rank);
    if (!grades) return 0;
    auto opens = std::ranges::find(*grades, special, &PetEliteInfo::special);
    return opens == grades->end() ? 0 : opens->elite;
}

int PetsData::GetSoulstoneCnt(ERank rank) {
    switch (rank) {
        case ERank::R: return 1;
        case ERank::U: return 4;
        case ERank::E: return 40;
        case ERank::L: return 200;
        default: return 0;
    }
}
int PetsData::GetBuySoulstoneCnt(ERank rank) {
    switch (rank) {
        case ERank::R: return 5;
        case ERank::U: return 200;
        case ERank::E: return 1000;
        case ERank::L: return 2000;
        default: return 0;
    }
}

std::shared_ptr<Pet> PetsData::FindDragonDataByUid(const std::string& uid) const {
    if (!uid.empty())
        for (const auto& [id, pet] : PetObjectDic)
            if (pet->Uid == uid) return pet;
    return nullptr;
}
int PetsData::GetDragonStack(int id) const {
    auto pet = FindDragonDataById(id);
    return pet ? pet->Stack() + 1 : 0;
}
int PetsData::GetPetLv(int petId) const {
    auto pet = FindDragonDataById(petId);
    return pet ? pet->Lv : 0;
}
int PetsData::GetPetEliteCountById(int id) const {
    auto pet = FindDragonDataById(id);
    return pet ? pet->Elite : 0;
}
std::string PetsData::GetPetName(int petId) const {
    auto pet = FindDragonDataById(petId);
    return pet ? pet->Name() : std::string();
}

int PetsData::CountOwned(const std::function<bool(const Pet&)>& matches) const {
    return static_cast<int>(
        std::ranges::count_if(PetObjectDic, [&](const auto& owned) { return matches(*owned.second); }));
}
int PetsData::FindPetCountByRank(ERank rank) const {
    return CountOwned([rank](const Pet& pet) { return pet.Rank == rank; });
}
int PetsData::FindPetCountByAttr(EAttr attr) const {
    return CountOwned([attr](const Pet& pet) { return pet.Attr() == attr; });
}
int PetsData::GetDragonCount(EAttr attr) const {
    return attr == EAttr::None ? static_cast<int>(PetObjectDic.Size()) : FindPetCountByAttr(attr);
}
int PetsData::GetDragonLvCount(int nLevel) const {
    return CountOwned([nLevel](const Pet& pet) { return pet.Lv >= nLevel; });
}
int PetsData::GetPetEliteCount(int elite) const {
    return CountOwned([elite](const Pet& pet) { return pet.Elite >= elite; });
}
bool PetsData::AvailableUpgradePet() const {
    return CountOwned([](const Pet& pet) { return pet.AvaliableEliteUp(false); }) > 0;
}

int PetsData::GetTotalPetLv() const {
    int total = 0;
    for (const auto& [id, pet] : PetObjectDic) total += pet->Lv;
    return total;
}
int PetsData::GetDragonTotalEliteUp() const {
    int total = 0;
    for (const auto& [id, pet] : PetObjectDic) total += pet->Elite - 1;
    return total;
}
int PetsData::GetTotalPetEvolCount() const {
    int total = 0;
    for (const auto& [id, pet] : PetObjectDic)
        if (pet->EvolStep >= 0) total += std::min(pet->EvolStep, Const::PET_MAX_EVOLUTION_STEP);
    return total;
}
int PetsData::GetTotalGetDragonCount(const Pet& pet) const {
    int total = pet.Stack();
    for (int grade = 0; grade <= KnownElite(pet); ++grade)
        if (const PetEliteInfo* info = GetPetEliteInfo(pet.Rank, grade)) total += info->needCount;
    return total;
}
std::vector<std::string> PetsData::GetRandomDragonCode(int count) const {
    std::vector<std::string> codes;
    for (int i = 0; i < count && !PetObjectDic.Empty(); ++i)
        codes.push_back(ContainerExtension::GetRandom(PetObjectDic)->Code());
    return codes;
}

std::vector<std::shared_ptr<Pet>> PetsData::GetGrowthAvailablePetList(EPetContentsType type,
                                                                      const Deck& deck) const {
    auto canGrow = [type](const Pet& pet) {
        switch (type) {
            case EPetContentsType::LevelUp: return !pet.IsMaxLv();
            case EPetContentsType::Elite: return pet.AvaliableEliteUp(false);
            case EPetContentsType::GrowthParts: return pet.AvailableGrowthPartsLvUp();
            default: return false;
        }
    };
    auto pets = deck.GetUsedPetList();
    std::erase_if(pets, [&](const auto& pet) { return !canGrow(*pet); });
    return pets;
}

std::shared_ptr<Pet> PetsData::FindPetFor(EContents way, const Deck& deck) const {
    auto isReady = [way](const Pet& pet) {
        switch (way) {
            case EContents::PetLevelup: return !pet.IsMaxLv();
            case EContents::PetElite: return pet.AvaliableEliteUp(false);
            case EContents::PetPotential: return pet.CheckEliteSpecial(EPetEliteSpecial::Potential);
            case EContents::PetGrowthParts:
                return std::ranges::any_of(
                    engine::EnumMembers<EGrowthBuffType>(),
                    [&pet](EGrowthBuffType part) { return pet.AvailableGrowthPartsLvUp(part); });
            default: return false;
        }
    };
    std::vector<std::shared_ptr<Pet>> ready;
    for (const auto& [id, pet] : PetObjectDic)
        if (isReady(*pet)) ready.push_back(pet);
    auto first = std::ranges::min_element(ready, {}, [&](const auto& pet) {
        int slot = deck.GetPetSlotIdx(pet->Uid);
        return way == EContents::PetLevelup ? std::tuple(!pet->AvailableLevelup(), slot < 0, pet->Lv)
                                            : std::tuple(false, slot < 0, slot);
    });
    return first == ready.end() ? nullptr : *first;
}

}  // namespace Kazven::Data
