#include <gmock/gmock.h>

#include "combatants/skills/BuffManager.h"
#include "stats/skills/SkillsData.h"
#include "support/Battle.h"

using namespace Kazven;
using namespace Kazven::Ingame;

namespace {

// All that buffs change, as it is felt in the fight.
std::map<std::string, float> RatesOf(const CharacterBehaviour& unit) {
    const Data::StatusRate& r = unit.BuffStatusRate;
    const Data::Status& own = unit.CharData->Stat;
    std::map<std::string, float> rates{{"attack", unit.Atk() / own.Atk},
                                       {"defence", unit.Def() / own.Def},
                                       {"hit points", unit.Hp() / own.Hp},
                                       {"recovery", unit.Recovery() / own.Recovery},
                                       {"critical hits", unit.Cri()},
                                       {"critical damage", unit.CriDmg()},
                                       {"time between shots", unit.Aspd()},
                                       {"faster skills", r.CoolRecoveryRate},
                                       {"vampire", r.VampireRate},
                                       {"milk", r.ExpPotionUp},
                                       {"gold", r.GoldUp},
                                       {"damage of shots", r.AddDamage_Normal},
                                       {"damage of skills", r.AddDamage_Skill},
                                       {"luck", r.DamageIgnoreRate},
                                       {"asleep", r.IsSleep},
                                       {"confused", r.IsDisarray},
                                       {"silent", r.IsSlience},
                                       {"frozen", r.IsFreeze},
                                       {"free", r.IsImmuneCC},
                                       {"unhurt", r.IsIgnoreDamage}};
    for (EAttr attr : {EAttr::Water, EAttr::Fire, EAttr::Nature, EAttr::Light, EAttr::Dark})
        rates["hurt by " + engine::EnumName(attr)] = r.GetHitDmgAttr(attr);
    return rates;
}

// What one buff moves, up or down for a value above 0. The others heal or hurt.
const std::map<EBuffEffectType, std::string> Moves = {
    {EBuffEffectType::atk_up, "+attack"},
    {EBuffEffectType::def_up, "+defence"},
    {EBuffEffectType::hp_up, "+hit points"},
    {EBuffEffectType::recovery_up, "+recovery"},
    {EBuffEffectType::cri_up, "+critical hits"},
    {EBuffEffectType::cri_dmg_up, "+critical damage"},
    {EBuffEffectType::aspd_up, "-time between shots"},
    {EBuffEffectType::cool_recovery_up, "+faster skills"},
    {EBuffEffectType::vampire, "+vampire"},
    {EBuffEffectType::exp_potion_up, "+milk"},
    {EBuffEffectType::gold_up, "+gold"},
    {EBuffEffectType::add_damage_normal, "+damage of shots"},
    {EBuffEffectType::add_damage_skill, "+damage of skills"},
    {EBuffEffectType::ignore_damage_rate, "+luck"},
    {EBuffEffectType::ignore_damage, "+unhurt"},
    {EBuffEffectType::immune_cc, "+free"},
    {EBuffEffectType::sleep, "+asleep"},
    {EBuffEffectType::disarray, "+confused"},
    {EBuffEffectType::slience, "+silent"},
    {EBuffEffectType::freeze, "+frozen"},
    {EBuffEffectType::hit_dmg_up_water, "+hurt by Water"},
    {EBuffEffectType::hit_dmg_up_fire, "+hurt by Fire"},
    {EBuffEffectType::hit_dmg_up_nature, "+hurt by Nature"},
    {EBuffEffectType::hit_dmg_up_light, "+hurt by Light"},
    {EBuffEffectType::hit_dmg_up_dark, "+hurt by Dark"},
};

class Buffs : public testing::Test {
protected:
    static constexpr int Plip = 110101;

    Battle battle;
    PetBehaviour& caster = battle.AddPet(Battle::Whisk);
    PetBehaviour& target = battle.AddPet(Plip, {-4, 4});
    BuffManager& buffs = *BuffManager::Instance();
    const std::map<std::string, float> before = RatesOf(target);

    // "+attack": that is higher than at first.
    std::string Moved() const {
        std::string moved;
        for (const auto& [name, rate] : RatesOf(target))
            if (float change = rate - before.at(name); std::abs(change) > 1e-5f)
                moved += (change > 0 ? "+" : "-") + name;
        return moved;
    }
};

// Every one, and every way to lose it.
TEST_F(Buffs, MoveOneThingAndLeaveNoTrace) {
    struct End {
        const char* name;
        std::function<void(const std::shared_ptr<_Buff>&)> end;
    } ends[] = {
        {"its time is over", [&](const auto&) { buffs.UpdateBuff(3); }},
        {"taken off", [&](const auto& buff) { buffs.RemoveBuff(target, buff); }},
        {"the caster leaves", [&](const auto&) { buffs.RemoveCasterBuff(caster); }},
        {"the target leaves", [&](const auto&) { buffs.OnDie(target); }},
    };
    Data::BuffInfo row = *Data::SkillsData::Instance()->FindBuffInfo(5001);
    for (EBuffEffectType effect : engine::EnumMembers<EBuffEffectType>())
        for (const End& each : ends) {
            SCOPED_TRACE(engine::EnumName(effect) + ", " + each.name);
            row.buffEffectType = effect;
            auto buff = std::make_shared<_Buff>(row.id, 3, &target, &caster);
            buff->TableInfo = &row;
            buffs.AddBuff(buff);
            auto move = Moves.find(effect);
            EXPECT_EQ(Moved(), move == Moves.end() ? "" : move->second);
            each.end(buff);
            EXPECT_TRUE(buffs.GetIsEmptyBuff(target));
            EXPECT_EQ(Moved(), "");
        }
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
