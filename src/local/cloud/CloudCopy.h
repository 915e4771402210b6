#pragma once

#include <filesystem>

// Beside the cloud's file lies a copy from the last start that found it sound. Whenever the game is killed, the
// next start finds one of the two.
namespace Kazven::CloudCopy {

enum class Start {
    Sound,     // nothing is lost, or there was nothing yet
    FromCopy,  // the copy has taken the file's place
    Anew,      // the file was damaged, and there was no copy
};

// At each start, before the file is opened. What was damaged is set aside. Throws when the file cannot be read
// for another reason: it is in use, the disk is full or stumbles, rights are missing. Then nothing has been
// moved. What the disk has failed to read for good is damaged, too, if there is a copy that it reads.
Start Check(const std::filesystem::path& file, bool isUnreadForGood);

// Lays a new copy now, and removes what was set aside: nothing of a deleted user remains beside the file.
void Renew(const std::filesystem::path& file);

}  // namespace Kazven::CloudCopy
