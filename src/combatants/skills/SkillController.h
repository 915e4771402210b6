#pragma once

#include <memory>
#include <vector>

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
    void RemoveSkillAll();
    void AddSkill(int skillId, int skillLv);
    // Replaces a skill of that id.
    void AddSkill(const std::shared_ptr<Data::CharacterSkill>& characterSkill);
    void RemoveSkill(int skillId);
    void SetSkillLv(int skillId, int skillLv);
    bool HaveSkill(int skillId) const;

    virtual void OnAct(float dt) = 0;
    // Something happened to the unit. Of the skills, the passive ones always hear of it.
    virtual void Invoke(EBuffCondition condition, CharacterBehaviour* customTargetBh = nullptr,
                        const InvokeEventData* invokeData = nullptr);
    virtual void Run(int /*skillIdx*/) {}
    void ResetActiveSkillCool();  // ready at once
    virtual void SetMaxActiveSkillCool();
    void CalcActiveSkillCool();
    virtual std::shared_ptr<IActiveSkill> GetActiveSkill(int /*idx*/) const { return nullptr; }
    // The one that a boss casts now: it hears what happens, too. -1 for none.
    virtual void SetCurActiveSkillIdx(int /*idx*/) {}

    void Awake() override;
    void Describe(engine::Fields& f) override;

protected:
    using ActiveList = std::vector<std::shared_ptr<IActiveSkill>>;

    virtual ActiveList Actives() const = 0;
    virtual void Hold(const std::shared_ptr<IActiveSkill>& skill) = 0;
    virtual void Drop(const IActiveSkill& skill) = 0;
};

}  // namespace Kazven::Ingame
