#include "stats/skills/SkillInfo.h"

#include <algorithm>

#include "data/framework/CsvReader.h"
#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "foundation/ConstIngame.h"
#include "foundation/KZComparer.h"

namespace Kazven::Data {

namespace {

// A column that the row must have.
std::string_view Needed(const Row& row, std::string_view column) {
    row.Need({column});
    return column;
}

}  // namespace

SkillInfo::SkillInfo(const Row& row) {
    try {
        Read(row);
    } catch (const std::exception& failure) {
        engine::Log::Error("SkillTable", std::string(failure.what()) + " skill : " + std::to_string(id));
    }
}

void SkillInfo::Read(const Row& row) {
    id = row.NeedInt("id");
    if (std::string key = row.Text(Needed(row, "loc_name")); !key.empty()) name = key;
    IconName = row.Text("icon_name");
    skillCategory = row.Enum<ESkillCategory>(Needed(row, "category"));
    skillAttr = row.Enum<EAttr>("attr");
    if (row.Has("vfx")) {
        vfx = row.Text("vfx");
        vfxHash = StringHash(vfx);
    }
    vfxDelay = row.Float("vfx_delay");
    // Of all cells only the word "false" keeps the effect away from the caster.
    const engine::Value* atCaster = row.Cell("vfx_override_owner");
    vfxOverrideOwner = atCaster && (atCaster->IsNumber() || atCaster->AsBool(true));
    vfxWorldPos = {row.Float("vfx_world_pos_x"), row.Float("vfx_world_pos_y")};

    skillType = EnumHelper::ConvertStringToSkillType(row.NeedText("type"));
    cooldown = row.Float(Needed(row, "cool"));
    rate = row.Float("rate");
    skillTarget = EnumHelper::ConvertStringToSkillTarget(row.NeedText("target"));
    targetCount = row.NeedInt("target_count");
    if (row.Has("target_filter")) targetFilter = row.NeedEnum<EBuffEffectType>("target_filter");
    baseDamage = row.NeedInt("dmg_base");
    damageAddStat = EnumHelper::ConvertStringToStat(row.NeedText("dmg_add_stat"));
    damageAddRate = row.Float(Needed(row, "dmg_add_rate"));

    ReadBuffs(row);

    desc = row.Text(Needed(row, "loc_desc"));
    for (size_t i = 0; i < DescriptionValues; ++i)
        descValueArray[i] =
            row.NeedEnum<ESkillValueType>(engine::Format("desc_value_{0:D2}", static_cast<int>(i)));
    maxLv = row.NeedInt("max_lv");
    ReadGrowth(row);
}

void SkillInfo::ReadBuffs(const Row& row) {
    for (size_t slot = 0; slot < BuffSlots; ++slot) {
        std::string n = std::to_string(slot + 1);
        int buffId = row.Int(Needed(row, "buff_id" + n));
        if (buffId == 0) continue;
        auto buff = std::make_shared<SkillBuff>();
        buff->buffIdx = static_cast<int>(slot);
        buff->buffId = buffId;
        buff->buffTargetCount = row.Int(Needed(row, "buff_target_count" + n));
        buff->durationTime = row.Float(Needed(row, "buff_duration" + n));
        buff->buffTarget = row.NeedEnum<EBuffTarget>("buff_target" + n);
        buff->buffTargetFilter = row.NeedEnum<EBuffEffectType>("buff_traget_filter" + n);
        buff->buffCondition = row.NeedEnum<EBuffCondition>("buff_condition" + n);
        buffArray[slot] = buff;
        buffList.push_back(buff);
        useBuffList.push_back(buff);
    }
    std::ranges::sort(useBuffList, KZComparer::By<KZComparer::CompareSkillBuff>());
}

void SkillInfo::ReadGrowth(const Row& row) {
    auto steps = static_cast<float>(maxLv - 1);
    for (int i = 1; i <= 5; ++i) {
        std::string kindColumn = engine::Format("lvup_stat_{0:D2}", i),
                    valueColumn = engine::Format("max_value_{0:D2}", i);
        auto kind = row.NeedEnum<ESkillValueType>(kindColumn);
        float total = 0;  // from level 1 to the top level
        if (kind == ESkillValueType::dmg_base) {
            total = static_cast<float>(row.Int(Needed(row, valueColumn)) - baseDamage);
        } else if (kind == ESkillValueType::dmg_add_rate) {
            total = row.Float(Needed(row, valueColumn)) - damageAddRate;
        } else if (kind >= ESkillValueType::buff_duration_1 && kind <= ESkillValueType::buff_duration_4) {
            const auto& buff =
                buffArray[static_cast<size_t>(kind) - static_cast<size_t>(ESkillValueType::buff_duration_1)];
            if (!buff) row.Fail(kindColumn, "names a buff slot that is empty");
            total = row.Float(Needed(row, valueColumn)) - buff->durationTime;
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
    buffEffectType = row.NeedEnum<EBuffEffectType>("code");
    display = row.Bool(Needed(row, "display"));
    isInfinity = row.Bool(Needed(row, "is_infinity"));
    buffType = row.NeedEnum<EBuffType>("buff");
    defaltValue = row.Float("defalt_value");
    vfxName = row.Text("vfx_name");
    triggerBuffId = row.Int("trigger");
    triggerValue = row.Float("trigger_value");
}

}  // namespace Kazven::Data
