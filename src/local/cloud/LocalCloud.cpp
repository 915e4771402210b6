#include "local/cloud/LocalCloud.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>
#include <thread>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "foundation/KZLocalization.h"
#include "local/cloud/CloudTree.h"

namespace Kazven {

using engine::Value;

namespace {

bool IsAbout(const CloudPath& path, const CloudPath& other) {  // one lies in the other
    size_t shared = std::min(path.size(), other.size());
    return std::equal(path.begin(), path.begin() + static_cast<std::ptrdiff_t>(shared), other.begin());
}

// At the start, seconds later below the title, and when the player asks for another one. What the disk still
// fails to read after that is taken for lost.
constexpr int TriesToRead = 3;

const CloudPath ConnectionState{".info", "connected"};

Value LastChildren(const Value& node, size_t count) {
    std::map<std::string, Value> sorted(node.GetMap().begin(), node.GetMap().end());
    while (sorted.size() > count) sorted.erase(sorted.begin());
    engine::ValueMap last;
    for (const auto& [name, value] : sorted) last.Set(name, value);
    return last;
}

}  // namespace

bool LocalCloud::Operation::Touches(const CloudNode& other) const {
    if (node.database != other.database) return false;
    if (kind != Kind::Update) return IsAbout(node.path, other.path);
    return std::ranges::any_of(changes,
                               [&](const Change& change) { return IsAbout(change.path, other.path); });
}

LocalCloud::LocalCloud() { Open(); }
LocalCloud::~LocalCloud() = default;

void LocalCloud::Open() {
    if (const auto& data = engine::App::Current().Options().data; !data.empty()) file_ = data / "cloud.db";
    try {
        // A second try finds what the first one has mended, and the player has not read of it yet.
        if (start_ == CloudCopy::Start::Sound && !file_.empty())
            start_ = CloudCopy::Check(file_, ++tries_ > TriesToRead);
        tree_ = std::make_unique<CloudTree>(file_);
        PrepareGateway();
        LoadUser();
    } catch (const std::exception& error) {
        engine::Log::Error("LocalCloud", std::string("the database cannot be opened: ") + error.what());
        tree_.reset();
    }
}

void LocalCloud::Initialize(std::function<void(bool ready, const std::string& error)> answered) {
    if (!tree_) Open();  // the player may have made room, or mended the folder
    std::string error = tree_ ? Unavailable : "the database cannot be opened";
    answers_.push_back([=] { answered(error.empty(), error); });
}

std::string LocalCloud::Notice() const {
    if (start_ == CloudCopy::Start::Sound) return "";
    bool isLost = start_ == CloudCopy::Start::Anew;
    return KZLocalization::GetConstString(isLost ? "SAVEGAME_LOST" : "SAVEGAME_FROM_LAST_START");
}

// --- operations

void LocalCloud::Send(Operation operation) {
    for (Fault& fault : faults_)
        if (operation.Touches(fault.node) && --fault.left == 0) fault.strike(operation);
    std::erase_if(faults_, [](const Fault& fault) { return fault.left <= 0; });
    operations_.push_back(std::move(operation));
}

void LocalCloud::Update(const std::string& database, std::vector<Change> changes,
                        CloudDatabase::Answered answered) {
    Operation operation(Operation::Kind::Update, {database, {}});
    operation.changes = std::move(changes);
    operation.stored = std::move(answered);
    Send(std::move(operation));
}

void LocalCloud::Read(const CloudNode& node, ReadAnswered answered) {
    Operation operation(Operation::Kind::Read, node);
    operation.read = std::move(answered);
    Send(std::move(operation));
}

void LocalCloud::DiscardUpdates(const std::string& database) {
    auto fail = [this](const CloudDatabase::Answered& answered) {
        if (answered) answers_.push_back([answered] { answered(false); });
    };
    for (const auto& [from, answered] : lost_)
        if (from == database) fail(answered);
    std::erase_if(lost_, [&](const auto& entry) { return entry.first == database; });
    auto isDiscarded = [&](const Operation& operation) {
        return operation.kind == Operation::Kind::Update && operation.node.database == database;
    };
    for (const Operation& operation : operations_)
        if (isDiscarded(operation)) fail(operation.stored);
    std::erase_if(operations_, isDiscarded);
}

// Carries out what can be sent, then hands out all answers and events, in order.
void LocalCloud::HandOut() {
    std::set<std::string> waiting;  // databases whose line stands still
    for (size_t i = 0; i < operations_.size();) {
        Operation& next = operations_[i];
        bool aboutConnection = next.node.path == ConnectionState;
        if (!aboutConnection && (!connected_ || next.due > Now() || waiting.contains(next.node.database))) {
            waiting.insert(next.node.database);
            ++i;
            continue;
        }
        Operation operation = std::move(next);
        operations_.erase(operations_.begin() + static_cast<std::ptrdiff_t>(i));
        Perform(operation);
    }
    // What an answer asks for is answered in the next frame.
    for (size_t count = answers_.size(); count > 0 && !answers_.empty(); --count) {
        auto answer = std::move(answers_.front());
        answers_.pop_front();
        answer();
    }
}

void LocalCloud::Perform(Operation& operation) {
    if (operation.kind == Operation::Kind::Listen) {
        if (auto found = listeners_.find(operation.listener); found != listeners_.end())
            Tell(found->first, found->second, true);
        return;
    }
    if (operation.kind == Operation::Kind::Update) {
        bool stored = !operation.fails && Write(operation.node.database, operation.changes);
        if (operation.answerIsLost)
            lost_.emplace_back(operation.node.database, operation.stored);
        else if (operation.stored)
            answers_.push_back([stored, answered = operation.stored] { answered(stored); });
        return;
    }
    if (operation.answerIsLost) return;
    std::optional<Value> value = operation.fails ? std::nullopt : Look(operation.node);
    answers_.push_back(
        [value, answered = operation.read] { answered(value.has_value(), value.value_or(Value())); });
}

bool LocalCloud::Write(const std::string& database, const std::vector<Change>& changes) {
    std::string error = tree_ ? tree_->Apply(database, changes) : "there is no database";
    if (!error.empty()) {
        engine::Log::Error("LocalCloud", "an update is refused: " + error);
        return false;
    }
    for (auto& [id, listener] : listeners_) {
        bool touched =
            listener.node.database == database && std::ranges::any_of(changes, [&](const Change& change) {
                return IsAbout(change.path, listener.node.path);
            });
        if (touched && listener.active && connected_) Tell(id, listener, false);
    }
    return true;
}

std::optional<Value> LocalCloud::Look(const CloudNode& node) const {
    if (node.path == ConnectionState) return connected_;
    try {
        if (!tree_) throw std::runtime_error("there is no database");
        return tree_->Read(node.database, node.path);
    } catch (const std::exception& error) {
        engine::Log::Error("LocalCloud", std::string("a node cannot be read: ") + error.what());
        return std::nullopt;
    }
}

// --- listeners

int LocalCloud::Listen(const CloudNode& node, Listener listener) {
    listener.node = node;
    listeners_[++lastListener_] = std::move(listener);
    Operation operation(Operation::Kind::Listen, node);
    operation.listener = lastListener_;
    operations_.push_back(std::move(operation));
    return lastListener_;
}

int LocalCloud::ListenValue(const CloudNode& node, ValueListener listener) {
    Listener made;
    made.hear = [listener = std::move(listener)](const std::string&, const Value& value) { listener(value); };
    return Listen(node, std::move(made));
}
int LocalCloud::ListenChildAdded(const CloudNode& node, ChildListener listener) {
    Listener made;
    made.hear = std::move(listener);
    made.children = true;
    return Listen(node, std::move(made));
}
int LocalCloud::ListenLastChildren(const CloudNode& node, int count, ChildListener added,
                                   ChildListener removed) {
    Listener made;
    made.hear = std::move(added);
    made.removed = std::move(removed);
    made.children = true;
    made.count = static_cast<size_t>(count);
    return Listen(node, std::move(made));
}
void LocalCloud::StopListening(int listener) { listeners_.erase(listener); }

// Tells a listener what is new to it.
void LocalCloud::Tell(int id, Listener& listener, bool first) {
    std::optional<Value> now = Look(listener.node);
    if (now && listener.count > 0) now = LastChildren(*now, listener.count);
    if (!now || (!first && *now == listener.last)) return;
    Value before = std::exchange(listener.last, *now);
    listener.active = true;
    auto tell = [this, id](ChildListener Listener::* who, const std::string& name, const Value& value) {
        answers_.push_back([=, this] {
            auto found = listeners_.find(id);
            if (found == listeners_.end()) return;
            auto hear = found->second.*who;  // a copy, because it may end itself
            hear(name, value);
        });
    };
    if (!listener.children) return tell(&Listener::hear, "", *now);
    if (listener.removed)
        for (const auto& [name, value] : before.GetMap())
            if (!now->GetMap().Contains(name)) tell(&Listener::removed, name, value);
    for (const auto& [name, value] : now->GetMap())
        if (!before.GetMap().Contains(name)) tell(&Listener::hear, name, value);
}

// --- waiting and connection

// Time passes with the frames, and while a hook waits between them.
double LocalCloud::Now() const { return engine::Time::RealSinceStart() + waited_; }

bool LocalCloud::WaitUntil(const std::function<bool()>& done, double seconds) {
    constexpr double Pause = 0.005;  // seconds
    bool real = engine::App::Current().Options().mode == engine::ShowMode::Window;
    for (double end = Now() + seconds;; waited_ += Pause) {
        HandOut();
        if (done()) return true;
        if (Now() >= end) return false;
        if (real) std::this_thread::sleep_for(std::chrono::duration<double>(Pause));
    }
}

void LocalCloud::SetConnected(bool connected) {
    connected_ = connected;
    for (auto& [id, listener] : listeners_)
        if (listener.active && (connected || listener.node.path == ConnectionState))
            Tell(id, listener, false);
}

// --- what others do

Value LocalCloud::Stored(const CloudNode& node) const { return Look(node).value_or(Value()); }
bool LocalCloud::Write(const CloudNode& node, Value value) {
    return Write(node.database, {{node.path, std::move(value)}});
}

void LocalCloud::Fail(const CloudNode& node, int nth) {
    faults_.push_back({node, nth, [](Operation& operation) { operation.fails = true; }});
}
void LocalCloud::Delay(const CloudNode& node, double seconds, int nth) {
    faults_.push_back(
        {node, nth, [this, seconds](Operation& operation) { operation.due = Now() + seconds; }});
}
void LocalCloud::NeverAnswer(const CloudNode& node, int nth) {
    faults_.push_back({node, nth, [](Operation& operation) { operation.answerIsLost = true; }});
}

}  // namespace Kazven
