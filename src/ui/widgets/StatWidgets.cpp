#include "ui/widgets/StatWidgets.h"

#include "engine/templates/Fields.h"
#include "foundation/EnumHelper.h"
#include "foundation/KZUtils.h"
#include "foundation/TextTweenExtension.h"
#include "stats/characters/Character.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUICharacterPower);
ENGINE_COMPONENT(kzUIStatWithNext);

namespace {

constexpr float mDuration = 0.5f;  // seconds of counting

}  // namespace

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
    if (textCurrent) textCurrent->SetText(current);
    if (textNext) textNext->SetText(next);
    if (textNext) textNext->Owner().SetActive(isNext);
    if (objArrow) objArrow->SetActive(isNext);
}
void kzUIStatWithNext::SetValue(EStatType stat, double current, double next, bool isNext) {
    SetValue(KZUtils::ConvertStatToDisplay(stat, current), KZUtils::ConvertStatToDisplay(stat, next), isNext);
}
void kzUIStatWithNext::SetValue(EStat stat, double current, double next, bool isNext) {
    SetValue(EnumHelper::ToStatType(stat), current, next, isNext);
}
void kzUIStatWithNext::SetValue(int current, int next, bool isNext) {
    SetValue(std::to_string(current), std::to_string(next), isNext);
}

}  // namespace Kazven::UI
