#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/settings/StoredSettings.h"
#include "support/World.h"

using namespace engine;

namespace {

AppOptions In(const std::filesystem::path& folder) {
    AppOptions options;
    options.data = folder;
    return options;
}

std::string TextFor(int number) { return std::string(100000, 'x') + std::to_string(number); }

// Writes for ever and tells after each time that it has.
[[noreturn]] void WriteUntilKilled(const std::filesystem::path& folder, int tell) {
    App app(In(folder));
    for (int number = 1;; ++number) {
        StoredSettings::SetInt("number", number);
        StoredSettings::SetText("text", TextFor(number));
        StoredSettings::Flush();
        if (write(tell, "!", 1) != 1) _exit(1);
    }
}

}  // namespace

TEST(StoredSettings, AKilledWriterLeavesOneStateWhole) {
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("settings-" + std::to_string(getpid()));
    for (int kill = 1; kill <= 12; ++kill) {
        int told[2];
        ASSERT_EQ(pipe(told), 0);
        pid_t writer = fork();
        if (writer == 0) WriteUntilKilled(folder, told[1]);
        char mark;
        for (int i = 0; i < kill; ++i) ASSERT_EQ(read(told[0], &mark, 1), 1);
        ::kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        close(told[0]);
        close(told[1]);

        App app(In(folder));
        int number = StoredSettings::GetInt("number");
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
    AppOptions options = world.app->Options();
    world.app.reset();
    world.app = std::make_unique<App>(options);

    EXPECT_EQ(StoredSettings::GetInt("int"), -7);
    EXPECT_EQ(StoredSettings::GetFloat("float"), 3.0f);
    EXPECT_EQ(StoredSettings::GetText("text"), "12 \"끝\"\n");
    EXPECT_FALSE(StoredSettings::Has("gone"));
    EXPECT_EQ(StoredSettings::GetInt("float", 5), 5);
    EXPECT_EQ(StoredSettings::GetInt("text", 5), 5);
}
