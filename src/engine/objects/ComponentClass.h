#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine {

class Component;

// What the engine knows about a class of components: its name and how to make one.
class ComponentClass {
public:
    using Factory = std::unique_ptr<Component> (*)();

    ComponentClass(const std::type_info& type, Factory make);

    const std::string& Name() const { return name_; }          // "UIQuest"
    const std::string& FullName() const { return fullName_; }  // "Kazven.UI.UIQuest"
    std::unique_ptr<Component> Make() const;

    // Classes that templates may name. Nothing for an unknown name.
    static const ComponentClass* Find(std::string_view name);
    static std::vector<const ComponentClass*> All();
    static bool Register(const ComponentClass& added);
    // Tells of classes in different namespaces that templates could not tell apart.
    static void CheckNames();

private:
    std::string name_, fullName_;
    Factory make_;
};

template <class T>
const ComponentClass& ClassOf() {
    static const ComponentClass made(typeid(T),
                                     []() -> std::unique_ptr<Component> { return std::make_unique<T>(); });
    return made;
}

}  // namespace engine

// Makes a class of components known to templates by its name without namespaces. Stands in its source file,
// in the class's namespace.
#define ENGINE_COMPONENT(Class)                             \
    [[maybe_unused]] static const bool Class##_registered = \
        ::engine::ComponentClass::Register(::engine::ClassOf<Class>())
