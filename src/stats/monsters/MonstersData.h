#pragma once

#include <memory>

#include "data/framework/KazvenData.h"
#include "stats/monsters/MonsterInfo.h"

namespace Kazven::Data {

class MonstersData : public MonoSingleton<MonstersData>, public IData {
public:
    static constexpr int kMonsterId = 210000;
    engine::OrderedMap<int, std::shared_ptr<const MonsterInfo>> MonsterInfoDic;

    engine::Task<> InitializeAsync() override;
    // Throws for an unknown id: a fight without its monster cannot go on.
    const MonsterInfo& FindTableInfo(int id) const;
    // Ids come in tens for each kind; the last digit is the attribute.
    static constexpr int MakeMonsterId(int monsterIdx, EAttr attr) {
        return kMonsterId + 1 + 10 * monsterIdx + static_cast<int>(attr);
    }
};

}  // namespace Kazven::Data
