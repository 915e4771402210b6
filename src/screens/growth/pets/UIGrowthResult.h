#pragma once

#include <vector>

#include "engine/routines/Task.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace engine {
class Animator;
class ParticleSystem;
}  // namespace engine

namespace Kazven::Data {
class Character;
class CharacterSkill;
}  // namespace Kazven::Data

namespace Kazven::UI {

class SkeletonForUI;

enum class EGrowthResultType { None, Awakening };

// Who has grown, and how far.
class UIGrowthResultInfo final : public engine::Component {
public:
    engine::Ref<engine::Text> textName, textPrevGrade, textCurrGrade, textAddRate, textTotalRate;
    engine::Ref<engine::Image> iconRank, iconAttr, iconRace;
    std::vector<engine::Ref<engine::SceneObject>> ObjSelectFrame_BtnEnhance;
    engine::Ref<engine::SceneObject> ObjAwakeningGroup;

    void SetInfo(const Data::Character* character, EGrowthResultType eGrowthResultType);
    void ShowSkillDescBox(int idx, const Data::CharacterSkill* skill);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> mObjPrevSelectFrame_BtnEnhance;
};

// Celebrates a pet's growth; it can be closed when all has been shown.
class UIGrowthResult final : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> ObjVfxAwakeningGroup, BtnClose, ObjEvolEnhanceGroup;
    engine::Ref<engine::ParticleSystem> VfxStart_awakening, VfxIdle_awakening;
    engine::Ref<engine::Animator> RefAnim;
    engine::Ref<SkeletonForUI> RefSkeleton;
    engine::Ref<UIGrowthResultInfo> RefUIGrowthResultInfo;

    void SetInfo(int type, const Data::Character* character, EGrowthResultType eGrowthResultType);

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Celebrate();

    EGrowthResultType mEGrowthResultType = EGrowthResultType::None;
};

}  // namespace Kazven::UI
