#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

class TotalStatusUI;

// The boss of a time attack in layers: with each one that is beaten the bar takes the next colour.
class kzUITimeAttackTotalDamage final : public engine::Component {
public:
    engine::Ref<TotalStatusUI> _totalStatusUI;
    engine::Ref<engine::Text> textScore;
    std::vector<engine::Ref<engine::Image>> sliderMains, sliderSub;  // used in turn
    engine::Ref<engine::SceneObject> objHighStage;

    void Init(double maxHp, const std::string& bossName);
    void SetMaxHp(double hp);  // the next layer
    void OnDamage(double score, double hpLeft);
    void UpdateSlider(float dt);  // once a frame, battle seconds
    void SetHighStage(bool isBest);

    void Describe(engine::Fields& f) override;

private:
    void SetSlider();

    size_t _idx = 0;  // of the layer
    double _layerHp = 0;
    float mSubSliderTimer = 0;
    engine::Ref<engine::Image> mBackSubSlider;  // of the layer before, until it has faded
};

}  // namespace Kazven::UI
