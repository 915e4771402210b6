#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/data/Value.h"
#include "engine/objects/Object.h"

namespace engine {

class Component;
class SceneObject;

// What a wired event hands to an operation: a constant of the template or the event's own value.
struct OperationArgument {
    Value value;
    Ref<SceneObject> object;
};

using OperationFunction = std::function<void(Component&, const OperationArgument&)>;

// One wire of a template: when the event is raised, the operation of that name runs on `target`.
struct EventWire {
    Ref<Component> target;
    std::string operation;
    bool passesValue = true;  // the event's own value instead of `argument`
    OperationArgument argument;

    void Run(const OperationArgument& eventValue) const;
};

}  // namespace engine
