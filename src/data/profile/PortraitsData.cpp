#include "data/profile/PortraitsData.h"

#include "data/framework/CsvReader.h"
#include "data/framework/SaveSchedule.h"
#include "data/framework/SavedFields.h"
#include "data/goals/kzQuestUtil.h"
#include "data/profile/UserData.h"
#include "foundation/KZLocalization.h"
#include "foundation/OuterServices.h"
#include "stats/GlobalBuffManager.h"

namespace Kazven::Data {

ENGINE_COMPONENT(PortraitsData);

namespace {

struct TitleColors {
    engine::Color text, back;
};

TitleColors ColorsOf(ERank rank) {
    constexpr engine::Color White{1, 1, 1};
    auto hex = [](const char* text, const char* back) {
        return TitleColors{engine::Color::Parse(text).value(), engine::Color::Parse(back).value()};
    };
    switch (rank) {
        case ERank::R: return hex("#67A775", "#33483C");
        case ERank::U: return hex("#42CCD8", "#2E404E");
        case ERank::E: return hex("#CF9FFC", "#493A61");
        case ERank::L: return hex("#F3B339", "#44403A");
        default: return {White, White};
    }
}

// The rows or records of a kind; empty for what is none.
template <class Table, size_t Kinds>
const Table& Of(const std::array<Table, Kinds>& tables, EPortraitType type) {
    static const Table none;
    auto kind = static_cast<size_t>(type);
    return kind < Kinds ? tables[kind] : none;
}

}  // namespace

PortraitInfo::PortraitInfo(const Row& row)
    : id(row.Int("id")),
      type(row.Enum<EPortraitType>("type")),
      rank(row.Enum<ERank>("rank")),
      name(row.Text("loc_name")),
      loc_condition(row.Text("condition_key")),
      img_name(row.Text("img_name")),
      questType(row.Enum<EBehaviour>("quest_type")),
      questKeyId(row.Int("key_id")),
      questValue(row.Int("quest_value")),
      buffId(row.Int("buff_id")),
      buffLv(row.Int("buff_lv")),
      isHide(row.Int("hide") == 1) {}

std::string PortraitInfo::Name() const { return KZLocalization::Get(name); }
std::string PortraitInfo::condition() const {
    return kzQuestUtil::GetQuestDesc(questType, loc_condition, questKeyId, questValue);
}

Portrait::Portrait(std::shared_ptr<const PortraitInfo> info)
    : Id(info->id), IsReward(info->questType == EBehaviour::none), tableInfo(std::move(info)) {}

EDataType Portrait::DataType() const {
    return static_cast<EDataType>(static_cast<int>(EDataType::PortraitIcon) +
                                  static_cast<int>(tableInfo->type));
}

bool Portrait::IsAvailableReward() const {
    return !IsReward && tableInfo->questType != EBehaviour::none && value >= tableInfo->questValue;
}
bool Portrait::IsEquiped() const {
    const User& user = *UserData::Instance()->ThisUser;
    switch (tableInfo->type) {
        case EPortraitType::Icon: return user.PortraitID == Id;
        case EPortraitType::Frame: return user.PortraitFrameID == Id;
        case EPortraitType::Title: return user.PortraitTitleID == Id;
    }
    return false;
}

void Portrait::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("id", Id);
    dicData.Set("value", value);
    dicData.Set("isReward", IsReward);
}
void Portrait::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "id", Id);
    ReadSaved(dicData, "value", value);
    ReadSaved(dicData, "isReward", IsReward);
}

engine::Task<> PortraitsData::InitializeAsync() {
    rows_ = {};
    records_ = {};
    for (const Row& row : co_await CsvReader::LoadTable("PortraitTable")) {
        auto info = std::make_shared<const PortraitInfo>(row);
        auto kind = static_cast<size_t>(info->type);
        if (rows_[kind].Add(info->id, info) && !info->isHide)
            records_[kind].Add(info->id, std::make_shared<Portrait>(info));
    }
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
}

void PortraitsData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    auto kind = static_cast<size_t>(type) - static_cast<size_t>(EDataType::PortraitIcon);
    if (kind >= Kinds) return;
    auto portrait = std::make_shared<Portrait>();
    portrait->Parse(record.GetMap());
    const auto* info = rows_[kind].Find(portrait->Id);
    if (!info || (*info)->isHide) return;
    portrait->tableInfo = *info;
    records_[kind].Set(portrait->Id, portrait);
}

const PortraitInfo* PortraitsData::GetPortraitInfo(EPortraitType type, int id) const {
    return Of(rows_, type).FindPointee(id);
}
std::string PortraitsData::GetPortraitImageName(int id) const {
    const PortraitInfo* info = GetPortraitInfo(EPortraitType::Icon, id);
    return info ? info->img_name : std::string();
}
std::string PortraitsData::GetPortraitFrameImageName(int id) const {
    const PortraitInfo* info = GetPortraitFrameInfo(id);
    return info ? info->img_name : std::string();
}
std::string PortraitsData::GetPortraitTitleName(int id) const {
    const PortraitInfo* info = GetPortraitInfo(EPortraitType::Title, id);
    return info ? info->Name() : std::string();
}
engine::Color PortraitsData::GetPortraitTitleTextColor(int id) const {
    const PortraitInfo* info = GetPortraitInfo(EPortraitType::Title, id);
    return ColorsOf(info ? info->rank : ERank::R).text;
}
engine::Color PortraitsData::GetPortraitTitleBackColor(int id) const {
    const PortraitInfo* info = GetPortraitInfo(EPortraitType::Title, id);
    return ColorsOf(info ? info->rank : ERank::R).back;
}

std::vector<const PortraitInfo*> PortraitsData::GetPortraitInfoList(EPortraitType type) const {
    std::vector<const PortraitInfo*> list;
    for (const auto& [id, info] : Of(rows_, type)) list.push_back(info.get());
    return list;
}
std::vector<std::shared_ptr<Portrait>> PortraitsData::GetPortraitList(EPortraitType type, ERank rank) const {
    std::vector<std::shared_ptr<Portrait>> list;
    for (const auto& [id, portrait] : Of(records_, type))
        if (portrait->tableInfo->rank == rank) list.push_back(portrait);
    return list;
}
std::vector<std::shared_ptr<Portrait>> PortraitsData::GetPortraitGetRewardListAll() const {
    std::vector<std::shared_ptr<Portrait>> list;
    for (const Records& records : records_)
        for (const auto& [id, portrait] : records)
            if (portrait->IsReward && portrait->buffId() != 0) list.push_back(portrait);
    return list;
}

void PortraitsData::RewardAll(EPortraitType type) {
    std::vector<std::shared_ptr<Portrait>> claimed;
    for (const auto& [id, portrait] : Of(records_, type)) {
        if (!portrait->IsAvailableReward()) continue;
        portrait->IsReward = true;
        SaveData(portrait);
        claimed.push_back(portrait);
    }
    GlobalBuffManager::Instance()->ComputePortraitBuff(claimed);
    SaveSchedule::ForceSave();
}

void PortraitsData::Append(EBehaviour key, int value, int id) {
    bool told = false;
    for (size_t kind = 0; kind < Kinds; ++kind) {
        bool claimable = false;
        for (const auto& [portraitId, portrait] : records_[kind]) {
            const PortraitInfo& goal = *portrait->tableInfo;
            if (goal.questType != key || goal.questKeyId != id || portrait->IsReward ||
                portrait->IsAvailableReward())
                continue;
            auto state = kzQuestUtil::GetBehaviourValue(key, id);
            int reached = state.value_or(portrait->value + value);
            if (!state || reached != portrait->value) SaveData(portrait);
            portrait->value = reached;
            claimable |= portrait->IsAvailableReward();
        }
        if (claimable && !told) Outer().ShowPortraitDone(static_cast<EPortraitType>(kind));
        told |= claimable;
    }
}

void PortraitsData::SyncQuest() {
    for (const Records& records : records_)
        for (const auto& [id, portrait] : records) {
            const PortraitInfo& goal = *portrait->tableInfo;
            auto state = kzQuestUtil::GetBehaviourValue(goal.questType, goal.questKeyId);
            if (!state || *state == portrait->value) continue;
            portrait->value = *state;
            if (portrait->IsReward && *state < goal.questValue) {
                portrait->IsReward = false;
                GlobalBuffManager::Instance()->ComputePortraitBuff_Remove(*portrait);
            }
            SaveData(portrait);
        }
}

}  // namespace Kazven::Data
