#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/App.h"
#include "engine/objects/RunHook.h"
#include "engine/objects/SceneObject.h"

namespace engine {

// Owns every object of the running program and runs the hooks of their components.
class ObjectTree final : public Service {
public:
    ~ObjectTree() override;

    SceneObject& Create(std::string name, SceneObject* parent);
    // An object outside all scenes: nothing on it runs. Templates are made of them.
    static std::unique_ptr<SceneObject> CreatePrototype(std::string name);
    static SceneObject& CreatePrototypeBelow(std::string name, SceneObject& parent);
    SceneObject& Copy(const SceneObject& original, SceneObject* parent);
    // Makes a prototype like another one: placement, components and children, but not the name.
    static void CopyInto(const SceneObject& original, SceneObject& prototype);

    void Destroy(SceneObject& object);
    void Destroy(Component& component);

    const std::vector<std::unique_ptr<SceneObject>>& Roots() const { return roots_; }

    // The parts of a frame, called by the program in this order.
    void RunStarts();
    void RunFixedUpdates();
    void RunUpdates();
    void RunLateUpdates();
    void BuryDestroyed();
    void ChangeScene();

    // `hook` names it in messages.
    template <class Action>
    void ForEachActive(const char* hook, Action action) {
        ForActive(awake_, hook, action);
    }
    // Ends all objects, those that survive scene changes last.
    void Clear();

    std::map<std::string, std::function<void()>> SceneBuilders;
    std::string CurrentScene, RequestedScene;

private:
    friend class SceneObject;
    friend class Component;

    static std::unique_ptr<SceneObject> CopyTree(const SceneObject& original);
    void PutUnder(std::unique_ptr<SceneObject> object, SceneObject* parent);
    std::unique_ptr<SceneObject> TakeOut(SceneObject& object);
    // Brings the activity of a tree in line with its flags and runs the hooks that follow from it.
    void Refresh(SceneObject& top);
    void Refresh(const std::vector<SceneObject*>& tops);
    void Wake(Component& component);
    void Switch(Component& component, bool on);
    void Attached(Component& component);
    void Bury(std::unique_ptr<SceneObject> object);
    void DestroyRoots(bool kept);

    // Those that wake meanwhile wait for the next time.
    template <class Action>
    static void ForActive(const std::vector<Component*>& components, const char* hook, Action action) {
        for (size_t i = 0, count = components.size(); i < count; ++i)
            if (Component& component = *components[i]; component.running_ && component.started_)
                RunHook(component, hook, action);
    }

    std::vector<std::unique_ptr<SceneObject>> roots_;
    std::vector<std::unique_ptr<SceneObject>> destroyed_;
    std::vector<Component*> destroyedComponents_;
    std::vector<std::unique_ptr<SceneObject>> buried_;              // hooks have run; memory goes next
    std::vector<Component*> awake_;                                 // all that woke, in that order
    std::vector<Component*> fixedUpdates_, updates_, lateUpdates_;  // those of them that have the hook
    std::vector<Component*> toStart_;
    bool buildingScene_ = false;
};

}  // namespace engine
