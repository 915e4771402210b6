#include "screens/growth/summon/UISummonEquipment_Result.h"

#include <utility>

#include "engine/skeleton/SkeletonGraphic.h"
#include "items/equipment/Equipment.h"
#include "ui/UIFunctions.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UISummonEquipment_Result);

void UISummonEquipment_Result::Describe(engine::Fields& f) {
    UIDealtResult::Describe(f);
    f("RefSummonAnim", RefSummonAnim).Operation("OnClickSummon", &UISummonEquipment_Result::OnClickSummon);
}

void UISummonEquipment_Result::OnStart() {
    if (RefSummonAnim) CoverWideScreen(RefSummonAnim->Owner());
}
void UISummonEquipment_Result::ShowResult(ESummonType type, Summoned drawn) {
    mSummonType = type;
    SetCurrency({KindOf(type).Ticket});
    for (const auto& [button, count] : {std::pair(RefBtnReSummon_1, 1), std::pair(RefBtnReSummon_10, 10),
                                        std::pair(RefBtnReSummon_30, 30)}) {
        ShowCost(button, type, count);
        if (button) button->SetActive(CostOf(type, count).IsEnough);
    }
    std::vector<Data::Reward> pieces;
    for (const auto& equipment : drawn.Equipments) pieces.emplace_back(equipment->Info->id, 0);
    Deal(std::move(pieces));
}
void UISummonEquipment_Result::OnClickSummon(int cnt) {
    Pull(*this, mSummonType, cnt, [this](Summoned drawn) { ShowResult(mSummonType, std::move(drawn)); });
}

}  // namespace Kazven::UI
