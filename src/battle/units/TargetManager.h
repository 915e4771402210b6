#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "combatants/bullets/BulletEnums.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "foundation/enums/EBuffEffectType.h"
#include "foundation/enums/EBuffTarget.h"
#include "foundation/enums/ESkillTarget.h"

namespace Kazven::Ingame {

class CharacterBehaviour;
class CharacterProducer;
class MonsterProducer;

// Decides whom an attack, a skill or a buff reaches. "No list" means that the question does not fit who asks
// it; an empty list, that nobody was found.
class TargetManager final : public engine::Component {
public:
    using UnitList = std::vector<CharacterBehaviour*>;  // of this moment: not to be kept
    using Answer = std::optional<UnitList>;

    engine::Ref<CharacterProducer> RefDragonProducer;
    engine::Ref<MonsterProducer> RefMonsterProducer;

    Answer FindBulletTarget(ETargetSearchType targetType, const CharacterBehaviour& caster) const;
    Answer FindSkillTarget(ESkillTarget targetType, EBuffEffectType filterType, CharacterBehaviour& caster,
                           int targetCount, bool ignoreSelf = false) const;
    // `target` dealt the hit that woke the buff; `skillTargets` are those of the skill.
    Answer FindBuffTarget(EBuffTarget targetType, EBuffEffectType filterType, CharacterBehaviour& caster,
                          CharacterBehaviour* target, const Answer& skillTargets, int targetCount,
                          bool ignoreSelf = false) const;
    // `range` is squared.
    UnitList FindAroundTarget(float range, const CharacterBehaviour& caster) const;
    CharacterBehaviour* FindAutoMoveTarget(engine::Vec3 position) const;

    void Describe(engine::Fields& f) override;

private:
    struct Question;
    Answer Find(const Question& asked) const;
    const std::vector<engine::Ref<CharacterBehaviour>>& SideOf(bool monsters) const;
};

}  // namespace Kazven::Ingame
