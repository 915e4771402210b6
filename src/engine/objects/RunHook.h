#pragma once

#include <exception>

#include "engine/core/Log.h"
#include "engine/objects/SceneObject.h"

namespace engine {

// A hook that fails must not take the frame with it.
template <class Hook>
void RunHook(Component& component, const char* name, Hook hook) {
    try {
        hook(component);
    } catch (const std::exception& failure) {
        Log::ErrorOnce(component.ClassName(), component.Owner().Path() + ", " + name + ": " + failure.what());
    }
}

}  // namespace engine
