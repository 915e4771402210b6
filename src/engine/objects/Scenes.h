#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

// What game code calls to make, find and end objects.
namespace engine {

SceneObject& CreateObject(std::string name, SceneObject* parent = nullptr);

// A deep copy of a template or of a live object. References inside the copied tree point into the copy; the
// name gets "(Clone)"; local placement is kept. Only what a component describes is copied, everything else
// starts anew.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr);
template <std::derived_from<Component> T>
T& Instantiate(const T& original, SceneObject* parent = nullptr) {
    return *Instantiate(original.Owner(), parent).template GetComponent<T>();
}

// The thing reads as gone at once, stops and leaves its parent's children; its destroy hook runs and its
// memory goes at the end of the frame. Destroying nothing, or something twice, does nothing.
void Destroy(SceneObject* object);
void Destroy(Component* component);
inline void Destroy(SceneObject& object) { Destroy(&object); }
inline void Destroy(Component& component) { Destroy(&component); }
template <class T>
void Destroy(const Ref<T>& reference) {
    Destroy(reference.get());
}

// The first active one in tree order.
SceneObject* FindObject(std::string_view name);

std::vector<SceneObject*> RootObjects();

template <class T>
T* FindComponent() {
    for (SceneObject* root : RootObjects())
        if (T* found = root->GetComponentInChildren<T>()) return found;
    return nullptr;
}
template <class T>
std::vector<T*> FindComponents() {
    std::vector<T*> all;
    for (SceneObject* root : RootObjects())
        for (T* found : root->GetComponentsInChildren<T>()) all.push_back(found);
    return all;
}

// Scenes are built by code or from a template of their name. Loading one takes place at the end of the frame:
// the old scene's objects go, except those that are kept; then all objects of the new one exist before the
// first of their created hooks runs.
namespace Scenes {
void Define(std::string name, std::function<void()> build);
void Load(const std::string& name);
const std::string& Current();
}  // namespace Scenes

}  // namespace engine
