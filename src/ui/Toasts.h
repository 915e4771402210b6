#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/ui/Text.h"

namespace engine {
class Animator;
class ParticleSystem;
}  // namespace engine

namespace Kazven::UI {

// A line that rises into its place and fades. Each lives out its own time, whatever else appears.
class ToastMessage : public engine::Component {
public:
    engine::Ref<engine::Text> TextToast;
    float DestroyTime = 1.5f;  // seconds

    void Print(const std::string& text);
    void Start() override;
    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    void Show() const;

    float age_ = 0;
    engine::Vec2 place_;  // where it comes to rest
};

// The same with a title.
class ToastMessageCenter final : public ToastMessage {
public:
    engine::Ref<engine::Text> TextMessage;

    void Print(const std::string& title, const std::string& message);
    void Describe(engine::Fields& f) override;
};

ENGINE_ENUM(ETutorialDoneFloatingType, Guide, Portrait, PortraitFrame, PortraitTitle)

// Tells that a goal is reached. One notice serves all; the tutorial manager keeps it.
class kzTutorialDoneFloating final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> objToast;
    engine::Ref<engine::Animator> anim;  // its state "Play" calls OnEffect and DonAnim
    engine::Ref<engine::Text> TextMessage;
    engine::Ref<engine::ParticleSystem> refParticle;

    void Show(ETutorialDoneFloatingType type);
    void OnEffect();
    void DonAnim();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
