#include "screens/growth/summon/UISummon_Pet.h"

#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "foundation/KZLocalization.h"
#include "foundation/OtherExtension.h"
#include "online/gameserver/VirtualServerManager.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/SkeletonForUI.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UISummon_Pet);
ENGINE_COMPONENT(UISummon_Pickup);

using Data::PetsData;

void UISummon_Pet::Describe(engine::Fields& f) {
    UISummon_Base::Describe(f);
    f("TMPSummonFixCnt", TMPSummonFixCnt);
    f.Operation("OnClickShowRateInfoBtn", &UISummon_Pet::OnClickShowRateInfoBtn);
}
void UISummon_Pet::Refresh() {
    UISummon_Base::Refresh();
    ShowPullsToLegend(TMPSummonFixCnt, Type);
}
void UISummon_Pet::OnClickShowRateInfoBtn() {
    UIManager::Open(Type == ESummonType::Pickup ? "UIPickupSummonRatePopup" : "UIPetSummonRatePopup",
                    EUIOpenType::POPUP);
}

// --- the pickup

void UISummon_Pickup::Describe(engine::Fields& f) {
    UISummon_Pet::Describe(f);
    f("Featured", Featured)("tmpTooltip", tmpTooltip)("remainTime", remainTime);
}
void UISummon_Pickup::Refresh() {
    UISummon_Pet::Refresh();
    RefreshSkeleton();
}
void UISummon_Pickup::RefreshSkeleton() {
    const Data::PetInfo* pet = PetsData::Instance()->GetPickupPetInfo();
    engine::Vec2 place = PetsData::Instance()->GetPickupSummonSkeletonPos();
    if (Featured) Featured->SetPosition(place.x, place.y);
    if (Featured && pet) Featured->ChangeDragonSkeletonAsset(pet->code, "Idle");
    Write(tmpTooltip,
          pet ? engine::Format(KZLocalization::GetConstString("PICKUP_SUMMON_TOOLTIP"), pet->Name()) : "");
}

engine::Task<> UISummon_Pickup::C_RefreshTime() {
    while (PetsData::Instance()->IsValidPickupSummon()) {
        engine::TimeSpan left = PetsData::Instance()->GetPickupSummonEndDate() - VirtualServerManager::NOW();
        Write(remainTime, engine::Format("{0} : {1}", KZLocalization::GetConstString("EVENT_END_LIMIT"),
                                         OtherExtension::TOLocalStringSpendTimeShort(left)));
        co_await engine::Seconds(1);
    }
    if (_parents) _parents->InitPage(static_cast<int>(ESummonType::Pet));
}

}  // namespace Kazven::UI
