#include <gmock/gmock.h>

#include <functional>

#include "data/stages/StagesData.h"
#include "engine/templates/Templates.h"
#include "items/equipment/EquipmentsData.h"
#include "items/expedition/Expedition.h"
#include "items/lab/LabsData.h"
#include "progress/events/EventCare.h"
#include "progress/quests/QuestsData.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchCare.h"
#include "stats/witch/WitchsData.h"
#include "support/Holdings.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;
using testing::Contains;

namespace {

template <class Kind>
Kind& EventOf(const char* key) {
    return dynamic_cast<Kind&>(*TotalEventsData::Instance()->GetEvent(key));
}

}  // namespace

// If a player does one thing and leaves, it stays done: its record is marked, though nothing has marked it
// before.
TEST(Saving, EveryDeedMarksWhatItChanges) {
    Player player;
    engine::Templates::Parse("UIAcquisition", "{}");
    for (int item :
         {ItemsData::ITEM_ID_GOLD, ItemsData::ITEM_ID_DIAMOND, ItemsData::ITEM_ID_ARCANE_STONE,
          ItemsData::ITEM_ID_SOUL_STONE, ItemsData::ITEM_ID_PET_EXP_POTION, ItemsData::ITEM_ID_DICE,
          ItemsData::ITEM_ID_RESEARCH_COIN, ItemsData::ITEM_ID_STAFF_LEVELUP_STONE, 621001, 670001,
          ItemsData::ITEM_ID_ATTR_DG_TICKET, ItemsData::ITEM_ID_TIMEATTACK_TOKEN})
        Have(item, 1e6);
    constexpr int PetId = 110401;
    PetsData::Instance()->AddPetObj(PetId, 5, eItemLogResult::UNKNOWN, false, false);
    for (int needed : WitchsData::Instance()->GetWitchStepInfo(1)->Conditions)
        if (needed != 0) EquipmentsData::Instance()->AddEquipment(needed, 9, eItemLogResult::UNKNOWN, false);
    TotalEventsData::Instance()->CreateEventInstance();
    player.Restart();

    PetsData& pets = *PetsData::Instance();
    ASSERT_TRUE(pets.ExistPet(PetId));
    Pet& pet = *pets.FindDragonDataById(PetId);
    Witch& witch = *WitchsData::Instance()->CurrentWitch();
    EquipmentsData& equipments = *EquipmentsData::Instance();
    Equipment& staff = *equipments.GetEquipmentObjectById(EquipmentsData::mDefaultStaff);
    Lab_DecompositionShop& shop = *LabsData::Instance()->LabDecompositionShopData;
    Expedition& expedition = *ExpeditionData::Instance()->ExpeditionInstance;
    StagesData& stages = *StagesData::Instance();
    TotalEventsData& events = *TotalEventsData::Instance();
    events.CreateEventInstance();
    shop.CheckReset();
    auto& pass = EventOf<kzIngameEvent_Pass>("moon_pass");
    auto& calendar = EventOf<kzIngameEvent_Login>("attendance");
    auto& stall = EventOf<kzIngameEvent_Shop>("festival_shop");
    auto& hunt = EventOf<kzIngameEvent_Quest>("night_hunt");
    pass.questValue = hunt.questValue = 1'000'000;
    std::vector<std::shared_ptr<const kzEventPassRewardInfo>> steps;
    for (const auto& [id, row] : events.eventPassRewardDic) steps.push_back(row);
    auto reached = [](Quest& quest) -> Quest& {
        quest.Curr = 1'000'000;
        return quest;
    };
    QuestsData& quests = *QuestsData::Instance();
    Quest& daily = reached(*quests.DailyQuestDic.begin()->second);
    Quest& weekly = reached(*quests.WeeklyQuestDic.begin()->second);
    Quest& achievement = reached(*quests.AchievementDic.begin()->second);
    Quest& ofSeason = reached(*quests.TimeLimitQuestDic.begin()->second.begin()->second);
    std::vector<Reward> goods;

    struct Deed {
        const char* what;
        std::string marks;
        std::function<void()> happens;
    };
    const Deed deeds[] = {
        {"a purchase", "PurchaseRecord/810008",
         [] { Items().Purchase(*Items().GetItemShopProduct(810008), {}, false, 0); }},
        {"something is spent", "Item/600001",
         [] { Items().UseItem(ItemsData::ITEM_ID_GOLD, 1, eItemLogResult::UNKNOWN, false); }},
        {"a quest is claimed", "DailyQuest/" + daily.UID(), [&] { daily.ReceiveReward(); }},
        {"a quest is claimed with all others", "WeeklyQuest/" + weekly.UID(),
         [&] { weekly.AllReveiveReward(&goods); }},
        {"an achievement, too", "Achievement/" + achievement.UID(),
         [&] { achievement.AllReveiveReward(&goods); }},
        {"a quest of a season", "TimeLimitQuest/" + ofSeason.UID(),
         [&] { ofSeason.AllReveiveReward(&goods); }},
        {"free rewards of a pass", "IngameEvent/moon_pass", [&] { EventCare::ClaimPass(pass, steps); }},
        {"a paid step of a pass", "IngameEvent/moon_pass", [&] { events.PurchaseEventPass("moon_pass", 1); }},
        {"and its rewards", "IngameEvent/moon_pass", [&] { EventCare::ClaimPass(pass, steps); }},
        {"the day's gift", "IngameEvent/attendance",
         [&] { EventCare::ClaimToday(calendar, eItemLogResult::I_EVENT_LOGIN_7); }},
        {"goods of an event", "IngameEvent/festival_shop",
         [&] { EventCare::Buy(stall, stall.shopList().front()); }},
        {"goals of an event", "IngameEvent/night_hunt", [&] { EventCare::ClaimGoals(hunt); }},
        {"the laboratory sells a pet", "LabDecompositionShop/Lab_DecompositionShop",
         [&] { shop.Purchase(shop.petList.front()); }},
        {"which is the player's", "Pet/" + std::to_string(shop.petList.back()),
         [&] { shop.Purchase(shop.petList.back()); }},
        {"the laboratory offers others", "LabDecompositionShop/Lab_DecompositionShop",
         [&] { shop.Reroll(); }},
        {"a research", "Lab_Research/1",
         [] { LabsData::Instance()->Research(*LabsData::Instance()->FindResearchInfoById(1)); }},
        {"the witch's training", "Witch/100001", [&] { witch.WitchStatList.front().Train(1, true); }},
        {"the witch's next step", "Witch/100001", [&] { WitchCare::Stepup(witch); }},
        {"a robe", "WitchSkin/960002", [] { WitchCare::BuySkin(960002); }},
        {"which is worn", "Witch/100001", [&] { witch.ChangeSkinID(EWitchSkinType::Costume, 960002); }},
        {"a staff is laid down", "Witch/100001", [&] { witch.UnEquipmentItem(staff); }},
        {"another is taken up", "Witch/100001", [&] { witch.EquipmentItem(staff); }},
        {"a staff level", "Equipment/731001", [&] { staff.Levelup(); }},
        {"ten levels of a pet", "Pet/110401", [&] { PetCare::Train(pet, 10); }},
        {"a grade of a pet", "Pet/110401", [&] { PetCare::Promote(pet); }},
        {"a growth part", "Pet/110401", [&] { PetCare::Grow(pet, EGrowthBuffType::Hp); }},
        {"new potentials", "Pet/110401", [&] { PetCare::Reroll(pet); }},
        {"another preset fights", "Deck/0", [] { DeckData::Instance()->LoadDeck(EDeckType::PRESET_2); }},
        {"an errand is changed", "Expedition/Expedition",
         [&] { expedition.ExpeditionItemList.front().Change(); }},
        {"all are changed", "Expedition/Expedition", [&] { expedition.ChangeIdle(); }},
        {"an errand begins", "Expedition/Expedition", [&] { expedition.ExpeditionItemList.front().Start(); }},
        {"and ends early", "Expedition/Expedition",
         [&] { expedition.ExpeditionItemList.front().ClaimNow(); }},
        {"a defeat in the tower", "Tower/TowerSaveData", [&] { stages.towerSaveData->TowerBuffStackUp(); }},
        {"a victory in the tower", "Tower/TowerSaveData",
         [&] { stages.towerSaveData->TowerClear(*stages.GetTowerStageInfo(1)); }},
        {"a dungeon is won", "ExpDungeon/ExpDungeonSave",
         [&] { stages.ExpDungeonSaveInst->Clear(*stages.GetExpDungeonInfo(3)); }},
        {"goods of the season", "TimeAttack/TimeAttackSave",
         [&] { stages.PurchaseTimeAttackShop(*stages.GetTimeAttackShopInfoList().front()); }},
        {"the next stage", "Stage/stage", [&] { stages.SetCurrStage(2); }},
    };
    for (const Deed& deed : deeds) {
        player.TakeMarks();
        deed.happens();
        EXPECT_THAT(player.TakeMarks(), Contains(deed.marks)) << deed.what;
    }
}
