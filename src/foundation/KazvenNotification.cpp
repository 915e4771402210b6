#include "foundation/KazvenNotification.h"

#include "foundation/OuterServices.h"

namespace Kazven {

namespace {

class NoNotification final : public KazvenNotification {
    void Initialize() override {}
    void Send(engine::DateTime, const std::string&, const std::string&) override {}
    void SendTest(const std::string&, const std::string&) override {}
    void Register() override {}
    void Clear() override {}
};

struct TheNotification final : engine::Service {
    std::unique_ptr<KazvenNotification> service =
        Outer().MakeNotification ? Outer().MakeNotification() : std::make_unique<NoNotification>();
};

}  // namespace

KazvenNotification& KazvenNotification::Instance() { return *engine::Get<TheNotification>().service; }

}  // namespace Kazven
