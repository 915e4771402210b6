#include <gtest/gtest.h>

#include <csignal>

#include "engine/draw/Window.h"
#include "support/World.h"

// A closed terminal or session ends the game as a kill does: the last state is saved.
TEST(Signals, AskTheGameToQuit) {
    World world;
    engine::AppOptions options = world.app->Options();
    options.mode = engine::ShowMode::Offscreen;
    for (int signal : {SIGTERM, SIGHUP}) {
        world.app.reset();
        world.app = std::make_unique<engine::App>(options);
        engine::Get<engine::Window>();
        std::raise(signal);
        world.Frame();
        EXPECT_TRUE(world.app->QuitRequested()) << signal;
    }
}

// The log's reader may end before the game does.
TEST(Signals, LetTheGameGoOnWithoutAReader) {
    World world;
    std::raise(SIGPIPE);
}
