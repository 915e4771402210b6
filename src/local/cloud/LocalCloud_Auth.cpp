#include "engine/crypto/Guid.h"
#include "local/cloud/AccountDialog.h"
#include "local/cloud/CloudTree.h"
#include "local/cloud/LocalCloud.h"
#include "local/gameserver/GameServer.h"
#include "online/cloud/CloudSettings.h"

namespace Kazven {

using engine::Value;

namespace {

// A tree of its own: "users" / id / "google" holds the account's name, "" for guests; "kept" the id of who is
// signed in.
const std::string Users = "authentication";
constexpr const char* Provider = "google.com";

const CloudNode Chat{"community", {"COMMUNITY", "CHAT", "NORMAL"}};

}  // namespace

void LocalCloud::Answer(const CloudAuth::Answered& answered, Outcome outcome, const std::string& error) {
    if (answered) answers_.push_back([=] { answered(outcome, error); });
}

std::optional<std::string> LocalCloud::FindGoogleUser(const std::string& account) const {
    std::optional<Value> users = Look({Users, {"users"}});
    if (!users) return std::nullopt;
    for (const auto& [id, user] : users->GetMap())
        if (user["google"].GetText() == account) return id;
    return "";
}

// Throws when he cannot be read: a guest who has to sign in anew loses his account.
void LocalCloud::LoadUser() {
    std::string id = tree_->Read(Users, {"kept"}).GetText();
    if (id.empty()) return;
    bool isGuest = tree_->Read(Users, {"users", id, "google"}).GetText().empty();
    user_ = User{id, isGuest, isGuest ? "" : Provider};
}

void LocalCloud::KeepUser(std::optional<User> user) {
    user_ = std::move(user);
    Write({Users, {"kept"}}, user_ ? Value(user_->id) : Value());
}

void LocalCloud::SignInAnonymously(CloudAuth::Answered answered) {
    std::string id = engine::Guid::Make().Text();
    if (!Write({Users, {"users", id, "google"}}, ""))
        return Answer(answered, Outcome::Failed, "the user cannot be stored");
    KeepUser(User{id, true, ""});
    Answer(answered, Outcome::Done);
}

void LocalCloud::ChooseGoogleAccount(
    std::function<void(Outcome outcome, const std::string& token)> answered) {
    auto choose = [this, answered = std::move(answered)](const std::optional<std::string>& account) {
        Outcome outcome = account ? Outcome::Done : Outcome::Cancelled;
        answers_.push_back([=] { answered(outcome, account.value_or("")); });
    };
    AccountDialog* dialog = ServiceDialog::Open<AccountDialog>("AccountDialog");
    if (!dialog) return choose(GoogleAccount);
    std::vector<std::string> names;
    for (const auto& [id, user] : Stored({Users, {"users"}}).GetMap())
        if (const std::string& name = user["google"].GetText(); !name.empty()) names.push_back(name);
    dialog->Ask(names, std::move(choose));
}

void LocalCloud::SignInWithGoogle(const std::string& token, CloudAuth::Answered answered) {
    if (token.empty()) return Answer(answered, Outcome::Failed, "there is no such account");
    std::optional<std::string> id = FindGoogleUser(token);
    if (!id) return Answer(answered, Outcome::Failed, "the users cannot be read");
    if (id->empty()) {
        id = engine::Guid::Make().Text();
        if (!Write({Users, {"users", *id, "google"}}, token))
            return Answer(answered, Outcome::Failed, "the user cannot be stored");
    }
    KeepUser(User{*id, false, Provider});
    Answer(answered, Outcome::Done);
}

void LocalCloud::LinkGoogle(const std::string& token, CloudAuth::Answered answered) {
    if (!user_ || token.empty()) return Answer(answered, Outcome::Failed, "nobody is signed in");
    std::optional<std::string> owner = FindGoogleUser(token);
    if (!owner) return Answer(answered, Outcome::Failed, "the users cannot be read");
    if (!owner->empty() && *owner != user_->id)
        return Answer(answered, Outcome::Failed, "the account belongs to another user");
    if (!Write({Users, {"users", user_->id, "google"}}, token))
        return Answer(answered, Outcome::Failed, "the user cannot be stored");
    KeepUser(User{user_->id, false, Provider});
    Answer(answered, Outcome::Done);
}

std::optional<std::string> LocalCloud::PlayerId() const {
    std::optional<Value> id = Look({GetCloudSettings().LoginDatabase, {"LOGIN", user_->id, "UserUid"}});
    if (!id) return std::nullopt;
    return id->GetText();
}
bool LocalCloud::ForgetPlayer() {
    const std::optional<std::string> player = PlayerId();
    return player && (player->empty() || engine::Get<GameServer>().Forget(*player));
}

// Deletes him only when the answer goes out: what the game has sent before is stored by then, and the answer
// keeps it from sending more.
void LocalCloud::DeleteUser(CloudAuth::Answered answered) {
    answers_.push_back([this, answered = std::move(answered)] {
        std::string error = user_ ? EraseUser() : "nobody is signed in";
        if (answered) answered(error.empty() ? Outcome::Done : Outcome::Failed, error);
    });
}
std::string LocalCloud::EraseUser() {
    const std::optional<std::string> player = PlayerId();
    const std::optional<Value> chat = Look(Chat);
    if (!player || !chat) return "what belongs to him cannot be read";
    // The game server first: once the user has gone, nobody could ask for this again.
    if (!ForgetPlayer()) return "the game server still knows him";
    std::vector<Change> said;  // each message lies under its time, not under his name
    for (const auto& [time, message] : chat->GetMap())
        if (message["USER_ID"].GetText() == user_->id) said.push_back({Chat.Child(time).path, {}});
    if (!Write(Chat.database, said)) return "his messages cannot be removed";
    if (std::string error = tree_->Erase({user_->id, *player}); !error.empty()) return error;
    KeepUser({});
    if (!file_.empty()) CloudCopy::Renew(file_);
    return "";
}

void LocalCloud::SignOut() {
    if (user_ && user_->anonymous) ForgetPlayer();  // nobody can sign in as this guest again
    KeepUser({});
}

}  // namespace Kazven
