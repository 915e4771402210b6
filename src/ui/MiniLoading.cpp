#include "ui/MiniLoading.h"

#include "engine/input/InputGates.h"

namespace Kazven::UI {

MiniLoading::Guard MiniLoading::ShowMiniLoading() {
    Guard shown = Instance()->shown_.lock();
    if (!shown) Instance()->shown_ = shown = std::make_shared<engine::GateGuard>(engine::Gate::Back);
    return shown;
}

}  // namespace Kazven::UI
