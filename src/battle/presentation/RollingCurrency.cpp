#include "battle/presentation/RollingCurrency.h"

#include "engine/motion/Tween.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Image.h"
#include "ui/AudioController.h"
#include "ui/UIManager.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(RollingCurrency);
ENGINE_COMPONENT(RollingCurrencyPool);

void RollingCurrencyObject::SetReferences() {
    icon = instance->GetComponent<RollingCurrency>();
    icon->PoolObject = weak_from_this();
}

void RollingCurrency::Describe(engine::Fields& f) { f("mCustomItemIcon", mCustomItemIcon); }

void RollingCurrency::SetCustomItemImg(const std::string& iconName, int itemId) {
    if (!mCustomItemIcon) return;
    mCustomItemIcon->Picture =
        iconName.empty() ? UIManager::GetItemSprite(itemId) : UIManager::GetItemSprite(iconName);
}

void RollingCurrency::Roll(engine::Vec3 via, engine::SceneObject& target, float pause) {
    engine::Tween::RotateBy(Owner(), 360, 0.5f).Ease(engine::Ease::Linear).Loop();
    engine::Tween::MoveTo(Owner(), via, 0.5f)
        .Then(engine::Tween::MoveTo(Owner(), target.GetTransform().Position(), 1)
                  .Delay(pause)
                  .OnComplete([this, counter = engine::Ref(target)] { Land(counter.get()); }));
}

void RollingCurrency::Land(engine::SceneObject* target) {
    if (auto entry = PoolObject.lock()) entry->ReturnToPool();
    AudioController::PlayInBattle("Sfx/coin");
    // Several that land together let it grow once.
    if (!target || target->GetTransform().LocalScale() != engine::Vec3(1, 1, 1)) return;
    engine::Tween::PunchScale(*target, {0.3f, 0.3f}, 0.2f);
}

}  // namespace Kazven::Ingame
