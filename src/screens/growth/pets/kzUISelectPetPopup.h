#pragma once

#include <vector>

#include "screens/growth/pets/kzUIPetInfoGroup.h"
#include "ui/ItemPopups.h"

namespace engine {
class RecyclingList;
class Slider;
}  // namespace engine

namespace Kazven::Data {
struct ItemRankBoxInfo;
}

namespace Kazven::UI {

// The pet that would be chosen.
class kzUISelectPetPopup_Info final : public engine::Component {
public:
    engine::Ref<engine::Image> imgRank, imgAttr, imgRace;
    engine::Ref<engine::Text> tmpName, tmpAtk, tmpDef, tmpHp;
    engine::Ref<SkeletonForUI> refPetSkeleton;
    std::vector<engine::Ref<engine::Image>> imgSkills;
    engine::Ref<engine::SceneObject> tfGlobalbuff, objGlobalbuffItem;

    void SetData(const PetPtr& pet);  // or nothing
    void Describe(engine::Fields& f) override;

private:
    PetBuffRows<kzUIGlobalBuffItem> _globalBuffItem;
};

// A box from which the player takes the pet of his choice, one or many of it.
class kzUISelectPetPopup final : public PetChoicePopup {
public:
    engine::Ref<kzUISelectPetPopup_Info> refPetInfo;
    engine::Ref<engine::RecyclingList> refPetGridView;  // of kzUIPetListItem
    engine::Ref<engine::Image> imgCurrency;
    engine::Ref<engine::Text> tmpSummonCount;
    engine::Ref<engine::Slider> sliderSummonCount;
    engine::Ref<engine::SceneObject> objCheckShowNotHave;

    void Initialize(const Data::ItemRankBoxInfo& info) override;
    void OnClickShowNotHave();
    void OnChangeSliderValue(double value);
    void OnClickPlus() { Add(1); }
    void OnClickMinus() { Add(-1); }
    void OnClickSummon();

    void Describe(engine::Fields& f) override;

private:
    void Add(int count);
    void Filter();
    void Select(int index);
    void RefreshSlider();

    const Data::ItemRankBoxInfo* _info = nullptr;
    std::vector<PetPtr> _petList, _filterPetList;
    bool _isShowNotHave = false;
    PetPtr _selectPet;
    int _selectIdx = 0;
    int _useCount = 1;
};

}  // namespace Kazven::UI
