#pragma once

#include <optional>

#include "data/framework/SavedFields.h"

namespace Kazven::Data {

// A coupon and who has used it.
struct AutoCoupon {
    std::string COUPON_NUMBER;
    // Empty until somebody uses it; a record without it is not to be used.
    std::optional<std::string> USER_UUID;
    int64_t RECEIVE_DATE_TICK = 0;
    int64_t EXPIRED_TIME_TICK = 0;
    int COUPON_TYPE = 0;
    std::string GROUP;

    bool IsUsedCoupon() const { return USER_UUID != "" || RECEIVE_DATE_TICK != 0; }

    engine::ValueMap ToDictionary() const {
        return {{"COUPON_NUMBER", COUPON_NUMBER},
                {"USER_UUID", USER_UUID.value_or("")},
                {"RECEIVE_DATE_TICK", RECEIVE_DATE_TICK},
                {"EXPIRED_TIME_TICK", EXPIRED_TIME_TICK},
                {"COUPON_TYPE", COUPON_TYPE},
                {"GROUP", GROUP}};
    }
    void Parse(const engine::ValueMap& dicData) {
        *this = {};
        ReadSaved(dicData, "COUPON_NUMBER", COUPON_NUMBER);
        if (dicData.Contains("USER_UUID")) ReadSaved(dicData, "USER_UUID", USER_UUID.emplace());
        ReadSaved(dicData, "RECEIVE_DATE_TICK", RECEIVE_DATE_TICK);
        ReadSaved(dicData, "EXPIRED_TIME_TICK", EXPIRED_TIME_TICK);
        ReadSaved(dicData, "COUPON_TYPE", COUPON_TYPE);
        ReadSaved(dicData, "GROUP", GROUP);
    }
};

}  // namespace Kazven::Data
