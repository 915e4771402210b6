#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "battle/units/TargetManager.h"
#include "combatants/skills/BuffManager.h"
#include "stats/skills/SkillsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// By their names, as they stand: the witch far behind, a light animal, a water spirit that is nearly dead, a
// dead dark ghost; three monsters, the last of them still on its way.
class Targets : public testing::Test {
protected:
    Targets() {
        auto& witch = battle.AddWitch();
        auto& whisk = battle.AddPet(Battle::Whisk, {-4, 4});
        auto& plip = battle.AddPet(110101, {-4, -8});
        auto& dead = battle.AddPet(110105, {-4, 0});
        auto& near = battle.AddMonster(210001, {1, 0});
        auto& middle = battle.AddMonster(210002, {7, 0});
        auto& far = battle.AddMonster(210003, {13, 0});
        plip.RefDamageable->CurrentHp = 1;
        middle.RefDamageable->CurrentHp = 1;
        dead.Dead = true;
        dead.RefDamageable->CurrentHp = 0;
        battle.Frame();
        far.IsAppearEnd = false;
        units = {{"witch", &witch}, {"whisk", &whisk},   {"plip", &plip}, {"dead", &dead},
                 {"near", &near},   {"middle", &middle}, {"far", &far}};
    }
    std::string Names(const TargetManager::Answer& answer) const {
        if (!answer) return "no list";
        std::string names;
        for (const CharacterBehaviour* found : *answer)
            for (const auto& [name, unit] : units)
                if (unit == found) names += (names.empty() ? "" : " ") + name;
        return names;
    }
    const TargetManager& Asked() const { return *battle.game->RefTargetManager; }

    Battle battle;
    std::map<std::string, CharacterBehaviour*> units;
};

TEST_F(Targets, OfSkills) {
    using enum ESkillTarget;
    struct Case {
        ESkillTarget type;
        const char *ofWhisk, *ofNear;  // the best two that each of them finds
    } cases[] = {
        {none, "no list", "no list"},
        {enemy_closest, "near middle", "whisk plip"},
        {enemy_all, "near middle far", "witch whisk plip"},
        {ally_hp_low, "plip whisk", "middle near"},
        {ally_all, "witch whisk plip", "near middle far"},
        {ally_closest, "whisk witch", "near middle"},
        {pet_all, "whisk plip", "no list"},
        {pet_hp_low, "plip whisk", "no list"},
        {pet_closest, "whisk plip", "no list"},
        {self, "whisk", "near"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(engine::EnumName(each.type));
        auto ask = [&](const char* who) {
            return Names(Asked().FindSkillTarget(each.type, EBuffEffectType::none, *units[who], 2));
        };
        EXPECT_EQ(ask("whisk"), each.ofWhisk);
        EXPECT_EQ(ask("near"), each.ofNear);
    }
    auto others = Asked().FindSkillTarget(ally_closest, EBuffEffectType::none, *units["whisk"], 9, true);
    EXPECT_EQ(Names(others), "witch plip");
    auto nobody = Asked().FindSkillTarget(enemy_random, EBuffEffectType::none, *units["whisk"], 0);
    EXPECT_EQ(Names(nobody), "");
    auto all = Asked().FindSkillTarget(enemy_random, EBuffEffectType::none, *units["whisk"], 9);
    ASSERT_TRUE(all);
    std::ranges::sort(*all);
    EXPECT_EQ(std::ranges::unique(*all).begin(), all->end()) << "nobody is drawn twice";
    EXPECT_EQ(all->size(), 3);
}

TEST_F(Targets, OfBuffs) {
    using enum EBuffTarget;
    TargetManager::Answer ofSkill = TargetManager::UnitList{units["far"]};
    struct Case {
        EBuffTarget type;
        const char *ofWhisk, *ofNear;
    } cases[] = {
        {self, "whisk", "near"},
        {target, "far", "far"},
        {attacker, "plip", "plip"},
        {enemy_all, "near middle far", "witch whisk plip"},
        {pet_all, "whisk plip", "no list"},
        {pet_water, "plip", "no list"},
        {pet_animal, "whisk", "no list"},
        {pet_dark, "", "no list"},
        {custom, "no list", "no list"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(engine::EnumName(each.type));
        auto ask = [&](const char* who) {
            return Names(Asked().FindBuffTarget(each.type, EBuffEffectType::none, *units[who], units["plip"],
                                                ofSkill, 2));
        };
        EXPECT_EQ(ask("whisk"), each.ofWhisk);
        EXPECT_EQ(ask("near"), each.ofNear);
    }
    auto nobody = Asked().FindBuffTarget(attacker, EBuffEffectType::none, *units["whisk"], nullptr, {}, 1);
    EXPECT_EQ(Names(nobody), "no list");
}

TEST_F(Targets, OnlyThoseWhoCarryABuff) {
    const Data::BuffInfo* shown = nullptr;
    for (const auto& [id, buff] : Data::SkillsData::Instance()->mBuffTable)
        if (buff->buffEffectType == EBuffEffectType::atk_up) shown = buff.get();
    ASSERT_TRUE(shown);
    BuffManager::Instance()->AddAnonymouseBuff(shown->id, 10, units["plip"], units["witch"]);
    auto ask = [&](ESkillTarget type) {
        return Names(Asked().FindSkillTarget(type, shown->buffEffectType, *units["whisk"], 2));
    };
    EXPECT_EQ(ask(ESkillTarget::ally_all), "plip");
    EXPECT_EQ(ask(ESkillTarget::ally_closest), "plip");
    EXPECT_EQ(ask(ESkillTarget::self), "no list");
}

TEST_F(Targets, OfShotsAndOfWaysToGo) {
    auto shot = [&](const char* who, ETargetSearchType type) {
        return Names(Asked().FindBulletTarget(type, *units[who]));
    };
    EXPECT_EQ(shot("whisk", ETargetSearchType::Close), "near");
    EXPECT_EQ(shot("near", ETargetSearchType::Close), "whisk");
    EXPECT_EQ(shot("whisk", ETargetSearchType::None), "no list");
    engine::Random::Script({0.9});
    EXPECT_EQ(shot("whisk", ETargetSearchType::Random), "far");

    EXPECT_EQ(Names(Asked().FindAroundTarget(150, *units["whisk"])), "witch plip");
    EXPECT_EQ(Names(Asked().FindAroundTarget(150, *units["near"])), "witch");
    EXPECT_EQ(Asked().FindAutoMoveTarget({0, 0}), units["near"]);
    units["near"]->Dead = units["middle"]->Dead = true;
    EXPECT_EQ(Asked().FindAutoMoveTarget({0, 0}), nullptr) << "the last one is still on its way";
}

}  // namespace
