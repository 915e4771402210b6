#include <gmock/gmock.h>

#include "combatants/skills/BuffManager.h"
#include "stats/skills/SkillsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// All that buffs change.
std::vector<float> RatesOf(const CharacterBehaviour& unit) {
    const Data::StatusRate& r = unit.BuffStatusRate;
    std::vector<float> rates{r.AtkRate,
                             r.DefRate,
                             r.HpRate,
                             r.RecoveryRate,
                             r.CriAddRate,
                             r.CriDmgAddRate,
                             r.AspdRate,
                             r.CoolRecoveryRate,
                             r.VampireRate,
                             r.ExpPotionUp,
                             r.GoldUp,
                             r.AddDamage_Normal,
                             r.AddDamage_Skill,
                             r.DamageIgnoreRate,
                             float(r.IsSleep),
                             float(r.IsDisarray),
                             float(r.IsSlience),
                             float(r.IsFreeze),
                             float(r.IsImmuneCC),
                             float(r.IsIgnoreDamage)};
    for (EAttr attr : {EAttr::Water, EAttr::Fire, EAttr::Nature, EAttr::Light, EAttr::Dark})
        rates.push_back(r.GetHitDmgAttr(attr));
    return rates;
}

class Buffs : public testing::Test {
protected:
    static constexpr int Plip = 110101;

    Battle battle;
    PetBehaviour& caster = battle.AddPet(Battle::Whisk);
    PetBehaviour& target = battle.AddPet(Plip, {-4, 4});
    BuffManager& buffs = *BuffManager::Instance();
};

// Every shipped one that stays, and every way to lose it.
TEST_F(Buffs, LeaveNoTrace) {
    const std::vector<float> before = RatesOf(target);
    struct End {
        const char* name;
        std::function<void(const std::shared_ptr<_Buff>&)> end;
    } ends[] = {
        {"its time is over", [&](const auto&) { buffs.UpdateBuff(3); }},
        {"taken off", [&](const auto& buff) { buffs.RemoveBuff(target, buff); }},
        {"the caster leaves", [&](const auto&) { buffs.RemoveCasterBuff(caster); }},
        {"the target leaves", [&](const auto&) { buffs.OnDie(target); }},
    };
    int changing = 0;
    for (const auto& [id, row] : Data::SkillsData::Instance()->mBuffTable)
        for (const End& each : ends) {
            SCOPED_TRACE(std::to_string(id) + ", " + each.name);
            auto buff = std::make_shared<_Buff>(id, 3, &target, &caster);
            buffs.AddBuff(buff);
            if (!buffs.HaveBuff(target, row->buffEffectType)) continue;
            changing += RatesOf(target) != before;
            if (buff->isInfinity()) buffs.RemoveBuff(target, buff);
            each.end(buff);
            EXPECT_TRUE(buffs.GetIsEmptyBuff(target));
            EXPECT_THAT(RatesOf(target), testing::Pointwise(testing::FloatNear(1e-5f), before));
        }
    EXPECT_GT(changing, 80);
}

TEST_F(Buffs, OfOneKindLastLongerInsteadOfAddingUp) {
    constexpr int Atk = 5001, MoreAtk = 5002, Sleep = 5031, Immune = 5021, Freeze = 5032;
    buffs.AddAnonymouseBuff(Atk, 3, &target, &caster);
    buffs.AddAnonymouseBuff(Atk, 5, &target, &target);
    buffs.AddAnonymouseBuff(MoreAtk, 1, &target, &caster);
    EXPECT_FLOAT_EQ(target.BuffStatusRate.AtkRate, 1.6f);
    buffs.UpdateBuff(4);
    EXPECT_FLOAT_EQ(target.BuffStatusRate.AtkRate, 1.2f);
    buffs.RemoveCasterBuff(caster);  // it was the first to put it on
    EXPECT_FLOAT_EQ(target.BuffStatusRate.AtkRate, 1);

    buffs.AddAnonymouseBuff(Sleep, 9, &target, &caster);
    buffs.AddAnonymouseBuff(Immune, 9, &target, &caster);
    buffs.AddAnonymouseBuff(Freeze, 9, &target, &caster);
    EXPECT_TRUE(target.BuffStatusRate.IsSleep);
    EXPECT_FALSE(target.BuffStatusRate.IsFreeze);
}

}  // namespace
