#include <stdexcept>

#include "engine/device/Device.h"
#include "local/cloud/CloudTree.h"
#include "local/cloud/LocalCloud.h"
#include "local/gameserver/CouponServer.h"
#include "local/gameserver/GameServer.h"
#include "local/time/TimeServer.h"
#include "online/cloud/CloudSettings.h"

namespace Kazven {

using engine::Value;
using engine::ValueList;
using engine::ValueMap;

// The gateway record of a new file has one shard and all of the operator's switches off. Later starts renew
// what belongs to this machine: the addresses of its servers, and the accepted version unless an operator has
// changed it. All of it at once: half of it would refuse this version for good. Throws when the file cannot
// be read or written.
void LocalCloud::PrepareGateway() {
    const CloudNode login{GetCloudSettings().LoginDatabase, {}}, gateway = login.Child("GATE_WAY");
    const CloudNode version = gateway.Child("__connect_info").Child("version_info").Child("main_version");
    const CloudNode writtenVersion = login.Child("LOCAL_VERSION");
    const std::string& running = engine::Get<engine::Device>().AppVersion;
    auto read = [this](const CloudNode& node) { return tree_->Read(node.database, node.path); };
    std::vector<Change> changes;

    if (read(gateway).IsNothing()) {
        Value shard = ValueMap{{"db_index", 0}, {"userCount", 0}, {"db_address", "shard0"}};
        Value switches = ValueMap{{"test_users", ""},
                                  {"user_kick_info", ValueMap{{"uid", ""}, {"message", ""}}},
                                  {"disconnect_info", ValueMap{{"disconnect", false}}},
                                  {"version_info", ValueMap{{"main_version", ""}, {"sub_versions", ""}}},
                                  {"ingame_message_info", ValueMap{{"show", false}}}};
        changes.push_back({gateway.path, ValueMap{{"_contentsServer", ""},
                                                  {"_couponServer", ""},
                                                  {"_communityDB", "community"},
                                                  {"db_list", ValueList{shard}},
                                                  {"__connect_info", switches}}});
    }
    changes.push_back({gateway.Child("_timeServer").path, engine::Get<TimeServer>().Address()});
    engine::Get<GameServer>();
    changes.push_back({gateway.Child("_contentsServer").path, GameServer::Address});
    changes.push_back({gateway.Child("_couponServer").path, engine::Get<CouponServer>().Address()});
    Value written = read(writtenVersion);
    if (written.IsNothing() || read(version) == written) {
        changes.push_back({version.path, running});
        changes.push_back({writtenVersion.path, running});
    }
    if (std::string error = tree_->Apply(login.database, changes); !error.empty())
        throw std::runtime_error(error);
}

}  // namespace Kazven
