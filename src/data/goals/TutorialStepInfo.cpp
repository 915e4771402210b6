#include "data/goals/TutorialStepInfo.h"

#include "data/framework/CsvReader.h"
#include "data/goals/kzQuestUtil.h"
#include "engine/data/Format.h"

namespace Kazven::Data {

TutorialStepInfo::TutorialStepInfo(const Row& row)
    : step(row.NeedInt("step")),
      index(row.Int("index")),
      questType(row.Enum<EBehaviour>("quest_type")),
      questValue(row.NeedInt("quest_value")),
      keyId(row.Int("key_id")),
      descKey(row.Text("desc_key")),
      specialKey(row.Enum<ETutorialSpecialKey>("special_key")) {
    for (int i = 1; i <= 6; ++i) rewardArray.push_back(row.GetReward("reward_0" + std::to_string(i)));
}
std::string TutorialStepInfo::desc() const {
    return engine::Format("{0}. {1}", index,
                          kzQuestUtil::GetQuestDesc(questType, descKey, keyId, questValue));
}

}  // namespace Kazven::Data
