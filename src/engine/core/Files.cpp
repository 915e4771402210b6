#include "engine/core/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <fstream>
#include <sstream>

#include "engine/core/Log.h"

namespace engine {

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) return std::nullopt;
    // A disk or a network folder that stumbles may read well at the next go.
    for (int tries = 0; tries < 5; ++tries) {
        std::ifstream file(path, std::ios::binary);
        if (!file) break;
        std::ostringstream bytes;
        bool isEmpty = file.peek() == std::ifstream::traits_type::eof() && !file.bad();
        if (isEmpty || bytes << file.rdbuf()) return std::move(bytes).str();
    }
    return std::nullopt;
}

bool WriteFileSafely(const std::filesystem::path& path, std::string_view bytes, bool onlyForOwner) {
    std::error_code error;
    std::filesystem::create_directories(path.parent_path(), error);
    std::filesystem::path temporary = path;
    temporary += ".new";

    bool written = false;
    int file = ::open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC, onlyForOwner ? 0600 : 0644);
    if (file >= 0) {
        size_t done = 0;
        while (done < bytes.size()) {
            ssize_t count = ::write(file, bytes.data() + done, bytes.size() - done);
            if (count <= 0) break;
            done += static_cast<size_t>(count);
        }
        written = done == bytes.size() && ::fsync(file) == 0;
        written = ::close(file) == 0 && written;
    }
    if (written) written = std::rename(temporary.c_str(), path.c_str()) == 0;
    if (!written) Log::Error("Files", "cannot write " + path.filename().string());
    return written;
}

bool Sync(const std::filesystem::path& path) {
    int opened = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    bool synced = opened >= 0 && ::fsync(opened) == 0;
    if (opened >= 0) ::close(opened);
    return synced;
}

// Where folders cannot be locked, nobody is kept out.
FolderLock::FolderLock(const std::filesystem::path& folder)
    : folder_(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    held_ = folder_ < 0 || ::flock(folder_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}
FolderLock::~FolderLock() {
    if (folder_ >= 0) ::close(folder_);
}

}  // namespace engine
