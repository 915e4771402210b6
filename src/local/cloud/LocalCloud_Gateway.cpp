#include "engine/device/Device.h"
#include "local/cloud/LocalCloud.h"
#include "local/time/TimeServer.h"
#include "online/cloud/CloudSettings.h"

namespace Kazven {

using engine::Value;
using engine::ValueList;
using engine::ValueMap;

// The gateway record of a new file has one shard and all of the operator's switches off. Later starts renew
// what belongs to this machine: the time server's port, and the accepted version unless an operator has
// changed it.
void LocalCloud::PrepareGateway() {
    const CloudNode gateway{GetCloudSettings().LoginDatabase, {"GATE_WAY"}};
    const CloudNode version = gateway.Child("__connect_info").Child("version_info").Child("main_version");
    const CloudNode writtenVersion{"local", {"main_version"}};
    const std::string& running = engine::Get<engine::Device>().AppVersion;

    if (Stored(gateway).IsNothing()) {
        Value shard = ValueMap{{"db_index", 0}, {"userCount", 0}, {"db_address", "shard0"}};
        Value switches = ValueMap{{"test_users", ""},
                                  {"user_kick_info", ValueMap{{"uid", ""}, {"message", ""}}},
                                  {"disconnect_info", ValueMap{{"disconnect", false}}},
                                  {"version_info", ValueMap{{"main_version", ""}, {"sub_versions", ""}}},
                                  {"ingame_message_info", ValueMap{{"show", false}}}};
        Write(gateway, ValueMap{{"_contentsServer", ""},
                                {"_couponServer", ""},
                                {"_communityDB", "community"},
                                {"db_list", ValueList{shard}},
                                {"__connect_info", switches}});
        Write(writtenVersion, "");
    }
    Write(gateway.Child("_timeServer"), engine::Get<TimeServer>().Address());
    if (Stored(version) == Stored(writtenVersion)) {
        Write(version, running);
        Write(writtenVersion, running);
    }
}

}  // namespace Kazven
