#pragma once

#include <memory>
#include <vector>

#include "combatants/skills/IActiveSkill.h"
#include "foundation/enums/ESkillType.h"

namespace Kazven::Data {
struct SkillBuff;
}

namespace Kazven::Ingame {

// What a skill slot of a unit becomes in battle. Its controller makes it, gives it its owner and shares it with
// whoever walks over skills: a hit may take it away while it works.
class Skill {
public:
    engine::Ref<CharacterBehaviour> OwnerBh;
    std::shared_ptr<Data::CharacterSkill> CharSkill;
    const Data::SkillInfo* mSkillInfo = nullptr;
    ESkillType skillType;

    Skill(CharacterBehaviour& owner, std::shared_ptr<Data::CharacterSkill> characterSkill);
    virtual ~Skill() = default;

protected:
    // Gives the buffs of the row that wait for this condition.
    void GiveBuffs(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                   const InvokeEventData* invokeData) const;
};

// Gives its buffs when something happens.
class SkillPassive final : public Skill {
public:
    using Skill::Skill;
    void TryInvoke(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                   const InvokeEventData* invokeData);

    // Gives one buff to all who get it. Each has its own chance.
    static void Invoke(const Data::SkillBuff& buffInfo, const Data::SkillInfo& skillInfo,
                       const Data::CharacterSkill& charSkill, CharacterBehaviour& ownerBh,
                       CharacterBehaviour* customTargetBh, const InvokeEventData* invokeData);
    // Some conditions hold only for every so many hits or shots of the owner.
    static bool CheckCondition(EBuffCondition condition, const CharacterBehaviour& ownerBh);
};

// Goes off when it has cooled down: by itself, or when the player presses its button.
class SkillWithCooldown : public Skill, public IActiveSkill {
public:
    SkillWithCooldown(CharacterBehaviour& owner, std::shared_ptr<Data::CharacterSkill> characterSkill);

    const std::shared_ptr<Data::CharacterSkill>& GetCharSkill() const override { return CharSkill; }
    const Data::SkillInfo& GetSkillInfo() const override { return *mSkillInfo; }
    void TryRun(float dt) override;
    // A silenced or frozen unit loses the use.
    void Run() override;
    void TryInvoke(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                   const InvokeEventData* invokeData) override;
    void CalcSkillTCool() override;

protected:
    virtual void Use(CharacterBehaviour& owner) = 0;
    void SayTitle(const CharacterBehaviour& owner) const;
};

// Hits and heals at once.
class SkillActive final : public SkillWithCooldown {
public:
    using SkillWithCooldown::SkillWithCooldown;

private:
    void Use(CharacterBehaviour& owner) override;
    void InflictDamage(CharacterBehaviour& owner, const std::vector<CharacterBehaviour*>& targets) const;
};

// Hands the skill to the launchers of the unit.
class SkillBullet final : public SkillWithCooldown {
public:
    using SkillWithCooldown::SkillWithCooldown;

private:
    void Use(CharacterBehaviour& owner) override;
};

}  // namespace Kazven::Ingame
