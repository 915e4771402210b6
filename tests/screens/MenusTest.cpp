#include <gmock/gmock.h>

#include <algorithm>
#include <map>

#include "battle/core/GameManager.h"
#include "data/profile/PortraitsData.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserData.h"
#include "engine/assets/Catalogue.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "items/inventory/ItemsData.h"
#include "progress/events/TotalEventsData.h"
#include "progress/quests/QuestsData.h"
#include "screens/battle/contents/UIAttrDungeonDetail.h"
#include "screens/menus/NotiIconHelper.h"
#include "screens/menus/UIQuest.h"
#include "screens/menus/UIStatistics.h"
#include "screens/menus/events/EventCells.h"
#include "screens/menus/events/kzUIEventPage.h"
#include "screens/menus/events/kzUITotalEvent.h"
#include "screens/menus/kzNotify.h"
#include "screens/tutorials/TutorialFloatingBtn.h"
#include "support/Holdings.h"
#include "support/Player.h"
#include "ui/UIManager.h"
#include "ui/UIMenu.h"
#include "ui/widgets/Buttons.h"
#include "ui/widgets/CurrencyCost.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

using namespace Data;

namespace {

struct Menus : testing::Test {
    Player player{{}, "build/content"};

    template <class Screen>
    Screen& Open(const char* address) {
        auto* screen = UIManager::Open<Screen>(address, EUIOpenType::POPUP);
        screen->OnGotoContents(EContents::None);
        player.Run(0.5);
        return *screen;
    }
    void Tap(const std::string& path) {
        player.Tap(path);
        player.Run(0.8);
    }
    template <class Part>
    static std::vector<Part*> Shown(const KazvenUI& screen) {
        return screen.Owner().template GetComponentsInChildren<Part>();
    }
    static std::map<int, double> Held() {
        std::map<int, double> held;
        for (const auto& [id, item] : ItemsData::Instance()->OwnedItemDic) held[id] = item->Cnt;
        return held;
    }
};

}  // namespace

TEST_F(Menus, EveryTabListsItsQuestsAndTakesThemTogether) {
    QuestsData& quests = *QuestsData::Instance();
    ASSERT_EQ(quests.GetVaildQuestTabList().size(), 1u);
    for (int id : {1001, 1002}) quests.DailyQuestDic.At(id)->Set(1'000'000);  // 60 diamonds each
    auto& screen = Open<UIQuest>("UIQuest");
    auto dot = [&screen] { return screen.RefTab->tabList[0].BtnTabEntry->objNoti->ActiveSelf(); };
    for (const Tab_2& tab : screen.RefTab->tabList) {
        tab.BtnTabEntry->GetComponent<engine::Button>()->Click();
        player.Run(0.5);
        EXPECT_GE(Shown<UIQuestItem>(screen).size(), 4u) << tab.name;
    }
    Tap("UIQuest/Daily");
    EXPECT_TRUE(dot());
    EXPECT_TRUE(Shown<UIQuestItem>(screen)[1]->BtnReceive->IsActive()) << "what is ready comes first";
    Have(ItemsData::ITEM_ID_DIAMOND, 0);
    Tap("UIQuest/TakeAll");
    EXPECT_EQ(Count(ItemsData::ITEM_ID_DIAMOND), 120);
    auto rewards = UIManager::GetUI("UIAcquisition")->GetComponentsInChildren<UIItemCommon>();
    EXPECT_EQ(rewards.size(), 1u);
    EXPECT_FALSE(dot());
    UIManager::Close();
    player.Run(0.3);
    Tap("UIQuest/TakeAll");
    EXPECT_EQ(Count(ItemsData::ITEM_ID_DIAMOND), 120);
    quests.DailyQuestDic.At(1003)->Set(1'000'000);  // by the fight below
    player.Run(1.1);
    EXPECT_TRUE(dot());
    EXPECT_TRUE(std::ranges::any_of(Shown<UIQuestItem>(screen),
                                    [](auto* row) { return row->BtnReceive->IsActive(); }));
}

TEST_F(Menus, EventsPayOnceAndTheirPagesShowIt) {
    TotalEventsData& events = *TotalEventsData::Instance();
    events.CreateEventInstance();
    for (const auto& [id, quest] : events.eventQuest_SevenDayQuestDic) quest->Set(1'000'000);
    for (const char* key : {"moon_pass", "night_hunt"})
        dynamic_cast<CountingEvent&>(*events.GetEvent(key)).questValue = 1'000'000;
    dynamic_cast<kzIngameEvent_Login&>(*events.GetEvent("paw_stamps")).loginDay = 12;  // of 14
    auto& hub = Open<kzUITotalEvent>("UITotalEvent");
    auto isLit = [](auto* cell) { return cell->objSelect && cell->objSelect->ActiveSelf(); };
    for (auto [key, button] : {std::pair{"attendance", "UIEventPage_LoginEvent_7/Day4/Day"},
                               {"first_week", "UIEventPage_SevenDayQuest/All"},
                               {"moon_pass", "UIEventPage_Pass/All"},
                               {"night_hunt", "UIEventPage_Quest/Take"},
                               {"moon_calendar", "UIEventPage_LoginEvent_28/Take"},
                               {"paw_stamps", "UIEventPage_LoginEvent_List/Take"}}) {
        SCOPED_TRACE(key);
        hub.OnClickTab(key);
        player.Run(0.5);
        auto days = Shown<kzUIEventPage_Reward>(hub);
        EXPECT_TRUE(days.empty() || std::ranges::any_of(days, isLit)) << "what can be taken is out of sight";
        auto before = Held();
        Tap(button);
        auto paid = Held();
        ASSERT_NE(paid, before);
        UIManager::Close();
        player.Run(0.3);
        Tap(button);
        EXPECT_EQ(Held(), paid);
        EXPECT_TRUE(std::ranges::none_of(Shown<kzUIEventPage_Reward>(hub), isLit))
            << "nothing is left to take";
    }
}

TEST_F(Menus, ThePageOfTheLastTabShowsHoweverLongOthersLoad) {
    TotalEventsData::Instance()->CreateEventInstance();
    auto& hub = Open<kzUITotalEvent>("UITotalEvent");
    for (const char* key : {"lucky_wheel", "night_hunt", "festival_shop", "night_hunt"}) hub.OnClickTab(key);
    player.Run(0.5);
    auto pages = Shown<kzUIEventPage>(hub);
    ASSERT_EQ(pages.size(), 1u);
    EXPECT_EQ(pages[0]->_info->key, "night_hunt");
}

TEST_F(Menus, TheWheelStopsBeforeItsPrizeShows) {
    TotalEventsData& events = *TotalEventsData::Instance();
    events.CreateEventInstance();
    Have(dynamic_cast<kzIngameEvent_Roulette&>(*events.GetEvent("lucky_wheel")).Wheel()->costId, 100);
    auto& menu = *engine::Instantiate(*engine::Templates::Find("UIMenu")).GetComponent<UIMenu>();
    player.Frame();
    menu.Initialize();
    Open<kzUITotalEvent>("UITotalEvent").OnClickTab("lucky_wheel");
    player.Run(0.5);
    menu.SetUITopbar(true);
    auto diamonds = [&menu] { return menu.UI_Diamond->TextCost->GetText(); };
    std::string before = diamonds();
    Tap("UIEventPage_Roulette/Rewards/All");
    EXPECT_EQ(diamonds(), before);
    player.Run(1.5);
    EXPECT_NE(diamonds(), before);
}

TEST_F(Menus, ADungeonThatIsOpenAtMidnightOpensForTheNewTicket) {
    for (auto [address, ticket] : {std::pair{"UIAttrDungeon", ItemsData::ITEM_ID_ATTR_DG_TICKET},
                                   {"UIGoldDungeonMain", ItemsData::ITEM_ID_GOLD_DG_TICKET},
                                   {"UIExpDungeonMain", ItemsData::ITEM_ID_EXP_DG_TICKET}}) {
        Have(ticket, 0);
        const auto& dungeon = Open<TicketDungeonScreen>(address);
        EXPECT_FALSE(dungeon.BtnStart->IsActive()) << address;
        Have(ticket, 2);
        GameManager::Instance()->dailyForceRefresh();
        EXPECT_TRUE(dungeon.BtnStart->IsActive()) << address;
    }
}

TEST_F(Menus, TheElementThatPaysDoubleChangesAtMidnight) {
    Player::SetClock("2027-01-04");  // a Monday: water
    const auto& dungeon = Open<UIAttrDungeonDetail>("UIAttrDungeon");
    auto expect = [&](EAttr today, EAttr other) {
        EXPECT_TRUE(dungeon.ObjDoubles[static_cast<size_t>(today)]->IsActive());
        EXPECT_FALSE(dungeon.ObjDoubles[static_cast<size_t>(other)]->IsActive());
    };
    expect(EAttr::Water, EAttr::Fire);
    EXPECT_TRUE(dungeon.ObjDoubleToday->IsActive());
    Player::SetClock("2027-01-05");
    GameManager::Instance()->dailyForceRefresh();
    expect(EAttr::Fire, EAttr::Water);
    EXPECT_FALSE(dungeon.ObjDoubleToday->IsActive());
}

// From locked to worn.
TEST_F(Menus, PortraitsAndTitlesAreClaimedAndWorn) {
    User& user = *UserData::Instance()->ThisUser;
    auto& screen = Open<UIStatistics>("UIStatistics");
    Tap("UIStatistics/IconTab");
    auto cells = Shown<kzUIStatistics_PortraitGridItem>(screen);
    cells[1]->OnClick();
    player.Run(0.1);
    const PortraitDetails& details = screen.RefPortraitInfo->Details;
    auto offers = [&details] {
        return std::pair(details.BtnReward->Owner().ActiveSelf(), details.BtnEquip->Owner().ActiveSelf());
    };
    EXPECT_EQ(offers(), std::pair(false, false));
    UserData::Instance()->SetHighestStage(400);
    Tap("UIStatistics/IconTab");
    cells[1]->OnClick();
    player.Run(0.1);
    EXPECT_EQ(offers(), std::pair(true, false));
    EXPECT_EQ(screen.RefPortraitInfo->TmpCount->GetText(), "3/3");
    screen.RefPortraitInfo->OnClickReward();
    EXPECT_EQ(offers(), std::pair(false, true));
    screen.RefPortraitInfo->OnClickEquip();
    EXPECT_EQ(user.PortraitID, 200002);
}

TEST_F(Menus, TheGuideCountsUpToItsGoal) {
    auto& guide = *UIManager::Open<TutorialFloatingBtn>("TutorialFloatingBtn", EUIOpenType::POPUP);
    for (auto [count, shown] : {std::pair(39, "39 / 40"), {98, "40 / 40"}}) {
        guide.SetCount(count, 40);
        EXPECT_EQ(guide.TMPTutorialCount->GetText(), shown);
    }
}

TEST(Badge, IsPutOnOnceAndNotInTheFirstStepsOfTheGuide) {
    Player player{{}, "build/content"};
    engine::SceneObject& button = engine::CreateObject("Button");
    button.MakeRect();
    NotiIconHelper::Pointing(button);
    EXPECT_FALSE(NotiIconHelper::PointingExist(button)) << "the badge is not loaded yet";
    player.Await(NotiIconHelper::Initialize());

    NotiIconHelper::Pointing(button);
    EXPECT_EQ(button.ChildCount(), 0u);
    NotiIconHelper::Pointing(button, false);
    NotiIconHelper::Pointing(button, false);
    EXPECT_EQ(button.ChildCount(), 1u);
    for (int times = 0; times < 2; ++times) NotiIconHelper::Release(button);
    EXPECT_EQ(button.ChildCount(), 0u);
}

TEST(Titles, WhatIsWornComesFirstThenWhatCanBeHad) {
    Player player{{{"PortraitTable",
                    "id,type,rank,loc_name,quest_type,key_id,quest_value\n"
                    "200001,Icon,R,,none,0,0\n210001,Frame,R,,none,0,0\n"
                    "220001,Title,R,Portrait/Name_220001,none,0,0\n"
                    "220002,Title,R,Portrait/Name_220002,reach_stg,0,400\n"
                    "220003,Title,R,Portrait/Name_220003,reach_stg,0,2\n"
                    "220004,Title,R,Portrait/Name_220004,reach_stg,0,1\n"}},
                  "build/content"};
    UserData::Instance()->SetHighestStage(1);
    PortraitsData::Instance()->RewardAll(EPortraitType::Title);
    UserData::Instance()->SetHighestStage(2);
    UserData::Instance()->ThisUser->PortraitTitleID = 220004;
    auto* screen = UIManager::Open<UIStatistics>("UIStatistics", EUIOpenType::POPUP);
    player.Run(0.5);
    player.Tap("UIStatistics/TitleTab");
    player.Run(0.5);
    std::vector<std::string> shown, expected;
    for (auto* row : screen->Owner().GetComponentsInChildren<kzUIStatistics_PortraitTitleListItem>())
        shown.push_back(row->Details.TmpName->GetText());
    for (int id : {220004, 220003, 220001, 220002})
        expected.push_back(PortraitsData::Instance()->GetPortraitTitleName(id));
    EXPECT_EQ(shown, expected);
}

TEST(Notices, ComeInThePlayersLanguageOrNotAtAll) {
    World w;
    w.ExpectErrors();
    engine::Get<engine::Catalogue>().Put("IngameNotice/Notify_zh-ch.json",
                                         R"({"Notis":[{"title":"1.2","message":["a","b"]}]})");
    std::vector<kzNotify> heard;
    for (auto language : {ESelectLanguage::ZH_CH, ESelectLanguage::ENG}) {
        SettingData::SetLanguage(language);
        kzNotifyDownloadManager::DownloadNotify([&](const kzNotify& notify) { heard.push_back(notify); });
        w.Run(0.1);
    }
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].Notis.at(0).message.back(), "b");
}

}  // namespace Kazven::UI
