#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace engine {
class ParticleSystem;
}

namespace Kazven::Data {
class Equipment;
class StatusClass;
struct EquipmentInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class ButtonColor;
class KazvenButton;
class kzUIGlobalBuffItem_Next;
class kzUIStatWithNext;
class PayableButton;
class UIItemCommon;
class UIWitchManagement_EquipGroup;

// The sheet of a staff or a book: what it gives, worn or only owned, and what the next level makes of that.
class UIWitchManagement_Equip_InfoGroup final : public KazvenUI {
public:
    engine::Ref<engine::Image> Ground, GroundLight;         // behind the item
    std::vector<engine::Color> GroundColors, GroundLights;  // of them, by EItemRank
    engine::Ref<UIItemCommon> RefItemCommon;
    engine::Ref<engine::Text> TextLevel, TextStack, TextName;
    engine::Ref<engine::Slider> SliderStack;
    engine::Ref<engine::SceneObject> ObjEquiped, Notify_Merge, Notify_Levelup, Notify_Equip;
    std::vector<engine::Ref<kzUIGlobalBuffItem_Next>> RefEffects;  // for each bonus that owning it gives
    std::vector<engine::Ref<engine::Image>> ImgStatTypes;
    std::vector<engine::Ref<engine::Text>> TextStatTypes;
    std::vector<engine::Ref<kzUIStatWithNext>> TextStatValues;
    engine::Ref<PayableButton> RefBtnLevelup;
    engine::Ref<KazvenButton> HoldLevelup;
    engine::Ref<ButtonColor> RefBtnMerge, RefBtnEquip;
    std::vector<engine::Ref<engine::ParticleSystem>> LevelupParticles;  // by EEquipmentType

    void Initialize(UIWitchManagement_EquipGroup& parent);
    // Without `equip` the player has none.
    void RefreshInfo(const Data::EquipmentInfo& equipInfo, std::shared_ptr<Data::Equipment> equip);
    bool IsOwned() const { return mEquipment != nullptr; }

    void OnClickLevelup(bool save);
    void OnClickLevelupEnd();
    void OnClickMerge();
    void OnClickEquip();

    void Awake() override;
    void Describe(engine::Fields& f) override;

private:
    void HandleBtnLevelup();
    void ShowItem();
    void RefreshNotHave();
    void RefreshHave();
    void RefreshStat();
    void RefreshEffect();
    void RefreshEquipObj();
    void RefreshLevelupCost();
    void RefreshNoti();
    void SetStatTypes(const Data::StatusClass& stats);
    void SetStatValueText(const std::vector<std::string>& list, const std::vector<std::string>& listAdd,
                          bool isOne);
    bool IsWorn() const;

    engine::Ref<UIWitchManagement_EquipGroup> mRefParent;
    const Data::EquipmentInfo* mEquipmentInfo = nullptr;
    std::shared_ptr<Data::Equipment> mEquipment;
    bool _saveLevelup = false;
};

}  // namespace Kazven::UI
