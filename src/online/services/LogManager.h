#pragma once

#include <string>

#include "foundation/enums/eItemLogResult.h"

namespace Kazven::LogManager {

// The places where changes of counts and posts are told to an operator's log. There is no such log: nothing
// is recorded.
inline void AddLog(int /*itemId*/, double /*change*/, double /*before*/, double /*after*/,
                   eItemLogResult /*reason*/) {}
inline void AddPostBoxLog(const std::string& /*uid*/) {}
inline void RemovePostBoxLog(const std::string& /*uid*/) {}

}  // namespace Kazven::LogManager
