#include "screens/growth/summon/Summons.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "data/framework/SaveSchedule.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/input/InputGates.h"
#include "engine/routines/Waits.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "foundation/Const.h"
#include "foundation/KZLocalization.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "progress/hints/kzNotifyManager.h"
#include "screens/ShortcutManager.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "ui/MiniLoading.h"
#include "ui/Parts.h"
#include "ui/Toasts.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

using Data::EquipmentsData;
using Data::ItemsData;
using Data::PetsData;

namespace {

constexpr double LongestWrite = 5;  // seconds: what was drawn is owned already

constexpr SummonKind Kinds[] = {
    {ItemsData::ITEM_ID_SUMMON_BOOK_TICKET, Const::SUMMON_EQUIP_DIA_COST, EContents::SummonBook,
     "UISummonEquipment_Result", EBehaviour::condition_summon_book, kzNotifyManager::CheckNotifySummonBook},
    {ItemsData::ITEM_ID_SUMMON_STAFF_TICKET, Const::SUMMON_EQUIP_DIA_COST, EContents::SummonStaff,
     "UISummonEquipment_Result", EBehaviour::condition_summon_staff, kzNotifyManager::CheckNotifySummonStaff},
    {ItemsData::ITEM_ID_SUMMON_TICKET, Const::DIA_COST_ONE, EContents::SummonPet, "UISummonResultPet",
     EBehaviour::condition_collection, kzNotifyManager::CheckNotifySummonPet},
    {ItemsData::ITEM_ID_PICKUP_SUMMON_TICKET, Const::PICKUP_SUMMON_DIA_COST, EContents::SummonPet,
     "UISummonResultPet", EBehaviour::condition_collection, kzNotifyManager::CheckNotifyPickupSummon}};

Summoned Draw(ESummonType type, int count) {
    switch (type) {
        case ESummonType::Book:
        case ESummonType::Staff:
            return {{}, EquipmentsData::Instance()->Summon(EquipmentOf(type), count, true)};
        case ESummonType::Pet: return {PetsData::Instance()->Summon(count), {}};
        case ESummonType::Pickup: return {PetCare::PickupSummon(count), {}};
        default: return {};
    }
}

engine::Task<> WaitAndShow(Summoned drawn, ShowSummoned show) {
    Suspense suspense;
    if (SaveSchedule::SAVE_WAIT()) {
        engine::GateGuard touches(engine::Gate::Touches);
        auto loading = MiniLoading::ShowMiniLoading();
        double end = engine::Time::SinceStart() + LongestWrite;
        co_await engine::Until(
            [end] { return !SaveSchedule::SAVE_WAIT() || engine::Time::SinceStart() >= end; });
    }
    show(std::move(drawn));
}

}  // namespace

const SummonKind& KindOf(ESummonType type) { return Kinds[static_cast<size_t>(type)]; }
EEquipmentType EquipmentOf(ESummonType type) {
    return type == ESummonType::Staff ? EEquipmentType::Staff : EEquipmentType::Book;
}
bool IsOpen(ESummonType type) {
    return ShortcutManager::CheckConditionOnly(KindOf(type).Contents) &&
           (type != ESummonType::Pickup || PetsData::Instance()->IsValidPickupSummon());
}

void Pull(engine::Component& on, ESummonType type, int count, ShowSummoned show) {
    if (count > 0) ShowWhenSaved(on, Draw(type, count), std::move(show));
}
void ShowWhenSaved(engine::Component& on, Summoned drawn, ShowSummoned show) {
    if (drawn.Pets.empty() && drawn.Equipments.empty()) return;
    GameManager::ForceSave2();  // at once: the player waits for it
    on.StartRoutine(WaitAndShow(std::move(drawn), std::move(show)));
}

SummonCost CostOf(ESummonType type, int count) {
    const SummonKind& kind = KindOf(type);
    const ItemsData& items = *ItemsData::Instance();
    if (items.UseableItem(kind.Ticket, count)) return {kind.Ticket, static_cast<double>(count), true};
    double diamonds = kind.Diamonds * count;
    return {ItemsData::ITEM_ID_DIAMOND, diamonds, items.UseableItem(ItemsData::ITEM_ID_DIAMOND, diamonds)};
}
void ShowCost(const engine::Ref<PayableButton>& button, ESummonType type, int count) {
    if (!button) return;
    SummonCost cost = CostOf(type, count);
    bool isEquipment = type == ESummonType::Book || type == ESummonType::Staff;
    button->SetCost(cost.Item, cost.Count, true);
    button->OnPurse = [button, type, count] { ShowCost(button, type, count); };
    // Nobody is asked. So the button changes its colour when it takes diamonds in place of tickets.
    if (button->Look && cost.IsEnough && cost.Item == ItemsData::ITEM_ID_DIAMOND)
        Picture(button->Look->FrameBtn, engine::Sprite::Find("AtlasKit/button-cost"));
    button->SetBuyText(isEquipment && !cost.IsEnough
                           ? KZLocalization::GetConstString("PASS_REWARD_NOT_PURCHASE")
                           : engine::Format(KZLocalization::GetConstString("EQUIPMENT_BUY_CNT"), count));
}

int PullsToLegend(ESummonType type) {
    // Legends that came by themselves leave the count as it is, and it runs on.
    int left =
        type == ESummonType::Pickup
            ? Const::PICKUP_SUMMON_FIX_CNT - PetsData::Instance()->GetPickupSummonFixCount()
            : Const::SUMMON_FIX_COUNT -
                  static_cast<int>(ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_SUMMON_MILEAGE));
    return std::max(left, 0);
}
void ShowPullsToLegend(const engine::Ref<engine::Text>& label, ESummonType type) {
    Write(label,
          engine::Format("{0} {1}", KZLocalization::GetConstString("SUMMON_FIX_COUNT"), PullsToLegend(type)));
}

}  // namespace Kazven::UI
