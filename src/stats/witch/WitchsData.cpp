#include "stats/witch/WitchsData.h"

#include <algorithm>

#include "data/framework/LoadRows.h"
#include "data/goals/BehaviourTracker.h"
#include "data/goals/ContentsLock.h"
#include "data/stages/StagesData.h"
#include "foundation/KZLocalization.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"

namespace Kazven::Data {

ENGINE_COMPONENT(WitchsData);

engine::Task<> WitchsData::InitializeAsync() {
    co_await LoadRows(WitchInfoDic, "WitchTable");
    WitchStatInfoList.clear();
    for (const Row& row : co_await CsvReader::LoadTable("WitchStatTable"))
        WitchStatInfoList.emplace_back(row);
    WitchStepInfoList.clear();
    for (const Row& row : co_await CsvReader::LoadTable("WitchStepInfoTable"))
        WitchStepInfoList.emplace_back(row);
    co_await LoadRows(WitchSkinInfoDic, "WitchSkinTable");
    WitchDic.Clear();
    WitchSkinSaveDic.Clear();
    InitializeWitch();
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
}

void WitchsData::InitializeWitch() {
    for (const auto& [id, info] : WitchInfoDic)
        if (!ExistLord(id)) AddLord(info);
}
void WitchsData::AddLord(const std::shared_ptr<const WitchInfo>& lordInfo) {
    auto witch = std::make_shared<Witch>(lordInfo, 1);
    WitchDic.Add(witch->Id, witch);
    SaveData(witch);
}

void WitchsData::BeforeDataLoad(EDataType type) {
    KazvenData::BeforeDataLoad(type);
    if (type == EDataType::Witch) WitchDic.Clear();
}

void WitchsData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    if (type == EDataType::WitchSkin) {
        auto skin = std::make_shared<WitchSkinSaveData>();
        skin->Parse(record.GetMap());
        WitchSkinSaveDic.Add(skin->Id, skin);
    }
    if (type != EDataType::Witch) return;
    auto witch = std::make_shared<Witch>();
    witch->Parse(record.GetMap());
    if (ExistLord(witch->Id)) return;
    witch->TableInfo = WitchInfoDic.At(witch->Id);
    witch->InitializeWitchDataLoad();
    WitchDic.Add(witch->Id, witch);
}

void WitchsData::CalculateStatusAll() {
    for (const auto& [id, witch] : WitchDic) witch->CalculateStat();
}

std::shared_ptr<Witch> WitchsData::FindLordByUid(const std::string& dluid) const {
    for (const auto& [id, witch] : WitchDic)
        if (witch->Uid == dluid) return witch;
    return nullptr;
}
int WitchsData::CountOverLv(int lv) const {
    return static_cast<int>(
        std::ranges::count_if(WitchDic, [lv](const auto& witch) { return witch.second->Lv >= lv; }));
}

Owned<Witch> WitchsData::CurrentWitch() const { return FindLord(StagesData::Instance()->DragonLordId()); }
const WitchStepInfo* WitchsData::CurrWitchStep() const {
    auto witch = CurrentWitch();
    return witch ? GetWitchStepInfo(witch->WitchStep) : nullptr;
}
const WitchStepInfo* WitchsData::WitchStepThatApplies() const {
    auto witch = CurrentWitch();
    return WitchStepThatApplies(witch ? witch->WitchStep : 0);
}
const WitchStepInfo* WitchsData::WitchStepThatApplies(int reached) const {
    const WitchStepInfo* step = GetWitchStepInfo(reached);
    return step || WitchStepInfoList.empty() ? step : &WitchStepInfoList.back();
}
int WitchsData::OpenPetSlots() const {
    const WitchStepInfo* step = WitchStepThatApplies();
    return step ? step->Slot : 0;
}

void WitchsData::UpdateLordPos(engine::Vec3 pos) {
    auto witch = CurrentWitch();
    if (!witch) return;
    witch->Pos = pos;
    SaveData(*witch);
}

int WitchsData::GetWitchTotalStatLv() const {
    int total = 0;
    if (auto witch = CurrentWitch())
        for (const WitchStat& stat : witch->WitchStatList) total += stat.Lv;
    return total;
}
int WitchsData::GetWitchStatLv(int id) const {
    if (auto witch = CurrentWitch())
        for (const WitchStat& stat : witch->WitchStatList)
            if (stat.Id == id) return stat.Lv;
    return 0;
}
const WitchStatInfo* WitchsData::FindWitchStatInfo(int id) const {
    auto row = std::ranges::find(WitchStatInfoList, id, &WitchStatInfo::id);
    return row == WitchStatInfoList.end() ? nullptr : &*row;
}

bool WitchsData::AvailableLevelup() const {
    auto witch = CurrentWitch();
    return witch && std::ranges::any_of(witch->WitchStatList, [](const WitchStat& stat) {
               return !stat.IsMaxLv() && stat.Condition() &&
                      ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_GOLD, stat.GetCost(1));
           });
}
bool WitchsData::AvailableStepUp() const {
    auto witch = CurrentWitch();
    if (!witch || !ContentsLock::CheckCondition(EContents::WitchStepup, false)) return false;
    const WitchStepInfo* next = GetWitchStepInfo(witch->WitchStep + 1);
    return next && next->CheckCondition();
}

const WitchStepInfo* WitchsData::GetWitchStepInfo(int step) const {
    return step < 0 || IsMaxWitchStep(step) ? nullptr : &WitchStepInfoList[static_cast<size_t>(step)];
}
std::string WitchsData::GetStepupName(int step) {
    return KZLocalization::ConstFormat("WITCH_STEP_NAME_N", step + 1);
}
int WitchsData::GetStepupInfoBySlot(int slotCnt) const {
    auto opens =
        std::ranges::find_if(WitchStepInfoList, [slotCnt](const auto& step) { return step.Slot >= slotCnt; });
    return static_cast<int>(opens - WitchStepInfoList.begin());
}

const WitchSkin* WitchsData::GetWitchSkinInfo(int id) const { return WitchSkinInfoDic.FindPointee(id); }
std::vector<const WitchSkin*> WitchsData::GetWitchSkinInfoList(EWitchSkinType type) const {
    std::vector<const WitchSkin*> skins;
    for (const auto& [id, skin] : WitchSkinInfoDic)
        if (skin->SkinType == type) skins.push_back(skin.get());
    return skins;
}
std::string WitchsData::GetWitchSkinName(int id) const {
    const WitchSkin* skin = GetWitchSkinInfo(id);
    return skin ? skin->Name() : std::string();
}
bool WitchsData::CheckConditionSkin(int id) const {
    const WitchSkin* skin = GetWitchSkinInfo(id);
    return skin && skin->CheckBuyCondition();
}

void WitchsData::AddWitchSkin(int id, eItemLogResult /*log*/, bool /*useLog*/) {
    if (!CheckVaildSkinID(id) || CheckBuyWitchSkin(id)) return;
    auto skin = std::make_shared<WitchSkinSaveData>(id);
    SaveData(skin);
    WitchSkinSaveDic.Add(id, skin);
    GlobalBuffManager::Instance()->ComputeWitchSkinBuffRuntime();
    BehaviourTracker::Append(EBehaviour::have_witch_skin, 1, id);
    BehaviourTracker::Append(EBehaviour::witch_skin_cnt, 1, 0);
}

}  // namespace Kazven::Data
