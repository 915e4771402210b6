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

// The hit points of a boss, over the whole battle screen.
class TotalStatusUI final : public engine::Component {
public:
    engine::Ref<engine::Image> MainSlider, SubSlider;
    engine::Ref<engine::Text> TextBossName, TextBossHP;
    engine::Ref<engine::SceneObject> BuffArea, BuffIconTemplate;

    void Clear();
    void SetMaxHp(double maxHp);
    void SetTotalMaxHp(double totalHp);  // without its text
    void SetBossText(const std::string& bossName);
    // Follows the hits of this unit; a boss shows its name.
    void AddCharacter(Ingame::Damageable& damageable, bool boss);
    void OnTotalHpChange(double hp);  // without its text
    void CurrentHpChange(double currentHp, double maxHp);
    void UpdateSlider(float dt);  // once a frame, battle seconds
    void RefreshBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff);
    void RemoveBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff);

    void Describe(engine::Fields& f) override;

private:
    void ShowHp(double hp, double maxHp);
    void ShowShares();

    double mTotalHp = 0, mCurrHp = 0;
    double mCurSubSlider = 0;      // what the pale bar shows
    double mSubSliderTarget = -1;  // and where it goes; -1: it rests
    double mSubSliderTimer = 0;
};

}  // namespace Kazven::UI
