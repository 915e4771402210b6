#include "ui/widgets/StatWidgets.h"

#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZUtils.h"
#include "foundation/TextTweenExtension.h"
#include "stats/characters/Character.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(CharacterStatus);
ENGINE_COMPONENT(kzUICharacterPower);
ENGINE_COMPONENT(kzUIStatWithNext);

namespace {

constexpr float mDuration = 0.5f;  // seconds of counting

}  // namespace

engine::Sprite GetStatIcon(EStatType stat) {
    const char* name = [stat] {
        switch (stat) {
            case EStatType::Def:
            case EStatType::DefPer:
            case EStatType::DefMulty: return "defence";
            case EStatType::Hp:
            case EStatType::HpPer:
            case EStatType::HpMulty: return "life";
            case EStatType::Recovery:
            case EStatType::RecoveryPer:
            case EStatType::RecoveryMulty: return "recovery";
            case EStatType::Cri: return "critical";
            case EStatType::CriDmg: return "critical-damage";
            case EStatType::GoldPer: return "gold";
            case EStatType::BossDmg: return "boss-damage";
            case EStatType::SkillDmg: return "skill-damage";
            case EStatType::Obsidianper: return "obsidian";
            default: return "attack";
        }
    }();
    return engine::Sprite::Find(std::string("AtlasKit/stat-") + name);
}

void CharacterStatus::Describe(engine::Fields& f) {
    f("textAtk", textAtk)("textDef", textDef)("textHp", textHp);
}
void CharacterStatus::Awake() { SetStatus(0, 0, 0); }
void CharacterStatus::CountTo(Count count, const Data::Status& status) {
    float duration = Owner().IsActive() ? mDuration : 0;
    if (textAtk) count(*textAtk, status.Atk, duration);
    if (textDef) count(*textDef, status.Def, duration);
    if (textHp) count(*textHp, status.Hp, duration);
}
void CharacterStatus::SetStatus(const Data::Status& status, bool useComma) {
    bool separates = useComma && Owner().IsActive();
    CountTo(separates ? TextTweenExtension::SetTweenComma : TextTweenExtension::SetTween, status);
}
void CharacterStatus::SetStatus(float atk, float def, float hp) {
    Write(textAtk, engine::Format("{0}", atk));
    Write(textDef, engine::Format("{0}", def));
    Write(textHp, engine::Format("{0}", hp));
}
void CharacterStatus::SetStatus_ConvertString(const Data::Status& status) {
    CountTo(TextTweenExtension::SetTweenConvert, status);
}
void CharacterStatus::SetStatusKBM(float atk, float def, float hp) {
    Write(textAtk, BigNumber::KMBMaker(atk, true));
    Write(textDef, BigNumber::KMBMaker(def, true));
    Write(textHp, BigNumber::KMBMaker(hp, true));
}
void CharacterStatus::SetStatusRate(const Data::Status& status, bool useTween) {
    if (useTween) CountTo(TextTweenExtension::SetTweenPercent, status);
}
void CharacterStatus::SetStatusValue(const Data::Status& status) {
    Write(textAtk, engine::Format("+{0:N0}", status.Atk));
    Write(textDef, engine::Format("+{0:N0}", status.Def));
    Write(textHp, engine::Format("+{0:N0}", status.Hp));
}
void CharacterStatus::SetStatusTimeAttack(const std::string& def) {
    Write(textAtk, "-");
    if (textDef) TextTweenExtension::SetTweenConvert(*textDef, KZUtils::GetFloatFromObject(def), mDuration);
    Write(textHp, "∞");
}

void kzUICharacterPower::Describe(engine::Fields& f) { f("textAtk", textAtk)("textDef", textDef); }
void kzUICharacterPower::SetStatus_ConvertString(const Data::Character& character) {
    SetStatus_ConvertString(character.PowerAtk(), character.PowerDef());
}
void kzUICharacterPower::SetStatus_ConvertString(const Data::Status& status) {
    SetStatus_ConvertString(status.Atk, status.Def);
}
void kzUICharacterPower::SetStatus_ConvertString(float atk, float def) {
    float duration = Owner().IsActive() ? mDuration : 0;
    if (textAtk) TextTweenExtension::SetTweenConvert(*textAtk, atk, duration);
    if (textDef) TextTweenExtension::SetTweenConvert(*textDef, def, duration);
}

void kzUIStatWithNext::Describe(engine::Fields& f) {
    f("textCurrent", textCurrent)("textNext", textNext)("objArrow", objArrow);
}
void kzUIStatWithNext::SetValue(const std::string& current, const std::string& next, bool isNext) {
    isNext = isNext && next != current;  // an arrow promises a gain
    if (textCurrent) textCurrent->SetText(current);
    if (textNext) textNext->SetText(next);
    if (textNext) textNext->Owner().SetActive(isNext);
    if (objArrow) objArrow->SetActive(isNext);
}
void kzUIStatWithNext::SetValue(EStatType stat, double current, double next, bool isNext) {
    std::string now = KZUtils::ConvertStatToDisplay(stat, current);
    std::string then = KZUtils::ConvertStatToDisplay(stat, next);
    // The short form of large numbers hides what a level brings. Nothing can be added to a factor ("x1.3").
    if (then == now && next > current && !now.starts_with("x"))
        then = "+" + KZUtils::ConvertStatToDisplay(stat, next - current);
    SetValue(now, then, isNext);
}
void kzUIStatWithNext::SetValue(EStat stat, double current, double next, bool isNext) {
    SetValue(EnumHelper::ToStatType(stat), current, next, isNext);
}
void kzUIStatWithNext::SetValue(EGrowthBuffType type, double current, double next, bool isNext) {
    switch (type) {
        case EGrowthBuffType::Atk:
        case EGrowthBuffType::Def:
        case EGrowthBuffType::Hp:
        case EGrowthBuffType::Recovery: return SetValue(EStatType::AtkMulty, current, next, isNext);
        case EGrowthBuffType::Attack_Speed:
        case EGrowthBuffType::Normal_Damage: return SetValue(EStatType::AtkPer, current, next, isNext);
        default: return;
    }
}
void kzUIStatWithNext::SetValue(int current, int next, bool isNext) {
    SetValue(std::to_string(current), std::to_string(next), isNext);
}

}  // namespace Kazven::UI
