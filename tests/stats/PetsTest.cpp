#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "data/framework/CsvReader.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/core/Random.h"
#include "foundation/OuterServices.h"
#include "items/inventory/ItemsData.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"
#include "support/Player.h"

using namespace Kazven;
using namespace Kazven::Data;

TEST(PetSummon, GuaranteePaysOnlyWhenTheDrawIsNotL) {
    struct Case {
        const char* what;
        bool first;
        double mileage, draw;  // 0.3 draws R, 0.99 L
        double left;
        bool isL;
    };
    constexpr Case Cases[] = {
        {"the first summon of an account", true, 0, 0.99, 1, false},
        {"an R", false, 10, 0.3, 11, false},
        {"the 150th", false, 149, 0.3, 0, true},
        {"a natural L keeps the points", false, 149, 0.99, 150, true},
        {"points left over", false, 150, 0.3, 1, true},
        {"a draw at the very end is an R", false, 0, 1, 1, false},
    };
    Player player;
    ItemsData& items = *ItemsData::Instance();
    int reserved = 0;  // screens that open later
    Outer().AddReserveUI = [&reserved](EContents) { ++reserved; };
    for (const Case& c : Cases) {
        UserData::Instance()->ThisUser->FirstSummon = !c.first;
        items.UseItem(ItemsData::ITEM_ID_SUMMON_MILEAGE,
                      items.GetItemCount(ItemsData::ITEM_ID_SUMMON_MILEAGE), eItemLogResult::UNKNOWN, false);
        items.AddItem(ItemsData::ITEM_ID_SUMMON_MILEAGE, c.mileage, eItemLogResult::UNKNOWN, false);
        reserved = 0;
        engine::Random::Script({c.draw});
        auto pet = PetsData::Instance()->GachaPet();
        EXPECT_EQ(pet->Rank == ERank::L, c.isL) << c.what;
        EXPECT_EQ(items.GetItemCount(ItemsData::ITEM_ID_SUMMON_MILEAGE), c.left) << c.what;
        EXPECT_EQ(reserved, c.isL ? 1 : 0) << c.what;
        if (c.first) {
            EXPECT_TRUE(std::ranges::find(PetsData::FirstSummonPool, pet->Id) !=
                        std::end(PetsData::FirstSummonPool));
        }
    }
}

TEST(PetSummon, PickupCountsForItselfAndSurvivesItsEnd) {
    Player player(Tables{{"PickupSummonTable",
                          "id,pet_id,start_date,end_date\n"
                          "1,110401,2026-12-01 00:00:00,2026-12-24 00:00:00\n"
                          "2,110402,2026-12-25 00:00:00,2026-12-31 00:00:00\n"}});
    PetsData& pets = *PetsData::Instance();
    pets.InitilizePickupSummon();
    ASSERT_TRUE(pets.IsValidPickupSummon());
    for (int i = 0; i < 149; ++i) {
        engine::Random::Script({0.3});
        pets.PickupGachaPet();
    }
    EXPECT_EQ(pets.GetPickupSummonFixCount(), 149);
    player.Restart();
    PetsData& again = *PetsData::Instance();
    again.InitilizePickupSummon();
    EXPECT_EQ(again.GetPickupSummonFixCount(), 149);
    engine::Random::Script({0.3, 1});
    auto pet = again.PickupGachaPet();
    EXPECT_EQ(pet->Rank, ERank::L);
    EXPECT_EQ(pet->Id, 110401) << "the featured pet stands once more at the end of its rank";
    EXPECT_EQ(again.GetPickupSummonFixCount(), 0);

    again.PickupGachaPet();
    Player::SetClock("2026-12-24 00:00:00");
    again.InitilizePickupSummon();
    EXPECT_FALSE(again.IsValidPickupSummon());
    EXPECT_TRUE(again.PickupGachaPet()) << "who has paid gets a pet";
    Player::SetClock("2026-12-25 00:00:00");
    again.InitilizePickupSummon();
    EXPECT_EQ(again.GetPickupSummonFixCount(), 0) << "the next pickup counts anew";
}

TEST(PetSummon, APickupIsThereInEveryYear) {
    Player player;
    for (const char* day : {"2027-01-01", "2029-07-31 23:59:59", "2040-12-31"}) {
        Player::SetClock(day);
        PetsData::Instance()->InitilizePickupSummon();
        EXPECT_TRUE(PetsData::Instance()->IsValidPickupSummon()) << day;
    }
}

TEST(Potentials, NothingIsLeftOfEarlierRolls) {
    Player player;
    Pet& pet = *PetsData::Instance()->AddPetObj(110401, 1, eItemLogResult::UNKNOWN, false, true);
    pet.LevelUp(89);
    for (int i = 0; i < 50; ++i) pet.GachaPotential();
    std::set<EStatType> given{EStatType::None};
    for (const PetPotential& slot : pet.PotentialListDic.At(EPetPotentialPreset::FIRST))
        given.insert(slot.statType);
    for (auto type : engine::EnumMembers<EStatType>())
        if (type != EStatType::Count && !given.contains(type)) {
            EXPECT_EQ(pet.PotentialStat[type], 0) << engine::EnumName(type);
        }
}

TEST(Records, NewPlayerStartsWithAPetAndReturningOnesWithTheirs) {
    Player player;
    auto& decks = *DeckData::Instance();
    Pet& first = *PetsData::Instance()->FindDragonDataById(PetsData::StartDragon_1);
    EXPECT_TRUE(decks.ContainDragon(EDeckType::PRESET_1, first.Uid));
    auto marks = player.TakeMarks();
    for (const char* record :
         {"Pet/110208", "Witch/100001", "Deck/1", "Equipment/731001", "Stage/stage", "userdatas"})
        EXPECT_TRUE(std::ranges::find(marks, record) != marks.end()) << record;

    // Someone who saved other pets has exactly those, whatever a new player gets.
    PetsData& pets = *PetsData::Instance();
    pets.AddPetObj(110301, 4, eItemLogResult::UNKNOWN, false, true)->LevelUp(20);
    player.Restart();
    ASSERT_EQ(PetsData::Instance()->PetObjectDic.Size(), 1u);
    EXPECT_EQ(PetsData::Instance()->GetPetLv(110301), 21);
}

TEST(Records, ComeBackAsTheyWere) {
    Player player;
    PetsData& pets = *PetsData::Instance();
    Pet& pet = *pets.AddPetObj(110401, 5, eItemLogResult::UNKNOWN, false, true);
    pet.LevelUp(89);
    for (int i = 0; i < 2; ++i) pet.EliteUp();
    pet.GachaPotential();
    pet.PotentialPresetChange(EPetPotentialPreset::SECOND);
    pet.GachaPotential();
    pet.GrowthPartsLvUp(*pets.GetPetGrowthInfo(EGrowthBuffType::Def));
    pet.bDecompositionLock = true;

    Witch& witch = *WitchsData::Instance()->CurrentWitch();
    witch.WitchStatList.front().Levelup(25, true);
    witch.StepupWitch();
    witch.ChangeSkinID(EWitchSkinType::Costume, 960001);
    WitchsData::Instance()->UpdateLordPos({-11.5f, 2});

    DeckData& decks = *DeckData::Instance();
    decks.AddPet(EDeckType::PRESET_2, pet.Uid, 3);
    decks.UpdateSelectDeckDragon(EDeckType::PRESET_2, pet.Uid, {-7.25f, 1.5f});
    decks.LoadDeck(EDeckType::PRESET_2);
    UserData::UserStat().SummonLv_Equip_Book.AddExp(70);
    UserData::UserStat().SummonLv_Equip_Book.GetReward(2);
    UserData::UserStat().SummonLv_Equip_Book.CheckReset();

    auto before = [&] {
        return engine::WriteJson(
            engine::ValueList{PetsData::Instance()->FindDragonDataById(110401)->ToDictionary(),
                              WitchsData::Instance()->CurrentWitch()->ToDictionary(),
                              (*DeckData::Instance())[EDeckType::PRESET_2]->ToDictionary(),
                              DeckData::Instance()->CurrDeck()->ToDictionary(),
                              UserData::UserStat().SummonLv_Equip_Book.ToDictionary()},
            true);
    };
    auto saved = before();
    Status petStat = pet.Stat, witchStat = witch.Stat;
    player.Restart();
    EXPECT_EQ(saved, before());
    PetsData::Instance()->CalculateStatAll();
    WitchsData::Instance()->CalculateStatusAll();
    EXPECT_FLOAT_EQ(PetsData::Instance()->FindDragonDataById(110401)->Stat.Atk, petStat.Atk);
    EXPECT_FLOAT_EQ(WitchsData::Instance()->CurrentWitch()->Stat.Hp, witchStat.Hp);
    EXPECT_EQ(WitchsData::Instance()->CurrentWitch()->Rank, ERank::Witch);
}

TEST(Records, BendToTheTablesOfToday) {
    Player player;
    PetsData& pets = *PetsData::Instance();
    const PetPotentialInfo& row = pets.PetPotentialInfoDic.begin()->second;
    ValueMap saved = pets.FindDragonDataById(PetsData::StartDragon_1)->ToDictionary();
    saved.Set("Elite", "99");
    saved.Set("PotentialPresetIdx", 7);
    saved.Set("Potential", ValueList{ValueMap{{"Value", row.MaxValue * 10}, {"Id", row.Id}, {"Rank", "C"}}});
    player.TakeMarks();
    pets.BeforeDataLoad(EDataType::Pet);
    pets.LoadDataFromServer(EDataType::Pet, "110208", saved);
    pets.LoadDataFromServer(EDataType::Pet, "999999", ValueMap{{"Id", "999999"}});
    pets.AfterWork();
    ASSERT_EQ(pets.PetObjectDic.Size(), 1u);
    Pet& pet = *pets.FindDragonDataById(PetsData::StartDragon_1);
    EXPECT_TRUE(pet.IsMaxElite());
    EXPECT_EQ(pet.Elite, 99) << "the grade counts again once the table has it";
    EXPECT_EQ(pet.PotentialStat[row.StatType], row.MaxValue);
    EXPECT_EQ(player.TakeMarks(), std::vector<std::string>{"Pet/110208"})
        << "the corrected pet is saved again";
}

TEST(Records, WitchKeepsWhatTheTablesStillHave) {
    Player player;
    WitchsData& witchs = *WitchsData::Instance();
    constexpr int Gone = 4711;
    ValueMap saved = witchs.CurrentWitch()->ToDictionary();
    saved.Set("WitchStatList",
              ValueList{ValueMap{{"Id", Gone}, {"Lv", 3}}, ValueMap{{"Id", 1}, {"Lv", 1'000'000}}});
    saved.Set("costume_id", ValueList{Gone, 961001, 962001, 960001});
    player.TakeMarks();
    witchs.BeforeDataLoad(EDataType::Witch);
    witchs.LoadDataFromServer(EDataType::Witch, "100001", saved);
    const Witch& witch = *witchs.CurrentWitch();
    ASSERT_EQ(witch.WitchStatList.size(), witchs.WitchStatInfoList.size());
    EXPECT_EQ(witch.WitchStatList.front().Lv, witchs.WitchStatInfoList.front().maxLv);
    EXPECT_EQ(witch.CostumeID, (std::array{0, 961001, 962001}));
    EXPECT_EQ(player.TakeMarks(), std::vector<std::string>{"Witch/100001"});
}

TEST(Decks, PetsStandWhereTheirSlotIs) {
    Player player;
    DeckData& decks = *DeckData::Instance();
    constexpr auto Deck = EDeckType::PRESET_5;
    decks.AddPet(Deck, "a");
    decks.AddPet(Deck, "b");
    decks.RemoveDragon(Deck, "a");
    EXPECT_EQ(decks.AddPet(Deck, "c")->Pos, engine::Vec3(-4, 4));
    EXPECT_FALSE(decks.AddPet(Deck, "x", 5));
    EXPECT_FALSE(decks.AddPet(Deck, "c", 0)) << "it stands there already";
    decks.LoadDeck(Deck);
    EXPECT_EQ(decks.CurrDeck()->UseIdx, 5);
    decks.UpdateSelectDeckDragon(Deck, "c", {1, 2});
    EXPECT_EQ((*decks.CurrDeck())["c"]->Pos, engine::Vec3(1, 2)) << "the deck that fights shares its places";
}

TEST(SummonLevels, OneGainClimbsSeveral) {
    Player player(Tables{{"UserSummonLevelTable",
                          "id,summon_type,lv,need_exp\n1,Equip_Summon_Staff,1,10\n2,Equip_Summon_Staff,2,10\n"
                          "3,Equip_Summon_Staff,3,0\n"}});
    SummonLevel& staff = UserData::UserStat().SummonLv_Equip_Staff;
    staff.AddExp(25);
    EXPECT_EQ(staff.Level, 3);
    EXPECT_EQ(staff.Exp, 5);
    EXPECT_TRUE(staff.isMaxLv());
    EXPECT_TRUE(UserData::UserStat().SummonLv_Gem.isMaxLv()) << "a kind without rows stands at its top";
}

TEST(WitchStats, PriceAndValueFollowTheRow) {
    WitchStatInfo row = [] {
        World world;
        return WitchStatInfo(
            CsvReader::Read(
                "id,stat_type,base_stat_per,add_stat_per,max_lv,devide_lv,gold_base,gold_factor_divide,"
                "gold_factor_multiply,gold_factor_pow\n1,Atk,2,0.1,100,10,100,2,3,2\n",
                "WitchStatTable")
                .front());
    }();
    WitchStat stat(row);
    stat.Lv = 25;
    EXPECT_FLOAT_EQ(stat.Value(), 60);
    stat.Lv = 10;
    EXPECT_EQ(stat.GetCost(2), 532);
    EXPECT_EQ(stat.GetCost(0), 0);
}
