#pragma once

#include <memory>

#include "combatants/skills/IActiveSkill.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Pointer.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace Kazven::Ingame {
class PetBehaviour;
}

namespace Kazven::UI {

// The skill of one pet: fills up as it cools down, is cast by a tap and explained by a long press. Empty, locked
// and unused places show no skill.
class CharacterSkillBtn final : public engine::Component,
                                public engine::PointerDownHandler,
                                public engine::PointerUpHandler {
public:
    using Skill = std::shared_ptr<Ingame::IActiveSkill>;

    engine::Ref<engine::Image> ImgSkill, ImgCoolTime, ImgPetIcon;
    engine::Ref<engine::Text> TextSeconds;  // until it is ready
    engine::Ref<engine::Button> BtnSkill;
    engine::Ref<engine::SceneObject> ObjSkill, ObjLock, ObjReady, ObjPetIcon_On, ObjPetIcon_Off;

    engine::Callback<void(const Skill& skill)> PRESS_CB;  // after a second of battle time
    engine::Callback<void()> PRESS_END_CB;

    const Skill& GetSkill() const { return mSkill; }
    bool IsLock() const { return isLock || isDisable; }

    void SetSkillInfo(Ingame::PetBehaviour& pet);
    void SetDisable();
    void SetLock();
    void SetEmpty();
    void SetAuto(bool isOn) { isAuto = isOn; }
    void OnUpdate(float dt);
    void OnClickSkill();

    void OnPointerDown(const engine::PointerEvent&) override;
    void OnPointerUp(const engine::PointerEvent&) override;
    void Describe(engine::Fields& f) override;

private:
    bool CanPress() const;
    void ShowSkill(bool isSkill, bool isLocked);
    void RefreshCool();

    engine::Ref<Ingame::PetBehaviour> mPetBh;
    Skill mSkill;
    float mClickElapseTime = 0;  // until a press counts as long
    bool isClick = false, isShowPreview = false, wasLong_ = false;
    bool isAuto = false, isLock = false, isDisable = false;
};

}  // namespace Kazven::UI
