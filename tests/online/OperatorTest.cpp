#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/ui/Text.h"
#include "foundation/KZLocalization.h"
#include "online/cloud/CloudRecords.h"
#include "support/Game.h"

using namespace Kazven;
using engine::Value;
using engine::ValueMap;

TEST(Shards, ANewPlayerGoesWhereFewestAre) {
    struct Case {
        const char* list;
        std::optional<int> index;
        const char* address;
    };
    for (const Case& c :
         {Case{R"({})", {}, ""}, Case{R"({"0": {"db_index": 4, "userCount": 9, "db_address": "a"}})", 4, "a"},
          Case{R"({"0": {"db_index": 4, "userCount": "9", "db_address": "a"},
                                   "1": {"db_index": 2, "userCount": 3, "db_address": "b"},
                                   "2": {"db_index": 7, "userCount": 3, "db_address": "c"}})",
               2, "b"}}) {
        kzFirebase_GatewayInfo gateway;
        gateway.Parse(ValueMap{{"db_list", *engine::ParseJson(c.list)}});
        EXPECT_EQ(gateway.GetCreateUserDBIndex(), c.index) << c.list;
        EXPECT_EQ(gateway.GetDbAddress(c.index.value_or(0)), c.address) << c.list;
    }
}

// Also in a language that nobody has written a text for.
TEST(Operator, IsReadOnceWhateverIsSwitched) {
    Game game;
    game.SignIn();
    game.Enter();
    const CloudNode maintenance{"login", {"GATE_WAY", "__connect_info", "disconnect_info"}};
    for (const char* message : {"", "soon", "later"}) {
        ValueMap record{{"disconnect", true}};
        if (*message) record.Set("messages", ValueMap{{"English", message}});
        game.Cloud().Write(maintenance, record);
        game.Run(0.5);
        std::vector<std::string> shown;
        for (const auto& popup : engine::FindObject("PopupForceDisConnect(Clone)")->Parent()->Children())
            shown.push_back(popup->Find("Frame/Content/Words")->GetComponent<engine::Text>()->GetText());
        ASSERT_EQ(shown.size(), 1u);
        EXPECT_EQ(shown[0], *message ? message : KZLocalization::GetConstString("SERVER_MAINTENANCE"));
    }
    game.Cloud().Write({"login", {"GATE_WAY", "__connect_info", "version_info"}},
                       ValueMap{{"main_version", "99"}});
    game.Run(0.5);
    EXPECT_TRUE(game.Shows("PopupNeedUpdate"));
    EXPECT_FALSE(game.Shows("PopupForceDisConnect")) << "two ways out lie over each other";
}

TEST(Operator, StopsWhomItMeans) {
    struct Case {
        const char* switches;  // ME: the player's id; NOW: the running version
        const char* popup;     // none: the way is free
    };
    for (
        const Case& c :
        {Case{R"({"version_info": {"main_version": "NOW"}})", ""},
         Case{R"({"version_info": {"main_version": "99", "sub_versions": "98;NOW"}})", ""},
         Case{R"({"version_info": {"main_version": "99"}})", "PopupNeedUpdate"},
         Case{R"({"version_info": {"main_version": "99"}, "test_users": "x;ME"})", ""},
         Case{
             R"({"version_info": {"main_version": "NOW"}, "user_kick_info": {"uid": "ME", "message": "Bye"}})",
             "PopupForceDisConnect"},
         Case{
             R"({"version_info": {"main_version": "NOW"}, "user_kick_info": {"uid": "x", "message": "Bye"}})",
             ""},
         Case{R"({"version_info": {"main_version": "NOW"}, "disconnect_info": {"disconnect": true}})",
              "PopupForceDisConnect"}}) {
        Game game;
        game.SignIn();
        game.Enter();
        std::string switches = c.switches;
        for (auto [name, text] : {std::pair<std::string, std::string>{"ME", game.Fuid},
                                  {"NOW", engine::Get<engine::Device>().AppVersion}})
            for (size_t at; (at = switches.find(name)) != std::string::npos;)
                switches.replace(at, name.size(), text);
        game.app->Quit();
        game.Cloud().Write({"login", {"GATE_WAY", "__connect_info"}}, *engine::ParseJson(switches));
        game.Restart();
        std::string expected = *c.popup ? c.popup : "TouchStart";
        game.WaitFor(expected);
        EXPECT_EQ(game.Shows("TouchStart"), !*c.popup) << switches;
        EXPECT_FALSE(game.Shows("ScreenFader/Title/Progress")) << "nothing loads any more";
    }
}
