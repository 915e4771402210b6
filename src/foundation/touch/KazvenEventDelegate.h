#pragma once

#include "engine/objects/Component.h"
#include "engine/routines/Event.h"
#include "engine/ui/Pointer.h"

namespace Kazven {

// Lets a template hear when its widget is pressed and let go.
class KazvenEventDelegate final : public engine::Component,
                                  public engine::PointerUpHandler,
                                  public engine::PointerDownHandler {
public:
    engine::Event<> FuncPointerUp, FuncPointerDown;

    void OnPointerUp(const engine::PointerEvent&) override { FuncPointerUp(); }
    void OnPointerDown(const engine::PointerEvent&) override { FuncPointerDown(); }
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven
