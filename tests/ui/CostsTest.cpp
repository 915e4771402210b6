#include <gtest/gtest.h>

#include <algorithm>
#include <tuple>

#include "data/profile/UserData.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "items/inventory/ItemsData.h"
#include "screens/ShortcutManager.h"
#include "support/Holdings.h"
#include "support/Player.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/StatWidgets.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

using Data::ItemsData;
using engine::Templates::Parse;

TEST(Costs, TellWhetherThePlayerCanPay) {
    Player player;
    auto& button = engine::Instantiate(*Parse("Pay", R"({
        "rect": { "size": [200, 80] }, "Canvas": {}, "Image": {}, "Text": {},
        "CurrencyCost": { "TextCost": ".", "ColorEnableText": "#FFFFFF", "ColorDisableText": "#FF0000" },
        "PayableButton": { "RefCurrencyCost": ".", "GroupNormal": "Price", "GroupLock": "Lock" },
        "children": [ { "name": "Price", "rect": {} }, { "name": "Lock", "rect": {} } ] })"));
    auto& pay = *button.GetComponent<PayableButton>();
    const auto& text = *button.GetComponent<engine::Text>();
    Have(ItemsData::ITEM_ID_GOLD, 1500);
    for (auto [cost, isEnough] : {std::pair(1499, true), {1500, true}, {1501, false}}) {
        pay.SetCost(ItemsData::ITEM_ID_GOLD, cost, false);
        EXPECT_EQ(text.GetText(), std::to_string(cost));
        EXPECT_EQ(text.Color.g, isEnough ? 1.0f : 0.0f) << cost;
    }
    Have(ItemsData::ITEM_ID_GOLD, 1501);  // the fight pays while the page is open
    player.Run(0.1);
    EXPECT_EQ(text.Color.g, 1.0f);
    pay.SetLock("later");
    Have(ItemsData::ITEM_ID_GOLD, 0);
    player.Run(0.1);
    EXPECT_TRUE(button.Find("Lock")->ActiveSelf() && !button.Find("Price")->ActiveSelf());
}

TEST(Costs, AreAlsoPaidByALongPress) {
    Player player({}, "build/content");
    auto& screen = engine::Instantiate(
        *Parse("Shop", R"({ "Canvas": {}, "children": [{ "name": "Buy", "template": "ButtonPay" }] })"));
    int paid = 0;
    screen.Find("Buy")->GetComponent<engine::Button>()->OnClick.Add([&paid] { ++paid; });
    player.Drag({0, 0}, {0, 0}, 1);
    EXPECT_EQ(paid, 1);
}

TEST(Buttons, HaveALookForEachReasonAndReturnToTheirOwn) {
    Player player({}, "build/content");
    auto& screen = engine::Instantiate(
        *Parse("Shop", R"({ "Canvas": {}, "children": [{ "name": "Buy", "template": "ButtonPay" }] })"));
    engine::SceneObject& button = *screen.Find("Buy");
    auto& look = *button.GetComponent<ButtonColor>();
    const auto& frame = *button.GetComponent<engine::Image>();
    auto& label = *button.Find("Label")->GetComponent<engine::Text>();
    const engine::SceneObject& mark = *button.Find("Mark");
    auto shown = [&] {
        return std::tuple(frame.Picture, frame.Color, label.Color, label.GetRect()->WorldRect(),
                          mark.IsActive());
    };
    label.SetText("Strengthen");
    look.SetNormal();
    const auto own = shown();
    std::vector seen{own};
    for (auto say : {&ButtonColor::SetSecondary, &ButtonColor::SetShortage, &ButtonColor::SetDisable,
                     &ButtonColor::SetLock, &ButtonColor::SetDone}) {
        (look.*say)();
        player.Run(0.1);
        EXPECT_EQ(std::ranges::count(seen, shown()), 0) << seen.size();
        seen.push_back(shown());
        look.SetNormal();
        EXPECT_EQ(shown(), own) << seen.size();
    }
    // The mark stands before the words, however long they are.
    for (const char* words : {"Go", "Strengthen everything at once"}) {
        label.SetText(words);
        look.SetLock();
        player.Run(0.1);
        engine::Rect box = mark.GetRect()->WorldRect(), text = label.GetRect()->WorldRect();
        EXPECT_LE(box.Max().x, text.Center().x - label.Extent().x / 2 + 1) << words;
        EXPECT_GE(box.Min().x, button.GetRect()->WorldRect().Min().x) << words;
    }
}

TEST(Stats, TellWhatALevelBringsHoweverLargeTheyAre) {
    World world;
    auto& stat = engine::Instantiate(
        *Parse("Stat", R"({ "rect": {}, "Text": {}, "kzUIStatWithNext": { "textNext": "." } })"));
    struct Case {
        EStatType type;
        double now, next;
        const char* text;
    };
    for (const Case& c :
         {Case{EStatType::Atk, 1.35e6, 1.36e6, "1.36b"}, Case{EStatType::Atk, 1.35e6, 1350766, "+766"},
          Case{EStatType::AtkPer, 12.3, 12.3002, "+0.02%"}, Case{EStatType::AtkMulty, 1.3, 1.301, "x1.3"}}) {
        stat.GetComponent<kzUIStatWithNext>()->SetValue(c.type, c.now, c.next, true);
        EXPECT_EQ(stat.GetComponent<engine::Text>()->GetText(), c.text);
    }
    EXPECT_FALSE(stat.ActiveSelf());  // what stays as it is shows no next value
}

TEST(Cells, TellHowManyAsTheirItemIsCounted) {
    Player player;
    auto& cell = engine::Instantiate(
        *Parse("Cell", R"({ "rect": {}, "Text": {}, "UIItemCommon": { "TextCount": "." } })"));
    struct Case {
        int item;
        double count;
        const char* text;
    };
    for (const Case& c :
         {Case{ItemsData::ITEM_ID_DIAMOND, 1500, "x1500"}, Case{ItemsData::ITEM_ID_GOLD, 999, "x999"},
          Case{ItemsData::ITEM_ID_GOLD, 1500, "x1.5a"}, Case{1, 7, "x1.5a"}}) {
        cell.GetComponent<UIItemCommon>()->SetItem(c.item, c.count);
        EXPECT_EQ(cell.GetComponent<engine::Text>()->GetText(), c.text);
    }
}

TEST(Locks, OpenWhenTheirValueIsReached) {
    Player player(Tables{{"ContentsLockTable",
                          "contents,type,key_id,value,desc_key\n"
                          "Shop,reach_stg,0,10,Contents/Lock_Stage\nLab,none,0,99,\n"
                          "Tower,slain_boss,0,1,Contents/Lock_Stage"}});
    struct Case {
        EContents contents;
        int stage;
        bool isOpen, hasReason;
    };
    for (const Case& c :
         {Case{EContents::Shop, 9, false, true}, Case{EContents::Shop, 10, true, false},
          Case{EContents::Lab, 0, true, false}, Case{EContents::Quest, 0, true, false},
          Case{EContents::Tower, 400, false, false}, Case{EContents::None, 400, false, false}}) {
        Data::UserData::Instance()->ThisUser->UserStat.HighestStage = c.stage;
        std::string reason;
        EXPECT_EQ(ShortcutManager::CheckConditionGetReason(c.contents, reason), c.isOpen)
            << engine::EnumName(c.contents) << " at " << c.stage;
        EXPECT_EQ(!reason.empty(), c.hasReason) << engine::EnumName(c.contents);
    }
}

}  // namespace Kazven::UI
