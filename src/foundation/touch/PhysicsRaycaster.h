#pragma once

#include "engine/objects/Component.h"

namespace Kazven::Utils {

// Stands on a camera: objects with a collider that it shows hear fingers as widgets do, where no widget
// covers them.
class PhysicsRaycaster final : public engine::Component {
public:
    // Puts one on the battle camera unless there is one already.
    static void Ensure();

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace Kazven::Utils
