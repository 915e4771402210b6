#pragma once

#include <deque>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/core/App.h"
#include "engine/routines/Callback.h"
#include "local/cloud/CloudCopy.h"
#include "online/cloud/CloudAuth.h"
#include "online/cloud/CloudDatabase.h"

namespace Kazven {

class CloudTree;

// The cloud of a player on this machine: databases and users in one file of the data folder. It is in use as
// soon as it is asked for the first time: engine::Get<LocalCloud>().
class LocalCloud final : public engine::Service, public CloudDatabase, public CloudAuth {
public:
    LocalCloud();
    ~LocalCloud() override;

    void Initialize(std::function<void(bool ready, const std::string& error)> answered) override;
    std::string Notice() const override;
    void Update(const std::string& database, std::vector<Change> changes,
                CloudDatabase::Answered answered) override;
    void DiscardUpdates(const std::string& database) override;
    void Read(const CloudNode& node, ReadAnswered answered) override;
    int ListenValue(const CloudNode& node, ValueListener listener) override;
    int ListenChildAdded(const CloudNode& node, ChildListener listener) override;
    int ListenLastChildren(const CloudNode& node, int count, ChildListener added,
                           ChildListener removed) override;
    void StopListening(int listener) override;
    bool WaitUntil(const std::function<bool()>& done, double seconds) override;

    const std::optional<User>& CurrentUser() const override { return user_; }
    void SignInAnonymously(CloudAuth::Answered answered) override;
    void ChooseGoogleAccount(
        std::function<void(Outcome outcome, const std::string& token)> answered) override;
    void SignInWithGoogle(const std::string& token, CloudAuth::Answered answered) override;
    void LinkGoogle(const std::string& token, CloudAuth::Answered answered) override;
    void DeleteUser(CloudAuth::Answered answered) override;
    void SignOut() override;

    // --- what operators, other devices and tests do

    // Reads and writes past the game's connection; the game hears of it as soon as it is connected.
    engine::Value Stored(const CloudNode& node) const;
    std::optional<engine::Value> Look(const CloudNode& node) const;  // nothing when it cannot be read
    bool Write(const CloudNode& node, engine::Value value);
    bool Write(const std::string& database, const std::vector<Change>& changes);  // all or nothing

    // While it is cut, updates and reads wait.
    void SetConnected(bool connected);

    // What becomes of the n-th of the game's updates and reads that touch the node, counted from now on. The
    // last: it is carried out, and its answer is lost.
    void Fail(const CloudNode& node, int nth = 1);
    void Delay(const CloudNode& node, double seconds,
               int nth = 1);  // what follows in the same database waits behind it
    void NeverAnswer(const CloudNode& node, int nth = 1);

    std::string Unavailable;  // not empty: Initialize fails with it
    std::optional<std::string> GoogleAccount =
        "player";  // the choice where nobody sees the dialog; nothing: he cancels

    void BeginFrame() override { HandOut(); }

private:
    // An update, a read or the begin of a listener on its way to the database.
    struct Operation {
        enum class Kind { Update, Read, Listen };

        Operation(Kind kind, CloudNode node) : kind(kind), node(std::move(node)) {}
        bool Touches(const CloudNode& other) const;

        Kind kind;
        CloudNode node;  // of an update only the database
        std::vector<Change> changes;
        CloudDatabase::Answered stored;
        ReadAnswered read;
        int listener = 0;

        double due = 0;
        bool fails = false, answerIsLost = false;
    };
    struct Listener {
        CloudNode node;
        ChildListener hear;     // the node's own value comes without a name
        ChildListener removed;  // may be empty
        size_t count = 0;       // of the last children that it hears of; 0: all
        bool children = false;  // hears of new children instead of the node
        bool active = false;    // has got its first values
        engine::Value last;
    };
    struct Fault {
        CloudNode node;
        int left;  // operations until it strikes
        engine::Callback<void(Operation&)> strike;
    };

    void Send(Operation operation);
    void HandOut();
    void Perform(Operation& operation);
    void Tell(int id, Listener& listener, bool first);
    int Listen(const CloudNode& node, Listener listener);
    double Now() const;

    void Open();
    void PrepareGateway();
    void LoadUser();
    void KeepUser(std::optional<User> user);
    // His id, empty when there is none; nothing when it cannot be read.
    std::optional<std::string> FindGoogleUser(const std::string& account) const;
    // Names the signed-in user in the shard and the game server. Nothing when it cannot be read.
    std::optional<std::string> PlayerId() const;
    bool ForgetPlayer();      // removes him from the game server
    std::string EraseUser();  // and from everywhere else; an error text when it fails
    void Answer(const CloudAuth::Answered& answered, Outcome outcome, const std::string& error = "");

    std::filesystem::path file_;  // empty: all lies in memory
    CloudCopy::Start start_ = CloudCopy::Start::Sound;
    int tries_ = 0;                    // to open the file
    std::unique_ptr<CloudTree> tree_;  // nothing when the file cannot be opened
    std::deque<std::function<void()>> answers_;
    std::vector<Operation> operations_;  // not sent yet
    std::map<int, Listener> listeners_;
    std::vector<Fault> faults_;
    std::vector<std::pair<std::string, CloudDatabase::Answered>> lost_;  // by database
    std::optional<User> user_;
    int lastListener_ = 0;
    bool connected_ = true;
    double waited_ = 0;  // seconds spent in WaitUntil
};

}  // namespace Kazven
