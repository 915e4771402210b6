#pragma once

#include "engine/routines/Callback.h"
#include "foundation/enums/EEquipmentType.h"
#include "items/equipment/EquipmentsData.h"
#include "ui/KazvenUI.h"
#include "ui/widgets/CellRow.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::UI {

class ButtonColor;

// --- the odds of a summon level

class UISummonEquipment_RateItem final : public engine::Component {
public:
    engine::Ref<UIItemCommon> RefItem;
    engine::Ref<engine::Text> TextRate;

    void SetData(const Data::EquipmentOdds& outcome);
    void Describe(engine::Fields& f) override;
};

class UISummonEquipment_RatePopup final : public KazvenUI {
public:
    engine::Ref<engine::Text> TextLv;
    engine::Ref<engine::SceneObject> ObjPrev, ObjNext;
    engine::Ref<engine::RecyclingList> RefListView;  // of UISummonEquipment_RateItem

    void ShowPopup(EEquipmentType type);  // begins with the player's level
    void OnClickPrev() { ShowLevel(mCurrentLv - 1); }
    void OnClickNext() { ShowLevel(mCurrentLv + 1); }
    void Describe(engine::Fields& f) override;

private:
    void ShowLevel(int level);

    EEquipmentType mType = EEquipmentType::Staff;
    int mCurrentLv = 1;
};

// --- what each summon level pays once

class UISummonEquipment_RewardItem final : public engine::Component {
public:
    engine::Ref<engine::Text> TextName;
    engine::Ref<UIItemCommon> RefItemCommon;
    engine::Ref<ButtonColor> RefBtnReward;
    engine::Ref<engine::SceneObject> ObjBtnDone, ObjBtnComplete, ObjNoti;
    engine::Callback<void()> GET_REWARD_CB;

    void SetItem(int lv, const Data::Reward& reward, EEquipmentType type);
    void OnClickReward();
    void Describe(engine::Fields& f) override;

private:
    void Refresh();

    EEquipmentType mType = EEquipmentType::Staff;
    int mLv = 0;
    Data::Reward mReward;
};

class UISummonEquipment_Reward final : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> RTContents, ObjItem;  // a UISummonEquipment_RewardItem
    engine::Callback<void()> REWARD_GET_CB;

    void ShowPopup(EEquipmentType type);
    void Describe(engine::Fields& f) override;

private:
    CellRow<UISummonEquipment_RewardItem> mListItems;
};

}  // namespace Kazven::UI
