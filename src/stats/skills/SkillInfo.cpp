#include "stats/skills/SkillInfo.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "foundation/ConstIngame.h"
#include "foundation/KZComparer.h"

namespace Kazven::Data {

SkillInfo::SkillInfo(const Row& row) {
    try {
        Read(row);
    } catch (const std::exception& failure) {
        engine::Log::Error("SkillTable", std::string(failure.what()) + " skill : " + std::to_string(id));
    }
}

void SkillInfo::Read(const Row& row) {
    id = row.NeedInt("id");
    row.Need({"loc_name"});
    if (!row.Text("loc_name").empty()) name = row.Text("loc_name");
    row.Need({"category"});
    IconName = row.Text("icon_name");
    skillCategory = row.Enum<ESkillCategory>("category");
    skillAttr = row.Enum<EAttr>("attr");
    if (row.Has("vfx")) {
        vfx = row.Text("vfx");
        vfxHash = StringHash(vfx);
    }
    vfxDelay = row.Float("vfx_delay");
    // Only the word "false" keeps the effect away from the caster.
    vfxOverrideOwner =
        row.Has("vfx_override_owner") && engine::Value(row.Text("vfx_override_owner")).AsBool(true);
    vfxWorldPos = {row.Float("vfx_world_pos_x"), row.Float("vfx_world_pos_y")};

    row.Need({"type", "cool", "target", "dmg_add_stat", "dmg_add_rate", "loc_desc"});
    skillType = EnumHelper::ConvertStringToSkillType(row.Text("type"));
    cooldown = row.Float("cool");
    rate = row.Float("rate");
    skillTarget = EnumHelper::ConvertStringToSkillTarget(row.Text("target"));
    targetCount = row.NeedInt("target_count");
    targetFilter = row.Enum<EBuffEffectType>("target_filter");
    baseDamage = row.NeedInt("dmg_base");
    damageAddStat = EnumHelper::ConvertStringToStat(row.Text("dmg_add_stat"));
    damageAddRate = row.Float("dmg_add_rate");

    ReadBuffs(row);

    desc = row.Text("loc_desc");
    for (size_t i = 0; i < DescriptionValues; ++i) {
        std::string column = engine::Format("desc_value_{0:D2}", static_cast<int>(i));
        row.Need({column});
        descValueArray[i] = row.Enum<ESkillValueType>(column);
    }
    maxLv = row.NeedInt("max_lv");
    ReadGrowth(row);
}

void SkillInfo::ReadBuffs(const Row& row) {
    for (size_t slot = 0; slot < BuffSlots; ++slot) {
        std::string n = std::to_string(slot + 1);
        row.Need({"buff_id" + n});
        int buffId = row.Int("buff_id" + n);
        if (buffId == 0) continue;
        row.Need({"buff_target_count" + n, "buff_duration" + n, "buff_target" + n, "buff_traget_filter" + n,
                  "buff_condition" + n});
        auto buff = std::make_shared<SkillBuff>();
        buff->buffIdx = static_cast<int>(slot);
        buff->buffId = buffId;
        buff->buffTargetCount = row.Int("buff_target_count" + n);
        buff->durationTime = row.Float("buff_duration" + n);
        buff->buffTarget = row.Enum<EBuffTarget>("buff_target" + n);
        buff->buffTargetFilter = row.Enum<EBuffEffectType>("buff_traget_filter" + n);
        buff->buffCondition = row.Enum<EBuffCondition>("buff_condition" + n);
        buffArray[slot] = buff;
        buffList.push_back(buff);
    }
    useBuffList = buffList;
    std::ranges::sort(useBuffList, KZComparer::By<KZComparer::CompareSkillBuff>());
}

void SkillInfo::ReadGrowth(const Row& row) {
    auto steps = static_cast<float>(maxLv - 1);
    for (int i = 1; i <= 5; ++i) {
        std::string kindColumn = engine::Format("lvup_stat_{0:D2}", i),
                    valueColumn = engine::Format("max_value_{0:D2}", i);
        row.Need({kindColumn});
        auto kind = row.Enum<ESkillValueType>(kindColumn);
        float total = 0;  // from level 1 to the top level
        if (kind == ESkillValueType::dmg_base) {
            total = static_cast<float>(row.Int(valueColumn) - baseDamage);
        } else if (kind == ESkillValueType::dmg_add_rate) {
            total = row.Float(valueColumn) - damageAddRate;
        } else if (kind >= ESkillValueType::buff_duration_1 && kind <= ESkillValueType::buff_duration_4) {
            const auto& buff =
                buffArray[static_cast<size_t>(kind) - static_cast<size_t>(ESkillValueType::buff_duration_1)];
            if (!buff) row.Fail(kindColumn, "names a buff slot that is empty");
            total = row.Float(valueColumn) - buff->durationTime;
        } else {
            continue;
        }
        if (!addValueDic.Add(kind, total / steps)) row.Fail(kindColumn, "names a value that grows already");
    }
}

float SkillInfo::Growth(ESkillValueType kind) const {
    const float* growth = addValueDic.Find(kind);
    return growth ? *growth : 0;
}

BuffInfo::BuffInfo(const Row& row) {
    id = row.NeedInt("id");
    row.Need({"code", "display", "is_infinity", "buff"});
    buffEffectType = row.Enum<EBuffEffectType>("code");
    display = row.Bool("display");
    isInfinity = row.Bool("is_infinity");
    buffType = row.Enum<EBuffType>("buff");
    defaltValue = row.Float("defalt_value");
    vfxName = row.Text("vfx_name");
    triggerBuffId = row.Int("trigger");
    triggerValue = row.Float("trigger_value");
}

}  // namespace Kazven::Data
