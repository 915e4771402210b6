#pragma once

#include <span>
#include <vector>

#include "screens/growth/summon/Summons.h"
#include "ui/KazvenUI.h"

namespace engine {
class Animator;
class Image;
class Slider;
}  // namespace engine

namespace Kazven::Data {
struct PetInfo;
}

namespace Kazven::UI {

class SkeletonForUI;
class UIPetItem;

// A pet that has come, on its card. Large cards have its puppet in place of its picture. The rarest shine.
class UISummonResultPet_Item final : public engine::Component {
public:
    engine::Ref<engine::Animator> Anim;  // hides it at first, until "Appear"
    engine::Ref<UIPetItem> RefCard;
    engine::Ref<SkeletonForUI> Puppet;
    engine::Ref<engine::Image> ImgPetAttrs, ImgPetRaces;
    engine::Ref<engine::SceneObject> LightE, LightL;

    void PreSetSkeleton(const std::string& code);
    void SetItem(const std::shared_ptr<Data::Pet>& pet, bool isNew);
    void SetItemtoInfo(const Data::PetInfo& petinfo, bool isNew);
    void Describe(engine::Fields& f) override;
};

// Who has come: a card falls from the sky and bursts, legends introduce themselves one by one, then all lie on
// the table. More can be summoned from here.
class UISummonResultPet final : public KazvenUI, public SummonResult {
public:
    engine::Ref<engine::SkeletonGraphic> RefSummonAnim;
    engine::Ref<engine::Animator> AnimWhite;  // "Start": a flash
    engine::Ref<engine::SceneObject> ObjSkip;

    // --- a legend
    engine::Ref<engine::SceneObject> ObjNewPet, objNewIcon;
    engine::Ref<SkeletonForUI> NewPet;
    engine::Ref<engine::SkeletonGraphic> NewPetGround;
    engine::Ref<engine::Text> TMPNewPetName, TMPNewPetAttr, TMPNewPetRace;
    engine::Ref<engine::Image> ImgNewPetRank, ImgNewPetAttr, ImgNewPetRace;
    std::vector<engine::Ref<engine::Text>> TMPNewPetSkills;  // active, passive
    std::vector<engine::Ref<engine::Image>> ImgNewPetSkills;

    // --- all of them
    engine::Ref<engine::SceneObject> ObjPetList, ObjPetList_Ten, ObjInfoGroup;
    std::vector<engine::Ref<UISummonResultPet_Item>> RefPetItems, RefPetItems_Ten;  // up to five, and more
    engine::Ref<PayableButton> RefBtnAgain;
    engine::Ref<engine::Text> TMPSummonFixCnt;
    engine::Ref<engine::Slider> SummonFixSlider;

    void ShowResult(ESummonType type, Summoned drawn) override;
    void OnClickSkip() { isSkipped_ = true; }
    void OnClickNext() { mShowNext = false; }
    void OnClickSkipNew();
    void OnClickSummon();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    using Cards = std::vector<engine::Ref<UISummonResultPet_Item>>;
    bool IsMany() const { return mGachaPetList.size() > RefPetItems.size(); }
    const Cards& ItsCards() const { return IsMany() ? RefPetItems_Ten : RefPetItems; }
    int AgainCount() const;
    engine::Task<> Reveal();
    void ShowNewPet(const Data::Pet& pet);
    engine::Task<> ShowPetList();

    ESummonType type_ = ESummonType::NONE;
    std::vector<std::shared_ptr<Data::Pet>> mGachaPetList;  // in the order in which they came
    bool isSkipped_ = false;
    bool mShowNext = false;  // a legend waits for a tap
};

}  // namespace Kazven::UI
