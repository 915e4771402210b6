#include <gtest/gtest.h>

#include "data/profile/UserData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/expedition/Expedition.h"
#include "progress/hints/kzNotifyManager.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Holdings.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

// A dot that nothing puts out is soon overlooked.
TEST(RedDots, ShowOnlyWhatCanBeDoneNow) {
    constexpr auto Reason = eItemLogResult::UNKNOWN;
    constexpr int BetterStaff = 731003;
    Player player;
    for (int item : {ItemsData::ITEM_ID_DIAMOND, ItemsData::ITEM_ID_ATTR_DG_TICKET,
                     ItemsData::ITEM_ID_GOLD_DG_TICKET, ItemsData::ITEM_ID_EXP_DG_TICKET,
                     ItemsData::ITEM_ID_TIMEATTACK_TICKET, ItemsData::ITEM_ID_ARCANE_STONE})
        Have(item, 0);
    EquipmentsData& equipments = *EquipmentsData::Instance();
    const Witch& witch = *WitchsData::Instance()->CurrentWitch();
    const WitchStepInfo& next = *WitchsData::Instance()->GetWitchStepInfo(witch.WitchStep + 1);
    // Sent by two pets of level 10.
    ExpeditionPool offer = *ExpeditionData::Instance()->GetExpeditionPool(1);
    offer.ConditionTypeArray = {EExpeditionConditionType::Lv, EExpeditionConditionType::Lv};
    offer.ConditionCntArray = {10, 10};
    for (ExpeditionItem& slot : ExpeditionData::Instance()->ExpeditionInstance->ExpeditionItemList)
        if (slot.IsOpen()) slot.SetInfo(offer);
    auto addPet = [](int id) { PetsData::Instance()->AddPetObj(id, 1, Reason, false, false)->Lv = 10; };

    struct Case {
        const char* when;
        std::function<void()> happens;
        bool (*dot)();
        bool isLit;
    };
    using namespace kzNotifyManager;
    const Case cases[] = {
        {"all that a pet's promotion takes, which opens at stage 8",
         [] {
             PetsData::Instance()->AddPetObj(110101, 3, Reason, false, false);
             Have(ItemsData::ITEM_ID_ARCANE_STONE, 5);
             UserData::Instance()->SetHighestStage(7);
         },
         CheckNotifyPetManagement, false},
        {"which opens", [] { UserData::Instance()->SetHighestStage(8); }, CheckNotifyPetManagement, true},
        {"a ticket of a dungeon that opens at stage 14",
         [] { Have(ItemsData::ITEM_ID_GOLD_DG_TICKET, 2), UserData::Instance()->SetHighestStage(13); },
         CheckNotifyContents, false},
        {"which opens", [] { UserData::Instance()->SetHighestStage(14); }, CheckNotifyContents, true},
        {"one of two pets for an expedition", [&] { addPet(110101); }, CheckNotiExpedition, false},
        {"the other one, too", [&] { addPet(110102); }, CheckNotiExpedition, true},
        {"no ticket for the pick-up", [] {}, CheckNotifyPickupSummon, false},
        {"one ticket", [] { Have(ItemsData::ITEM_ID_PICKUP_SUMMON_TICKET, 1); }, CheckNotifyPickupSummon,
         true},
        {"stones for the staff", [] { Have(ItemsData::ITEM_ID_STAFF_LEVELUP_STONE, 1e6); },
         CheckNotifyWitchStaff, true},
        {"which is as good as it gets, while another lies in the bag",
         [&] {
             equipments.AddEquipment(BetterStaff, 1, Reason, false);
             Equipment& worn = *equipments.GetEquipmentObjectById(BetterStaff);
             WitchsData::Instance()->CurrentWitch()->EquipmentItem(worn);
             while (worn.AvailableLevelup(false)) worn.Levelup();
         },
         CheckNotifyWitchStaff, false},
        {"all but the stones for a promotion",
         [&] {
             for (int needed : next.Conditions)
                 if (needed != 0) equipments.AddEquipment(needed, 1, Reason, false);
         },
         CheckNotifyWitchStepup, false},
        {"the stones, too", [&] { Have(ItemsData::ITEM_ID_ARCANE_STONE, next.cost); }, CheckNotifyWitchStepup,
         true},
    };
    for (const Case& c : cases) {
        c.happens();
        EXPECT_EQ(c.dot(), c.isLit) << c.when;
    }
}
