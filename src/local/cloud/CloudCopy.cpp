#include "local/cloud/CloudCopy.h"

#include <stdexcept>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "local/cloud/Sqlite.h"

namespace Kazven {

using std::filesystem::path;

namespace {

path CopyOf(const path& file) { return file.parent_path() / "cloud-copy.db"; }
path AsideOf(const path& file) { return file.parent_path() / "damaged"; }

enum class State { Sound, Empty, Damaged, Unread };

// Only the thorough check finds nodes in a wrong order, as after a write that the disk has lost.
constexpr const char *Thorough = "PRAGMA integrity_check(1)", *Quick = "PRAGMA quick_check(1)";

State Look(const path& file, const char* check) {
    // SQLite would take an empty file for a new one, and throw away the journal beside it.
    if (!exists(file) || file_size(file) == 0) return State::Empty;
    try {
        Sqlite::File opened(file);
        auto isClosed = [&] { return sqlite3_db_readonly(opened.handle, "main") == 1; };
        // Reading on would make a journal that nobody may write either.
        if (isClosed()) throw std::runtime_error("rights to write " + file.string() + " are missing");
        // A page that the disk fails to read would pass for a damaged one. In memory that cannot happen.
        Sqlite::File read{path()};
        read.ReadAll(opened);
        // One wrong byte in its header, which has been read by now, closes a whole file to writing.
        if (isClosed()) return State::Damaged;
        auto answer = [&](const char* question) {
            Sqlite::Statement asked(read, question);
            asked.Step();
            return std::string(asked.Text(0));
        };
        if (answer(check) != "ok") return State::Damaged;
        bool holdsNothing = answer("SELECT count(*) FROM sqlite_schema WHERE name = 'nodes'") == "0" ||
                            answer("SELECT count(value) FROM nodes") == "0";
        return holdsNothing ? State::Empty : State::Sound;
    } catch (const Sqlite::Error& error) {
        if (error.IsUnread()) return State::Unread;
        if (!error.IsDamage()) throw;
        return State::Damaged;
    }
}

// A disk or a network folder that stumbles may read well at the next go. There are few, because a broken disk
// can take seconds for each.
State StateOf(const path& file, const char* check = Thorough) {
    State state = Look(file, check);
    for (int again = 0; again < 2 && state != State::Sound; ++again) state = Look(file, check);
    return state;
}

// The older copy stays until the new one is whole. False when there is no new one; but when it is needed and
// could be made all the same, it throws: the player can make room, and a disk that stumbles may do better.
bool Copy(const path& file, bool isNeeded = false) {
    const path copy = CopyOf(file), next = path(copy) += ".new";
    std::error_code failed;
    std::filesystem::remove(next, failed);  // a start that was killed has left it
    bool isDamaged = false;
    try {
        Sqlite::File read{path()};  // as in Look: what fails in memory is damaged
        read.ReadAll(Sqlite::File(file));
        read.Run("VACUUM");
        Sqlite::File written(next);
        written.Run("PRAGMA journal_mode = OFF; PRAGMA synchronous = OFF");  // Sync does that once
        written.ReadAll(read);
        const State made = StateOf(next);
        isDamaged = made == State::Damaged || made == State::Empty;
        if (made != State::Sound || !engine::Sync(next)) throw std::runtime_error("it would not be whole");
        rename(next, copy);
        return true;
    } catch (const std::exception& error) {
        engine::Log::Warn("LocalCloud", std::string("the database has no new copy: ") + error.what());
        std::filesystem::remove(next, failed);
        if (auto* answer = dynamic_cast<const Sqlite::Error*>(&error)) isDamaged = answer->IsDamage();
        if (isNeeded && !isDamaged) throw;
        return false;
    }
}

// Moves what there is of it into a folder of its own.
void SetAside(const path& file) {
    path folder;
    for (int number = 1; folder.empty() || exists(folder); ++number)
        folder = AsideOf(file) / std::to_string(number);
    // Its journal would be applied to whatever takes its place.
    for (const char* ending : {"", "-wal", "-journal"}) {
        const path part = path(file) += ending;
        if (!exists(part)) continue;
        create_directories(folder);
        rename(part, folder / part.filename());
        engine::Log::Error("LocalCloud", part.string() + " is set aside in " + folder.string());
    }
    engine::Sync(file.parent_path());
}

}  // namespace

CloudCopy::Start CloudCopy::Check(const path& file, bool isUnreadForGood) {
    const path copy = CopyOf(file);
    State state = StateOf(file);
    if (state == State::Sound) Copy(file);
    if (state == State::Sound || (state == State::Empty && !exists(copy))) return Start::Sound;

    const std::runtime_error unread("the disk fails to read it");
    if (state == State::Unread && !isUnreadForGood) throw unread;
    const State copied = StateOf(copy, Quick);
    const bool hasCopy = copied == State::Sound;
    if (!hasCopy && (state == State::Unread || copied == State::Unread)) throw unread;
    // The disk may have come back just in time for the copy, and reads the file, too, by now.
    if (StateOf(file) != state) throw unread;
    // Most nodes in a wrong order are still found: good enough where nothing better is left.
    if (!hasCopy && StateOf(file, Quick) == State::Sound) return Start::Sound;
    // A damaged file without a copy: as long as all of it can be read, nothing is lost.
    bool isReadable = !hasCopy && state == State::Damaged && Copy(file, true);
    SetAside(file);
    if (!hasCopy && !isReadable) {
        SetAside(copy);
        return Start::Anew;
    }
    rename(copy, file);
    engine::Log::Error("LocalCloud", copy.string() + " takes the place of " + file.string());
    Copy(file);
    return isReadable ? Start::Sound : Start::FromCopy;
}

void CloudCopy::Renew(const path& file) {
    std::error_code failed;
    std::filesystem::remove_all(AsideOf(file), failed);
    if (!Copy(file)) std::filesystem::remove(CopyOf(file), failed);
}

}  // namespace Kazven
