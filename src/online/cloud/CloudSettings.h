#pragma once

#include <string>

namespace Kazven {

// Where this deployment keeps its players. The other databases' addresses come from the gateway record.
struct CloudSettings {
    std::string LoginDatabase = "login";  // login records and the gateway record
    std::string GoogleClientId;           // of the sign-in with a Google account
};

CloudSettings& GetCloudSettings();

}  // namespace Kazven
