#pragma once

#include <memory>

#include "combatants/damage/kzDamageInfo.h"
#include "foundation/enums/EBuffCondition.h"

namespace Kazven::Data {
class CharacterSkill;
struct SkillInfo;
}  // namespace Kazven::Data

namespace Kazven::Ingame {

// A skill that goes off when it has cooled down.
class IActiveSkill {
public:
    virtual ~IActiveSkill() = default;
    virtual const std::shared_ptr<Data::CharacterSkill>& GetCharSkill() const = 0;
    virtual const Data::SkillInfo& GetSkillInfo() const = 0;

    float tCool = 0, cCool = 0;  // seconds: from use to use, and what is left; ready at 0 and below

    // Cools down by that time and goes off when it may.
    virtual void TryRun(float dt) = 0;
    virtual void Run() = 0;
    // Gives the buffs that wait for this condition.
    virtual void TryInvoke(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                           const InvokeEventData* invokeData) = 0;
    void ResetSkillCool() { cCool = 0; }
    void SetMaxSkillCool() { cCool = tCool; }
    virtual void CalcSkillTCool() = 0;
};

}  // namespace Kazven::Ingame
