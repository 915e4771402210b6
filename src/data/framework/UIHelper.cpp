#include "data/framework/UIHelper.h"

#include "data/profile/PostData.h"
#include "foundation/EnumHelper.h"
#include "items/inventory/ItemInfo.h"
#include "stats/pets/PetsData.h"

namespace Kazven::UIHelper {

using namespace Data;

std::string GetPostIconName(ePostRewardType postreward) {
    bool isPresent = postreward == ePostRewardType::Shop || postreward == ePostRewardType::RelicRankBox;
    return "IconMailslot" + engine::EnumName(isPresent ? ePostRewardType::Present : postreward);
}
std::string GetRankingTrophyIcon(int Ranking) {
    switch (Ranking) {
        case 1: return "IconTrophy1st";
        case 2: return "IconTrophy2nd";
        case 3: return "IconTrophy3rd";
        default: return "IconTrophy4rh";
    }
}
std::string GetCurrencyIconName(ECurrency currency, bool small) {
    if (currency != ECurrency::Gold && currency != ECurrency::Diamond) return "";
    std::string name = engine::EnumName(currency);
    return small ? "IconSmall" + name + "01" : "Icon" + name + "150";
}

std::string GetItemIconName(const ItemInfo& info) {
    std::string icon;
    if (auto* bundle = dynamic_cast<const ItemBundleInfo*>(&info)) icon = bundle->strIcon;
    if (auto* box = dynamic_cast<const ItemRankBoxInfo*>(&info)) icon = box->strIcon;
    if (auto* gold = dynamic_cast<const ItemTimeGoldInfo*>(&info)) icon = gold->strIcon;
    switch (info.itemType) {
        case EItemType::Currency: return GetCurrencyIconName(EnumHelper::ConvertIDToCurrency(info.id), false);
        case EItemType::Common: return "strange_chest";
        case EItemType::Bundle:
        case EItemType::RankBox:
        case EItemType::TimeGold: return icon.empty() ? "strange_chest" : icon;
        case EItemType::Pet: {
            const auto* pet = PetsData::Instance()->PetInfoDic.Find(info.id);
            return pet ? GetDragonIconName((*pet)->code) : "";
        }
        default: return std::to_string(info.id);
    }
}

}  // namespace Kazven::UIHelper
