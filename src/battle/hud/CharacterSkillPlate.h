#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"

namespace engine {
class SkeletonGraphic;
class Text;
}  // namespace engine

namespace Kazven::Ingame {
class IActiveSkill;
}

namespace Kazven::UI {

class CharacterSkillBtn;

// The skills of the pets on the field, a button for each place of the deck, and whether they are cast by
// themselves.
class CharacterSkillPlate final : public engine::Component {
public:
    std::vector<engine::Ref<CharacterSkillBtn>> characterSkillBtnList;
    engine::Ref<engine::SkeletonGraphic> RefAutoSkillBtn;
    engine::Ref<engine::SceneObject> ObjSkillInfo;
    engine::Ref<engine::Text> TextSkillInfoName, TextSkillInfoDesc;

    void Initialize();  // for the party as it stands now
    void Clear() { SetEnabled(false); }
    void SetDisable() { Owner().SetActive(false); }
    void OnClickAutoSkill();
    void ShowSkillInfo(const std::shared_ptr<Ingame::IActiveSkill>& skill);
    void HideSkillInfo();

    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowAuto(bool isOn);
    void BindPets();
    engine::Task<> HideLater();

    engine::Routine hiding_;
};

}  // namespace Kazven::UI
