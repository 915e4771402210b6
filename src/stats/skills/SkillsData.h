#pragma once

#include <memory>
#include <vector>

#include "data/framework/KazvenData.h"
#include "stats/skills/GlobalBuffInfo.h"
#include "stats/skills/SkillInfo.h"

namespace Kazven::Data {

// The tables of skills, buffs and account-wide bonuses.
class SkillsData : public MonoSingleton<SkillsData>, public IData {
public:
    engine::OrderedMap<int, std::shared_ptr<SkillInfo>> SkillInfoDic;
    engine::OrderedMap<int, std::shared_ptr<BuffInfo>> mBuffTable;
    engine::OrderedMap<int, std::shared_ptr<GlobalBuffInfo>> GlobalBuffInfoDic;
    std::vector<std::shared_ptr<BuffInfo>> LIST_SHOW_BUFF_INFO;  // buffs with an icon

    engine::Task<> InitializeAsync() override;

    // Throws for an unknown id: a skill without a row cannot work.
    const SkillInfo& FindSkillInfo(int skillId) const;
    // These give nothing for an unknown id.
    BuffInfo* FindBuffInfo(int buffId) const;
    const GlobalBuffInfo* FindGlobalBuffInfo(int infoId) const;
};

}  // namespace Kazven::Data
