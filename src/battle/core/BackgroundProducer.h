#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"

namespace engine {
class Animator;
class ParticleSystem;
class TiledSprite;
}  // namespace engine

namespace Kazven::Ingame {

class BackgroundEffect;
class BackgroundScroller;

// A stage's background: layers that pass by without end, things that move now and then, lines of speed.
class BackgroundScrollerManager final : public engine::Component {
public:
    std::vector<engine::Ref<BackgroundScroller>> ScrollerArray;
    std::vector<engine::Ref<BackgroundEffect>> EffectArray;
    engine::Ref<engine::ParticleSystem> ParticleSpeed;
    engine::Ref<engine::TiledSprite> Front;  // stands on the lower edge of the view, in high windows, too
    float SpeedFactor = 1;                   // below 1 nothing gets slower

    void StartScroll();
    void StartEffect();
    void UpdateScroll(float dt);
    void UpdateEffect(float dt);

    void Start() override;
    void Describe(engine::Fields& f) override;

private:
    void PlaceFront() const;
};

// Shows the background of the stage; stages with the same one keep it.
class BackgroundProducer final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> BackgroundContainer;
    engine::Ref<BackgroundScrollerManager> currentManager;

    bool CheckBgChange(const std::string& key) const { return key != _currentBgKey; }
    // Nothing when there is no such background.
    engine::Task<BackgroundScrollerManager*> MakeStageBg(std::string key);
    void Clear();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> _objCurrent;
    std::string _currentBgKey;  // of what stands
};

}  // namespace Kazven::Ingame
