#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/ComponentClass.h"
#include "engine/objects/Transform.h"

namespace engine {

// A thing in a scene: a name, a place, components that make it do something, and children. Made by
// CreateObject or Instantiate, ended by Destroy.
class SceneObject final : public Object {
    // Places are asked for all the time: what leads to them lies together, in front.
    std::unique_ptr<Transform> transform_;
    RectTransform* rect_ = nullptr;
    SceneObject* parent_ = nullptr;
    bool activeSelf_ = true;
    bool active_ = false;
    bool inScene_ = false;  // false for prototypes and for what is being destroyed
    bool keep_ = false;

public:
    ~SceneObject() override;

    std::string Name;
    std::string Tag;
    std::string Layer;
    // The name without the "(Clone)" of a copy.
    std::string_view OriginalName() const { return std::string_view(Name).substr(0, Name.find("(Clone)")); }

    Transform& GetTransform() const { return *transform_; }
    // The rectangle of a widget; nothing for other objects.
    RectTransform* GetRect() const { return rect_; }
    // Makes the object a widget; its place becomes that of a rectangle.
    RectTransform& MakeRect();

    SceneObject* Parent() const { return parent_; }
    // Moves the object with all below it. Its local values stay as they are, or its place in the world does.
    void SetParent(SceneObject* parent, bool keepWorldPosition = false);
    size_t ChildCount() const { return children_.size(); }
    SceneObject& Child(size_t index) const { return *children_[index]; }
    std::vector<SceneObject*> Children() const;
    size_t SiblingIndex() const;
    void SetSiblingIndex(size_t index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(static_cast<size_t>(-1)); }
    bool IsBelow(const SceneObject& other) const;  // `other` itself counts

    // "Panel/Button": a child by names, inactive ones included. An empty path is the object itself.
    SceneObject* Find(std::string_view path) const;
    // "Root/Panel/Button", for messages.
    std::string Path() const;

    bool ActiveSelf() const { return activeSelf_; }
    // Active itself and with all above it, in a scene and not being destroyed.
    bool IsActive() const { return active_; }
    void SetActive(bool active);

    template <class T>
    T& AddComponent() {
        auto component = std::make_unique<T>();
        T& added = *component;
        Attach(std::move(component), ClassOf<T>());
        return added;
    }
    Component& AddComponent(const ComponentClass& type);
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

    // Components are found by their class, a base class or an interface.
    template <class T>
    T* GetComponent() const {
        for (const auto& component : components_)
            if (T* found = As<T>(*component); found && !component->IsGone()) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponents() const {
        std::vector<T*> found;
        Collect(found);
        return found;
    }
    template <class T>
    T* GetComponentInParent(bool includeInactive = false) const {
        for (const SceneObject* at = this; at; at = at->parent_)
            if (includeInactive || at->active_)
                if (T* found = at->GetComponent<T>()) return found;
        return nullptr;
    }
    template <class T>
    T* GetComponentInChildren(bool includeInactive = false) const {
        if (!includeInactive && !active_) return nullptr;
        if (T* found = GetComponent<T>()) return found;
        for (const auto& child : children_)
            if (T* found = child->template GetComponentInChildren<T>(includeInactive)) return found;
        return nullptr;
    }
    // This object's first, then those below in tree order.
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const {
        std::vector<T*> found;
        CollectBelow(found, includeInactive);
        return found;
    }

    // The object outlives changes of the scene (with its topmost parent).
    void KeepAcrossScenes();

private:
    friend class Component;
    friend class ObjectTree;

    explicit SceneObject(std::string name);
    void Attach(std::unique_ptr<Component> component, const ComponentClass& type);

    template <class T>
    static T* As(Component& component) {
        // Nothing derives from a final class: there is no need to look through all bases.
        if constexpr (std::is_final_v<T> && std::is_base_of_v<Component, T>)
            return component.class_ == &ClassOf<T>() ? static_cast<T*>(&component) : nullptr;
        else
            return dynamic_cast<T*>(&component);
    }
    template <class T>
    void Collect(std::vector<T*>& into) const {
        for (const auto& component : components_)
            if (T* found = As<T>(*component); found && !component->IsGone()) into.push_back(found);
    }
    template <class T>
    void CollectBelow(std::vector<T*>& into, bool includeInactive) const {
        if (!includeInactive && !active_) return;
        Collect(into);
        for (const auto& child : children_) child->CollectBelow(into, includeInactive);
    }

    std::vector<std::unique_ptr<SceneObject>> children_;
    std::vector<std::unique_ptr<Component>> components_;
};

template <class T>
T* Component::GetComponent() const {
    return Owner().GetComponent<T>();
}

}  // namespace engine
