#include <gtest/gtest.h>

#include "data/profile/UserData.h"
#include "engine/ui/Text.h"
#include "items/inventory/ItemsData.h"
#include "screens/ShortcutManager.h"
#include "screens/growth/pets/kzUIPetInfoGroup.h"
#include "screens/growth/pets/kzUIPetList.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "support/Player.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

using Data::ItemsData;
using Data::PetsData;

void Have(int id, double count) {
    ItemsData& items = *ItemsData::Instance();
    items.AddItem(id, count - items.GetItemCount(id), eItemLogResult::UNKNOWN, false);
}

struct PetManagement : testing::Test {
    Player player{{}, "build/content"};
    Data::Pet& pet = *PetsData::Instance()->FindDragonDataById(PetsData::StartDragon_1);

    void Open(EContents contents) {
        Data::UserData::Instance()->SetHighestStage(100);
        ShortcutManager::GotoPetManagement()->OnGotoContents(contents);
        player.Run(0.5);
    }
    static constexpr const char* Details = "UIDragonManagement/Body/RefPetInfo/";
    void Tap(const std::string& part) {
        player.Tap(Details + part);
        player.Run(0.3);
    }
};

}  // namespace

TEST_F(PetManagement, LevelsGoUpToTheCapAndCostWhatTheButtonSays) {
    Have(ItemsData::ITEM_ID_PET_EXP_POTION, 1e7);
    Open(EContents::PetLevelup);
    pet.Lv = pet.limitLv - 5;
    double price = pet.CostForLevelup(5);
    Tap("RefLevelup/RadioLevelupValue/x10");
    Tap("RefLevelup/BtnLevelup");
    EXPECT_EQ(pet.Lv, pet.limitLv);
    EXPECT_EQ(ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_PET_EXP_POTION), 1e7 - price);
    Tap("RefLevelup/BtnLevelup");
    EXPECT_EQ(pet.Lv, pet.limitLv);
}

TEST_F(PetManagement, PromotionIsOfferedToThoseWhoHaveAllItTakes) {
    Have(ItemsData::ITEM_ID_ARCANE_STONE, 1e6);
    Open(EContents::PetElite);
    auto& screen = *UIManager::GetUI("UIDragonManagement");
    const auto& button = *screen.Find("Body/RefPetInfo/RefEliteup/BtnEliteUp")->GetComponent<engine::Image>();
    const engine::SceneObject& badge =
        *screen.GetComponentInChildren<kzUIPetListItem>()->Owner().Find("Badge");
    for (int copies : {0, 100, 0}) {
        pet.SetStack(copies);
        screen.GetComponentInChildren<kzUIPetInfoGroup>()->Refresh();
        EXPECT_EQ(badge.IsActive(), copies > 0);
        EXPECT_EQ(button.Picture == engine::Sprite::Find("AtlasKit/button-cost"), copies > 0);
    }
    pet.SetStack(100);
    Have(ItemsData::ITEM_ID_ARCANE_STONE, 0);
    screen.GetComponentInChildren<kzUIPetInfoGroup>()->Refresh();
    Have(ItemsData::ITEM_ID_ARCANE_STONE, 1e6);  // a boss below has paid
    player.Run(0.1);
    EXPECT_EQ(button.Picture, engine::Sprite::Find("AtlasKit/button-cost"));
}

TEST_F(PetManagement, EverythingMayCloseOverAPromotion) {
    Have(ItemsData::ITEM_ID_ARCANE_STONE, 1e6);
    pet.SetStack(100);
    auto first = PetsData::Instance()->AddPetObj(110402, 1, eItemLogResult::UNKNOWN, false, false);
    auto& decks = *Data::DeckData::Instance();
    decks.AddPet(static_cast<Data::EDeckType>(decks.CurrDeck()->UseIdx), first->Uid, 0);
    decks.AddPet(pet.Uid);
    Open(EContents::PetElite);  // at the one who can be promoted
    Tap("RefEliteup/BtnEliteUp");
    EXPECT_EQ(pet.Elite, 1);
    EXPECT_EQ(UIManager::Instance()->Stack.Count(), 2);
    UIManager::CloseAll();
    player.Run(0.3);
}

TEST_F(PetManagement, OpensAtOneWhoCanGrow) {
    auto add = [](int id) {
        return PetsData::Instance()->AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false);
    };
    PetPtr low = add(110101), outside = add(110102), rare = add(110301);
    Data::DeckData::Instance()->AddPet(pet.Uid);
    Data::DeckData::Instance()->AddPet(low->Uid);
    auto opensAt = [this](EContents contents) {
        Open(contents);
        const auto* name = UIManager::GetUI("UIDragonManagement")->Find("Body/RefPetInfo/RefStat/Title");
        std::string shown = name->GetComponent<engine::Text>()->GetText();
        UIManager::CloseAll();
        return shown;
    };
    pet.Lv = pet.limitLv;
    low->Lv = 2;
    EXPECT_EQ(opensAt(EContents::PetLevelup), low->Name());
    Have(ItemsData::ITEM_ID_PET_EXP_POTION, outside->CostForLevelup(1));
    EXPECT_EQ(opensAt(EContents::PetLevelup), outside->Name()) << "the milk is not enough for the team";
    Have(ItemsData::ITEM_ID_PET_EXP_POTION, 1e6);
    EXPECT_EQ(opensAt(EContents::PetLevelup), low->Name());
    EXPECT_EQ(opensAt(EContents::PetElite), pet.Name()) << "nobody can be promoted";
    Have(ItemsData::ITEM_ID_ARCANE_STONE, 1e6);
    outside->SetStack(100);
    EXPECT_EQ(opensAt(EContents::PetElite), outside->Name());
    EXPECT_EQ(opensAt(EContents::PetPotential), rare->Name());
    Have(ItemsData::MakeAttrStoneId(low->Attr()), 20);
    EXPECT_EQ(opensAt(EContents::PetGrowthParts), low->Name()) << "one of its parts";
}

TEST_F(PetManagement, RollsLeaveLockedPotentialsAndAskForRareOnes) {
    while (!pet.IsMaxElite()) pet.EliteUp();
    pet.ForceLevelup(pet.limitLv);
    Have(ItemsData::ITEM_ID_DICE, 100);
    auto& slots = *PetsData::Instance()->GetPetPotentialList(&pet);
    slots[0] = {EStatType::AtkPer, 0.1f, 101, false, EItemRank::SS};
    Open(EContents::PetPotential);
    Tap("RefPotential/BtnChange");
    EXPECT_EQ(ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_DICE), 100) << "it asks first";
    UIManager::Close();
    player.Run(0.3);
    Tap("RefPotential/Slot0/Keep");
    Tap("RefPotential/BtnChange");
    EXPECT_EQ(ItemsData::Instance()->GetItemCount(ItemsData::ITEM_ID_DICE), 90);
    EXPECT_EQ(slots[0].Rank, EItemRank::SS);
    EXPECT_NE(slots[1].Id, 0);
}

TEST_F(PetManagement, TheSelectedPetStaysSelectedInAnotherOrder) {
    for (int id : {110101, 110102, 110402})
        PetsData::Instance()->AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false)->Lv = id % 100;
    Open(EContents::PetManagement);
    auto tap = [this](const std::string& path) {
        player.Tap("UIDragonManagement/Body/RefPetList/" + path);
        player.Run(0.3);
    };
    auto selected = [] {
        std::string names;
        for (auto* cell : UIManager::GetUI("UIDragonManagement")->GetComponentsInChildren<kzUIPetListItem>())
            if (cell->Owner().Find("Selected")->IsActive())
                names += cell->Owner().Find("Name")->GetComponent<engine::Text>()->GetText();
        return names;
    };
    tap("Pets/CellPetListed[3]");
    std::string chosen = selected();
    EXPECT_FALSE(chosen.empty());
    for (const char* order : {"Lv_Greater", "Grade_Less"}) {
        tap("RefSorter");
        tap(std::string("BtnSorter/") + order);
        EXPECT_EQ(selected(), chosen) << order;
    }
}

TEST(PetOrder, TeamFirstThenAsChosenThenByRankAndId) {
    Player player;
    PetsData& data = *PetsData::Instance();
    auto add = [&](int id, int lv) {
        auto pet = data.AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false);
        pet->Lv = lv;
        return pet;
    };
    PetPtr low = add(110101, 5), high = add(110102, 50), rare = add(110402, 5);
    PetPtr inTeam = data.FindDragonDataById(PetsData::StartDragon_1);
    PetPtr shown = OwnedOrShown(data.PetInfoDic.At(110401));
    shown->Lv = 99;
    kzUIPetListSorter& sorter = engine::CreateObject("Sorter").AddComponent<kzUIPetListSorter>();
    struct Case {
        const char* choice;
        std::vector<PetPtr> order;
    };
    for (const Case& one : {Case{"Lv_Greater", {inTeam, high, rare, low, shown}},
                            Case{"Lv_Less", {inTeam, rare, low, high, shown}},
                            Case{"Grade_Greater", {inTeam, rare, low, high, shown}},
                            Case{"Grade_Less", {inTeam, low, high, rare, shown}}}) {
        std::vector<PetPtr> pets{shown, low, rare, inTeam, high};
        sorter.OnClickSortType(one.choice);
        sorter.Sort(pets, *(*Data::DeckData::Instance())[Data::EDeckType::PRESET_1]);
        EXPECT_EQ(pets, one.order) << one.choice;
    }
}

}  // namespace Kazven::UI
