#pragma once

#include <array>
#include <memory>

#include "engine/core/App.h"
#include "engine/data/Enum.h"

namespace engine {

// What can be held shut: everything, touches, the back key, the closing of screens.
ENGINE_ENUM(Gate, All, Touches, Back, Closing);

// Holds a gate shut for as long as it lives. Whatever goes wrong, the gate opens with its end.
class GateGuard {
public:
    GateGuard() = default;
    explicit GateGuard(Gate gate);
    void Release() { hold_.reset(); }
    explicit operator bool() const { return hold_ != nullptr; }

private:
    std::shared_ptr<void> hold_;
};

class InputGates final : public Service {
public:
    bool IsOpen(Gate gate) const { return Holds(gate) == 0 && Holds(Gate::All) == 0; }

private:
    friend class GateGuard;
    int Holds(Gate gate) const { return *holds_[static_cast<size_t>(gate)]; }

    std::array<std::shared_ptr<int>, 4> holds_{std::make_shared<int>(0), std::make_shared<int>(0),
                                               std::make_shared<int>(0), std::make_shared<int>(0)};
};

inline GateGuard::GateGuard(Gate gate) {
    auto holds = Get<InputGates>().holds_[static_cast<size_t>(gate)];
    ++*holds;
    hold_ = std::shared_ptr<void>(nullptr, [holds](void*) { --*holds; });
}

}  // namespace engine
