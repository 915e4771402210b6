#include <gtest/gtest.h>

#include "data/profile/UserData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "progress/hints/GrowthAdvice.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Player.h"

using namespace Kazven;
using Data::EquipmentsData, Data::ItemsData;

// Each thing helps more than those above it.
TEST(GrowthAdvice, TellsWhatHelpsMostNow) {
    constexpr int BetterStaff = 731003;
    Player player;
    Data::UserData::Instance()->SetHighestStage(2);
    Data::DeckData::Instance()->LoadMainStageDeck();
    auto earn = [](int item, double count) {
        ItemsData::Instance()->AddItem(item, count, eItemLogResult::UNKNOWN, false);
    };
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"Screen/DefeatHint", [] {}},
        {"Screen/AdviceTrain", [&] { earn(ItemsData::ITEM_ID_GOLD, 10); }},
        {"Screen/AdviceStaff", [&] { earn(ItemsData::ITEM_ID_STAFF_LEVELUP_STONE, 50); }},
        {"Screen/AdviceStaff", [&] { earn(ItemsData::ITEM_ID_DIAMOND, 999); }},  // is saved for later
        {"Screen/AdviceGoldDungeon",
         [&] {
             Data::UserData::Instance()->SetHighestStage(14);
             earn(ItemsData::ITEM_ID_GOLD_DG_TICKET, 1);
         }},
        {"Screen/AdviceSummon", [&] { earn(ItemsData::ITEM_ID_SUMMON_STAFF_TICKET, 1); }},
        {"Screen/AdvicePromote",
         [&] {
             earn(ItemsData::ITEM_ID_ARCANE_STONE, 100);
             int fighter = Data::DeckData::Instance()->CurrDeck()->GetUsedPetList().front()->Id;
             Data::PetsData::Instance()->AddPetObj(fighter, 10, eItemLogResult::UNKNOWN, false, false);
         }},
        {"Screen/AdviceTrain", [&] { earn(ItemsData::ITEM_ID_GOLD, 1000); }},
        {"Screen/AdviceWearStaff",
         [&] { EquipmentsData::Instance()->AddEquipment(BetterStaff, 1, eItemLogResult::UNKNOWN, false); }},
        {"Screen/AdviceTrain",
         [&] {
             auto staff = EquipmentsData::Instance()->GetEquipmentObjectById(BetterStaff);
             Data::WitchsData::Instance()->CurrentWitch()->EquipmentItem(*staff);
         }},
    };
    for (const auto& [advice, happens] : cases) {
        happens();
        EXPECT_STREQ(GrowthAdvice::Best().Term, advice);
    }
}
