#pragma once

#include <functional>
#include <vector>

#include "engine/objects/Scenes.h"
#include "engine/ui/Image.h"
#include "screens/growth/pets/kzUIPetItem.h"
#include "stats/pets/Pet.h"
#include "stats/skills/SkillsData.h"
#include "ui/KazvenUI.h"

namespace engine {
class ParticleSystem;
}

namespace Kazven::Data {
class CharacterSkill;
}

namespace Kazven::UI {

class SkeletonForUI;
class UITab_2;
class kzUIGlobalBuffItem;
class kzUIPetInfoGroup;
class kzUIPetManagement;

// A row for each bonus that a pet gives to the account. Rows are made when they are first needed.
template <class Row>
class PetBuffRows {
public:
    void Fill(const Data::Pet& pet, engine::SceneObject& item, engine::SceneObject& contents,
              const std::function<void(Row&, const Data::GlobalBuffInfo&)>& fill) {
        size_t used = 0;
        for (int id : pet.TableInfo->globalBuffIds) {
            const Data::GlobalBuffInfo* info =
                id == 0 ? nullptr : Data::SkillsData::Instance()->FindGlobalBuffInfo(id);
            if (!info) continue;
            if (used == rows_.size())
                rows_.emplace_back(engine::Instantiate(item, &contents).template GetComponent<Row>());
            rows_[used]->Owner().SetActive(true);
            fill(*rows_[used++], *info);
        }
        HideFrom(used);
    }
    void HideFrom(size_t first) {
        for (; first < rows_.size(); ++first) rows_[first]->Owner().SetActive(false);
    }

private:
    std::vector<engine::Ref<Row>> rows_;
};

// A part that shows the selected pet: the one that is always there, and the tabs.
class kzUIPetInfoGroup_Base : public engine::Component {
public:
    virtual void Initialize(kzUIPetInfoGroup& parent) { _parentUI = &parent; }
    virtual void SetData(const PetPtr& pet) { _pet = pet; }
    virtual void Refresh() {}

protected:
    PetPtr _pet;
    engine::Ref<kzUIPetInfoGroup> _parentUI;
};

class kzUISkillItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgIcon;
    engine::Ref<engine::Text> TmpName, TmpDesc, TmpCool;
    engine::Ref<engine::SceneObject> ObjLock;

    void SetData(const Data::CharacterSkill& skill);
    void Describe(engine::Fields& f) override;
};

class kzUIPetInfo_Info final : public kzUIPetInfoGroup_Base {
public:
    std::vector<engine::Ref<kzUISkillItem>> RefSkillItem;
    engine::Ref<engine::Text> TextStory;

    void SetData(const PetPtr& pet) override;
    void Refresh() override;
    void Describe(engine::Fields& f) override;
};

// Who it is and how strong.
class kzUIPetInfo_Stat final : public kzUIPetInfoGroup_Base {
public:
    engine::Ref<engine::Image> ImgRank, ImgAttr, ImgRace;
    std::vector<engine::Ref<engine::SceneObject>> ImgStars;
    engine::Ref<engine::Text> TmpAttr, TmpRace, TmpName, TmpLv, TmpAtkPower, TmpDefPower;
    engine::Ref<engine::SceneObject> ObjDetail, ObjListItem, TfContents;

    void SetData(const PetPtr& pet) override;
    void Refresh() override;
    void OnClickDetail();  // where its stats come from
    void Describe(engine::Fields& f) override;

private:
    PetBuffRows<kzUIGlobalBuffItem> _globalBuffList;
};

// The selected pet and what can be done for it.
class kzUIPetInfoGroup final : public engine::Component {
public:
    enum ETabType { Info, Levelup, Elite, Growth, Potential };

    engine::Ref<UITab_2> RefTab;
    engine::Ref<SkeletonForUI> RefPetSkeleton;
    engine::Ref<kzUIPetInfoGroup_Base> RefStat, RefInfo, RefLevelup, RefEliteup, RefGrowth, RefPotential;
    std::vector<engine::Ref<engine::ParticleSystem>> VfxLevelup_Front;  // used in turn

    void Init(kzUIPetManagement& parent, int forceSelect);
    void SetPetInfo(const PetPtr& pet);
    void Refresh();  // what moves the pet in the list, too
    void RefreshJustInfo();
    void PlayVfxLevelup();
    void StopAllVfxLevelup();
    void SetGrowthCost();

    void Describe(engine::Fields& f) override;

private:
    void ShowTab(const engine::Ref<kzUIPetInfoGroup_Base>& tab, const std::vector<int>& currencies);
    void LockByContents();
    void RefreshTabNoti();

    PetPtr _pet;
    engine::Ref<kzUIPetManagement> _parent;
    engine::Ref<kzUIPetInfoGroup_Base> _currentTab;
    size_t mvfxIdx_front = 0;
};

}  // namespace Kazven::UI
