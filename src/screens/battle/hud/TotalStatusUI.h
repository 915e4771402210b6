#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::Ingame {
class _Buff;
class Damageable;
}  // namespace Kazven::Ingame

namespace Kazven::UI {

class BuffIcon;

// The hit points of a boss, over the whole battle screen.
class TotalStatusUI final : public engine::Component {
public:
    engine::Ref<engine::Image> MainSlider, SubSlider;
    engine::Ref<engine::Text> TextBossName, TextBossHP;
    engine::Ref<engine::SceneObject> BuffArea, BuffIconTemplate;

    void Clear();
    void SetMaxHp(double maxHp);
    void SetBossName(const std::string& name);
    // Follows the hits of this unit; a boss shows its name.
    void AddCharacter(Ingame::Damageable& damageable, bool boss);
    void UpdateSlider(float dt);  // once a frame, battle seconds
    void RefreshBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff);
    void RemoveBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff);

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
