#pragma once

#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

class Image;

// Draws a part of a widget larger or smaller with it: where the parent is `Height` high, the part has its own
// size.
class ScaleWithParent final : public Component, public WidgetEffect {
public:
    float Height = 100;

    void Adjust(Affine& place, Color& tint) const override;
    void Describe(Fields& f) override;
};

// Keeps what goes with a picture in step with the image on its object, whichever it shows at the moment.
class PictureMatch final : public Component {
public:
    struct Match {
        Sprite Picture;
        Color Outline{0, 0, 0, 0};  // of the outlined texts below; clear: as they are
        Sprite Ground;              // shown by the image behind it
        void Describe(Fields& f);
    };
    std::vector<Match> Matches;
    Ref<Image> Ground;

    void Awake() override { LateUpdate(); }
    void LateUpdate() override;
    void Describe(Fields& f) override;

private:
    Sprite shown_;
};

}  // namespace engine
