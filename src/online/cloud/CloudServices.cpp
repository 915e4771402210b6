#include <stdexcept>

#include "online/cloud/CloudAuth.h"
#include "online/cloud/CloudDatabase.h"
#include "online/cloud/CloudSettings.h"

namespace Kazven {

namespace {
CloudDatabase* database = nullptr;
CloudAuth* auth = nullptr;
}  // namespace

CloudSettings& GetCloudSettings() {
    static CloudSettings settings;
    return settings;
}

CloudDatabase::CloudDatabase() { database = this; }
CloudDatabase::~CloudDatabase() {
    if (database == this) database = nullptr;
}
CloudDatabase& CloudDatabase::Current() {
    if (!database) throw std::logic_error("there is no cloud database");
    return *database;
}

void CloudDatabase::Set(const CloudNode& node, engine::Value value, Answered answered) {
    Update(node.database, {{node.path, std::move(value)}}, std::move(answered));
}

CloudAuth::CloudAuth() { auth = this; }
CloudAuth::~CloudAuth() {
    if (auth == this) auth = nullptr;
}
CloudAuth& CloudAuth::Current() {
    if (!auth) throw std::logic_error("there is no authentication service");
    return *auth;
}

}  // namespace Kazven
