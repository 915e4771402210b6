#pragma once

#include <string>

#include "engine/data/Value.h"
#include "foundation/enums/eItemLogResult.h"

namespace Kazven {

// A change of an item's count, as an operator's log takes it.
struct stItemLogData {
    std::string USER_ID;
    int TKEY = 0;  // the item
    double ADD = 0, PREV = 0, NEXT = 0;
    std::string LOG_REASON, CUSTOM;

    engine::ValueMap ToDictionary() const {
        return {{"USER_ID", USER_ID}, {"TKEY", TKEY},       {"ADD", ADD},
                {"PREV", PREV},       {"NEXT", PREV + ADD}, {"LOG_REASON", LOG_REASON}};
    }
    static stItemLogData Parse(const engine::Value& stored) {
        return {stored["USER_ID"].GetText(),
                stored["TKEY"].AsInt(),
                stored["ADD"].AsDouble(),
                stored["PREV"].AsDouble(),
                stored["NEXT"].AsDouble(),
                stored["LOG_REASON"].GetText(),
                ""};
    }
};

}  // namespace Kazven

namespace Kazven::LogManager {

// The places where changes of counts and posts are told to an operator's log. There is no such log: nothing
// is recorded.
inline void AddLog(int /*itemId*/, double /*change*/, double /*before*/, double /*after*/,
                   eItemLogResult /*reason*/) {}
inline void AddPostBoxLog(const std::string& /*uid*/) {}
inline void RemovePostBoxLog(const std::string& /*uid*/) {}

}  // namespace Kazven::LogManager
