#pragma once

#include <memory>

#include "engine/objects/SceneObject.h"
#include "foundation/Singleton.h"

namespace Kazven::UI {

// The small sign that something short is under way; the back key does nothing while it turns.
class MiniLoading : public Singleton<MiniLoading> {
public:
    // Keep it while you wait, and let go of it in the end: the sign hides with the last one.
    using Guard = std::shared_ptr<void>;
    [[nodiscard]] static Guard ShowMiniLoading();
    // With all input blocked, too: for who waits for an outside service.
    [[nodiscard]] static Guard BlockInput();
    static bool IsShown() { return !Instance()->shown_.expired(); }

private:
    struct Turning;

    std::weak_ptr<void> shown_;
    engine::Ref<engine::SceneObject> picture_;  // made when it first shows
};

}  // namespace Kazven::UI

namespace Kazven {
using UI::MiniLoading;
}
