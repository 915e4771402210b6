#include "startup/KazvenNotification.h"

#include "engine/core/App.h"
#include "startup/KazvenNotificationAndroid.h"

namespace Kazven {

namespace {

struct TheNotification final : engine::Service {
    KazvenNotificationAndroid service;
};

}  // namespace

KazvenNotification& KazvenNotification::Instance() { return engine::Get<TheNotification>().service; }

}  // namespace Kazven
