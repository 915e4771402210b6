#pragma once

#include <memory>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EBehaviour.h"
#include "foundation/enums/EEquipmentType.h"
#include "screens/growth/witch/UIWitchManagement2.h"
#include "ui/widgets/UIAcquisition.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
class Equipment;
struct EquipmentInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class ButtonColor;
class UIWitchManagement_Equip_InfoGroup;

// Copies beside those that a merge takes; green once they are enough.
void ShowCopies(const engine::Ref<engine::Slider>& bar, const engine::Ref<engine::Text>& label, int copies,
                int needed);

// A staff or a book with its level and its copies; pale while the player has none.
class UIWitchManagement_EqListItem final : public engine::Component {
public:
    engine::Ref<engine::Image> imgFrame, imgIcon, imgRank;
    engine::Ref<engine::Slider> sliderStack;
    engine::Ref<engine::Text> textStack, TextLv;
    std::vector<engine::Ref<engine::Image>> objStars;
    engine::Ref<engine::SceneObject> ObjEquip, ObjLock, ObjNoti, ObjSelect;
    engine::Callback<void()> OnClickCB;

    void SetInfo(const Data::EquipmentInfo& info, bool isSelected);
    void OnClickItem();
    void Describe(engine::Fields& f) override;
};

// All books or all staffs. A tap opens the sheet of one.
class UIWitchManagement_EquipGroup final : public UIWitchManagement_GroupBase {
public:
    engine::Ref<engine::RecyclingList> RefEquipmentGridView;
    engine::Ref<ButtonColor> RefMergeAllButton;
    engine::Ref<engine::SceneObject> ObjMergeAllNoti;
    engine::Ref<engine::Text> TextSummon;
    float RoomForSheet = 0;  // by which the list is narrower while the sheet is open; its last column goes

    void RefreshEquipmentList(EEquipmentType equipmentType);
    void CloseEquipInfo();

    // For the sheet.
    void RefreshAll();
    void RefreshByInfo();
    void CB_Equip();
    void OnClickMerge();

    void OnClickMergeAll();
    void OnClickGotoEquipSummon();
    void Describe(engine::Fields& f) override;

private:
    std::shared_ptr<Data::Equipment> Selected() const;  // nothing while the player has none
    void OnClickEquipment(size_t idx);
    void ShowEquipInfo();
    void RefreshSheet();
    void MakeRoom(bool isSheetOpen);
    void RefreshNoti();
    void RefreshGridView();
    void ShowMerged(const engine::OrderedMap<int, int>& merged, int stones);

    std::vector<const Data::EquipmentInfo*> mEquipmentInfoList;
    EEquipmentType mTabType = EEquipmentType::Staff;
    size_t mSelectedIdx = 0;
    engine::Ref<UIWitchManagement_Equip_InfoGroup> sheet_;
    bool hasRoom_ = false;
};

// What a merge has brought.
class UIWitchManagement_MergeResult final : public UIAcquisition_Effect {
public:
    engine::Ref<engine::SceneObject> NoteUsedUp;  // some of what is shown was merged again at once

    // Equipment by id, then the stones. Tours that wait for `contentstutoCondition` may begin afterwards.
    void ShowResult(const engine::OrderedMap<int, int>& res, const Data::Reward& rewardItem,
                    EBehaviour contentstutoCondition);
    void OnDestroy() override;
    void Describe(engine::Fields& f) override;

private:
    EBehaviour _contentstutoCondition = EBehaviour::none;
};

}  // namespace Kazven::UI
