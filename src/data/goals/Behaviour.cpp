#include "data/goals/Behaviour.h"

#include "data/framework/KazvenData.h"
#include "data/framework/SavedFields.h"
#include "foundation/Const.h"
#include "foundation/EnumHelper.h"
#include "items/inventory/ItemInfo.h"

namespace Kazven::Data {

// A lifetime of gold is more than a whole number holds.
void Behaviour::Append(int count) { Set(ToCount(static_cast<double>(Cnt) + count)); }
void Behaviour::Set(int count) {
    Cnt = count;
    if (IFreshData* quests = InstanceDataManager::Instance()->Find(std::string(Const::SAVEKEY_QUEST)))
        quests->SaveData(*this);
}
void Behaviour::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("Type", UID());
    dicData.Set("Cnt", std::to_string(Cnt));
}
void Behaviour::Parse_Child(const ValueMap& dicData) {
    std::string name;
    if (ReadSaved(dicData, "Type", name)) eBehaviour = EnumHelper::ConvertStringToEnum<EBehaviour>(name);
    ReadSaved(dicData, "Cnt", Cnt);
}

}  // namespace Kazven::Data
