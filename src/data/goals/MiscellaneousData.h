#pragma once

#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EContents.h"
#include "foundation/enums/ELimitationCategory.h"

namespace Kazven::Data {

class Row;

// What opens a content.
struct ContentsLockInfo {
    EContents contents = EContents::None;
    EBehaviour type = EBehaviour::none;  // none: open from the start
    int keyId = 0, value = 0;
    std::string descKey;

    explicit ContentsLockInfo(const Row& row);
    std::string Desc() const;
};

struct LimitationInfo {
    ELimitationCategory category = ELimitationCategory::lv;
    int highestStage = 0, lv = 0, inuse = 0, research = 0;
    EAttr mainStageAttr = EAttr::None;
    explicit LimitationInfo(const Row& row);
};

// Content locks, growth limits, and the operator's banner.
class MiscellaneousData : public MonoSingleton<MiscellaneousData>, public IData {
public:
    engine::OrderedMap<EContents, ContentsLockInfo> ContentsLockInfoDic;
    engine::OrderedMap<ELimitationCategory, std::vector<LimitationInfo>> LimitationInfoDic;
    struct IngameMessageData {
        bool IsShow = false;
        std::string Message;
    } InGameMessage;

    engine::Task<> InitializeAsync() override;
};

}  // namespace Kazven::Data
