#pragma once

#include <string>
#include <vector>

namespace engine {

// Messages of the desktop at a later moment, also when the program has ended by then. In headless runs they
// are only remembered.
namespace Notifications {

struct Scheduled {
    int64_t time = 0;  // Unix seconds
    std::string title, text;
};

void Schedule(double secondsFromNow, const std::string& title, const std::string& text);
void CancelAll();  // those of earlier runs included
std::vector<Scheduled> All();

}  // namespace Notifications

}  // namespace engine
