#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Object.h"
#include "foundation/Singleton.h"
#include "foundation/enums/EBuffCondition.h"
#include "foundation/enums/EBuffEffectType.h"
#include "foundation/enums/EBuffType.h"

namespace Kazven::Data {
class CharacterSkill;
struct BuffInfo;
struct SkillBuff;
}  // namespace Kazven::Data

namespace Kazven::Ingame {

class CharacterBehaviour;

// A buff on a unit.
class _Buff {
public:
    engine::Ref<CharacterBehaviour> CasterBh, TargetBh;
    const Data::BuffInfo* TableInfo = nullptr;
    float duration = 0, curDuration = 0;  // seconds: in full, and what is left
    float BuffValue = 0;

    _Buff() = default;
    _Buff(int buffId, float seconds, CharacterBehaviour* target, CharacterBehaviour* caster);
    void InitBuffInfo(const Data::SkillBuff& skillInfo, float buffDuration, CharacterBehaviour* casterBh,
                      CharacterBehaviour* targetBh);
    void InitBuffInfo(const Data::BuffInfo& buffInfo, int sec, CharacterBehaviour* casterBh,
                      CharacterBehaviour* targetBh);
    void InitTimeAttackBuffInfo(const Data::BuffInfo* buffInfo, CharacterBehaviour* targetBh);
    std::shared_ptr<_Buff> Clone(CharacterBehaviour* targetBh) const;

    int ID() const;
    EBuffEffectType BuffEffectType() const;
    EBuffType BuffType() const;
    bool isInfinity() const;
    float RemainTimeRatio() const;  // the share of its time that has passed
    void UpdateBuff(float dt) { curDuration -= dt; }
    void CalcDuration(float seconds);  // lasts that long again, if that is longer
};

// All buffs on the field: puts them on, counts them down, takes them off and undoes what they changed.
class BuffManager : public Singleton<BuffManager> {
public:
    using BuffPtr = std::shared_ptr<_Buff>;

    void AddBuff(const BuffPtr& buff);
    bool AddAnonymouseBuff(int buffId, float duration, CharacterBehaviour* target,
                           CharacterBehaviour* caster);
    bool AddAnonymouseBuff(const BuffPtr& buff);
    // What a skill gives itself in the moment it is fired.
    void InflictBuffUnit(const Data::SkillBuff& skillBuff, CharacterBehaviour& casterBh,
                         const Data::CharacterSkill& charSkill);

    void InflictSelfBuffs(CharacterBehaviour& casterBh, const Data::CharacterSkill& charSkill);

    void UpdateBuff(float dt);             // once a frame
    void ActBuff(CharacterBehaviour& bh);  // once every battle second

    void RemoveBuff(CharacterBehaviour& charBh, const BuffPtr& buff);
    void OnDie(CharacterBehaviour& charBh) { RemoveBuffAll(charBh); }
    void RemoveBuffAll(CharacterBehaviour& charBh);
    void RemoveCasterBuff(CharacterBehaviour& casterBh);  // those that it has put on others, too

    std::vector<BuffPtr> CopyCurrBuff(const CharacterBehaviour& charBh) const;
    std::vector<BuffPtr> GetBuffListByType(const CharacterBehaviour& charBh, EBuffType type) const;
    bool HaveBuff(const CharacterBehaviour& charBh, EBuffEffectType type) const;
    bool GetIsEmptyBuff(const CharacterBehaviour& charBh) const;

private:
    struct Carrier {
        engine::Ref<CharacterBehaviour> unit;
        std::vector<BuffPtr> buffs;
    };

    const std::vector<BuffPtr>& BuffsOf(const CharacterBehaviour& unit) const;
    std::vector<BuffPtr> All() const;
    bool InvokeInstantly(_Buff& buff);
    // Puts its effect on the target, or takes it off.
    void Apply(const _Buff& buff, bool isOn) const;

    std::vector<Carrier> dic_TotalBuffList;  // in the order in which they got their first buff
};

}  // namespace Kazven::Ingame

namespace Kazven::KZComparer {
// By id, then by effect.
int CompareBuff(const Ingame::_Buff* buff1, const Ingame::_Buff* buff2);
}  // namespace Kazven::KZComparer
