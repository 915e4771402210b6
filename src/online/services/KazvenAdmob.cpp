#include "online/services/KazvenAdmob.h"

#include "items/inventory/ItemsData.h"

namespace Kazven {

void KazvenAdmob::ShowADSReward(std::function<void(bool)> resultDelegate) {
    resultDelegate(Data::ItemsData::Instance()->IsPassAd());
}

}  // namespace Kazven
