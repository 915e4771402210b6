#pragma once

#include <memory>

#include "combatants/skills/IActiveSkill.h"
#include "engine/data/OrderedMap.h"
#include "engine/objects/Component.h"

namespace Kazven::Data {
class CharacterSkillBucket;
}

namespace Kazven::Ingame {

class Skill;

// The skills of a unit in battle: made from the slots of its record, cooled down frame by frame, woken by what
// happens to the unit.
class SkillController : public engine::Component {
public:
    engine::Ref<CharacterBehaviour> RefCharacterBh;  // without one, the unit on the object or above it
    engine::OrderedMap<int, std::shared_ptr<Skill>> mSkillDic;

    virtual void InitSkill(const std::shared_ptr<Data::CharacterSkillBucket>& bucket);
    virtual void RemoveSkillAll();
    void AddSkill(int skillId, int skillLv);
    // Replaces a skill of that id.
    virtual void AddSkill(const std::shared_ptr<Data::CharacterSkill>& characterSkill);
    virtual void RemoveSkill(int skillId);
    void SetSkillLv(int skillId, int skillLv);
    bool HaveSkill(int skillId) const;

    virtual void OnAct(float dt) = 0;
    virtual void Invoke(EBuffCondition condition, CharacterBehaviour* customTargetBh = nullptr,
                        const InvokeEventData* invokeData = nullptr) = 0;
    virtual void Run(int /*skillIdx*/) {}
    virtual void ResetActiveSkillCool() = 0;  // ready at once
    virtual void SetMaxActiveSkillCool() = 0;
    virtual void CalcActiveSkillCool() = 0;
    virtual std::shared_ptr<IActiveSkill> GetActiveSkill(int /*idx*/) const { return nullptr; }

    void Awake() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Ingame
