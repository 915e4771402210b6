#pragma once

#include <string>

#include "data/framework/KazvenData.h"
#include "foundation/enums/eUserConditionCustom.h"

namespace Kazven::Data {

class Row;

// What a player must have reached for a content or a product.
struct UserCondition {
    int id = 0;
    eUserConditionCustom ConditionCheckType = eUserConditionCustom::NONE;
    int value = 0;

    explicit UserCondition(const Row& row);
    bool ConditionCheck(bool bShowMessage) const;  // a toast can tell what is missing
    std::string DESC() const;

private:
    bool IsMet() const;

    std::string desc;
};

class UserConditionData : public MonoSingleton<UserConditionData>, public IData {
public:
    engine::OrderedMap<int, UserCondition> UserconditionDic;

    engine::Task<> InitializeAsync() override;
    const UserCondition* GetUserCondition(int id) const { return UserconditionDic.Find(id); }
    std::string GetUserConditionDesc(int id) const;
    bool CheckCondition(int conditionid, bool bShowMessage) const;  // an unknown id locks nothing
};

}  // namespace Kazven::Data
