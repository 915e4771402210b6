#pragma once

#include <vector>

#include "engine/data/Enum.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "foundation/motion/KazvenAction.h"

namespace Kazven::Action {

ENGINE_ENUM(EFadeType, In, Out)

// Fades several graphics together.
class ObjectFader final : public KazvenAction {
public:
    EFadeType Type = EFadeType::In;  // what Play does; Rewind does the opposite
    std::vector<engine::Ref<engine::Graphic>> UIGraphicArray;
    float Delay = 0, Duration = 1;  // seconds
    bool AutoPlay = false;

    void Ready() override { mCount = UIGraphicArray.size(); }  // nothing fades before
    void Play() override { FadeTo(Type == EFadeType::In ? 1 : 0); }
    void Rewind() override { FadeTo(Type == EFadeType::In ? 0 : 1); }
    // There and back in turns; there first.
    void PlayRewind();

    void Start() override;
    void Describe(engine::Fields& f) override;

private:
    void FadeTo(float alpha);

    size_t mCount = 0;
    bool mRewind = false;
    std::vector<engine::Tween> fades_;
};

}  // namespace Kazven::Action
