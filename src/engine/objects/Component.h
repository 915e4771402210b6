#pragma once

#include <string>
#include <vector>

#include "engine/objects/Object.h"
#include "engine/routines/Task.h"

namespace engine {

class Collider;
class ComponentClass;
class Fields;
class RectTransform;
class SceneObject;
class Transform;

// A behaviour of a scene object. Hooks run in this order:
//
//   Awake, OnEnable    inside AddComponent or Instantiate, after every reference of the template is bound;
//                      for an inactive object at its first activation
//   Start              once, before the first update and before the object is drawn, never inside the
//                      activating call
//   each frame         n × FixedUpdate (bodies move, contacts are told), Update, routines, LateUpdate, drawing
//   OnDisable          when the component or its object is switched off or destroyed
//   OnDestroy          at the end of the frame in which it was destroyed; only if Awake ran. The object and
//                      its own components already read as gone then, its children do not: a child that is
//                      moved elsewhere in this hook lives on
class Component : public Object {
public:
    Component() = default;
    ~Component() override;

    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void Start() {}
    virtual void FixedUpdate() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    virtual void OnApplicationPause(bool /*paused*/) {}
    virtual void OnApplicationQuit() {}

    // A trigger of this object began to overlap `other`.
    virtual void OnTriggerEnter(Collider& /*other*/) {}
    // A solid body of this object touched `other`, and let go of it.
    virtual void OnCollisionEnter(Collider& /*other*/) {}
    virtual void OnCollisionExit(Collider& /*other*/) {}

    // True for what cannot do without a rectangle: its object becomes a widget.
    virtual bool NeedsRect() const { return false; }
    // Lists the fields that a template may fill and the operations that it may wire.
    virtual void Describe(Fields&) {}

    SceneObject& Owner() const { return *owner_; }
    Transform& GetTransform() const;
    RectTransform* GetRect() const;  // nothing for objects that are no widgets
    const std::string& ClassName() const;

    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    // Enabled, on an object that is active with all above it.
    bool IsActive() const { return running_; }

    template <class T>
    T* GetComponent() const;

    // Runs the routine at once up to its first wait, then frame by frame. It ends with this component or when
    // the object is deactivated; disabling only the component does not end it. On an inactive object nothing
    // starts: the handle is empty, and a warning says so.
    Routine StartRoutine(Task<> routine);
    void StopRoutine(Routine& routine);
    void StopAllRoutines();

private:
    friend class ObjectTree;
    friend class SceneObject;

    SceneObject* owner_ = nullptr;
    const ComponentClass* class_ = nullptr;
    bool enabled_ = true;
    bool awake_ = false;
    bool started_ = false;
    bool running_ = false;  // between OnEnable and OnDisable
    std::vector<Routine> routines_;
};

}  // namespace engine
