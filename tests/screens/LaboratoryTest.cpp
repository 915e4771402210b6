#include <gtest/gtest.h>

#include "data/goals/MiscellaneousData.h"
#include "engine/input/InputGates.h"
#include "engine/ui/Image.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "stats/pets/PetsData.h"
#include "support/Holdings.h"
#include "support/Player.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

namespace {

using Data::ItemsData;
using Data::LabsData;
using Data::PetsData;

struct Laboratory : testing::Test {
    Player player{{}, "build/content"};

    Laboratory() { Data::MiscellaneousData::Instance()->ContentsLockInfoDic.Clear(); }
    void Open(EContents contents) {
        UIManager::Open("UILabMain", EUIOpenType::UNDER_MENU)->OnGotoContents(contents);
        player.Run(0.5);
    }
    static std::string Read(const char* screen, const std::string& path) {
        engine::SceneObject* label = UIManager::GetUI(screen)->Find(path);
        return label ? label->GetComponent<engine::Text>()->GetText() : "nothing at " + path;
    }
};

}  // namespace

TEST_F(Laboratory, ResearchOpensWhatComesAfterIt) {
    LabsData& laboratory = *LabsData::Instance();
    constexpr int First = 1, After = 4;
    int top = laboratory.FindResearchInfoById(First)->maxLv;
    Have(ItemsData::ITEM_ID_RESEARCH_COIN, top * (top + 1) / 2 + 1);
    Open(EContents::Lab);
    for (int i = 0; i < top + 1; ++i) {  // the last press is refused
        player.Tap("UILabMain/Body/RefReserch/Chosen/RefBtnStart");
        player.Run(0.6);
    }
    EXPECT_EQ(laboratory.GetResearchLv(First), top);
    EXPECT_EQ(Count(ItemsData::ITEM_ID_RESEARCH_COIN), 1);

    // In the next column, first from above.
    auto* tree = UIManager::GetUI("UILabMain")->GetComponentInChildren<engine::RecyclingList>();
    tree->RowOf(1)->Name = "Second";
    player.Tap("UILabMain/Body/RefReserch/Tree/View/refListView/Second/Slot0/BtnItem");
    player.Tap("UILabMain/Body/RefReserch/Chosen/RefBtnStart");
    EXPECT_EQ(laboratory.GetResearchLv(After), 1);
}

// The red dot leads there.
TEST_F(Laboratory, ResearchOpensAtWhatCanBePaid) {
    LabsData& laboratory = *LabsData::Instance();
    Have(ItemsData::ITEM_ID_RESEARCH_COIN, 2);
    laboratory.Research(*laboratory.FindResearchInfoById(1));  // its next level costs 2
    Open(EContents::Lab);
    player.Tap("UILabMain/Body/RefReserch/Chosen/RefBtnStart");
    EXPECT_EQ(Count(ItemsData::ITEM_ID_RESEARCH_COIN), 0);
}

TEST_F(Laboratory, AlchemyDealsOutWhatItHasGranted) {
    Have(ItemsData::ITEM_ID_OBSIDIAN, 10999);
    Open(EContents::LabAlchemy);
    player.Tap("UILabMain/Body/RefAlchemy/BtnAlchemy_30");
    EXPECT_EQ(Count(ItemsData::ITEM_ID_OBSIDIAN), 10999);
    player.Tap("UILabMain/Body/RefAlchemy/BtnAlchemy_10");
    EXPECT_EQ(Count(ItemsData::ITEM_ID_OBSIDIAN), 999);
    player.Run(0.7);
    player.Tap("UIAlchemyResult/BtnSkip");
    player.Run(0.1);
    EXPECT_TRUE(UIManager::GetUI("UIAlchemyResult")->Find("ObjBtns")->IsActive());
    Have(ItemsData::ITEM_ID_OBSIDIAN, 1000);
    player.Tap("UIAlchemyResult/ObjBtns/BtnAlchemy_1");
    EXPECT_EQ(Count(ItemsData::ITEM_ID_OBSIDIAN), 0);
    player.Run(0.5);
    EXPECT_FALSE(UIManager::GetUI("UIAlchemyResult")->Find("Cells")->Child(1).IsActive())
        << "one thing has come";
    player.Tap("UIAlchemyResult/Top/Back");
    player.Run(0.1);
    EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(engine::Gate::Touches));
}

TEST_F(Laboratory, OddsAddUpToACertainty) {
    UIManager::Open("UIAlchemyRatePopup", EUIOpenType::POPUP);
    player.Run(0.5);
    double sum = 0;
    engine::SceneObject& rows = *UIManager::GetUI("UIAlchemyRatePopup")->Find("Frame/Content/List/Rows");
    for (size_t i = 0; i < rows.ChildCount(); ++i)
        sum += std::stod(rows.Child(i).Find("Rate")->GetComponent<engine::Text>()->GetText());
    EXPECT_NEAR(sum, 100, 0.1);
}

// Rows are used again for other pets as the list is pulled.
TEST_F(Laboratory, WhoGoesHomeStaysChosenWhileTheListIsPulled) {
    PetsData& pets = *PetsData::Instance();
    for (const auto& [id, info] : pets.PetInfoDic)
        pets.AddPetObj(id, 1, eItemLogResult::UNKNOWN, false, false)->SetStack(id % 7 + 2);
    pets.FindDragonDataById(PetsData::StartDragon_1)->bDecompositionLock = true;
    Open(EContents::Lab);
    player.Tap("UILabMain/Body/RefTab/Home");
    player.Run(0.6);
    constexpr const char* Going = "UILabMain/Body/RefDecomposition/Going/";
    auto canSend = [] {
        const auto* send = UIManager::GetUI("UILabMain")->Find("Body/RefDecomposition/Going/Send");
        return send->GetComponent<engine::Image>()->Picture ==
               engine::Sprite::Find("AtlasKit/button-primary");
    };
    EXPECT_FALSE(canSend());
    player.Tap("UILabMain/Body/RefDecomposition/Homesick/All");
    EXPECT_TRUE(canSend());

    engine::SceneObject& view = *UIManager::GetUI("UILabMain")->Find("Body/RefDecomposition/Going/RowsView");
    auto& list = *view.GetComponentInChildren<engine::RecyclingList>();
    list.RowOf(0)->Name = "First";
    player.Tap(std::string(Going) + "RowsView/Rows/First/Minus");
    auto& scroll = *view.GetComponent<engine::ScrollView>();
    std::string promised = Read("UILabMain", "Body/RefDecomposition/Going/RefSoulstoneCost/Count");
    for (engine::Vec2 place : {scroll.MaxOffset(), engine::Vec2{}}) {
        scroll.SetOffset(place);
        player.Run(0.2);
    }
    EXPECT_EQ(Read("UILabMain", "Body/RefDecomposition/Going/RefSoulstoneCost/Count"), promised);

    Have(ItemsData::ITEM_ID_SOUL_STONE, 0);
    player.Tap(std::string(Going) + "Send");
    player.Run(0.5);
    player.Tap("PopupMessageTitle/Frame/Content/Buttons/Ok");  // a legend is among them
    player.Run(0.5);
    EXPECT_EQ(KZUtils::ConvertItemCountToDisplay(ItemsData::ITEM_ID_SOUL_STONE,
                                                 Count(ItemsData::ITEM_ID_SOUL_STONE)),
              promised);
    int left = 0;
    for (const auto& [id, pet] : pets.PetObjectDic) left += pet->Stack();
    EXPECT_EQ(left, PetsData::StartDragon_1 % 7 + 2 + 1) << "the locked ones, and the one taken out";
}

TEST_F(Laboratory, TheShopSellsAPetAndRollsOthers) {
    Have(ItemsData::ITEM_ID_SOUL_STONE, 2010);
    Data::Lab_DecompositionShop& shop = *LabsData::Instance()->LabDecompositionShopData;
    UIManager::Open("UILabDecompositionShop", EUIOpenType::POPUP)
        ->OnGotoContents(EContents::LabDecompositionShop);
    player.Run(0.5);
    auto* list = UIManager::GetUI("UILabDecompositionShop")->GetComponentInChildren<engine::RecyclingList>();
    list->RowOf(0)->Name = "First";
    int pet = shop.petList.front();
    player.Tap("UILabDecompositionShop/Frame/Content/PetsView/Pets/First/btnBuy");
    EXPECT_TRUE(PetsData::Instance()->ExistPet(pet));
    player.Run(0.5);
    UIManager::Close();
    player.Run(0.5);
    EXPECT_TRUE(list->RowOf(0)->Find("SoldOut")->IsActive());
    player.Tap("UILabDecompositionShop/Frame/Content/btnReset");
    EXPECT_EQ(shop.rollCnt, 1);
    EXPECT_TRUE(shop.buyList.empty());
}

}  // namespace Kazven::UI
