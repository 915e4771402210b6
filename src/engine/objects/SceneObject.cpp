/*
 * Changes how objects, components and component classes hang together, and leaves it to ObjectTree
 * to act on the change. SetActive, SetEnabled and Attach first store the new state and then tell
 * the tree, but only for objects in a scene; prototypes just keep the state. Routines belong to
 * the component that started them and stop with it. Component classes lie in a registry by short
 * name, from which they are looked up and made.
 */
#include "engine/objects/SceneObject.h"

#include <algorithm>
#include <map>

#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
#include "engine/objects/ObjectTree.h"
#include "engine/ui/RectTransform.h"

namespace engine {

SceneObject::SceneObject(std::string name)
    : transform_(std::make_unique<Transform>(*this)), Name(std::move(name)) {}
SceneObject::~SceneObject() = default;

// A second call returns the same rectangle. rect_ points into what transform_ owns, and the old
// Transform dies at the move, so a reference to it from before must be fetched again.
RectTransform& SceneObject::MakeRect() {
    if (rect_) return *rect_;
    auto rect = std::make_unique<RectTransform>(*transform_);
    rect_ = rect.get();
    transform_ = std::move(rect);
    LayoutChanged();
    return *rect_;
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPosition) {
    // IsBelow counts the object itself, so this also refuses a move under itself or its own
    // descendants, which would close a loop of parents.
    if (parent == parent_ || (parent && parent->IsBelow(*this))) return;
    // World values are computed through the parents, so they must be read before the object leaves
    // its old one.
    Vec3 place = transform_->Position();
    float rotation = transform_->Rotation();
    Vec2 scale = transform_->LossyScale();

    auto& tree = Get<ObjectTree>();
    auto self = tree.TakeOut(*this);
    if (!self) return;
    tree.PutUnder(std::move(self), parent);
    if (keepWorldPosition) {
        transform_->SetRotation(rotation);
        transform_->SetLossyScale(scale);
        transform_->SetPosition(place);
    }
    // Comes last, so that hooks that follow from the move find the object in its final place.
    tree.Refresh(*this);
}

std::vector<SceneObject*> SceneObject::Children() const {
    std::vector<SceneObject*> children;
    children.reserve(children_.size());
    for (const auto& child : children_) children.push_back(child.get());
    return children;
}

// An object that is not in the list, such as a prototype without a parent, gets the number of
// siblings.
size_t SceneObject::SiblingIndex() const {
    const auto& siblings = parent_ ? parent_->children_ : Get<ObjectTree>().Roots();
    return static_cast<size_t>(std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get) -
                               siblings.begin());
}

void SceneObject::SetSiblingIndex(size_t index) {
    auto& siblings = parent_ ? parent_->children_ : Get<ObjectTree>().roots_;
    auto from = std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get);
    if (from == siblings.end()) return;
    // Too large an index means the last place; SetAsLastSibling relies on this.
    auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    // The others keep their order: in A B C D, moving A to 2 gives B C A D, and moving D to 1
    // gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    if (rect_) LayoutChanged();
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* at = this; at; at = at->parent_)
        if (at == &other) return true;
    return false;
}

SceneObject* SceneObject::Find(std::string_view path) const {
    const SceneObject* at = this;
    while (!path.empty()) {
        size_t slash = path.find('/');
        std::string_view name = path.substr(0, slash);
        path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
        // The first child of that name is taken for good: with two named "Panel", a "Button" below
        // the second is not found.
        auto child = std::ranges::find_if(at->children_, [&](const auto& c) { return c->Name == name; });
        if (child == at->children_.end()) return nullptr;
        at = child->get();
    }
    return const_cast<SceneObject*>(at);
}

std::string SceneObject::Path() const { return parent_ ? parent_->Path() + "/" + Name : Name; }

void SceneObject::SetActive(bool active) {
    if (activeSelf_ == active) return;
    activeSelf_ = active;
    if (rect_) LayoutChanged();
    if (inScene_) Get<ObjectTree>().Refresh(*this);
}

Component& SceneObject::AddComponent(const ComponentClass& type) {
    auto component = type.Make();
    Component& added = *component;
    Attach(std::move(component), type);
    return added;
}

// Owner and class are set before anything else can ask for them, and the tree hears of the
// component only once it is in the list.
void SceneObject::Attach(std::unique_ptr<Component> component, const ComponentClass& type) {
    component->owner_ = this;
    component->class_ = &type;
    if (component->NeedsRect()) MakeRect();
    Component& added = *component;
    components_.push_back(std::move(component));
    if (inScene_) Get<ObjectTree>().Attached(added);
}

// The mark goes to whatever is topmost now; it does not follow this object if that is later moved
// elsewhere.
void SceneObject::KeepAcrossScenes() {
    SceneObject* top = this;
    while (top->parent_) top = top->parent_;
    top->keep_ = true;
}

// --- components

Component::~Component() {
    for (Routine& routine : routines_) routine.Stop();
}

Transform& Component::GetTransform() const { return owner_->GetTransform(); }
RectTransform* Component::GetRect() const { return owner_->GetRect(); }
const std::string& Component::ClassName() const { return class_->Name(); }

// Before it is attached, a component has no owner and only remembers the flag.
void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    if (owner_ && owner_->inScene_) Get<ObjectTree>().Switch(*this, enabled);
}

Routine Component::StartRoutine(Task<> task) {
    if (IsGone()) return {};
    if (!owner_->IsActive()) {
        Log::WarnOnce(ClassName(), owner_->Path() + ": no routine starts while the object is switched off");
        return {};
    }
    if (routines_.size() == routines_.capacity()) {
        // Those that ended go now and then, or starting many would take ever longer.
        std::erase_if(routines_, [](const Routine& routine) { return !routine.IsRunning(); });
        // Room for twice the survivors plus four: the first start reserves 4, and four still
        // running then make it 12, so sweeps grow rarer as the list grows.
        routines_.reserve(routines_.size() * 2 + 4);
    }
    Routine routine = task.GetRoutine();
    routines_.push_back(routine);
    task.Detach();
    return routine;
}

// Also drops all others that have ended, not just the one handed in.
void Component::StopRoutine(Routine& routine) {
    routine.Stop();
    std::erase_if(routines_, [](const Routine& other) { return !other.IsRunning(); });
}

void Component::StopAllRoutines() {
    // The list is emptied first, so the loop runs over one that nothing else can change while
    // routines stop.
    for (Routine& routine : std::exchange(routines_, {})) routine.Stop();
}

// --- classes

namespace {

// Made at first use, so registering works during static initialization in whatever order that
// runs. Several classes may share a key.
std::multimap<std::string, const ComponentClass*, std::less<>>& Registry() {
    static std::multimap<std::string, const ComponentClass*, std::less<>> classes;
    return classes;
}

}  // namespace

// "game::ui::Panel" becomes the name "Panel" and the full name "game.ui.Panel".
ComponentClass::ComponentClass(const std::type_info& type, Factory make, FrameHooks hooks)
    : make_(make), hooks_(hooks) {
    std::string full = TypeName(type);
    std::string_view rest = full;
    for (size_t colons; (colons = rest.find("::")) != std::string_view::npos; rest.remove_prefix(colons + 2))
        fullName_.append(rest.substr(0, colons)).append(".");
    name_ = rest;
    fullName_ += rest;
}

std::unique_ptr<Component> ComponentClass::Make() const { return make_(); }

// If several classes share the name, which of them comes back is not settled.
const ComponentClass* ComponentClass::Find(std::string_view name) {
    auto found = Registry().find(name);
    return found == Registry().end() ? nullptr : found->second;
}

std::vector<const ComponentClass*> ComponentClass::All() {
    std::vector<const ComponentClass*> all;
    for (const auto& [name, type] : Registry()) all.push_back(type);
    return all;
}

// Keeps the address, so the class must live as long as the registry. The result is always true,
// which lets a static variable be initialized with the call.
bool ComponentClass::Register(const ComponentClass& added) {
    Registry().emplace(added.Name(), &added);
    return true;
}

// Equal names lie side by side in the sorted registry, so comparing neighbours is enough; three of
// one name give two messages.
void ComponentClass::CheckNames() {
    const ComponentClass* before = nullptr;
    for (const auto& [name, type] : Registry()) {
        if (before && before->Name() == name)
            Log::Error("ComponentClass", "templates cannot tell " + before->FullName() + " from " +
                                             type->FullName() + ": one of them needs another name");
        before = type;
    }
}

}  // namespace engine
