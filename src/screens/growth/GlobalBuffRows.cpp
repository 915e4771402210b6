#include "screens/growth/GlobalBuffRows.h"

#include "engine/templates/Fields.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "stats/skills/GlobalBuffInfo.h"
#include "ui/Parts.h"
#include "ui/widgets/StatWidgets.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIGlobalBuffItem);
ENGINE_COMPONENT(kzUIGlobalBuffItem_Next);

std::string GlobalBuffName(EApplyType applyType, EStatType statType) {
    return KZLocalization::GetConstString("APPLY_TYPE_" + engine::EnumName(applyType)) + " " +
           KZLocalization::GetConstString("STAT_TYPE_" + engine::EnumName(statType));
}

void kzUIGlobalBuffItem::Describe(engine::Fields& f) { f("TextName", TextName)("TextValue", TextValue); }
void kzUIGlobalBuffItem::SetData(const Data::GlobalBuffInfo& info, int buffLv) {
    SetData(info.ApplyType, info.StatType, info.GetBuffValue(buffLv));
}
void kzUIGlobalBuffItem::SetData(EApplyType applyType, EStatType statType, float value) {
    Write(TextName, GlobalBuffName(applyType, statType));
    Write(TextValue, KZUtils::ConvertStatToDisplay(statType, value));
}

void kzUIGlobalBuffItem_Next::Describe(engine::Fields& f) {
    f("ImgStat", ImgStat)("TextName", TextName)("RefStat", RefStat);
}
void kzUIGlobalBuffItem_Next::SetData(const Data::GlobalBuffInfo& info, int buffLv, bool isNext) {
    SetData(info.ApplyType, info.StatType, info.GetBuffValue(buffLv), info.GetBuffValue(buffLv + 1), isNext);
}
void kzUIGlobalBuffItem_Next::SetData(EApplyType applyType, EStatType statType, float value, float next,
                                      bool isNext) {
    Picture(ImgStat, GetStatIcon(statType));
    Write(TextName, GlobalBuffName(applyType, statType));
    if (RefStat) RefStat->SetValue(statType, static_cast<double>(value), static_cast<double>(next), isNext);
}

}  // namespace Kazven::UI
