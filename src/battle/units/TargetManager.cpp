#include "battle/units/TargetManager.h"

#include <algorithm>
#include <map>
#include <utility>

#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/damage/Damageable.h"
#include "combatants/units/MonsterBehaviour.h"
#include "combatants/units/WitchBehaviour.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(TargetManager);

namespace {

using UnitList = TargetManager::UnitList;

// Which of several come into question first.
enum class Choice { All, Random, Closest, LowestHp };

// Who comes into question at all.
struct Filter {
    EBuffEffectType buff = EBuffEffectType::none;  // carries such a buff
    bool petsOnly = false;
    std::optional<EAttr> attr;
    std::optional<ERace> race;
    const CharacterBehaviour* except = nullptr;

    bool Passes(const CharacterBehaviour& unit) const {
        return !(petsOnly && unit.CharType() != ECharType::Pet) && !(attr && unit.Attr() != *attr) &&
               !(race && unit.Race() != *race) &&
               (buff == EBuffEffectType::none || unit.HaveBuffType(buff)) && !unit.Dead && &unit != except;
    }
};

float SquaredDistance(engine::Vec3 a, engine::Vec3 b) {
    engine::Vec3 way = a - b;
    return way.x * way.x + way.y * way.y + way.z * way.z;
}

UnitList GetRandomTargetList(UnitList units, size_t count) {
    UnitList drawn;
    while (drawn.size() < count && !units.empty()) {
        auto chosen = units.begin() + engine::Random::Range(0, static_cast<int>(units.size()));
        drawn.push_back(*chosen);
        units.erase(chosen);
    }
    return drawn;
}
template <class Key>
UnitList GetLowest(UnitList units, size_t count, Key key) {
    std::ranges::stable_sort(units, {}, key);
    units.resize(std::min(units.size(), count));
    return units;
}

UnitList Choose(const std::vector<engine::Ref<CharacterBehaviour>>& side, Choice choice, const Filter& filter,
                const CharacterBehaviour& caster, int targetCount) {
    UnitList units;
    for (const auto& unit : side)
        if (unit && filter.Passes(*unit)) units.push_back(unit.get());
    auto count = static_cast<size_t>(std::max(targetCount, 0));
    switch (choice) {
        case Choice::All: return units;
        case Choice::Random: return GetRandomTargetList(std::move(units), count);
        case Choice::Closest:
            return GetLowest(std::move(units), count,
                             [from = caster.GetTransform().Position()](const CharacterBehaviour* unit) {
                                 return SquaredDistance(unit->GetTransform().Position(), from);
                             });
        case Choice::LowestHp:
            return GetLowest(std::move(units), count,
                             [](const CharacterBehaviour* unit) { return unit->RefDamageable->CurrentHp; });
    }
    return units;
}

enum class Side { Enemies, Allies, Pets };  // pets: for the party only

struct Rule {
    Side side;
    Choice choice;
    std::optional<EAttr> attr = {};
    std::optional<ERace> race = {};
};

const std::map<ESkillTarget, Rule> SkillRules = {
    {ESkillTarget::enemy_random, {Side::Enemies, Choice::Random}},
    {ESkillTarget::enemy_closest, {Side::Enemies, Choice::Closest}},
    {ESkillTarget::enemy_all, {Side::Enemies, Choice::All}},
    {ESkillTarget::ally_random, {Side::Allies, Choice::Random}},
    {ESkillTarget::ally_hp_low, {Side::Allies, Choice::LowestHp}},
    {ESkillTarget::ally_all, {Side::Allies, Choice::All}},
    {ESkillTarget::ally_closest, {Side::Allies, Choice::Closest}},
    {ESkillTarget::pet_all, {Side::Pets, Choice::All}},
    {ESkillTarget::pet_random, {Side::Pets, Choice::Random}},
    {ESkillTarget::pet_hp_low, {Side::Pets, Choice::LowestHp}},
    {ESkillTarget::pet_closest, {Side::Pets, Choice::Closest}},
};
const std::map<EBuffTarget, Rule> BuffRules = {
    {EBuffTarget::ally_all, {Side::Allies, Choice::All}},
    {EBuffTarget::ally_closest, {Side::Allies, Choice::Closest}},
    {EBuffTarget::ally_random, {Side::Allies, Choice::Random}},
    {EBuffTarget::enemy_all, {Side::Enemies, Choice::All}},
    {EBuffTarget::enemy_closest, {Side::Enemies, Choice::Closest}},
    {EBuffTarget::pet_all, {Side::Pets, Choice::All}},
    {EBuffTarget::pet_random, {Side::Pets, Choice::Random}},
    {EBuffTarget::pet_hp_low, {Side::Pets, Choice::LowestHp}},
    {EBuffTarget::pet_closest, {Side::Pets, Choice::Closest}},
    {EBuffTarget::pet_water, {Side::Pets, Choice::All, EAttr::Water}},
    {EBuffTarget::pet_fire, {Side::Pets, Choice::All, EAttr::Fire}},
    {EBuffTarget::pet_nature, {Side::Pets, Choice::All, EAttr::Nature}},
    {EBuffTarget::pet_light, {Side::Pets, Choice::All, EAttr::Light}},
    {EBuffTarget::pet_dark, {Side::Pets, Choice::All, EAttr::Dark}},
    {EBuffTarget::pet_animal, {Side::Pets, Choice::All, {}, ERace::Animal}},
    {EBuffTarget::pet_spirit, {Side::Pets, Choice::All, {}, ERace::Spirit}},
    {EBuffTarget::pet_hextech, {Side::Pets, Choice::All, {}, ERace::Hextech}},
    {EBuffTarget::pet_ghost, {Side::Pets, Choice::All, {}, ERace::Ghost}},
    {EBuffTarget::pet_demon, {Side::Pets, Choice::All, {}, ERace::Demon}},
};

TargetManager::Answer Alone(CharacterBehaviour* unit, EBuffEffectType filterType) {
    if (!unit || (filterType != EBuffEffectType::none && !unit->HaveBuffType(filterType))) return {};
    return UnitList{unit};
}

}  // namespace

struct TargetManager::Question {
    const Rule& rule;
    EBuffEffectType filterType;
    const CharacterBehaviour& caster;
    int targetCount;
    bool ignoreSelf;
};

void TargetManager::Describe(engine::Fields& f) {
    f("RefDragonProducer", RefDragonProducer)("RefMonsterProducer", RefMonsterProducer);
}

const std::vector<engine::Ref<CharacterBehaviour>>& TargetManager::SideOf(bool monsters) const {
    return monsters ? RefMonsterProducer->MonsterBhList : RefDragonProducer->CharacterBhList;
}
TargetManager::Answer TargetManager::Find(const Question& asked) const {
    const auto& [rule, filterType, caster, targetCount, ignoreSelf] = asked;
    if (rule.side == Side::Pets && caster.IsMonster) return {};
    Filter filter{filterType, rule.side == Side::Pets, rule.attr, rule.race};
    if (ignoreSelf && rule.choice != Choice::All) filter.except = &caster;
    bool monsters = caster.IsMonster != (rule.side == Side::Enemies);
    return Choose(SideOf(monsters), rule.choice, filter, caster, targetCount);
}

TargetManager::Answer TargetManager::FindBulletTarget(ETargetSearchType targetType,
                                                      const CharacterBehaviour& caster) const {
    if (targetType == ETargetSearchType::None) return {};
    Choice choice = targetType == ETargetSearchType::Close ? Choice::Closest : Choice::Random;
    return Find({{Side::Enemies, choice}, EBuffEffectType::none, caster, 1, false});
}

TargetManager::Answer TargetManager::FindSkillTarget(ESkillTarget targetType, EBuffEffectType filterType,
                                                     CharacterBehaviour& caster, int targetCount,
                                                     bool ignoreSelf) const {
    if (targetType == ESkillTarget::self) return Alone(&caster, filterType);
    auto rule = SkillRules.find(targetType);
    if (rule == SkillRules.end()) return {};
    return Find({rule->second, filterType, caster, targetCount, ignoreSelf});
}

TargetManager::Answer TargetManager::FindBuffTarget(EBuffTarget targetType, EBuffEffectType filterType,
                                                    CharacterBehaviour& caster, CharacterBehaviour* target,
                                                    const Answer& skillTargets, int targetCount,
                                                    bool ignoreSelf) const {
    if (targetType == EBuffTarget::self) return Alone(&caster, filterType);
    if (targetType == EBuffTarget::target) return skillTargets;
    if (targetType == EBuffTarget::attacker) return Alone(target, filterType);
    auto rule = BuffRules.find(targetType);
    if (rule == BuffRules.end()) {
        engine::Log::Warn("TargetManager", "Undefined buff target type : " + engine::EnumName(targetType));
        return {};
    }
    return Find({rule->second, filterType, caster, targetCount, ignoreSelf});
}

UnitList TargetManager::FindAroundTarget(float range, const CharacterBehaviour& caster) const {
    if (caster.IsMonster) {
        CharacterBehaviour* witch = WitchBehaviour::OnField.get();
        return witch ? UnitList{witch} : UnitList();
    }
    UnitList near;
    engine::Vec3 from = caster.GetTransform().Position();
    for (const auto& unit : SideOf(false))
        if (unit && unit != &caster && unit->RefDamageable->CurrentHp > 0 &&
            SquaredDistance(unit->GetTransform().Position(), from) <= range)
            near.push_back(unit.get());
    return near;
}

CharacterBehaviour* TargetManager::FindAutoMoveTarget(engine::Vec3 position) const {
    CharacterBehaviour* first = nullptr;
    auto order = [position](const CharacterBehaviour& unit) {
        engine::Vec3 place = unit.GetTransform().Position();
        return std::pair(place.x, std::abs(place.y - position.y));
    };
    for (const auto& unit : SideOf(true)) {
        auto* monster = dynamic_cast<MonsterBehaviour*>(unit.get());
        if (!monster || monster->Dead || !monster->IsAppearEnd) continue;
        if (!first || order(*monster) < order(*first)) first = monster;
    }
    return first;
}

}  // namespace Kazven::Ingame
