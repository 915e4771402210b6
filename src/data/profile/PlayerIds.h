#pragma once

#include <string>

#include "foundation/Singleton.h"

namespace Kazven {

// Who plays. Sign-in sets both before the player's records are made or read.
class PlayerIds : public Singleton<PlayerIds> {
public:
    std::string Fuid;     // the signed-in user of the cloud's authentication: names the account record
    std::string UserUid;  // the game's own id from the login record: names all others
};

}  // namespace Kazven
