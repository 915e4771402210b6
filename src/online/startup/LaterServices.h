#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/routines/Task.h"
#include "foundation/Singleton.h"

namespace Kazven {

// Services that the start brings up in a fixed order. One that nobody has filled in does nothing; every call
// is noted.
class LaterServices : public Singleton<LaterServices> {
public:
    std::map<std::string, std::function<engine::Task<>()>> Start;  // by name: "KazvenAdmob"
    std::vector<std::string> Called;

    static engine::Task<> Run(std::string name);
};

}  // namespace Kazven
