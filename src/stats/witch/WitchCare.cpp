#include "stats/witch/WitchCare.h"

#include "data/framework/SaveSchedule.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::WitchCare {

using Data::ItemsData;
using Data::WitchsData;

namespace {

bool Refuse(const char* reason) {
    KZUtils::Tell(reason);
    return false;
}

}  // namespace

bool Stepup(Data::Witch& witch) {
    const Data::WitchStepInfo* next = WitchsData::Instance()->GetWitchStepInfo(witch.WitchStep + 1);
    if (!next) return Refuse("ALREADY_DONE_WITCH_STEPUP");
    if (!next->CheckCondition()) return Refuse("NOT_ENOUGH_WITCH_STEPUP_CONDITION");
    if (!ItemsData::Instance()->Pay(ItemsData::ITEM_ID_ARCANE_STONE, next->cost,
                                    eItemLogResult::D_WITCH_STEPUP))
        return false;
    witch.StepupWitch();
    SaveSchedule::ForceSave();
    return true;
}

bool BuySkin(int id) {
    const Data::WitchSkin* skin = WitchsData::Instance()->GetWitchSkinInfo(id);
    if (!skin || skin->SkinBuyType != EWitchSkinBuyType::Dia || WitchsData::Instance()->CheckBuyWitchSkin(id))
        return false;
    if (!ItemsData::Instance()->UseItem(ItemsData::ITEM_ID_DIAMOND, skin->DiaCost,
                                        eItemLogResult::D_BUY_WITCH_SKIN_DIA, true))
        return Refuse("NOT_ENOUGH_DIAMOND");
    WitchsData::Instance()->AddWitchSkin(id, eItemLogResult::I_BUY_WITCH_SKIN_DIA, true);
    SaveSchedule::ForceSave();
    return true;
}

}  // namespace Kazven::WitchCare
