#pragma once

#include "combatants/skills/SkillController.h"

namespace Kazven::Ingame {

// One skill that goes off, the last one added; and any number of passive ones.
class SkillController_Single : public SkillController {
public:
    std::shared_ptr<IActiveSkill> mSkillActive;

protected:
    ActiveList Actives() const override;
    void Hold(const std::shared_ptr<IActiveSkill>& skill) override { mSkillActive = skill; }
    void Drop(const IActiveSkill& skill) override;
};

class SkillController_Pet final : public SkillController_Single {
public:
    void OnAct(float dt) override;
    void Invoke(EBuffCondition condition, CharacterBehaviour* customTargetBh = nullptr,
                const InvokeEventData* invokeData = nullptr) override;
    void SetMaxActiveSkillCool() override;
};

// Her skill never goes off by itself, and conditions reach only the passive ones.
class SkillController_Witch final : public SkillController_Single {
public:
    void OnAct(float /*dt*/) override {}
};

class SkillController_Monster final : public SkillController {
public:
    void InitSkill(const std::shared_ptr<Data::CharacterSkillBucket>& bucket) override;
    void OnAct(float dt) override;
    void Invoke(EBuffCondition condition, CharacterBehaviour* customTargetBh = nullptr,
                const InvokeEventData* invokeData = nullptr) override;
    // Any of them when there is none at that place.
    void Run(int skillIdx) override;
    std::shared_ptr<IActiveSkill> GetActiveSkill(int idx) const override;
    void SetCurActiveSkillIdx(int idx) override { _curActiveSkill = GetActiveSkill(idx); }

protected:
    ActiveList Actives() const override { return mSkillActiveList; }
    void Hold(const std::shared_ptr<IActiveSkill>& skill) override { mSkillActiveList.push_back(skill); }
    void Drop(const IActiveSkill& skill) override;

private:
    ActiveList mSkillActiveList;
    std::shared_ptr<IActiveSkill> _curActiveSkill;
};

}  // namespace Kazven::Ingame
