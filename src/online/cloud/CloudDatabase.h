#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Value.h"

namespace Kazven {

using CloudPath = std::vector<std::string>;  // names of children, from the root

// A place in one of the databases. Empty until a database has been opened.
struct CloudNode {
    std::string database;  // its address
    CloudPath path;

    CloudNode Child(std::string name) const {
        CloudNode child = *this;
        child.path.push_back(std::move(name));
        return child;
    }
    explicit operator bool() const { return !database.empty(); }
    friend bool operator==(const CloudNode&, const CloudNode&) = default;
};

// The cloud's trees of values.
//
// A value is a text, a bool, a 64-bit integer (Value::Kind::Long), a double, or a map of further values; each
// keeps its kind. Lists are stored as children named 0, 1, 2 … and read as a map of those. Nothing, an empty
// map and an absent node are the same. Names may not be empty nor hold . # $ [ ] / or control characters.
//
// All answers and events come on the main thread, once a frame, in order, never inside the call that asked.
class CloudDatabase {
public:
    virtual ~CloudDatabase();

    // The service in use.
    static CloudDatabase& Current();

    // Makes the service ready. An error text when it is not available.
    virtual void Initialize(std::function<void(bool ready, const std::string& error)> answered) = 0;
    // What the player must know before he plays on, for example that records are lost. Mostly empty.
    virtual std::string Notice() const = 0;

    // Several changes in one database, all or nothing. A value replaces the whole node; nothing removes it.
    // Answered once: true when it is stored.
    struct Change {
        CloudPath path;
        engine::Value value;
    };
    using Answered = std::function<void(bool stored)>;
    virtual void Update(const std::string& database, std::vector<Change> changes, Answered answered = {}) = 0;
    void Set(const CloudNode& node, engine::Value value, Answered answered = {});
    // Updates of that database that have no answer yet are answered as failed; what is not stored yet never
    // will be.
    virtual void DiscardUpdates(const std::string& database) = 0;

    // Sees the updates made before it. A failed read has no value; nothing as value: there is none.
    using ReadAnswered = std::function<void(bool read, const engine::Value& value)>;
    virtual void Read(const CloudNode& node, ReadAnswered answered) = 0;

    // The current value at once (nothing for an absent node), then the whole node after every change in it.
    // The child ".info" / "connected" tells whether the database is connected.
    using ValueListener = std::function<void(const engine::Value& value)>;
    virtual int ListenValue(const CloudNode& node, ValueListener listener) = 0;
    // Every child that is there, then each new one once.
    using ChildListener = std::function<void(const std::string& name, const engine::Value& value)>;
    virtual int ListenChildAdded(const CloudNode& node, ChildListener listener) = 0;
    // The same for the last `count` children by name. `removed` hears of those that go, and of those that fall
    // out because later ones have come.
    virtual int ListenLastChildren(const CloudNode& node, int count, ChildListener added,
                                   ChildListener removed) = 0;
    // After this nothing comes any more. 0 is no listener.
    virtual void StopListening(int listener) = 0;

    // For hooks after which no frame may follow: hands out answers until `done` or the time is over. Gives
    // done().
    virtual bool WaitUntil(const std::function<bool()>& done, double seconds) = 0;

protected:
    CloudDatabase();  // the newest one is in use
};

}  // namespace Kazven
