#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace engine {

class Component;

// The hooks of every frame that a class has. Most have none, and cost nothing in a frame.
struct FrameHooks {
    bool fixedUpdate, update, lateUpdate;
};

// What the engine knows about a class of components: its name, how to make one and what to call.
class ComponentClass {
public:
    using Factory = std::unique_ptr<Component> (*)();

    ComponentClass(const std::type_info& type, Factory make, FrameHooks hooks);

    const std::string& Name() const { return name_; }          // "UIQuest"
    const std::string& FullName() const { return fullName_; }  // "Kazven.UI.UIQuest"
    std::unique_ptr<Component> Make() const;
    const FrameHooks& Hooks() const { return hooks_; }

    // Classes that templates may name. Nothing for an unknown name.
    static const ComponentClass* Find(std::string_view name);
    static std::vector<const ComponentClass*> All();
    static bool Register(const ComponentClass& added);
    // Tells of classes in different namespaces that templates could not tell apart.
    static void CheckNames();

private:
    std::string name_, fullName_;
    Factory make_;
    FrameHooks hooks_;
};

// A hook that the class and its bases leave alone is still a member of Component. One that cannot be named from
// here, as it is private, is one of their own.
template <class Hook>
constexpr bool IsEmptyHook = std::is_same_v<Hook, void (Component::*)()>;
template <class T>
concept LeavesFixedUpdate = IsEmptyHook<decltype(&T::FixedUpdate)>;
template <class T>
concept LeavesUpdate = IsEmptyHook<decltype(&T::Update)>;
template <class T>
concept LeavesLateUpdate = IsEmptyHook<decltype(&T::LateUpdate)>;

template <class T>
const ComponentClass& ClassOf() {
    static const ComponentClass made(
        typeid(T), []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
        FrameHooks{!LeavesFixedUpdate<T>, !LeavesUpdate<T>, !LeavesLateUpdate<T>});
    return made;
}

}  // namespace engine

// Makes a class of components known to templates by its name without namespaces. Stands in its source file,
// in the class's namespace.
#define ENGINE_COMPONENT(Class)                             \
    [[maybe_unused]] static const bool Class##_registered = \
        ::engine::ComponentClass::Register(::engine::ClassOf<Class>())
