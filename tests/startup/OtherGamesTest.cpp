#include <gmock/gmock.h>

#include "engine/device/Device.h"
#include "engine/settings/StoredSettings.h"
#include "engine/templates/Templates.h"
#include "startup/Velquist.h"
#include "support/World.h"

using namespace Kazven;

TEST(OtherGames, AreShownOnceADayButNotAtTheFirstStart) {
    World world("build/content");
    int begun = 0;
    engine::Scenes::Define("SceneLogo", [&begun] { ++begun; });
    auto start = [&] {
        engine::Scenes::Define("Games", [] { engine::Instantiate(*engine::Templates::Find("Velquist")); });
        engine::Scenes::Load("Games");
        world.Run(0.2);
        return begun;
    };
    EXPECT_EQ(start(), 1) << "the first start";
    EXPECT_EQ(start(), 2) << "the same day";
    engine::StoredSettings::SetInt("VQGMore", engine::Device::DayOfMonth() % 28 + 1);
    EXPECT_EQ(start(), 2);
    world.Tap("Velquist/BUTTON_START");
    world.Run(0.2);
    EXPECT_EQ(begun, 3);
    EXPECT_EQ(start(), 4);
}

TEST(OtherGames, TheEssentialOnesAreAlwaysAmongThem) {
    World world;
    std::vector<OtherGame> games;
    for (int index = 1; index <= 20; ++index) games.push_back({index, "", "", ""});
    std::vector<int> chosen = Velquist::GetRandomIndexes(games, 5, {1, 5, 6}, 12);
    EXPECT_EQ(chosen.size(), 12u);
    EXPECT_THAT(chosen, testing::AllOf(testing::Contains(1), testing::Contains(6),
                                       testing::Not(testing::Contains(5))));
    games.resize(7);
    EXPECT_THAT(Velquist::GetRandomIndexes(games, 5, {1, 5, 6}, 12),
                testing::UnorderedElementsAre(1, 2, 3, 4, 6, 7));
}
