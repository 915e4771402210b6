#include "screens/tutorials/TutorialInfos.h"

#include "battle/core/GameManager.h"
#include "data/framework/CsvReader.h"
#include "data/framework/SavedFields.h"
#include "foundation/KZLocalization.h"
#include "screens/tutorials/TutorialsData.h"

namespace Kazven::Data {

void TutorialProgress::ProceedStep() {
    ++CurrTutoStep;
    CurrProgress = 0;
    TutorialsData::Instance()->SaveData(*this);
    GameManager::ForceSave();
}
void TutorialProgress::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("CurrTutoStep", CurrTutoStep);
    dicData.Set("CurrProgress", CurrProgress);
}
void TutorialProgress::Parse_Child(const ValueMap& dicData) {
    NeedSaved(dicData, "CurrTutoStep", CurrTutoStep);
    NeedSaved(dicData, "CurrProgress", CurrProgress);
}

void ContentsTutoSaved::ToDictionary_Child(ValueMap& dicData) const { dicData.Set("type", UID()); }
void ContentsTutoSaved::Parse_Child(const ValueMap& dicData) {
    std::string name;
    if (ReadSaved(dicData, "type", name)) type = EnumHelper::ConvertStringToEnum<EContentsTutoType>(name);
}

ContentsTutorialGroupInfo::ContentsTutorialGroupInfo(const Row& row)
    : type(row.Enum<EContentsTutoType>("type")),
      prefabKey(row.Text("prefab")),
      isExistUI(row.Bool("is_exist_ui")),
      existUIName(row.Text("exist_ui_name")),
      conditionType(row.Enum<EBehaviour>("condition_type")),
      conditionKeyID(row.Int("condition_key_id")),
      conditionValue(row.Int("condition_value")) {
    for (int i = 0; i < 6; ++i) {
        Reward reward = row.GetReward("reward_" + std::to_string(i));
        if (reward.id != 0 && reward.count > 0) rewardList.push_back(reward);
    }
}

ContentsTutorialInfo::ContentsTutorialInfo(const Row& row)
    : type(row.Enum<EContentsTutoType>("type")),
      step(row.Int("step")),
      prefab(row.Text("prefab")),
      prefab_sub(row.Text("prefab_sub")),
      dialogKey(row.Int("dialog_key")),
      dialogPos(row.Float("dialog_pos_x"), row.Float("dialog_pos_y")),
      funcName(row.Text("func_name")),
      param1(row.Text("param1")),
      param2(row.Text("param2")) {}

DialogueInfo::DialogueInfo(const Row& row)
    : Id(row.Int("id")),
      loc_dialoguekey(row.Text("loc_desc")),
      loc_namekey(row.Text("t_name")),
      ResCode(row.Text("spine_code")),
      PosX(row.Float("pos_x")),
      PosY(row.Float("pos_y")),
      Scale(row.Float("scale")),
      AniKey(row.Text("anim_key")) {}
std::string DialogueInfo::Name() const { return KZLocalization::Get(loc_namekey); }
std::string DialogueInfo::Dialogue() const { return KZLocalization::Get(loc_dialoguekey); }

}  // namespace Kazven::Data
