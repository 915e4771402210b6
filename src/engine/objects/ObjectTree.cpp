/*
 * Owns the scene objects and decides when the hooks of their components run. Creating, copying and
 * destroying change the tree first and then call Refresh, which works out what is active and runs
 * Awake, OnEnable and OnDisable to match. Destroy marks and queues; BuryDestroyed later runs
 * OnDestroy, clears the lists of pointers and frees the memory, so that pointers stay valid while
 * hooks run. ChangeScene holds Refresh back until the new scene stands complete.
 */
#include "engine/objects/ObjectTree.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "engine/templates/Templates.h"
#include "engine/ui/RectTransform.h"

namespace engine {

namespace {

// Parents come before their children. Refresh relies on it, since a child reads the state just
// worked out for its parent.
void CollectTree(SceneObject& top, std::vector<SceneObject*>& into) {
    into.push_back(&top);
    for (SceneObject* child : top.Children()) CollectTree(*child, into);
}

}  // namespace

ObjectTree::~ObjectTree() { Clear(); }

SceneObject& ObjectTree::Create(std::string name, SceneObject* parent) {
    std::unique_ptr<SceneObject> made(new SceneObject(std::move(name)));
    SceneObject& object = *made;
    // Below a widget the new object becomes one, too. This is done before PutUnder, which reports
    // a layout change for objects with a rectangle.
    if (parent && parent->GetRect()) object.MakeRect();
    PutUnder(std::move(made), parent);
    Refresh(object);
    return object;
}

// A prototype does not enter the roots, so it does not count as in the scene and wakes nothing.
// The caller owns it.
std::unique_ptr<SceneObject> ObjectTree::CreatePrototype(std::string name) {
    return std::unique_ptr<SceneObject>(new SceneObject(std::move(name)));
}

SceneObject& ObjectTree::CreatePrototypeBelow(std::string name, SceneObject& parent) {
    auto made = CreatePrototype(std::move(name));
    made->parent_ = &parent;
    parent.children_.push_back(std::move(made));
    return *parent.children_.back();
}

// Works in two passes: the first makes the objects and components and notes which copy belongs to
// which original, the second fills the fields. A field may refer to something further on in the
// tree, so the table must be complete before references are turned over. The result has no parent
// and no hook has run on it.
std::unique_ptr<SceneObject> ObjectTree::CopyTree(const SceneObject& original) {
    CopyMap copies;
    std::vector<std::pair<const Component*, Component*>> components;

    // The lambda gets itself as `self`, since it cannot name itself to recurse.
    auto copyTree = [&](auto& self, const SceneObject& from,
                        SceneObject* below) -> std::unique_ptr<SceneObject> {
        std::unique_ptr<SceneObject> to(new SceneObject(from.Name));
        copies[&from] = to.get();
        to->parent_ = below;
        to->Tag = from.Tag;
        to->Layer = from.Layer;
        to->activeSelf_ = from.activeSelf_;
        if (from.GetRect()) to->MakeRect();
        to->transform_->CopyFrom(*from.transform_);
        for (const auto& component : from.components_) {
            if (component->IsGone()) continue;
            auto made = component->class_->Make();
            // The factory takes no arguments, so owner and class are filled in here, before
            // Describe is called on the copy.
            made->owner_ = to.get();
            made->class_ = component->class_;
            made->enabled_ = component->enabled_;
            copies[component.get()] = made.get();
            components.emplace_back(component.get(), made.get());
            to->components_.push_back(std::move(made));
        }
        for (const auto& child : from.children_) to->children_.push_back(self(self, *child, to.get()));
        return to;
    };
    std::unique_ptr<SceneObject> made = copyTree(copyTree, original, nullptr);

    for (auto [from, to] : components) {
        // Both lists come from the same class and are matched by index, so Describe must list the
        // same fields in the same order for each instance. The const_cast is needed because
        // Describe is not const; the original's fields serve as source only.
        Fields fromFields, toFields;
        const_cast<Component*>(from)->Describe(fromFields);
        to->Describe(toFields);
        for (size_t i = 0; i < toFields.All().size(); ++i) {
            const auto& field = toFields.All()[i];
            // The copied value of a reference may still mean a part of the original tree; remap
            // then gets the table to lead it to the copy. The order matters, as copying afterwards
            // would bring the old reference back.
            field.kind->copy(field.address, fromFields.All()[i].address);
            field.kind->remap(field.address, copies);
        }
    }
    return made;
}

// Adds a copy of the original to an existing prototype, which keeps its name and the components
// and children it already has. Tag, layer, active state and transform are taken over.
void ObjectTree::CopyInto(const SceneObject& original, SceneObject& prototype) {
    auto copy = CopyTree(original);
    prototype.Tag = copy->Tag;
    prototype.Layer = copy->Layer;
    prototype.activeSelf_ = copy->activeSelf_;
    if (copy->GetRect()) prototype.MakeRect();
    prototype.transform_->CopyFrom(*copy->transform_);
    // The parts move out of the temporary copy, whose root object ends with this method. Owners
    // and parents must therefore be turned to the prototype.
    for (auto& component : copy->components_) {
        component->owner_ = &prototype;
        prototype.components_.push_back(std::move(component));
    }
    for (auto& child : copy->children_) {
        child->parent_ = &prototype;
        prototype.children_.push_back(std::move(child));
    }
    // References to the copy's root object now mean the prototype.
    CopyMap root{{copy.get(), &prototype}};
    for (Component* component : prototype.GetComponentsInChildren<Component>(true)) {
        Fields fields;
        component->Describe(fields);
        for (const auto& field : fields.All()) field.kind->remap(field.address, root);
    }
}

// A copy of "Lamp" is named "Lamp(Clone)".
SceneObject& ObjectTree::Copy(const SceneObject& original, SceneObject* parent) {
    std::unique_ptr<SceneObject> made = CopyTree(original);
    made->Name += "(Clone)";
    SceneObject& object = *made;
    PutUnder(std::move(made), parent);
    Refresh(object);
    return object;
}

// Changes ownership only. The caller runs Refresh afterwards, when the object can already be found
// in its place.
void ObjectTree::PutUnder(std::unique_ptr<SceneObject> object, SceneObject* parent) {
    if (object->GetRect()) LayoutChanged();
    object->parent_ = parent;
    (parent ? parent->children_ : roots_).push_back(std::move(object));
}

// Hands ownership to the caller. `inScene_` and `active_` keep their old values until the next
// Refresh.
std::unique_ptr<SceneObject> ObjectTree::TakeOut(SceneObject& object) {
    if (object.GetRect()) LayoutChanged();
    auto& siblings = object.parent_ ? object.parent_->children_ : roots_;
    auto place = std::ranges::find(siblings, &object, &std::unique_ptr<SceneObject>::get);
    if (place == siblings.end()) return nullptr;  // a prototype's root, or waiting to be buried
    auto taken = std::move(*place);
    siblings.erase(place);
    object.parent_ = nullptr;
    return taken;
}

void ObjectTree::Refresh(SceneObject& top) {
    // During a scene change nothing wakes yet; ChangeScene refreshes the new roots together at the
    // end.
    if (!buildingScene_) Refresh(std::vector{&top});
}

// First works out the state of all objects and collects the components concerned, then runs hooks.
// Routines stop first, then come OnDisable, Awake and OnEnable, each for the whole batch, so that
// an OnEnable can count on the Awake of its neighbours having had its turn. A disabled component
// on an active object gets its Awake, too, while Switch holds back its OnEnable.
void ObjectTree::Refresh(const std::vector<SceneObject*>& tops) {
    std::vector<SceneObject*> objects;
    for (SceneObject* top : tops) CollectTree(*top, objects);

    std::vector<Component*> awaking, enabling, disabling, ended;
    for (SceneObject* object : objects) {
        // Having no parent is not enough to be a root: prototypes and objects just taken out have
        // none either. For the latter this turns the whole subtree inactive.
        bool isRoot = !object->parent_ &&
                      std::ranges::find(roots_, object, &std::unique_ptr<SceneObject>::get) != roots_.end();
        object->inScene_ = !object->IsGone() && (object->parent_ ? object->parent_->inScene_ : isRoot);
        bool active =
            object->inScene_ && object->activeSelf_ && (!object->parent_ || object->parent_->active_);
        bool ends = object->active_ && !active;
        object->active_ = active;
        for (const auto& component : object->components_) {
            if (component->IsGone()) continue;
            // Kept apart from `disabling`, because a disabled component may still have routines,
            // and they end when the object is deactivated.
            if (ends) ended.push_back(component.get());
            if (component->running_ && !active) disabling.push_back(component.get());
            if (!active) continue;
            if (!component->awake_) awaking.push_back(component.get());
            if (!component->running_) enabling.push_back(component.get());
        }
    }
    // The lists may lose members while hooks run: memory goes at the end of the frame only, so asking is
    // safe.
    for (Component* component : ended) component->StopAllRoutines();
    for (Component* component : disabling) Switch(*component, false);
    for (Component* component : awaking) {
        // Asked again, since an earlier hook may have destroyed or deactivated this one, or woken
        // it through a Refresh of its own.
        if (component->awake_ || component->IsGone() || !component->Owner().active_) continue;
        Wake(*component);
    }
    for (Component* component : enabling) Switch(*component, true);
}

void ObjectTree::Wake(Component& component) {
    // Set before the hook, so that a Refresh from within Awake does not wake the component twice.
    component.awake_ = true;
    awake_.push_back(&component);
    const FrameHooks& hooks = component.class_->Hooks();
    if (hooks.fixedUpdate) fixedUpdates_.push_back(&component);
    if (hooks.update) updates_.push_back(&component);
    if (hooks.lateUpdate) lateUpdates_.push_back(&component);
    RunHook(component, "Awake", [](Component& c) { c.Awake(); });
}

// Does nothing when the state is already right, so callers may ask freely. `running_` changes
// before the hook: a component that disables itself in OnEnable is seen as running and gets its
// OnDisable.
void ObjectTree::Switch(Component& component, bool on) {
    if (on) {
        if (component.running_ || component.IsGone() || !component.awake_ || !component.enabled_ ||
            !component.Owner().active_)
            return;
        component.running_ = true;
        // One switched off and on again before its Start stands here twice; RunStarts passes over
        // the second entry.
        if (!component.started_) toStart_.push_back(&component);
        RunHook(component, "OnEnable", [](Component& c) { c.OnEnable(); });
    } else if (component.running_) {
        component.running_ = false;
        RunHook(component, "OnDisable", [](Component& c) { c.OnDisable(); });
    }
}

void ObjectTree::Attached(Component& component) {
    // In both cases a later Refresh does the waking: the one at the end of the scene change, or
    // the one at the first activation.
    if (buildingScene_ || !component.Owner().active_) return;
    Wake(component);
    Switch(component, true);
}

void ObjectTree::Destroy(SceneObject& object) {
    if (object.IsGone()) return;
    // From here on a hook that destroys the object again finds nothing to take out, and that call
    // returns.
    auto taken = TakeOut(object);
    if (!taken) return;  // prototypes end with their template
    // Off the tree, so everything on it stops now; the hooks still see themselves alive.
    Refresh(std::vector{&object});
    object.MarkGone();
    // Children are left unmarked until Bury reaches them, so an OnDestroy hook can still move them
    // elsewhere.
    for (const auto& component : object.components_) component->MarkGone();
    destroyed_.push_back(std::move(taken));
}

void ObjectTree::Destroy(Component& component) {
    if (component.IsGone()) return;
    // Needed besides Switch, as disabling alone does not end routines.
    component.StopAllRoutines();
    Switch(component, false);
    component.MarkGone();
    // One on an object that is being destroyed ends with it.
    if (component.Owner().inScene_) destroyedComponents_.push_back(&component);
}

void ObjectTree::Bury(std::unique_ptr<SceneObject> object) {
    object->MarkGone();
    // Counted by index, because a hook may add components and so move the vector's storage.
    for (size_t i = 0; i < object->components_.size(); ++i) {
        Component& component = *object->components_[i];
        component.MarkGone();
        // Clearing the flag lets OnDestroy run once at most, and tells BuryDestroyed that the
        // component may leave its lists.
        if (std::exchange(component.awake_, false))
            RunHook(component, "OnDestroy", [](Component& c) { c.OnDestroy(); });
    }
    // Children that the hooks moved elsewhere live on; the others follow.
    while (!object->children_.empty()) {
        // Each turn takes the first child afresh, as the hooks run by Bury may change the list.
        auto child = std::move(object->children_.front());
        object->children_.erase(object->children_.begin());
        Bury(std::move(child));
    }
    // Not freed yet: the lists of BuryDestroyed may still point to its components.
    buried_.push_back(std::move(object));
}

void ObjectTree::BuryDestroyed() {
    // OnDestroy hooks may destroy more, so this goes on until both queues stay empty.
    while (!destroyed_.empty() || !destroyedComponents_.empty()) {
        // Emptying the queue first sends whatever the hooks add to the next turn, while this one
        // walks a list that no longer changes.
        auto components = std::exchange(destroyedComponents_, {});
        for (Component* component : components)
            if (std::exchange(component->awake_, false))
                RunHook(*component, "OnDestroy", [](Component& c) { c.OnDestroy(); });
        for (auto& object : std::exchange(destroyed_, {})) Bury(std::move(object));

        // A component destroyed by a hook of this turn is gone but still awake; it stays listed
        // until its own OnDestroy has run.
        auto isBuried = [](const Component* component) { return component->IsGone() && !component->awake_; };
        for (auto* list : {&awake_, &fixedUpdates_, &updates_, &lateUpdates_, &toStart_})
            std::erase_if(*list, isBuried);
        // Its owner may have been buried in this same turn, so this must come before `buried_` is
        // cleared.
        for (Component* component : components)
            std::erase_if(component->Owner().components_,
                          [&](const auto& owned) { return owned.get() == component; });
        buried_.clear();
    }
}

void ObjectTree::RunStarts() {
    // Objects made in a start hook are started before this frame, too.
    for (size_t i = 0; i < toStart_.size(); ++i) {
        Component* component = toStart_[i];
        // One that was disabled meanwhile is dropped from the queue without a Start; Switch puts
        // it back when it is next enabled.
        if (component->started_ || !component->running_) continue;
        component->started_ = true;
        RunHook(*component, "Start", [](Component& c) { c.Start(); });
    }
    toStart_.clear();
}

void ObjectTree::RunFixedUpdates() {
    ForActive(fixedUpdates_, "FixedUpdate", [](Component& component) { component.FixedUpdate(); });
}
void ObjectTree::RunUpdates() {
    ForActive(updates_, "Update", [](Component& component) { component.Update(); });
}
void ObjectTree::RunLateUpdates() {
    ForActive(lateUpdates_, "LateUpdate", [](Component& component) { component.LateUpdate(); });
}

void ObjectTree::DestroyRoots(bool kept) {
    // Collected beforehand, since Destroy takes each root out of `roots_`. With `kept` true the
    // roots marked to be kept go as well.
    std::vector<SceneObject*> going;
    for (const auto& root : roots_)
        if (kept || !root->keep_) going.push_back(root.get());
    for (SceneObject* root : going) Destroy(*root);
    BuryDestroyed();
}

void ObjectTree::ChangeScene() {
    if (RequestedScene.empty()) return;
    // The request is cleared before any hook runs, so a Load called during the change stands for
    // the next one.
    CurrentScene = std::exchange(RequestedScene, {});
    DestroyRoots(false);

    // Roots that outlast the change have been refreshed already; comparing with this list finds
    // the new ones.
    std::vector<SceneObject*> before;
    for (const auto& root : roots_) before.push_back(root.get());
    buildingScene_ = true;
    try {
        // A builder set by Define goes before a template of the same name.
        if (auto build = SceneBuilders.find(CurrentScene); build != SceneBuilders.end())
            build->second();
        else if (SceneObject* scene = Templates::Find(CurrentScene))
            for (SceneObject* root : scene->Children()) {
                // The children of the scene's template become roots of their own, under their
                // plain names without "(Clone)".
                SceneObject& made = Copy(*root, nullptr);
                made.Name = root->Name;
            }
        else
            Log::Error("Scenes", "there is no scene " + CurrentScene);
    } catch (const std::exception& failure) {
        Log::Error("Scenes", CurrentScene + ": " + failure.what());
    }
    // Reached after an exception, too; otherwise Refresh would stay switched off. Roots made
    // before the failure remain and are woken below.
    buildingScene_ = false;
    std::vector<SceneObject*> made;
    for (const auto& root : roots_)
        if (std::ranges::find(before, root.get()) == before.end()) made.push_back(root.get());
    Refresh(made);
}

// Kept roots go last, so the OnDestroy hooks of the others can still reach them.
void ObjectTree::Clear() {
    BuryDestroyed();
    DestroyRoots(false);
    DestroyRoots(true);
}

// --- what game code calls

SceneObject& CreateObject(std::string name, SceneObject* parent) {
    return Get<ObjectTree>().Create(std::move(name), parent);
}
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent) {
    return Get<ObjectTree>().Copy(original, parent);
}
void Destroy(SceneObject* object) {
    if (object) Get<ObjectTree>().Destroy(*object);
}
void Destroy(Component* component) {
    if (component) Get<ObjectTree>().Destroy(*component);
}

// Gives a list of its own, so the caller may create or destroy roots while walking it.
std::vector<SceneObject*> RootObjects() {
    std::vector<SceneObject*> roots;
    for (const auto& root : Get<ObjectTree>().Roots()) roots.push_back(root.get());
    return roots;
}

namespace {

// Searches depth first, an object before its children. An inactive object hides everything below
// it.
SceneObject* FindActive(SceneObject& object, std::string_view name) {
    if (!object.IsActive()) return nullptr;
    if (object.Name == name) return &object;
    for (size_t i = 0; i < object.ChildCount(); ++i)
        if (SceneObject* found = FindActive(object.Child(i), name)) return found;
    return nullptr;
}

}  // namespace

SceneObject* FindObject(std::string_view name) {
    for (const auto& root : Get<ObjectTree>().Roots())
        if (SceneObject* found = FindActive(*root, name)) return found;
    return nullptr;
}

namespace Scenes {
// Defining a name again replaces its builder.
void Define(std::string name, std::function<void()> build) {
    Get<ObjectTree>().SceneBuilders[std::move(name)] = std::move(build);
}
// Only notes the wish: Current gives the old scene until ChangeScene runs, and of several calls
// before that the last one counts.
void Load(const std::string& name) { Get<ObjectTree>().RequestedScene = name; }
const std::string& Current() { return Get<ObjectTree>().CurrentScene; }
}  // namespace Scenes

}  // namespace engine
