#pragma once

#include "engine/motion/Animator.h"
#include "engine/objects/Component.h"
#include "engine/routines/Task.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Text.h"

namespace Kazven::UI {

// Announces a boss across the whole screen before it comes.
class kzUIBossWarning final : public engine::Component {
public:
    engine::Ref<engine::SkeletonGraphic> RefSkeleton, RefBoss;
    engine::Ref<engine::Animator> AnimName;
    engine::Ref<engine::Text> textBossName, textBossLv;
    float eventTime = 1.7f;  // seconds until the boss shows

    // Ends when the warning has passed. Its caller awaits it: a routine of this object would end with it.
    engine::Task<> StartAnimation(int bossId, int bossLv);
    void ChangeAni();  // the boss shows off

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
