#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Kazven {

// Who plays. A user is kept between runs until signing out. Answers come on the main thread, never inside the
// call that asked.
class CloudAuth {
public:
    virtual ~CloudAuth();

    // The service in use.
    static CloudAuth& Current();

    struct User {
        std::string id;
        bool anonymous = false;
        std::string provider;  // "google.com"; empty for guests
    };
    enum class Outcome { Done, Failed, Cancelled };
    using Answered = std::function<void(Outcome outcome, const std::string& error)>;

    virtual const std::optional<User>& CurrentUser() const = 0;

    virtual void SignInAnonymously(Answered answered) = 0;
    // Lets the player choose a Google account and gives its token for the two operations below.
    virtual void ChooseGoogleAccount(
        std::function<void(Outcome outcome, const std::string& token)> answered) = 0;
    virtual void SignInWithGoogle(const std::string& token, Answered answered) = 0;
    // The guest keeps his id. Fails when the account belongs to another user.
    virtual void LinkGoogle(const std::string& token, Answered answered) = 0;
    virtual void DeleteUser(Answered answered) = 0;
    virtual void SignOut() = 0;

protected:
    CloudAuth();  // the newest one is in use
};

}  // namespace Kazven
