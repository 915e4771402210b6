#include "data/framework/SaveSchedule.h"
#include "data/profile/PostData.h"
#include "data/profile/UserData.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Data {

namespace {

void Saved() {
    UserData::Instance()->SaveData();
    SaveSchedule::ForceSave();
}
bool IsOrdinary(const Post& post) {
    return post.RewardType != ePostRewardType::Shop && post.RewardType != ePostRewardType::PurchaseReward &&
           post.RewardType != ePostRewardType::RelicRankBox;
}

// Something that only a newer version can open.
std::vector<Reward> Keep() {
    KZUtils::Tell("UNKNOWN_POST");
    return {};
}

}  // namespace

Reward Post::Content() const { return {KZUtils::GetIntFromObject(RewardKey), RewardCount}; }

std::vector<Reward> PostData::Claim(const Post& post) {
    if (!post.CheckValid()) {
        KZUtils::Tell("Invalid_Post");
        return {};
    }
    ItemsData& items = *ItemsData::Instance();
    std::vector<Reward> goods;
    if (post.RewardType == ePostRewardType::Shop || post.RewardType == ePostRewardType::PurchaseReward) {
        const ItemShopProductInfo* product = items.GetItemShopProduct(post.Content().id);
        if (!product) return Keep();
        post.RewardType == ePostRewardType::Shop ? items.ForceAddProductItem(*product)
                                                 : items.ForceAddProductItemWithoutRecord(*product);
    } else {
        if (!items.FindItemInfo(post.Content().id)) return Keep();
        goods = {post.Content()};
        if (post.RewardType == ePostRewardType::RelicRankBox) goods = items.AcquireBoxItem(goods, true);
        items.AcquireReward(goods, eItemLogResult::I_POST_GET);
    }
    RemovePost(post);
    Saved();
    return goods;
}

std::vector<Reward> PostData::ClaimAll() {
    std::vector<Reward> goods;
    for (const auto& post : GetListPostBox()) {
        if (!IsOrdinary(*post) || !ItemsData::Instance()->FindItemInfo(post->Content().id)) continue;
        goods.push_back(post->Content());
        RemovePost(*post);
    }
    if (goods.empty()) return goods;
    ItemsData::Instance()->AcquireReward(goods, eItemLogResult::I_POST_GET);
    Saved();
    return goods;
}

}  // namespace Kazven::Data
