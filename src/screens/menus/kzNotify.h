#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/routines/Task.h"

namespace Kazven::Data {

// What a new version brings, as tabs of lines.
struct kzNotifyInfo {
    std::string title;
    std::vector<std::string> message;
};
struct kzNotify {
    std::vector<kzNotifyInfo> Notis;
};

namespace kzNotifyDownloadManager {

// Calls back with the notices in the player's language; with none when there are none.
void DownloadNotify(std::function<void(const kzNotify&)> callback);

}  // namespace kzNotifyDownloadManager

}  // namespace Kazven::Data
