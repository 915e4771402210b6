#pragma once

#include <vector>

#include "engine/motion/Animator.h"
#include "engine/objects/Component.h"
#include "engine/ui/Image.h"

namespace Kazven::Ingame {

// Counts the kills in the gold dungeon, and shows the rank that they reach.
class GoldDungeonManager final : public engine::Component {
public:
    engine::Ref<engine::Image> imgRank;
    std::vector<engine::Ref<engine::Image>> imgCount;  // the first is the leading digit
    std::vector<engine::Sprite> numbers;
    engine::Ref<engine::Animator> animator;
    bool IsDoneStage = false;

    void Initialize() { SetCount(0); }
    void SetCount(int totalKill);

    void Describe(engine::Fields& f) override;
};

// Shows a number by pictures of its digits; 0 shows none.
void ShowDigits(int number, const std::vector<engine::Ref<engine::Image>>& places,
                const std::vector<engine::Sprite>& digits);

}  // namespace Kazven::Ingame
