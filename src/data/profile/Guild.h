#pragma once

#include <array>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "engine/math/Color.h"
#include "engine/math/Vec.h"
#include "foundation/enums/EApplyType.h"
#include "foundation/enums/EStatType.h"

namespace Kazven::Enums {

ENGINE_ENUM(EGuildBuffTpye, battle, enhance, convenience, utility, END)
ENGINE_ENUM(eGuildMemberStatus, NONE = 0, REQUEST, JUNIOR, SENIOR, SUB_MASTER = 100, MASTER = 1000)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EGuildBuffTpye;
using Enums::eGuildMemberStatus;
}  // namespace Kazven

namespace Kazven::Data {

class Row;

struct stGuildEmblemFrame {
    std::string EmblemBack, EmblemColor, EmblemLine;  // sprites
};
struct stGuildEmblemSymbol {
    std::string EmblemSymbol;
};

struct GuildTemplateData {
    int GUILD_LEVEL = 0;
    int64_t EXP = 0;  // that reaches the level
    int MAX_MEMBER_COUNT = 0, SUB_MASTER_COUNT = 0;
    int A_COUNT = 0, S_COUNT = 0;  // rewards
    std::string m_strdesc;

    explicit GuildTemplateData(const Row& row);
    std::string DESC() const;
};

struct GuildGachaRewardTemplateData {
    int TEMPLATE_ID = 0, GROUP_ID = 0, ITEM_ID = 0;
    std::string m_Desc;

    explicit GuildGachaRewardTemplateData(const Row& row);
    std::string DESC() const;
};

struct GuildBuffData {
    bool bHide = false;  // not on the board
    std::string id, name;
    EGuildBuffTpye group_type = EGuildBuffTpye::battle;
    engine::Vec2 position;  // cell of the board, from 0
    std::array<std::string, 3> condition_buff;
    std::array<int, 3> goods_ids{};
    EApplyType applyType = EApplyType::None;
    EStatType statType = EStatType::None;
    float value = 0, level_value = 0;  // at level 1, and for each further level
    std::string buff_desc;
    int max_level = 0;
    int user_condition = 0;

    explicit GuildBuffData(const Row& row);
    std::string DESC() const;
    std::string RICH_DESC() const;
    std::string RICH_NEXT_DESC() const;
    float GetBuffValue(int level) const {
        return level == 0 ? 0 : value + level_value * static_cast<float>(level - 1);
    }
    bool CheckUserCondition() const;
    bool CheckOpened() const { return CheckUserCondition(); }
};

struct GuildBuffLevelData {
    int id = 0, costId = 0;
    std::vector<int64_t> costList;
    explicit GuildBuffLevelData(const Row& row);
};

// One member; made for each, outside of scenes.
class GuildMemberInstanceData : public KazvenData<GuildMemberInstanceData> {
public:
    std::string UNIQUE_ID, GUILD_ID, NICK_NAME;
    int LEVEL = 0;
    double GUILD_POINT = 0;
    int GUILD_QUEST = 0;
    int64_t m_lLastRequestTicks = 0, m_lLastLeaveTicks = 0;
    engine::OrderedMap<int, int> QUEST_PROGRESS;
    eGuildMemberStatus MEMBER_STATUS = eGuildMemberStatus::NONE;

    engine::Task<> InitializeAsync() override { return engine::Completed(); }
    void LoadDataFromServer(EDataType, const std::string&, const Value&) override {
        throw std::logic_error("guild members are not saved with the player's records");
    }

    static std::shared_ptr<GuildMemberInstanceData> CreateInstanceData(const Value& node);
    void Parse(const Value& dicData);  // throws for what is no record
    bool HasGuild() const {
        return MEMBER_STATUS != eGuildMemberStatus::NONE && MEMBER_STATUS != eGuildMemberStatus::REQUEST;
    }
};

// One guild; made for each, outside of scenes.
class GuildInstanceData : public KazvenData<GuildInstanceData> {
public:
    static constexpr int HISTORY_COUNT = 30;

    std::string GUILD_UID, GUILD_NAME;
    int64_t m_lGuildExp = 0, m_lGuildMakeTicks = 0, m_lGuildPoint = 0;
    double m_dGuildAncientTablet = 0;
    int FRAME_INDEX = 0, SYMBOL_INDEX = 0, COLOR_INDEX = 0;  // the emblem
    engine::OrderedMap<std::string, std::shared_ptr<GuildMemberInstanceData>> m_dicGuildMemberInstanceData;

    engine::Task<> InitializeAsync() override { return engine::Completed(); }
    void LoadDataFromServer(EDataType, const std::string&, const Value&) override {}

    void SetEmblemChange(int nFrameIndex, int nSymbolIndex, int nColorIndex);
    void Parse(const Value& dicData);
    void ForceAddUser(const std::shared_ptr<GuildMemberInstanceData>& memberInstanceData);
};

// The tables of guilds. Nothing loads them while there are no guilds to join.
class GuildInstanceManager : public KazvenData<GuildInstanceManager> {
public:
    static constexpr int TotalQuestCount = 3, GuildGachaCost = 20;

    engine::OrderedMap<int, stGuildEmblemFrame> DIC_FRAME_INDEX;
    engine::OrderedMap<int, stGuildEmblemSymbol> DIC_SYMBOL_INDEX;
    engine::OrderedMap<int, engine::Color> DIC_FRAME_COLOR, DIC_SYMBOL_COLOR;
    std::vector<GuildTemplateData> m_dicTemplateData;  // highest level first
    engine::OrderedMap<int, GuildGachaRewardTemplateData> m_dicGuildGachaTemplateData;
    engine::OrderedMap<int, std::vector<GuildGachaRewardTemplateData>> m_dicGuildGachaTemplateDataByGroupID;
    engine::OrderedMap<std::string, GuildBuffData> m_GuildBuffData;
    engine::OrderedMap<int, GuildBuffLevelData> m_GuildBuffLevelData;

    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType, const std::string&, const Value&) override {}
    engine::Task<> LoadTables();

    const GuildTemplateData* GetGuildTemplateData(int nLevel) const;
    const GuildTemplateData* GetGuildTemplateDataByExp(int64_t lExp) const;
    int GetGuildLv(int64_t lExp) const;
    const GuildTemplateData* NextGuildTemplateData(int64_t lExp) const {
        return GetGuildTemplateData(GetGuildLv(lExp) + 1);
    }
    int GetGuildBuffLv(const std::string& /*id*/) const { return 0; }
};

}  // namespace Kazven::Data
