#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "engine/math/Vec.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/EBuffCondition.h"
#include "foundation/enums/EBuffEffectType.h"
#include "foundation/enums/EBuffTarget.h"
#include "foundation/enums/EBuffType.h"
#include "foundation/enums/ESkillCategory.h"
#include "foundation/enums/ESkillTarget.h"
#include "foundation/enums/ESkillType.h"
#include "foundation/enums/ESkillValueType.h"
#include "foundation/enums/EStat.h"

namespace Kazven::Data {

class Row;

// One buff that a skill gives.
struct SkillBuff {
    int buffIdx = -1;  // slot on the skill, from 0
    int buffId = -1;
    EBuffTarget buffTarget = EBuffTarget::none;
    int buffTargetCount = 0;
    EBuffEffectType buffTargetFilter = EBuffEffectType::none;
    EBuffCondition buffCondition = EBuffCondition::none;
    float durationTime = 0;  // seconds at skill level 1
};

// A row of SkillTable. A row that cannot be read to its end keeps what was read before; the table goes on.
struct SkillInfo {
    static constexpr size_t BuffSlots = 4;
    static constexpr size_t DescriptionValues = 12;

    int id = 0;
    std::string name = "NoName";
    std::string IconName;
    ESkillCategory skillCategory = ESkillCategory::Pet;
    ESkillType skillType = ESkillType::none;
    EAttr skillAttr = EAttr::Water;
    float cooldown = 0;  // seconds
    float rate = 0;      // chance that a buff takes, 0 to 1
    std::string vfx;
    int32_t vfxHash = -1;
    float vfxDelay = 0;             // seconds
    bool vfxOverrideOwner = false;  // the effect follows the caster instead of standing at `vfxWorldPos`
    engine::Vec3 vfxWorldPos;
    ESkillTarget skillTarget = ESkillTarget::none;
    int targetCount = 0;
    EBuffEffectType targetFilter = EBuffEffectType::none;
    int maxLv = 0;
    int baseDamage = 0;
    EStat damageAddStat = EStat::Atk;
    float damageAddRate = 0;
    std::array<std::shared_ptr<SkillBuff>, BuffSlots> buffArray;  // empty slots hold nothing
    std::vector<std::shared_ptr<SkillBuff>> buffList;             // filled slots in order
    std::vector<std::shared_ptr<SkillBuff>> useBuffList;  // the same in the order in which battle tries them
    std::string desc;
    std::array<ESkillValueType, DescriptionValues> descValueArray{};
    engine::OrderedMap<ESkillValueType, float> addValueDic;  // growth for each level above 1

    SkillInfo() = default;
    explicit SkillInfo(const Row& row);
    float Growth(ESkillValueType kind) const;

private:
    void Read(const Row& row);
    void ReadBuffs(const Row& row);
    void ReadGrowth(const Row& row);
};

// A row of BuffTable.
struct BuffInfo {
    int id = 0;
    bool display = false;  // shows an icon over the unit
    EBuffType buffType = EBuffType::Buff;
    float defaltValue = 0;
    EBuffEffectType buffEffectType = EBuffEffectType::none;
    bool isInfinity = false;
    std::string vfxName;
    int32_t vfxHash = 0;  // set when the effect is loaded
    int triggerBuffId = 0;
    float triggerValue = 0;

    explicit BuffInfo(const Row& row);
};

}  // namespace Kazven::Data
