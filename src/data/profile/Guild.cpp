#include "data/profile/Guild.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "data/profile/UserConditionData.h"
#include "engine/data/Numbers.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/enums/ECurrency.h"

namespace Kazven::Data {

ENGINE_COMPONENT(GuildInstanceManager);

namespace {

constexpr engine::Color FrameColors[] = {
    {0.1686f, 0.1686f, 0.1686f},
    {0.1372f, 0.2549f, 0.349f},
    {0.2901961f, 0.12941177f, 0.10980392f},
    {0.15294118f, 0.21568628f, 0.105882354f},
    {0.3019608f, 0.23921569f, 0.11764706f},
    {0.24705882f, 0.18039216f, 0.3372549f},
};
constexpr engine::Color SymbolColors[] = {
    {1, 1, 1},
    {0.20392157f, 0.6117647f, 0.9607843f},
    {0.972549f, 0.21960784f, 0.14117648f},
    {0.24705882f, 0.9411765f, 0.22745098f},
    {1, 0.6117647f, 0},
    {0.63529414f, 0.36862746f, 1},
};

std::string Colored(std::string text, std::string_view color) {
    KZUtils::MakeDescriptionRichValue(text, color);
    return text;
}

// Prices in gold and in the goods from 705000 to 705009 are written in hundreds of thousands.
bool IsLargePrice(int itemId) { return itemId == static_cast<int>(ECurrency::Gold) || itemId / 10 == 70500; }

}  // namespace

GuildTemplateData::GuildTemplateData(const Row& row)
    : GUILD_LEVEL(row.NeedInt("level")),
      EXP(row.Long("exp")),
      MAX_MEMBER_COUNT(row.NeedInt("membercount")),
      SUB_MASTER_COUNT(row.NeedInt("sub_master")),
      A_COUNT(row.Int("a_count")),
      S_COUNT(row.Int("s_count")),
      m_strdesc(row.Text("loc_desc")) {
    row.Need({"exp", "a_count", "s_count", "loc_desc"});
}
std::string GuildTemplateData::DESC() const { return KZLocalization::Get(m_strdesc); }

GuildGachaRewardTemplateData::GuildGachaRewardTemplateData(const Row& row)
    : TEMPLATE_ID(row.NeedInt("id")),
      GROUP_ID(row.Int("group")),
      ITEM_ID(row.NeedInt("item_id")),
      m_Desc(row.Text("loc_gachaitem")) {
    row.Need({"group", "loc_gachaitem"});
}
std::string GuildGachaRewardTemplateData::DESC() const { return KZLocalization::Get(m_Desc); }

GuildBuffData::GuildBuffData(const Row& row)
    : id(row.Text("id")),
      name(row.Text("loc_name")),
      group_type(row.Enum<EGuildBuffTpye>("group_type")),
      applyType(row.Enum<EApplyType>("apply_type")),
      statType(row.Enum<EStatType>("stat_type")),
      value(row.Float("value")),
      level_value(row.Float("level_value")),
      buff_desc(row.Text("loc_buff_desc")),
      max_level(row.Int("max_level")),
      user_condition(row.Int("user_condition")) {
    row.Need({"id", "loc_name"});
    std::string cell = row.Text("position");
    if (!cell.empty()) {
        auto parts = engine::Split(cell, ';');
        auto column = KZUtils::ParseFloat(parts[0]);
        auto line = parts.size() > 1 ? KZUtils::ParseFloat(parts[1]) : std::nullopt;
        if (!column || !line) row.Fail("position", "is no column;row");
        position = {*column - 1, *line - 1};
    }
    bHide = cell.empty() || position.x < 0 || position.y < 0;

    auto needed = engine::Split(row.Text("condition_buff"), ';');
    needed.erase(std::ranges::find(needed, ""), needed.end());
    if (needed.size() > condition_buff.size()) row.Fail("condition_buff", "names too many buffs");
    std::ranges::copy(needed, condition_buff.begin());
    for (size_t i = 0; i < goods_ids.size(); ++i) goods_ids[i] = row.Int("item_id_" + std::to_string(i + 1));
}
std::string GuildBuffData::DESC() const { return KZLocalization::Get(buff_desc); }
std::string GuildBuffData::RICH_DESC() const { return Colored(DESC(), "#FF8B00"); }
std::string GuildBuffData::RICH_NEXT_DESC() const { return Colored(DESC(), "#FFFFFF"); }
bool GuildBuffData::CheckUserCondition() const {
    return user_condition == 0 || UserConditionData::Instance()->CheckCondition(user_condition, false);
}

GuildBuffLevelData::GuildBuffLevelData(const Row& row) : id(row.Int("id")), costId(row.Int("price_id")) {
    for (int level = 0; level <= 10; ++level)
        if (std::string column = "cost_" + std::to_string(level); row.Has(column))
            costList.push_back(row.Long(column) * (IsLargePrice(costId) ? 100'000 : 1));
}

std::shared_ptr<GuildMemberInstanceData> GuildMemberInstanceData::CreateInstanceData(const Value& node) {
    auto member = std::make_shared<GuildMemberInstanceData>();
    member->Parse(node);
    return member;
}
void GuildMemberInstanceData::Parse(const Value& dicData) {
    if (!dicData.IsMap()) throw std::invalid_argument("a guild member has no record");
    UNIQUE_ID = dicData["ID"].AsText();
    m_lLastRequestTicks = dicData["LAST_REQUEST_TICKS"].AsLong();
    m_lLastLeaveTicks = dicData["LAST_LEAVE_TICKS"].AsLong();
    MEMBER_STATUS = static_cast<eGuildMemberStatus>(dicData["STATUS"].AsInt());
}

void GuildInstanceData::SetEmblemChange(int nFrameIndex, int nSymbolIndex, int nColorIndex) {
    FRAME_INDEX = nFrameIndex;
    SYMBOL_INDEX = nSymbolIndex;
    COLOR_INDEX = nColorIndex;
}
void GuildInstanceData::Parse(const Value& dicData) {
    GUILD_UID = dicData["ID"].AsText();
    GUILD_NAME = dicData["NAME"].AsText();
    SetEmblemChange(dicData["F_I"].AsInt(), dicData["S_I"].AsInt(), dicData["C_I"].AsInt());
}
void GuildInstanceData::ForceAddUser(const std::shared_ptr<GuildMemberInstanceData>& memberInstanceData) {
    if (memberInstanceData)
        m_dicGuildMemberInstanceData.Add(memberInstanceData->UNIQUE_ID, memberInstanceData);
}

engine::Task<> GuildInstanceManager::InitializeAsync() {
    DIC_FRAME_COLOR.Clear();
    DIC_SYMBOL_COLOR.Clear();
    for (int i = 0; i < 6; ++i) {
        DIC_FRAME_COLOR.Add(i + 1, FrameColors[i]);
        DIC_SYMBOL_COLOR.Add(i + 1, SymbolColors[i]);
    }
    co_return;
}

engine::Task<> GuildInstanceManager::LoadTables() {
    for (const Row& row : co_await CsvReader::LoadTable("TableGuildTemplate")) {
        GuildTemplateData info(row);
        if (!GetGuildTemplateData(info.GUILD_LEVEL)) m_dicTemplateData.push_back(info);
    }
    std::ranges::sort(m_dicTemplateData, std::greater(), &GuildTemplateData::GUILD_LEVEL);
    for (const Row& row : co_await CsvReader::LoadTable("TableGuildEmblem")) {
        if (!row.Has("group")) continue;
        int index = row.NeedInt("index");
        if (row.Text("group") == "back")
            DIC_FRAME_INDEX.Add(index, {row.Text("icon"), row.Text("color"), row.Text("line")});
        if (row.Text("group") == "mark") DIC_SYMBOL_INDEX.Add(index, {row.Text("icon")});
    }
    for (const Row& row : co_await CsvReader::LoadTable("TableGuildGacha")) {
        GuildGachaRewardTemplateData info(row);
        m_dicGuildGachaTemplateData.Add(info.TEMPLATE_ID, info);
        m_dicGuildGachaTemplateDataByGroupID[info.GROUP_ID].push_back(info);
    }
    for (const Row& row : co_await CsvReader::LoadTable("TableGuildBuff")) {
        GuildBuffData info(row);
        m_GuildBuffData.Add(info.id, info);
    }
    for (const Row& row : co_await CsvReader::LoadTable("TableGuildBuffLevelUp")) {
        GuildBuffLevelData info(row);
        m_GuildBuffLevelData.Add(info.id, info);
    }
}

const GuildTemplateData* GuildInstanceManager::GetGuildTemplateData(int nLevel) const {
    auto row = std::ranges::find(m_dicTemplateData, nLevel, &GuildTemplateData::GUILD_LEVEL);
    return row == m_dicTemplateData.end() ? nullptr : &*row;
}
const GuildTemplateData* GuildInstanceManager::GetGuildTemplateDataByExp(int64_t lExp) const {
    auto row =
        std::ranges::find_if(m_dicTemplateData, [lExp](const auto& level) { return level.EXP <= lExp; });
    return row == m_dicTemplateData.end() ? nullptr : &*row;
}
int GuildInstanceManager::GetGuildLv(int64_t lExp) const {
    const GuildTemplateData* level = GetGuildTemplateDataByExp(lExp);
    return level ? level->GUILD_LEVEL : 0;
}

}  // namespace Kazven::Data
