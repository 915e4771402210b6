#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <map>
#include <utility>

#include "data/goals/MiscellaneousData.h"
#include "data/goals/kzQuestUtil.h"
#include "engine/core/Random.h"
#include "engine/input/InputGates.h"
#include "engine/ui/Finger.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/Text.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "local/LocalServices.h"
#include "local/adverts/LocalAdverts.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/services/KazvenAdmob.h"
#include "screens/growth/summon/Summons.h"
#include "screens/growth/summon/UISummonEquipment_Popups.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "stats/summons/SummonLevel.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "support/Holdings.h"
#include "support/Player.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

using Data::ItemsData;
using Data::PetsData;

struct SummonScreens : testing::Test {
    Player player{{}, "build/content"};

    SummonScreens() {
        Data::MiscellaneousData::Instance()->ContentsLockInfoDic.Clear();
        PetsData::Instance()->InitilizePickupSummon();
    }
    void Open(EContents contents) {
        UIManager::Open("UISummonAll", EUIOpenType::UNDER_MENU)->OnGotoContents(contents);
        player.Run(0.5);
    }
    static int StaffsOwned() {
        int owned = 0;
        const auto& staffs = Data::EquipmentsData::Instance()->EquipmentObjectDic.At(EEquipmentType::Staff);
        for (const auto& [id, staff] : staffs) owned += staff->Stack;
        return owned;
    }
    static bool IsActive(const char* screen, const std::string& path) {
        return UIManager::GetUI(screen)->Find(path)->IsActive();
    }
    static int CountActive(const char* screen, const std::string& path) {
        int count = 0;
        for (engine::SceneObject* child : UIManager::GetUI(screen)->Find(path)->Children())
            if (child->IsActive()) ++count;
        return count;
    }
    // All shares that a list tells, in percent.
    static double SumOfRates(const char* screen) {
        double sum = 0;
        for (engine::Text* text : UIManager::GetUI(screen)->GetComponentsInChildren<engine::Text>())
            if (text->Owner().Name == "Rate" && text->Owner().Parent()->Name != "Title")
                sum += std::stod(text->GetText());
        return sum;
    }
};

}  // namespace

TEST_F(SummonScreens, StaffsComeForTicketsThenForDiamonds) {
    Have(ItemsData::ITEM_ID_SUMMON_STAFF_TICKET, 19);
    Have(ItemsData::ITEM_ID_DIAMOND, 3999);
    int owned = StaffsOwned();
    Open(EContents::SummonStaff);
    player.Tap("UISummonAll/Body/Staff/RefBtnStaffBuy_Ten");
    player.Run(0.2);
    player.Tap("UISummonEquipment_Result/BtnSkip");
    player.Run(0.1);
    EXPECT_EQ(CountActive("UISummonEquipment_Result", "Large"), 10);
    EXPECT_EQ(Count(ItemsData::ITEM_ID_SUMMON_STAFF_TICKET), 9);

    player.Tap("UISummonEquipment_Result/ObjBtns/RefBtnReSummon_30");
    player.Run(3);
    EXPECT_EQ(CountActive("UISummonEquipment_Result", "Small"), 30);
    EXPECT_EQ(CountActive("UISummonEquipment_Result", "Large"), 0);
    EXPECT_EQ(Count(ItemsData::ITEM_ID_SUMMON_STAFF_TICKET), 9) << "all pulls are paid in one currency";
    EXPECT_EQ(Count(ItemsData::ITEM_ID_DIAMOND), 999);
    EXPECT_EQ(StaffsOwned(), owned + 40);
    EXPECT_FALSE(IsActive("UISummonEquipment_Result", "ObjBtns/RefBtnReSummon_30"));
    player.Tap("UISummonEquipment_Result/ObjBtns/ButtonClose");
    player.Run(0.2);
    EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches));
}

TEST_F(SummonScreens, ADoubleClickPaysOnce) {
    Have(ItemsData::ITEM_ID_SUMMON_STAFF_TICKET, 20);
    Open(EContents::SummonStaff);
    engine::Vec2 place = engine::Finger::SpotOf("UISummonAll/Body/Staff/RefBtnStaffBuy_One").position;
    for (double rest : {0.25, 2.0}) {
        player.Drag(place, place, 0.05);
        player.Run(rest);
    }
    EXPECT_EQ(Count(ItemsData::ITEM_ID_SUMMON_STAFF_TICKET), 19);
}

TEST_F(SummonScreens, TicketsForASummonLevelPayAtOnce) {
    Have(ItemsData::ITEM_ID_SUMMON_STAFF_TICKET, 0);
    Have(ItemsData::ITEM_ID_DIAMOND, 0);
    Data::EquipmentsData::SummonLevelOf(EEquipmentType::Staff)->Level = 2;
    Open(EContents::SummonStaff);
    const auto* label = UIManager::GetUI("UISummonAll")->Find("Body/Staff/RefBtnStaffBuy_Ten/Label");
    auto tells = [label] { return label->GetComponent<engine::Text>()->GetText(); };
    std::string before = tells();
    player.Tap("UISummonAll/Body/Staff/Level/Reward");
    player.Run(0.5);
    auto* popup = UIManager::GetUI("UISummonEquipment_Reward");
    popup->GetComponentsInChildren<UISummonEquipment_RewardItem>().front()->OnClickReward();
    EXPECT_GE(Count(ItemsData::ITEM_ID_SUMMON_STAFF_TICKET), 10);
    EXPECT_NE(tells(), before);
}

TEST_F(SummonScreens, AdvertsBringTenTwiceADay) {
    int owned = StaffsOwned();
    Open(EContents::SummonStaff);
    constexpr const char* Advert = "UISummonAll/Body/Staff/BtnStaffBuy_Ad";
    player.Tap(Advert);
    player.Run(0.5);
    EXPECT_EQ(StaffsOwned(), owned) << "there is no video";
    player.Tap("PopupMessage/Frame/Content/Buttons/Ok");
    player.Run(0.5);
    Have(ItemsData::ITEM_ID_AD_PASS, 1);
    int minute = 10;
    for (int expected : {10, 20, 20}) {
        Player::SetClock("2026-12-22 13:" + std::to_string(minute += 15) +
                         ":00");  // there is a pause between two
        player.Tap(Advert);
        player.Run(0.2);
        if (UIManager::IsExistUI("UISummonEquipment_Result")) UIManager::Close();
        player.Run(0.2);
        EXPECT_EQ(StaffsOwned(), owned + expected);
    }
}

TEST_F(SummonScreens, WhoHasWatchedAnAdvertGetsItsStaffsWithoutTheScreen) {
    OpenLocalServices();
    engine::Get<LocalAdverts>().End = EVideoEnd::Watched;
    KazvenFirebase::Instance()->loginType = ELoginType::Debug;
    KazvenFirebase::Instance()->DebugUUID = "luna";
    KazvenAdmob::Instance()->Initialize();
    int owned = StaffsOwned();
    Open(EContents::SummonStaff);
    player.Tap("UISummonAll/Body/Staff/BtnStaffBuy_Ad");
    engine::Destroy(UIManager::GetUI("UISummonAll"));
    player.Run(LocalAdverts::Length + 2);
    EXPECT_EQ(StaffsOwned(), owned + 10);
    EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches));
}

TEST_F(SummonScreens, LegendsIntroduceThemselvesOnce) {
    PetsData& pets = *PetsData::Instance();
    Summoned drawn;
    for (int id : {110401, 110301, 110401, 110302, 110302, 110302})
        drawn.Pets.push_back(pets.AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false));
    pets.NewGachaList = {110401, 110302};
    auto* screen = UIManager::Open("UISummonResultPet", EUIOpenType::UNDER_TOPBAR);
    dynamic_cast<SummonResult&>(*screen).ShowResult(ESummonType::Pet, drawn);
    player.Run(0.2);
    player.Tap("UISummonResultPet/ObjSkip");
    player.Run(0.7);
    EXPECT_TRUE(IsActive("UISummonResultPet", "ObjNewPet"));
    Have(ItemsData::ITEM_ID_SUMMON_TICKET, 10);
    engine::Vec2 next = engine::Finger::SpotOf("UISummonResultPet/ObjNewPet/Next").position;
    for (double rest : {0.25, 1.0}) {
        player.Drag(next, next, 0.05);
        player.Run(rest);
    }
    EXPECT_FALSE(IsActive("UISummonResultPet", "ObjNewPet"));
    EXPECT_EQ(CountActive("UISummonResultPet", "ObjPetList_Ten"), 6);
    int newcomers = 0;
    for (int i = 1; i <= 6; ++i)
        newcomers += IsActive("UISummonResultPet", "ObjPetList_Ten/Card" + std::to_string(i) + "/Card/New");
    EXPECT_EQ(newcomers, 2);

    // Again from here, to the end of the animation.
    EXPECT_EQ(Count(ItemsData::ITEM_ID_SUMMON_TICKET), 10) << "a double click pays for nothing";
    player.Tap("UISummonResultPet/ObjInfoGroup/Again");
    player.Run(0.2);
    EXPECT_EQ(Count(ItemsData::ITEM_ID_SUMMON_TICKET), 0);
    EXPECT_FALSE(IsActive("UISummonResultPet", "ObjPetList_Ten"));
    player.Run(4);
    if (IsActive("UISummonResultPet", "ObjNewPet")) player.Tap("UISummonResultPet/ObjNewPet/SkipNew");
    player.Run(1);
    EXPECT_EQ(CountActive("UISummonResultPet", "ObjPetList_Ten"), 10);
}

TEST_F(SummonScreens, APickupThatEndsGivesWayToThePets) {
    Player::SetClock("2028-11-30 23:59:50");
    PetsData::Instance()->InitilizePickupSummon();
    Have(ItemsData::ITEM_ID_DIAMOND, 5000);
    Open(EContents::SummonPickup);
    EXPECT_TRUE(IsActive("UISummonAll", "Body/Pickup"));
    player.Run(12);
    EXPECT_TRUE(IsActive("UISummonAll", "Body/Pet"));
    EXPECT_FALSE(IsActive("UISummonAll", "Body/RefTab/Pickup"));
    EXPECT_EQ(Count(ItemsData::ITEM_ID_DIAMOND), 5000);
}

TEST_F(SummonScreens, OddsAddUpToACertainty) {
    for (const char* popup : {"UIPetSummonRatePopup", "UIPickupSummonRatePopup", "UIPotentialRatePopup"}) {
        UIManager::Open(popup, EUIOpenType::POPUP);
        player.Run(0.3);
        EXPECT_NEAR(SumOfRates(popup), 100, 0.2) << popup << ", whose shares are rounded";
    }
    for (EEquipmentType type : {EEquipmentType::Staff, EEquipmentType::Book})
        for (int level = 1; level <= 10; ++level) {
            double sum = 0;
            for (const auto& outcome : Data::EquipmentsData::Instance()->GetSummonOdds(type, level))
                sum += outcome.Share;
            EXPECT_NEAR(sum, 1, 1e-6) << level;
        }
}

TEST_F(SummonScreens, StaffsComeAsOftenAsIsTold) {
    Data::EquipmentsData& equipments = *Data::EquipmentsData::Instance();
    constexpr int Draws = 1000;
    std::map<int, int> drawn;
    for (int i = 0; i < Draws; ++i) {
        engine::Random::Script({(i + 0.5) / Draws});
        ++drawn[equipments.NewGacha(EEquipmentType::Staff)->Id];
    }
    for (const auto& outcome : equipments.GetSummonOdds(EEquipmentType::Staff, 1))
        EXPECT_NEAR(drawn[outcome.Info->id], outcome.Share * Draws, 1) << outcome.Info->id;
}

TEST_F(SummonScreens, TheFirstTenHoldABetterOneThanTheWitchWears) {
    for (EEquipmentType type : {EEquipmentType::Staff, EEquipmentType::Book}) {
        const auto worn = Data::WitchsData::Instance()->CurrentWitch()->Worn(type);
        double noBetter = 0;
        for (const auto& outcome : Data::EquipmentsData::Instance()->GetSummonOdds(type, 1))
            if (outcome.Info->grade <= worn->Info->grade) noBetter += outcome.Share;
        EXPECT_LT(std::pow(noBetter, 10), 0.002);
    }
}

// Whisk points at "Equip" once there is a better one to wear, and at "Promotion" once a pet has its copies.
TEST_F(SummonScreens, ToursWaitUntilTheirButtonCanBePressed) {
    Have(ItemsData::ITEM_ID_ARCANE_STONE, 100);
    auto get = [](int equipment) {
        Data::EquipmentsData::Instance()->AddEquipment(equipment, 1, eItemLogResult::UNKNOWN, false);
    };
    const std::pair<EBehaviour, std::function<void()>> cases[]{
        {EBehaviour::condition_summon_staff, [&] { get(731002); }},
        {EBehaviour::condition_summon_book, [&] { get(732002); }},
        {EBehaviour::condition_pet_elite,
         [] { PetsData::Instance()->AddPetObj(110101, 10, eItemLogResult::UNKNOWN, false, true); }}};
    for (const auto& [tour, prepare] : cases) {
        EXPECT_EQ(kzQuestUtil::GetBehaviourValue(tour, 0), 0) << engine::EnumName(tour);
        prepare();
        EXPECT_EQ(kzQuestUtil::GetBehaviourValue(tour, 0), 1) << engine::EnumName(tour);
    }
    ASSERT_TRUE(PetCare::Promote(*PetsData::Instance()->FindDragonDataById(110101)));
    EXPECT_TRUE(PetsData::Instance()->AvailableUpgradePet());
    EXPECT_EQ(kzQuestUtil::GetBehaviourValue(EBehaviour::condition_pet_elite, 0), 0) << "she knows how";
}

TEST_F(SummonScreens, ALevelPaysOnce) {
    Data::SummonLevel& level = *Data::EquipmentsData::SummonLevelOf(EEquipmentType::Book);
    level.Level = 2;
    Have(ItemsData::ITEM_ID_SUMMON_BOOK_TICKET, 0);
    Open(EContents::SummonBook);
    player.Tap("UISummonAll/Body/Book/Level/Reward");
    player.Run(0.5);
    engine::SceneObject& rows =
        *UIManager::GetUI("UISummonEquipment_Reward")->Find("Frame/Content/List/Rows");
    for (size_t i = 0; i < 2; ++i) {
        rows.Child(i).Name = "Row" + std::to_string(i);
        player.Tap("UISummonEquipment_Reward/Frame/Content/List/Rows/" + rows.Child(i).Name + "/Take");
        player.Run(0.5);
        if (i == 0) UIManager::Close();  // what has come
        player.Run(0.3);
    }
    EXPECT_EQ(Count(ItemsData::ITEM_ID_SUMMON_BOOK_TICKET), 20) << "the next level has not been reached";
    EXPECT_FALSE(IsActive("UISummonAll", "Body/Book/Level/Reward/Badge"));
    EXPECT_FALSE(Data::EquipmentsData::Instance()->ClaimSummonLevel(EEquipmentType::Book, 2));
}

}  // namespace Kazven::UI
