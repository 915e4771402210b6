#pragma once

#include <optional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Text.h"

namespace engine {
class Animator;
class ParticleSystem;
}  // namespace engine

namespace Kazven::UI {

// Held while the player waits for what is just being revealed: toasts and notices come afterwards.
class Suspense {
public:
    Suspense() { ++held_; }
    Suspense(const Suspense&) = delete;
    Suspense& operator=(const Suspense&) = delete;
    ~Suspense() { --held_; }
    static bool IsOn() { return held_ > 0; }

private:
    static inline int held_ = 0;
};

// A line that rises into its place and fades. Each lives out its own time, whatever else appears. Those that had
// to wait come one after the other.
//
// Over the battlefield, templates tell where toasts and notices lie: above the units. Where a screen is open, they
// lie at its upper edge, between title and currencies; over popups, which have their titles there, at the lower
// one. When a screen opens or closes below them, they move.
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

    bool waits_ = false;
    bool isBesideNotice_ = false;
    float age_ = 0;
    engine::Vec2 overField_;  // where it comes to rest there
};

// The same with a title.
class ToastMessageCenter final : public ToastMessage {
public:
    engine::Ref<engine::Text> TextMessage;

    void Print(const std::string& title, const std::string& message);
    void Describe(engine::Fields& f) override;
};

ENGINE_ENUM(ETutorialDoneFloatingType, Guide, Portrait, PortraitFrame, PortraitTitle)

// Tells that a goal is reached, once toasts have gone. One notice serves all; the tutorial manager keeps it.
class kzTutorialDoneFloating final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> objToast;
    engine::Ref<engine::Animator> anim;  // its state "Play" calls OnEffect and DonAnim
    engine::Ref<engine::Text> TextMessage;
    engine::Ref<engine::ParticleSystem> refParticle;

    void Show(ETutorialDoneFloatingType type) { due_ = type; }
    void OnEffect();
    void DonAnim();
    bool IsShown() const { return objToast && objToast->IsActive(); }
    void Awake() override;
    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    void Begin();

    std::optional<ETutorialDoneFloatingType> due_;
    engine::Vec2 overField_;
    float width_ = 0;  // before it is fitted to its words
};

}  // namespace Kazven::UI
