#include "data/goals/ContentsLock.h"

#include "data/goals/MiscellaneousData.h"
#include "data/goals/kzQuestUtil.h"
#include "foundation/KZUtils.h"

namespace Kazven::ContentsLock {

bool CheckConditionGetReason(EContents contents, std::string& reason) {
    if (contents == EContents::None) return false;
    const auto* lock = Data::MiscellaneousData::Instance()->ContentsLockInfoDic.Find(contents);
    if (!lock || lock->type == EBehaviour::none) return true;
    auto reached = kzQuestUtil::GetBehaviourValue(lock->type, lock->keyId);
    if (!reached) return false;  // nothing that a player has could open it
    if (*reached >= lock->value) return true;
    reason = lock->Desc();
    return false;
}

bool CheckCondition(EContents contents, bool showToastWhyImpossible) {
    std::string reason;
    bool open = CheckConditionGetReason(contents, reason);
    if (!open && showToastWhyImpossible && !reason.empty()) KZUtils::ShowToast(reason);
    return open;
}

}  // namespace Kazven::ContentsLock
