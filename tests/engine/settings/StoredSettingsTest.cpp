/*
 * Checks that StoredSettings survive a killed process, a restart and a settings file that cannot
 * be read. The tests write through one App and then read with a new one on the same folder, or
 * look at the file itself. The settings calls name no App, so the tests end one before they make
 * the next.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/settings/StoredSettings.h"
#include "support/KilledProcess.h"
#include "support/World.h"

using namespace engine;

namespace {

AppOptions In(const std::filesystem::path& folder) {
    AppOptions options;
    options.data = folder;
    return options;
}

// Long, so that a kill can fall in the middle of a write, and ending in the number, so that text
// and number can be matched.
std::string TextFor(int number) { return std::string(100000, 'x') + std::to_string(number); }

}  // namespace

TEST(StoredSettings, AKilledWriterLeavesOneStateWhole) {
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("settings-" + std::to_string(getpid()));
    for (int kill = 1; kill <= 12; ++kill) {
        KillAfterSteps(kill, [&](const auto& stepDone) {
            App app(In(folder));
            for (int number = 1;; ++number) {
                StoredSettings::SetInt("number", number);
                StoredSettings::SetText("text", TextFor(number));
                if (StoredSettings::Flush()) stepDone();
            }
        });

        App app(In(folder));
        int number = StoredSettings::GetInt("number");
        // The writer counts from 1 and had flushed at least kill times, so no lower number may be
        // left; a later one is allowed, if its text belongs to it.
        EXPECT_GE(number, kill);
        EXPECT_EQ(StoredSettings::GetText("text"), TextFor(number));
    }
    std::filesystem::remove_all(folder);
}

TEST(StoredSettings, ValuesKeepTheirKindOverARestart) {
    World world;
    StoredSettings::SetInt("int", -7);
    StoredSettings::SetFloat("float", 3);
    StoredSettings::SetText("text", "12 \"끝\"\n");
    StoredSettings::SetInt("gone", 1);
    StoredSettings::Delete("gone");
    // Copied because the old App is destroyed before the new one is made.
    AppOptions options = world.app->Options();
    world.app.reset();
    world.app = std::make_unique<App>(options);

    EXPECT_EQ(StoredSettings::GetInt("int"), -7);
    EXPECT_EQ(StoredSettings::GetFloat("float"), 3.0f);
    EXPECT_EQ(StoredSettings::GetText("text"), "12 \"끝\"\n");
    EXPECT_FALSE(StoredSettings::Has("gone"));
    // A whole float is not an int, nor is a text that begins with 12; both give the fallback 5.
    EXPECT_EQ(StoredSettings::GetInt("float", 5), 5);
    EXPECT_EQ(StoredSettings::GetInt("text", 5), 5);
}

TEST(StoredSettings, WhatTheDiskFailsToReadIsNotWrittenOver) {
    World world;
    world.ExpectErrors();
    AppOptions options = world.app->Options();
    const std::filesystem::path file = options.data / "settings.json";
    // Both fail like a broken disk: the first when it is read, the second when it is looked for.
    for (const std::filesystem::path& target : {std::filesystem::path("/proc/self/mem"), file}) {
        SCOPED_TRACE(target);
        world.app.reset();
        remove(file);
        // In the second round the link points to itself, so looking it up goes in circles. A file
        // put in its place by Flush would no longer be a link, which is what the check below
        // relies on.
        create_symlink(target, file);
        world.app = std::make_unique<App>(options);
        StoredSettings::SetInt("int", 1);
        StoredSettings::Flush();
        EXPECT_TRUE(is_symlink(file));
    }
}
