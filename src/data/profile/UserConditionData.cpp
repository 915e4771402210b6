#include "data/profile/UserConditionData.h"

#include "data/framework/CsvReader.h"
#include "data/goals/TutorialStepInfo.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "foundation/OuterServices.h"
#include "items/equipment/EquipmentsData.h"
#include "items/inventory/ItemsData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::Data {

ENGINE_COMPONENT(UserConditionData);

UserCondition::UserCondition(const Row& row) {
    row.Need({"conditiontype"});
    id = row.NeedInt("id");
    ConditionCheckType = row.Enum<eUserConditionCustom>("conditiontype");
    value = row.NeedInt("value");
    desc = row.Text("loc_desc");
}

bool UserCondition::IsMet() const {
    using enum eUserConditionCustom;
    const EquipmentsData& equipments = *EquipmentsData::Instance();
    switch (ConditionCheckType) {
        case witch_stat_total: return WitchsData::Instance()->GetWitchTotalStatLv() >= value;
        case stage_clear: return UserData::Instance()->HighestStage() > value;
        case have_item: return ItemsData::Instance()->GetItemCount(value) > 0;
        case clear_tuto: return Outer().ProgressOf(EBehaviour::tutorial_step) >= value - 1;
        case clear_witch_stepup: {
            auto witch = WitchsData::Instance()->CurrentWitch();
            return witch && witch->WitchStep >= value;
        }
        case clear_tower: {
            const auto& tower = StagesData::Instance()->towerSaveData;
            return tower && tower->totalClear >= value;
        }
        case pet_awakening: return PetsData::Instance()->CheckAwakening(value);
        case equipment_enhance: return true;
        case equipment_refine: return equipments.CheckRefine(value);
        case reach_episode: return StagesData::Instance()->CheckEpisode(value);
        case have_equipment_grade: return equipments.CheckBestGrade(value);
        case have_staff_grade: return equipments.CheckBestGrade_Staff(value);
        case have_book_grade: return equipments.CheckBestGrade_Book(value);
        case have_witch_skin: return WitchsData::Instance()->CheckConditionSkin(value);
        case NONE: break;
    }
    return false;
}

bool UserCondition::ConditionCheck(bool bShowMessage) const {
    if (IsMet()) return true;
    if (bShowMessage) KZUtils::ShowToast(KZLocalization::ConstFormat("USER_CONDITION_POPUP", DESC()));
    return false;
}

std::string UserCondition::DESC() const {
    using enum eUserConditionCustom;
    switch (ConditionCheckType) {
        case stage_clear:
            return KZLocalization::Format(desc, StagesData::Instance()->GetMainStageChapterEpiName(value));
        case have_item: return KZLocalization::Format(desc, ItemsData::Instance()->GetItemName(value));
        case clear_witch_stepup: return KZLocalization::Format(desc, WitchsData::GetStepupName(value));
        case have_equipment_grade:
        case have_staff_grade:
        case have_book_grade:
            return KZLocalization::Format(desc, EquipmentsData::Instance()->GetEquipmentRankStr(value));
        case have_witch_skin:
            return KZLocalization::Format(desc, WitchsData::Instance()->GetWitchSkinName(value));
        case clear_tuto: {
            const TutorialStepInfo* step = Outer().GuideStep(value - 1);
            return step ? KZLocalization::ConstFormat("SHORTCUT_NEED_TUTOSTEP_NAME", step->desc())
                        : KZLocalization::GetConstString("SHORTCUT_NEED_TUTOSTEP");
        }
        default: return KZLocalization::Format(desc, value);
    }
}

engine::Task<> UserConditionData::InitializeAsync() {
    UserconditionDic.Clear();
    for (const Row& row : co_await CsvReader::LoadTable("UserConditionTable")) {
        UserCondition condition(row);
        UserconditionDic.Add(condition.id, condition);
    }
}
std::string UserConditionData::GetUserConditionDesc(int id) const {
    const UserCondition* condition = GetUserCondition(id);
    return condition ? condition->DESC() : std::string();
}
bool UserConditionData::CheckCondition(int conditionid, bool bShowMessage) const {
    const UserCondition* condition = GetUserCondition(conditionid);
    return !condition || condition->ConditionCheck(bShowMessage);
}

}  // namespace Kazven::Data
