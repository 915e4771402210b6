#pragma once

#include <array>

#include "engine/data/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
}

namespace Kazven::Ingame {

// A layer scrolls inside its place, or passes by as a chain of copies.
ENGINE_ENUM(EBackgroundMode, Quad = 0, Sprite)

class BackgroundScroller final : public engine::Component {
public:
    EBackgroundMode Mode = EBackgroundMode::Quad;
    float ScrollSpeed = 0;    // a second: pictures (Quad) or world units (Sprite)
    float ContainerSize = 0;  // width of one tile in world units; 0: as wide as the picture
    float Gap = 0;            // between tiles

    void StartScroll();
    float GetWidth() const;
    void UpdateScroll(float dt);

    void Describe(engine::Fields& f) override;

private:
    void PlaceQuad();
    void PlaceSprites();

    std::array<engine::Ref<engine::SceneObject>, 2> CopiedSprite;
    float spWidth = 0, first_ = 0;  // from tile to tile; where the first one stood
    double passed_ = 0;             // as ScrollSpeed counts
};

// Something on a background that moves now and then.
class BackgroundEffect final : public engine::Component {
public:
    engine::Ref<engine::Animator> RefAnimator;

    void StartEffect(int idx);
    void UpdateEffect(float dt);

    void Describe(engine::Fields& f) override;

private:
    int mIdx = 0;
    float mNextTime = 0;  // seconds
};

}  // namespace Kazven::Ingame
