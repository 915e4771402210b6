#pragma once

#include <string>

#include "screens/growth/pets/kzUIPetInfoGroup.h"

namespace engine {
class ParticleSystem;
}

namespace Kazven::UI {

class PayableButton;
class RadioButton;
class kzUIGlobalBuffItem_Next;
class kzUIStatWithNext;

// Levels for potions, one or many at a time.
class kzUIPetInfo_Levelup final : public kzUIPetInfoGroup_Base {
public:
    engine::Ref<kzUIStatWithNext> RefLevel, RefAtk, RefDef, RefHp;
    engine::Ref<engine::SceneObject> ObjListItem, TfContents;
    engine::Ref<PayableButton> BtnLevelup;
    engine::Ref<RadioButton> RadioLevelupValue;

    void Initialize(kzUIPetInfoGroup& parent) override;
    void SetData(const PetPtr& pet) override;
    void Refresh() override;
    void OnClickLevelupValue(const std::string& value);
    void OnClickLevelup();

    void Describe(engine::Fields& f) override;

private:
    int LevelupValue() const;  // what is chosen, up to the cap

    PetBuffRows<kzUIGlobalBuffItem_Next> _globalBuffList;
};

// An elite grade that opens something.
class kzUIPetEliteSpecial final : public engine::Component {
public:
    engine::Ref<engine::Text> TextGrade, TextEffect;
    engine::Ref<engine::SceneObject> ObjAvailable, ObjLock;  // the next grade; those after it

    void SetData(const Data::PetEliteInfo& info, const Data::Pet& pet);
    void Describe(engine::Fields& f) override;
};

// The next elite grade, for copies and arcane stones.
class kzUIPetInfo_EliteUp final : public kzUIPetInfoGroup_Base {
public:
    engine::Ref<kzUIPetItem> CurrentPet, NextPet;
    engine::Ref<kzUIStatWithNext> RefLimitLv, RefAtk, RefDef, RefHp, RefRecovery;
    std::vector<engine::Ref<kzUIPetEliteSpecial>> RefSpecial;
    engine::Ref<PayableButton> BtnEliteUp;

    void SetData(const PetPtr& pet) override;
    void Refresh() override;
    void OnClickEliteUp();

    void Describe(engine::Fields& f) override;
};

// Tells what a new elite grade has brought.
class kzUIPetEliteUpResult final : public KazvenUI {
public:
    engine::Ref<engine::Image> imgFrame, imgPetIcon;
    std::vector<engine::Ref<engine::SceneObject>> imgStars;
    engine::Ref<kzUIStatWithNext> limitLv, atk, def, hp, recovery;
    engine::Ref<engine::Text> textEffect;
    engine::Ref<engine::ParticleSystem> impact;
    std::vector<engine::Ref<engine::ParticleSystem>> impactItems;  // one a star

    void Initialize(const Data::Pet& pet, const Data::PetEliteInfo& orgInfo,
                    const Data::PetEliteInfo& nextInfo);
    // Called by the motion in which it appears.
    void OnImpact();
    void OnImpactItem(int idx);

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
