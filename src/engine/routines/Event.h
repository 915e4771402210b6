#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/templates/Operation.h"

namespace engine {

// Something that others listen to. Listeners run in the order added. Adding, removing and destroying while it
// is raised is safe: one that is added meanwhile runs from the next time on, one that is removed does not run
// any more.
template <class... Args>
class Event {
public:
    using Listener = std::function<void(Args...)>;
    using Id = int;

    // What a template wired. It runs before the listeners that code adds, and RemoveAll leaves it.
    std::vector<EventWire> Wires;

    Event() = default;
    // Listeners added by code belong to one event; a copy starts without them.
    Event(const Event& other) : Wires(other.Wires) {}
    Event& operator=(const Event& other) {
        Wires = other.Wires;
        return *this;
    }

    Id Add(Listener listener) { return Insert({std::move(listener), nullptr}); }
    // The listener ends with its component.
    Id Add(const Component& owner, Listener listener) {
        return Insert({std::move(listener), owner.GetLife()});
    }
    template <class C>
    Id Add(C& owner, void (C::*operation)(Args...)) {
        return Add(owner, [&owner, operation](Args... args) { (owner.*operation)(args...); });
    }

    void Remove(Id id) {
        for (auto& entry : *entries_)
            if (entry->id == id) entry->removed = true;
        Clean();
    }
    // Removes what code added.
    void RemoveAll() {
        for (auto& entry : *entries_) entry->removed = true;
        Clean();
    }
    void operator()(Args... args) const {
        // Copies, because a listener may change or destroy this event.
        auto snapshot = *entries_;
        if (!Wires.empty()) {
            auto wires = Wires;
            for (const EventWire& wire : wires) wire.Run(FirstAsArgument(args...));
        }
        for (const auto& entry : snapshot)
            if (entry->IsAlive()) entry->listener(args...);
    }

private:
    struct Entry {
        Listener listener;
        std::shared_ptr<Object::Life> owner;
        bool removed = false;
        Id id = 0;
        bool IsAlive() const { return !removed && !(owner && owner->gone); }
    };

    static OperationArgument FirstAsArgument() { return {}; }
    template <class First, class... Rest>
    static OperationArgument FirstAsArgument(const First& first, const Rest&...) {
        if constexpr (std::is_convertible_v<First, Ref<SceneObject>>)
            return {{}, first};
        else if constexpr (std::is_constructible_v<Value, First>)
            return {Value(first), {}};
        else
            return {};
    }

    Id Insert(Entry entry) {
        Clean();
        entry.id = ++lastId_;
        entries_->push_back(std::make_shared<Entry>(std::move(entry)));
        return lastId_;
    }
    void Clean() {
        std::erase_if(*entries_, [](const auto& entry) { return !entry->IsAlive(); });
    }

    std::shared_ptr<std::vector<std::shared_ptr<Entry>>> entries_ =
        std::make_shared<std::vector<std::shared_ptr<Entry>>>();
    Id lastId_ = 0;
};

}  // namespace engine
