#include <gmock/gmock.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <fstream>

#include "engine/core/Files.h"
#include "engine/device/Device.h"
#include "local/cloud/CloudTree.h"
#include "local/cloud/LocalCloud.h"
#include "local/cloud/Sqlite.h"
#include "local/dialogs/ServiceDialog.h"
#include "support/KilledProcess.h"
#include "support/World.h"

using namespace Kazven;
using engine::Value;
using engine::ValueList;
using engine::ValueMap;
using testing::ElementsAre;

namespace {

const CloudNode Root{"shard0", {}};

CloudNode At(const std::string& names) {  // "a/b"
    CloudNode node = Root;
    for (size_t from = 0, slash; from <= names.size(); from = slash + 1) {
        slash = std::min(names.find('/', from), names.size());
        node.path.push_back(names.substr(from, slash - from));
    }
    return node;
}

class CloudTest : public testing::Test {
protected:
    CloudDatabase::Answered Note(std::string name) {
        return [this, name](bool stored) { trace.push_back(name + (stored ? " stored" : " failed")); };
    }
    CloudDatabase::ReadAnswered NoteRead(std::string name) {
        return [this, name](bool read, const Value& value) {
            trace.push_back(name + " " +
                            (!read               ? "failed"
                             : value.IsNothing() ? "nothing"
                                                 : engine::WriteJson(value)));
        };
    }
    CloudDatabase::ValueListener NoteValue(std::string name) {
        return [this, name](const Value& value) { trace.push_back(name + " " + engine::WriteJson(value)); };
    }
    std::vector<std::string> Frame() {
        trace.clear();
        world.Frame();
        return trace;
    }
    void Restart(const std::filesystem::path& data = {}) {
        engine::AppOptions options = world.app->Options();
        if (!data.empty()) options.data = data;
        world.app.reset();
        world.app = std::make_unique<engine::App>(options);
    }
    static LocalCloud& Cloud() { return engine::Get<LocalCloud>(); }

    World world;
    std::vector<std::string> trace;
};

}  // namespace

TEST_F(CloudTest, ValuesComeBackAsTheyWere) {
    const std::vector<std::pair<Value, Value>> cases{
        {639028224000000001, int64_t{639028224000000001}},
        {-5, int64_t{-5}},
        {"0012", "0012"},
        {"", ""},
        {true, true},
        {false, false},
        {3.0, 3.0},
        {0.1f, 0.1},
        {"마녀\n\"", "마녀\n\""},
        {ValueList{"a", ValueMap{{"b", 1}}}, ValueMap{{"0", "a"}, {"1", ValueMap{{"b", int64_t{1}}}}}},
        {ValueMap{
             {"a-b", 1}, {"a", ValueMap{{"c", 2}}}, {"10", 3}, {"9", 4}, {"gone", {}}, {"empty", ValueMap{}}},
         ValueMap{
             {"9", int64_t{4}}, {"10", int64_t{3}}, {"a", ValueMap{{"c", int64_t{2}}}}, {"a-b", int64_t{1}}}},
        {ValueMap{}, {}},
    };
    Value heard = "unheard", read;
    Cloud().ListenValue(At("value"), [&](const Value& value) { heard = value; });
    for (const auto& [written, expected] : cases) {
        Cloud().Set(At("value"), written);
        Cloud().Read(At("value"), [&](bool, const Value& value) { read = value; });
        world.Frame();
        EXPECT_TRUE(read == expected)
            << engine::WriteJson(written) << " came back as " << engine::WriteJson(read);
        EXPECT_TRUE(heard == expected)
            << engine::WriteJson(written) << " was heard as " << engine::WriteJson(heard);
    }
}

TEST_F(CloudTest, AnUpdateIsStoredWholeOrNotAtAll) {
    Cloud().Set(At("a"), ValueMap{{"x", 1}, {"y", 2}});
    Cloud().Update("shard0",
                   {{{"a", "x"}, {}}, {{"a", "y", "z"}, 3}, {{"absent"}, {}}, {{"absent", "b"}, {}}},
                   Note("good"));
    EXPECT_THAT(trace, ElementsAre());
    EXPECT_THAT(Frame(), ElementsAre("good stored"));
    EXPECT_EQ(engine::WriteJson(Cloud().Stored(Root)), R"({"a":{"y":{"z":3}}})");

    world.ExpectErrors();
    for (const char* name : {"", "a.b", "a#", "$a", "[a", "a]", "a/b", "a\n"}) {
        Cloud().Update("shard0", {{{"a"}, 1}, {{name}, 2}}, Note("path"));
        Cloud().Update("shard0", {{{"a"}, 1}, {{"b"}, ValueMap{{name, 2}}}}, Note("key"));
        Cloud().Read(Root.Child(name), NoteRead("read"));
        EXPECT_THAT(Frame(), ElementsAre("path failed", "key failed", "read failed")) << name;
    }
    EXPECT_EQ(engine::WriteJson(Cloud().Stored(Root)), R"({"a":{"y":{"z":3}}})");
}

TEST(CloudTree, AKilledProcessLeavesNoHalfUpdate) {
    auto folder = std::filesystem::temp_directory_path() / ("cloud-" + std::to_string(getpid()));
    for (int kill = 1; kill <= 10; ++kill) {
        KillAfterSteps(kill, [&](const auto& stepDone) {
            CloudTree tree(folder / "cloud.db");
            for (int64_t number = 1;; ++number) {
                std::vector<CloudDatabase::Change> changes;
                for (int i = 0; i < 50; ++i) changes.push_back({{"records", std::to_string(i)}, number});
                if (tree.Apply("shard0", changes).empty()) stepDone();
            }
        });
        Value records = CloudTree(folder / "cloud.db").Read("shard0", {"records"});
        ASSERT_EQ(records.GetMap().Size(), 50u);
        EXPECT_GE(records["0"].AsLong(), kill);
        for (const auto& [name, number] : records.GetMap()) EXPECT_EQ(number, records["0"]) << name;
    }
    std::filesystem::remove_all(folder);
}

TEST_F(CloudTest, ListenersHearTheNodeAndNewChildren) {
    Cloud().Write(At("posts/1"), "old");
    Cloud().ListenValue(At("posts/2/read"), NoteValue("absent"));
    int value = Cloud().ListenValue(At("posts"), NoteValue("value"));
    Cloud().ListenChildAdded(At("posts"), [this](const std::string& name, const Value& child) {
        trace.push_back("child " + name + " " + engine::WriteJson(child));
    });
    EXPECT_THAT(Frame(), ElementsAre("absent null", R"(value {"1":"old"})", R"(child 1 "old")"));

    Cloud().Set(At("posts/2"), ValueMap{{"read", false}}, Note("own"));
    EXPECT_THAT(Frame(), ElementsAre("absent false", R"(value {"1":"old","2":{"read":false}})",
                                     R"(child 2 {"read":false})", "own stored"));

    Cloud().Write(At("posts/2/read"), true);
    Cloud().Write(At("other"), 1);
    Cloud().StopListening(value);
    EXPECT_THAT(Frame(), ElementsAre("absent true"));
}

TEST_F(CloudTest, OperationsWaitForTheConnectionAndCanBeDiscarded) {
    Cloud().ListenValue(At(".info/connected"), NoteValue("connected"));
    Cloud().ListenValue(At("device"), NoteValue("device"));
    EXPECT_THAT(Frame(), ElementsAre("connected true", "device null"));

    Cloud().SetConnected(false);
    Cloud().Set(At("a"), 1, Note("a"));
    Cloud().Read(At("a"), NoteRead("a"));
    Cloud().Set(CloudNode{"login", {"b"}}, 1, Note("b"));
    Cloud().Write(At("device"), "other");
    EXPECT_THAT(Frame(), ElementsAre("connected false"));
    Cloud().DiscardUpdates("shard0");
    EXPECT_THAT(Frame(), ElementsAre("a failed"));
    Cloud().SetConnected(true);
    EXPECT_THAT(Frame(), ElementsAre("connected true", R"(device "other")", "a nothing", "b stored"));
}

TEST_F(CloudTest, TestsDecideWhatBecomesOfAnOperation) {
    Cloud().Fail(At("a"), 2);
    for (const char* name : {"a1", "a2", "a3"}) Cloud().Set(At("a/x"), name, Note(name));
    EXPECT_THAT(Frame(), ElementsAre("a1 stored", "a2 failed", "a3 stored"));

    Cloud().NeverAnswer(At("a"));
    Cloud().Set(At("a"), 1, Note("lost"));
    Cloud().Set(At("b"), 1, Note("b"));
    EXPECT_THAT(Frame(), ElementsAre("b stored"));
    Cloud().DiscardUpdates("shard0");
    EXPECT_THAT(Frame(), ElementsAre("lost failed"));

    Cloud().Delay(At("a"), 3);
    Cloud().Set(At("a"), 2, Note("late"));
    Cloud().Read(At("a"), NoteRead("late"));
    world.Run(2.9);
    EXPECT_THAT(Frame(), ElementsAre());
    trace.clear();
    world.Run(0.2);
    EXPECT_THAT(trace, ElementsAre("late stored", "late 2"));
}

TEST_F(CloudTest, AHookCanWaitWithoutFrames) {
    Cloud().Delay(At("a"), 1.5);
    Cloud().Set(At("a"), 1, Note("a"));
    EXPECT_FALSE(Cloud().WaitUntil([&] { return !trace.empty(); }, 1));
    EXPECT_TRUE(Cloud().WaitUntil([&] { return !trace.empty(); }, 1));
}

TEST_F(CloudTest, UsersAreKeptBetweenRuns) {
    using Outcome = CloudAuth::Outcome;
    auto after = [&](auto operation) {
        Outcome outcome = Outcome::Cancelled;
        operation([&](Outcome answer, const std::string&) { outcome = answer; });
        world.Frame();
        return outcome;
    };
    auto guest = [](auto answered) { CloudAuth::Current().SignInAnonymously(answered); };
    auto google = [](auto answered) { CloudAuth::Current().SignInWithGoogle("minji", answered); };
    auto link = [](auto answered) { CloudAuth::Current().LinkGoogle("minji", answered); };
    auto remove = [](auto answered) { CloudAuth::Current().DeleteUser(answered); };
    auto id = [] { return CloudAuth::Current().CurrentUser()->id; };

    EXPECT_FALSE(Cloud().CurrentUser());
    EXPECT_EQ(after(guest), Outcome::Done);
    std::string first = id();
    Restart();
    EXPECT_TRUE(Cloud().CurrentUser()->anonymous);
    EXPECT_EQ(id(), first);

    EXPECT_EQ(after(link), Outcome::Done);
    EXPECT_EQ(id(), first);
    EXPECT_FALSE(Cloud().CurrentUser()->anonymous);
    Cloud().SignOut();
    Restart();
    EXPECT_FALSE(Cloud().CurrentUser());

    EXPECT_EQ(after(guest), Outcome::Done);
    EXPECT_NE(id(), first);
    EXPECT_EQ(after(link), Outcome::Failed);
    EXPECT_TRUE(Cloud().CurrentUser()->anonymous);
    EXPECT_EQ(after(google), Outcome::Done);
    EXPECT_EQ(id(), first);
    EXPECT_EQ(after(remove), Outcome::Done);
    Restart();
    EXPECT_FALSE(Cloud().CurrentUser());
}

TEST_F(CloudTest, TheGatewayFollowsTheProgramUnlessAnOperatorDecides) {
    const CloudNode version{"login", {"GATE_WAY", "__connect_info", "version_info", "main_version"}};
    EXPECT_EQ(Cloud().Stored(version), Value("1.0.0"));
    Restart();
    engine::Get<engine::Device>().AppVersion = "1.0.1";
    EXPECT_EQ(Cloud().Stored(version), Value("1.0.1"));
    Cloud().Write(version, "2.0.0");
    Restart();
    EXPECT_EQ(Cloud().Stored(version), Value("2.0.0"));
}

// With a copy of the last start beside it. Only what comes after that start can be lost.
TEST_F(CloudTest, AnAccountOutlivesItsFile) {
    using std::filesystem::path;
    auto write = [](const path& file, std::streamoff to, const std::string& bytes) {
        std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(to) << bytes;
    };
    auto overwrite = [&](const path& file, std::streamoff from, size_t bytes) {
        write(file, from, std::string(bytes, '\x5A'));
    };
    auto removeCopy = [](const path& file) { remove(file.parent_path() / "cloud-copy.db"); };
    struct Case {
        const char* name;
        std::function<void(const path& file)> damage;
        bool losesLast = true;
        bool wasKilled = false;  // a journal lies beside it
    };
    const Case cases[]{
        {"header", [&](const path& file) { overwrite(file, 0, 100); }},
        {"closed to writing", [&](const path& file) { write(file, 18, "\x09"); }},
        {"pages", [&](const path& file) { overwrite(file, 8192, 8192); }},
        {"a page in another's place",
         [&](const path& file) { write(file, 12288, engine::ReadFile(file)->substr(8192, 4096)); }},
        {"cut off", [](const path& file) { resize_file(file, file_size(file) / 2); }},
        {"gone", [](const path& file) { remove(file); }},
        {"new", [](const path& file) { remove(file), CloudTree{file}; }},
        {"count of free pages", [&](const path& file) { overwrite(file, 36, 4), removeCopy(file); }, false},
        {"killed", [](const path&) {}, false, true},
        {"killed and emptied", [](const path& file) { resize_file(file, 0); }, true, true},
        {"killed and gone", [](const path& file) { remove(file); }, true, true},
    };
    Restart(world.Folder / "closed");
    Cloud().SignInAnonymously({});
    const std::string id = Cloud().CurrentUser()->id;
    for (int i = 0; i < 1000; ++i) Cloud().Write(At("records/" + std::to_string(i)), "a record");
    Restart();
    Cloud().Write(At("last"), true);
    copy(world.Folder / "closed", world.Folder / "running");

    world.ExpectErrors();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Restart(world.Folder);
        path data = world.Folder / c.name;
        copy(world.Folder / (c.wasKilled ? "running" : "closed"), data);
        c.damage(data / "cloud.db");
        for (bool isFirst : {true, false}) {
            Restart(data);
            ASSERT_TRUE(Cloud().CurrentUser());
            EXPECT_EQ(Cloud().CurrentUser()->id, id);
            EXPECT_EQ(Cloud().Stored(At("records")).GetMap().Size(), 1000u);
            EXPECT_EQ(Cloud().Stored(At("last")).IsNothing(), c.losesLast);
            EXPECT_EQ(Cloud().Notice().empty(), !isFirst || !c.losesLast);
        }
    }
}

TEST_F(CloudTest, WithoutACopyADamagedFileIsKeptAndANewOneBegins) {
    Cloud().SignInAnonymously({});
    Restart(world.Folder / "other");
    std::filesystem::path file = world.Folder / "cloud.db";
    std::filesystem::resize_file(file, 5000);
    world.ExpectErrors();
    Restart(world.Folder);
    EXPECT_FALSE(Cloud().CurrentUser());
    EXPECT_NE(Cloud().Notice(), "");
    EXPECT_EQ(file_size(world.Folder / "damaged/1/cloud.db"), 5000u);
}

// What databases read or write with from now on; nothing stands for the system's own.
void SetDiskCall(const std::string& name, sqlite3_syscall_ptr call) {
    sqlite3_vfs* disk = sqlite3_vfs_find(nullptr);
    for (const char* size : {"", "64"}) disk->xSetSystemCall(disk, (name + size).c_str(), call);
}

TEST_F(CloudTest, ADamagedFileStaysUntilThereIsRoomForItsCopy) {
    // There is room for what every open file needs, but for no page.
    auto writeOnFullDisk = [](int file, const void* from, size_t size, off_t to) {
        return size == 1 ? pwrite(file, from, size, to) : (errno = ENOSPC, -1);
    };
    Cloud().SignInAnonymously({});
    const std::string id = Cloud().CurrentUser()->id;
    Restart(world.Folder / "other");
    std::fstream(world.Folder / "cloud.db", std::ios::in | std::ios::out).seekp(36) << "ZZZZ";  // free pages
    world.ExpectErrors();
    SetDiskCall("pwrite", reinterpret_cast<sqlite3_syscall_ptr>(+writeOnFullDisk));
    Restart(world.Folder);
    EXPECT_FALSE(Cloud().CurrentUser());
    SetDiskCall("pwrite", nullptr);
    Cloud().Initialize({});
    ASSERT_TRUE(Cloud().CurrentUser());
    EXPECT_EQ(Cloud().CurrentUser()->id, id);
    EXPECT_EQ(Cloud().Notice(), "");
}

TEST_F(CloudTest, AFileInUseStaysWhereItIs) {
    Cloud().SignInAnonymously({});
    Restart();
    Restart(world.Folder / "other");
    world.ExpectErrors();
    {
        Sqlite::File other(world.Folder / "cloud.db");
        other.Run("PRAGMA locking_mode = EXCLUSIVE");
        other.Run("CREATE TABLE other (column)");
        Restart(world.Folder);
        EXPECT_FALSE(Cloud().CurrentUser());
        EXPECT_FALSE(exists(world.Folder / "damaged"));
    }
    Cloud().Initialize({});
    EXPECT_TRUE(Cloud().CurrentUser());
    EXPECT_EQ(Cloud().Notice(), "");
}

// While it is there, some reads of databases fail: `Count` from the `First` on, of one file or of any.
struct StumblingDisk {
    explicit StumblingDisk(int first = 1, int count = 1000, std::filesystem::path only = {}) {
        First = first, Count = count, Only = std::move(only);
        SetDiskCall("pread", reinterpret_cast<sqlite3_syscall_ptr>(&Read));
    }
    ~StumblingDisk() { SetDiskCall("pread", nullptr); }

    static inline int First, Count;
    static inline std::filesystem::path Only;

private:
    static ssize_t Read(int file, void* to, size_t size, off_t from) {
        bool isMeant = Only.empty() || equivalent("/proc/self/fd/" + std::to_string(file), Only);
        if (isMeant) --First;
        if (!isMeant || First > 0 || First <= -Count) return pread(file, to, size, from);
        errno = EIO;
        return -1;
    }
};

// As from a disk or a network folder that stumbles at any moment of a start, or is away for longer.
TEST_F(CloudTest, ReadsThatFailForAWhileCostNothing) {
    Cloud().SignInAnonymously({});
    const std::string id = Cloud().CurrentUser()->id;
    Restart();
    Cloud().Write(At("last"), true);

    world.ExpectErrors();
    for (int count : {5, 12, 1000}) {
        bool isOver = false;
        for (int first = 1; !isOver; ++first) {
            SCOPED_TRACE(testing::Message() << count << " reads from " << first);
            {
                StumblingDisk disk(first, count);
                Restart();
                for (int again = 0; again < 5; ++again) Cloud().Initialize({});
                isOver = StumblingDisk::First > 0;
            }
            Cloud().Initialize({});
            ASSERT_TRUE(Cloud().CurrentUser());
            EXPECT_EQ(Cloud().CurrentUser()->id, id);
            EXPECT_EQ(Cloud().Stored(At("last")), Value(true));
            EXPECT_EQ(Cloud().Notice(), "");
        }
    }
}

// It has damaged the file, too, before there was a copy.
TEST_F(CloudTest, ADamagedFileWithoutACopyOutlastsReadsThatFail) {
    Cloud().SignInAnonymously({});
    const std::string id = Cloud().CurrentUser()->id;
    Restart(world.Folder / "other");
    std::fstream(world.Folder / "cloud.db", std::ios::in | std::ios::out).seekp(36) << "ZZZZ";  // free pages
    world.ExpectErrors();
    bool isOver = false;
    for (int first = 1; !isOver; ++first) {
        SCOPED_TRACE(first);
        const std::filesystem::path data = world.Folder / std::to_string(first);
        create_directory(data);
        copy_file(world.Folder / "cloud.db", data / "cloud.db");
        Restart(data);
        {
            StumblingDisk disk(first, 5);
            Cloud().Initialize({});
            isOver = StumblingDisk::First > 0;
        }
        Cloud().Initialize({});
        ASSERT_TRUE(Cloud().CurrentUser());
        EXPECT_EQ(Cloud().CurrentUser()->id, id);
    }
}

TEST_F(CloudTest, TheCopyTakesThePlaceOfAFileThatIsNeverRead) {
    Cloud().SignInAnonymously({});
    const std::string id = Cloud().CurrentUser()->id;
    Restart();
    Cloud().Write(At("last"), true);
    Restart(world.Folder / "other");

    world.ExpectErrors();
    create_hard_link(world.Folder / "cloud.db", world.Folder / "broken");
    StumblingDisk disk(1, 1000, world.Folder / "broken");
    Restart(world.Folder);
    Cloud().Initialize({});
    EXPECT_FALSE(exists(world.Folder / "damaged"));
    for (int again = 0; again < 2; ++again) Cloud().Initialize({});
    ASSERT_TRUE(Cloud().CurrentUser());
    EXPECT_EQ(Cloud().CurrentUser()->id, id);
    EXPECT_NE(Cloud().Notice(), "");
}

TEST_F(CloudTest, WhoCannotBeReadIsNeitherNewNorDeleted) {
    std::vector<CloudAuth::Outcome> outcomes;
    auto note = [&](CloudAuth::Outcome outcome, const std::string&) { outcomes.push_back(outcome); };
    auto signInAndDelete = [&] {
        Cloud().SignInWithGoogle("luna", note);
        Cloud().DeleteUser(note);
        world.Frame();
    };
    Cloud().SignInWithGoogle("luna", {});
    const std::string id = Cloud().CurrentUser()->id;
    Sqlite::File(world.Folder / "cloud.db").Run("CREATE TABLE other (column)");  // so that all is read anew
    world.ExpectErrors();
    {
        StumblingDisk disk;
        signInAndDelete();
    }
    EXPECT_THAT(outcomes, ElementsAre(CloudAuth::Outcome::Failed, CloudAuth::Outcome::Failed));
    Cloud().SignInWithGoogle("luna", {});
    EXPECT_EQ(Cloud().CurrentUser()->id, id);
}

// Neither does the copy bring him back, nor are others lost with him.
TEST_F(CloudTest, ADeletedUserHasLeftTheCopyToo) {
    const CloudNode chat{"community", {"COMMUNITY", "CHAT", "NORMAL"}};
    auto signIn = [&](const char* name) {
        Cloud().SignInWithGoogle(name, {});
        const std::string& id = Cloud().CurrentUser()->id;
        Cloud().Write(At("Item").Child(id), name);
        Cloud().Write(chat.Child(name), ValueMap{{"USER_ID", id}});
    };
    signIn("luna");
    signIn("minji");
    Restart();
    std::filesystem::create_directories(world.Folder / "damaged/1");
    Cloud().DeleteUser({});
    world.Frame();
    Restart(world.Folder / "other");
    EXPECT_FALSE(exists(world.Folder / "damaged"));
    std::filesystem::remove(world.Folder / "cloud.db");
    world.ExpectErrors();
    Restart(world.Folder);
    EXPECT_FALSE(Cloud().CurrentUser());
    EXPECT_EQ(Cloud().Stored({"authentication", {"users"}}).GetMap().Size(), 1u);
    const Value items = Cloud().Stored(At("Item")), messages = Cloud().Stored(chat);
    ASSERT_EQ(items.GetMap().Size(), 1u);
    EXPECT_EQ(items.GetMap().begin()->second, Value("luna"));
    ASSERT_EQ(messages.GetMap().Size(), 1u);
    EXPECT_EQ(messages.GetMap().begin()->first, "luna");
}

int commitsLeft = 0;

// A process that is killed at any moment of its first start doesn't lock its player out.
TEST_F(CloudTest, AKilledFirstStartAcceptsThePlayerLater) {
    engine::AppOptions options = world.app->Options();
    world.app.reset();
    bool ended = false;
    for (int commit = 1; !ended; ++commit) {
        options.data = world.Folder / std::to_string(commit);
        pid_t game = fork();
        if (game == 0) {
            commitsLeft = commit;
            sqlite3_auto_extension(reinterpret_cast<void (*)()>(+[](sqlite3* base, char**, const void*) {
                auto killBefore = [](void*) { return --commitsLeft ? 0 : kill(getpid(), SIGKILL); };
                sqlite3_commit_hook(base, killBefore, nullptr);
                return SQLITE_OK;
            }));
            engine::App app(options);
            engine::Get<LocalCloud>();
            _exit(0);
        }
        int status = 0;
        waitpid(game, &status, 0);
        ended = WIFEXITED(status);
        engine::App app(options);
        EXPECT_EQ(Cloud().Stored({"login", {"GATE_WAY", "__connect_info", "version_info", "main_version"}}),
                  Value(engine::Get<engine::Device>().AppVersion))
            << "killed before commit " << commit;
    }
}

TEST_F(CloudTest, OpensOnceTheFolderIsMended) {
    std::filesystem::path inTheWay = world.Folder / "data";
    engine::AppOptions options = world.app->Options();
    options.data = inTheWay;
    std::ofstream(inTheWay) << "a file";
    world.app.reset();
    world.app = std::make_unique<engine::App>(options);
    world.ExpectErrors();

    auto initialize = [&] {
        Cloud().Initialize(
            [&](bool ready, const std::string&) { trace.push_back(ready ? "ready" : "failed"); });
    };
    initialize();
    EXPECT_THAT(Frame(), ElementsAre("failed"));
    std::filesystem::remove(inTheWay);
    initialize();
    EXPECT_THAT(Frame(), ElementsAre("ready"));
}

TEST(LocalAccounts, AreChosenOrNamedAnew) {
    World world("build/content");
    auto& cloud = engine::Get<LocalCloud>();
    engine::Get<DialogAudience>().IsThere = true;
    std::vector<std::string> chosen;
    auto choose = [&](auto&& act) {
        cloud.ChooseGoogleAccount([&](CloudAuth::Outcome outcome, const std::string& token) {
            chosen.push_back(outcome == CloudAuth::Outcome::Done ? token : "none");
            if (!token.empty()) cloud.SignInWithGoogle(token, {});
        });
        world.Run(0.3);
        act();
        world.Run(0.3);
    };
    choose([&] {
        world.Tap("AccountDialog/Use");
        world.Type("AccountDialog/New/Name", "luna");
        world.Tap("AccountDialog/Use");
    });
    choose([&] { world.Back(); });
    choose([&] { world.Tap("AccountDialog/Account1"); });
    EXPECT_EQ(chosen, (std::vector<std::string>{"luna", "none", "luna"}));
}
