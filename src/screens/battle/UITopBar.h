#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace Kazven::UI {

class CurrencyCost;
class kzUIUserProfile;

// The upper edge of the battle screen: how much gold and how many diamonds the player has, at any moment.
class UITopBar final : public engine::Component {
public:
    engine::Ref<kzUIUserProfile> RefProfile;
    engine::Ref<CurrencyCost> Gold, Diamond;

    void Initialize();  // when play begins
    void Refresh();
    // Name or portrait have changed.
    static void RefreshProfile();
    void GotoDiaShop();

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
