#pragma once

#include <memory>
#include <string>

#include "engine/objects/Component.h"
#include "foundation/ObjectPool.h"

namespace engine {
class Image;
}

namespace Kazven::Ingame {

class RollingCurrency;
class RollingCurrencyPool;

class RollingCurrencyObject final
    : public Core::PlacedPoolObject<RollingCurrencyPool, RollingCurrencyObject> {
public:
    engine::Ref<RollingCurrency> icon;

protected:
    void SetReferences() override;
};

class RollingCurrencyPool final
    : public Core::ObjectPool<RollingCurrencyPool, RollingCurrencyObject, engine::Vec3> {};

// An icon that leaps up, waits and flies to a counter, which grows for a moment when it lands.
class RollingCurrency final : public engine::Component {
public:
    engine::Ref<engine::Image> mCustomItemIcon;
    std::weak_ptr<RollingCurrencyObject> PoolObject;

    void Roll(engine::Vec3 via, engine::SceneObject& target, float pause);
    // A picture of the item atlas; without a name that of the item.
    void SetCustomItemImg(const std::string& iconName, int itemId);

    void Describe(engine::Fields& f) override;

private:
    void Land(engine::SceneObject* target);
};

}  // namespace Kazven::Ingame
