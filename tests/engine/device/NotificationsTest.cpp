#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/core/Files.h"
#include "engine/device/Notifications.h"
#include "support/World.h"

using namespace engine;

// A desktop's own command is replaced by one that writes down what it is told.
TEST(Notifications, AreShownAtTheirTimeUnlessTakenBack) {
    World world;
    AppOptions options = world.app->Options();
    options.mode = ShowMode::Window;
    world.ExpectErrors();  // there may be no display
    world.app.reset();
    world.app = std::make_unique<App>(options);

    auto command = world.Folder / "notify-send", shown = world.Folder / "shown";
    WriteFileSafely(command, "#!/bin/sh\nprintf '%s|' \"$@\" >'" + shown.string() + ".new'\nmv '" +
                                 shown.string() + ".new' '" + shown.string() + "'\n");
    std::filesystem::permissions(command, std::filesystem::perms::owner_all);
    std::string path = std::getenv("PATH");
    setenv("PATH", (world.Folder.string() + ":" + path).c_str(), 1);

    Notifications::Schedule(3600, "later", "");
    ASSERT_EQ(Notifications::All().size(), 1u);
    Notifications::CancelAll();
    EXPECT_TRUE(Notifications::All().empty());

    Notifications::Schedule(0, "--version", "it's \"$HOME\"; `date`");
    for (int wait = 0; wait < 500 && !std::filesystem::exists(shown); ++wait) usleep(10000);
    setenv("PATH", path.c_str(), 1);
    EXPECT_EQ(ReadFile(shown), "--|--version|it's \"$HOME\"; `date`|");
    EXPECT_TRUE(Notifications::All().empty());
}
