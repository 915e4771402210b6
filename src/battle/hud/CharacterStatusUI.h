#pragma once

#include <memory>
#include <string>

#include "combatants/units/IStatusBar.h"
#include "engine/math/Color.h"
#include "engine/objects/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {
class Damageable;
class IStatusUI;
}  // namespace Kazven::Ingame

namespace Kazven::UI {

// The bar over a unit: hit points, buffs, and what it says.
class CharacterStatusUI final : public engine::Component, public Ingame::IStatusBar {
public:
    engine::Color CharacterColor, MonsterColor;
    engine::Ref<engine::SceneObject> ObjBackGround, BuffArea, BuffIconTemplate, DialogueObject;
    engine::Ref<engine::Image> MainSlider, SubSlider;
    engine::Ref<engine::Text> TextDialogue;

    // Set by who hands the bar out.
    std::weak_ptr<Core::PoolObjectBase> PoolObject;
    engine::Ref<Ingame::IStatusUI> RefUIInterface;
    engine::Ref<engine::SceneObject> RefHUDTransform;
    engine::Event<Ingame::Damageable&>::Id healthListener = 0;  // on the unit's OnHealthSet

    void InitializeHpBar(float maxHp) override;
    void OnHpChange(Ingame::Damageable& damageable);
    void RefreshBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff) override;
    void RemoveBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff) override;
    void StartDialogue(const std::string& text) override;
    void HideUI();  // for the rest of the unit's life
    void ReturnToPool() override;

    void LateUpdate() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    void SetVisible();
    void SetPosition();
    void ShowShares();
    engine::Task<> Speak(std::string text);
    void EndDialogue();

    bool mShowing = false;                  // the hit points, not only what the unit says
    float max_ = 0, main_ = 0, trail_ = 0;  // hit points
    float mSubSliderTimer = 1;              // 1: the pale bar has caught up
    engine::Routine bubble_;
};

}  // namespace Kazven::UI
