#pragma once

#include <exception>

#include "engine/core/Log.h"
#include "engine/objects/Component.h"

namespace engine {

// A hook that fails must not take the frame with it.
template <class Hook>
void RunHook(Component& component, Hook hook) {
    try {
        hook(component);
    } catch (const std::exception& failure) {
        Log::Error(component.ClassName(), failure.what());
    }
}

}  // namespace engine
