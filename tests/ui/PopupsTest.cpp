#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/InputGates.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Finger.h"
#include "engine/ui/RectTransform.h"
#include "items/inventory/ItemsData.h"
#include "support/Player.h"
#include "ui/Popups.h"
#include "ui/Toasts.h"
#include "ui/UIManager.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

using namespace Data;
using engine::Templates::Parse;

namespace {

constexpr int Pouch = 630001, PetOfChoice = ItemsData::ITEM_ID_SELECT_PET_R;

// With the popups that the game ships.
struct Popups : testing::Test {
    Player player{{}, "build/content"};
    ItemsData& items = *ItemsData::Instance();

    void Have(int id, double count) { items.AddItem(id, count, eItemLogResult::UNKNOWN, false); }
    // Until a popup has opened and what it shows has come.
    void Wait() { player.Run(1.5); }
};

}  // namespace

TEST(Toasts, GiveWayToTheOneBefore) {
    World world;
    Parse("Toast", R"({ "rect": {}, "ToastMessage": { "DestroyTime": 1 } })");
    Parse("ToastNoAlpha", R"({ "rect": {}, "ToastMessage": { "DestroyTime": 1 } })");
    Parse("ToastCenter", R"({ "rect": {}, "ToastMessageCenter": { "DestroyTime": 1 } })");
    struct Call {
        double wait;  // seconds before it
        void (*show)();
        size_t alive;  // right after it
    };
    auto plain = [] { UIManager::ShowToast("plain"); };
    auto overlap = [] { UIManager::ShowOverlapToast("overlap"); };
    auto center = [] { UIManager::ShowToastCenter("title", "message"); };
    auto bare = [] { UIManager::ShowToastNoAlphaBackGround("bare"); };
    for (const Call& call :
         {Call{0.6, plain, 1}, Call{0.2, overlap, 2}, Call{0.2, center, 2}, Call{0.2, center, 3},
          Call{0.3, bare, 3}, Call{0.35, bare, 2}, Call{1.1, overlap, 1}}) {
        world.Run(call.wait);
        call.show();
        EXPECT_EQ(engine::FindComponents<ToastMessage>().size(), call.alive);
    }
}

TEST(Toasts, WaitForWhatIsBeingRevealedAndThenForEachOther) {
    World world;
    Parse("Toast", R"({ "rect": {}, "ToastMessage": { "DestroyTime": 1 } })");
    auto revealing = std::make_unique<Suspense>();
    UIManager::ShowOverlapToast("first");
    UIManager::ShowOverlapToast("second");
    world.Run(3);
    revealing.reset();
    for (size_t left : {2, 1, 0}) {
        EXPECT_EQ(engine::FindComponents<ToastMessage>().size(), left);
        world.Run(1.1);
    }
}

TEST_F(Popups, KeepTheirTitlesInSightWhileSomethingIsTold) {
    UIManager::Open("UIContentsFail_Main", EUIOpenType::UNDER_UI_STACK, false);  // a fight ends below them
    for (const char* screen : {"UIPetDeckManagement", "UIDragonManagement", "UISummonEquipment_Result"}) {
        bool isPopup = screen == std::string("UIPetDeckManagement");
        UIManager::ShowOverlapToast("told before it opens");
        player.Run(0.5);
        UIManager::Open(screen, isPopup ? EUIOpenType::POPUP : EUIOpenType::UNDER_MENU);
        UIManager::ShowOverlapToast("told over it");
        player.Run(0.5);
        const engine::SceneObject* ribbon = UIManager::GetUI(screen)->Find("Ribbon");
        for (const ToastMessage* toast : engine::FindComponents<ToastMessage>()) {
            EXPECT_EQ(toast->GetTransform().Position().y < 0, isPopup) << screen;
            if (!ribbon) continue;
            EXPECT_LT(toast->GetRect()->WorldRect().Max().x, ribbon->GetRect()->WorldRect().Min().x);
        }
        UIManager::CloseAll();
        Wait();
    }
}

TEST_F(Popups, LeaveTheCurrenciesOfAScreenInSightWhileSomethingIsTold) {
    engine::Instantiate(*engine::Templates::Find("UIMenu"));
    player.Run(0.1);
    UIManager::Open("UIInventory", EUIOpenType::UNDER_MENU);
    player.Run(0.1);
    UIManager::Instance()->Stack.Peek()->SetCurrency({Pouch, ItemsData::ITEM_ID_ARCANE_STONE});
    UIManager::ShowOverlapToast("Not enough copies of this equipment.");
    player.Run(0.5);
    const engine::SceneObject* currency = engine::Finger::Find("UIMenu/Bar/Slot0");
    ASSERT_TRUE(currency);
    EXPECT_LT(engine::FindComponent<ToastMessage>()->GetRect()->WorldRect().Max().x,
              currency->GetRect()->WorldRect().Min().x);
}

TEST_F(Popups, AnswerOnceAndLeaveEvenWhileClosingIsBlocked) {
    std::vector<std::string> told;
    auto tell = [&told](const char* what) { return [&told, what] { told.push_back(what); }; };
    engine::GateGuard closing(engine::Gate::Closing);
    UIManager::ShowPopupMessage("?", tell("ok"), tell("cancel"))->OnClose = tell("closed");
    EXPECT_EQ(UIManager::ShowPopupMessage("again"), nullptr);
    Wait();
    player.Tap("PopupMessage/Ok");
    Wait();
    EXPECT_EQ(told, (std::vector<std::string>{"ok", "closed"}));
    EXPECT_FALSE(UIManager::ExistStackUI());

    // Whatever closes it: the fight goes on.
    told.clear();
    closing.Release();
    UIManager::ShowPopupMessageCloseAction("leave?", tell("leaves"), tell("goes on"));
    Wait();
    player.Tap("PopupMessage/Cancel");
    Wait();
    EXPECT_EQ(told, std::vector<std::string>{"goes on"});
}

TEST_F(Popups, OpenAsManyBoxesAsThePlayerWants) {
    int refreshed = 0;
    auto show = [&](int id) {
        UIManager::ShowPopupItemInfo(*items.FindItemInfo(id), [&refreshed] { ++refreshed; });
        Wait();
    };
    auto takeRewards = [&] {
        Wait();
        EXPECT_FALSE(engine::FindComponents<UIItemCommon>().empty());
        player.Tap("UIAcquisition/Ok");
        Wait();
    };
    Have(Pouch, 1);
    show(Pouch);
    player.Tap("UIItemInfoPopup/Lines/Open");
    EXPECT_EQ(refreshed, 1);
    takeRewards();
    EXPECT_EQ(items.GetItemCount(Pouch), 0);

    Have(Pouch, 5);
    show(Pouch);
    player.Tap("UIItemInfoPopup/Lines/Open");
    Wait();
    player.Tap("UIUseItemBoxPopup/Minus");
    player.Tap("UIUseItemBoxPopup/Open");
    takeRewards();
    EXPECT_EQ(items.GetItemCount(Pouch), 1);
    EXPECT_EQ(refreshed, 2);

    // Meanwhile they went elsewhere: nothing is paid, and the popup stays.
    Have(Pouch, 2);
    UIManager::ShowPopupUseItemBox(*items.FindItemInfo(Pouch));
    Wait();
    items.UseItem(Pouch, 1, eItemLogResult::UNKNOWN, false);
    player.Tap("UIUseItemBoxPopup/Open");
    EXPECT_EQ(items.GetItemCount(Pouch), 2);
    EXPECT_TRUE(UIManager::IsExistUI("UIUseItemBoxPopup"));
    UIManager::CloseAll();

    // Its pet is picked first.
    Parse("UIPetSelectPopup", R"({ "rect": {} })");
    Have(PetOfChoice, 2);
    show(PetOfChoice);
    player.Tap("UIItemInfoPopup/Lines/Open");
    EXPECT_TRUE(UIManager::IsExistUI("UIPetSelectPopup"));
    EXPECT_EQ(items.GetItemCount(PetOfChoice), 2);
}

}  // namespace Kazven::UI
