#include "local/LocalServices.h"

#include "local/adverts/LocalAdverts.h"
#include "local/attribution/LocalAttribution.h"
#include "local/cloud/LocalCloud.h"
#include "local/store/LocalStore.h"

namespace Kazven {

void OpenLocalServices() {
    engine::Get<LocalCloud>();
    engine::Get<LocalAdverts>();
    engine::Get<LocalStore>();
    engine::Get<LocalAttribution>();
}

}  // namespace Kazven
