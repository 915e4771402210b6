#pragma once

#include <string>

#include "screens/growth/pets/kzUIPetInfoGroup.h"

namespace engine {
class ParticleSystem;
}

namespace Kazven::UI {

class ButtonColor;
class PayableButton;
class RadioButton;
class kzUIPetInfo_Growth;
class kzUIPetInfo_Potential;
class kzUIStatWithNext;

// One of the parts in which a pet grows.
class kzUIPetGrowthItem final : public engine::Component {
public:
    engine::Ref<engine::Text> TmpName, TmpLv;
    engine::Ref<kzUIStatWithNext> RefStat;
    engine::Ref<PayableButton> BtnLevelup;

    void SetData(const Data::PetGrowthInfo& info, const PetPtr& pet, kzUIPetInfo_Growth& parent);
    void OnClickLevelup();
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<kzUIPetInfo_Growth> _parent;
    PetPtr _pet;
    const Data::PetGrowthInfo* _info = nullptr;
};

class kzUIPetInfo_Growth final : public kzUIPetInfoGroup_Base {
public:
    std::vector<engine::Ref<kzUIPetGrowthItem>> RefGrowthItem;  // by EGrowthBuffType

    void SetData(const PetPtr& pet) override;
    void Refresh() override;
    void OnLevelupGrowth();
    void Describe(engine::Fields& f) override;
};

// A slot for a rolled bonus.
class kzUIPotentialItem final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ObjInfo, ObjLock, ObjNone;  // rolled, closed, never rolled
    engine::Ref<engine::Image> ImgRank;
    engine::Ref<engine::Text> TmpEffect, TmpCondition;
    engine::Ref<ButtonColor> BtnLock;
    engine::Ref<engine::SceneObject> ObjLockOn, ObjLockOff;
    engine::Ref<engine::SceneObject> Eff_C, Eff_B, Eff_A, Eff_S, Eff_SS, Eff_SSS;  // templates

    void SetData(bool isOpen, int slot, int needLv, const PetPtr& pet, kzUIPetInfo_Potential& parent);
    void OnClickLock();
    void PlayVfx();
    void StopVfx();

    void OnDisable() override { StopVfx(); }
    void Describe(engine::Fields& f) override;

private:
    const Data::PetPotential& Potential() const;
    void RefreshLockBtn(bool active);

    PetPtr _pet;
    int _slot = 0;
    engine::Ref<engine::ParticleSystem> _eff;
    engine::Ref<kzUIPetInfo_Potential> _parent;
};

// Bonuses that dice roll anew.
class kzUIPetInfo_Potential final : public kzUIPetInfoGroup_Base {
public:
    std::vector<engine::Ref<kzUIPotentialItem>> RefPotentialItems;
    engine::Ref<RadioButton> RadioPreset;
    engine::Ref<PayableButton> BtnChange;
    engine::Ref<engine::SceneObject> ObjLock;  // until the elite grade opens potentials
    engine::Ref<engine::Text> TmpCondition;

    void Initialize(kzUIPetInfoGroup& parent) override;
    void SetData(const PetPtr& pet) override;
    void Refresh() override;
    void RefreshCostBtn();
    void OnClickChange();
    void OnClickRate();
    void OnClickPreset(const std::string& value);

    void Describe(engine::Fields& f) override;

private:
    EItemRank BestAtStake() const;
    void PetPotentialReroll();

    int _openSlot = -1;  // the last one
};

// --- what can be rolled

class kzUIPetPotentialRateItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgRank;
    engine::Ref<engine::Text> TmpEffect, TmpRate;

    void SetData(const Data::PetPotentialInfo& info, float weights);
    void Describe(engine::Fields& f) override;
};

class kzUIPetPotentailTitleItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgRank;
    engine::Ref<engine::SceneObject> ObjListItem, TfContents;

    void SetData(const std::vector<const Data::PetPotentialInfo*>& rows, float weights);
    void Describe(engine::Fields& f) override;
};

class kzUIPetPotentialRatePopup final : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> ObjTitleItem, TfContents;

    void OnStart() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
