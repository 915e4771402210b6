#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "data/framework/Reward.h"
#include "engine/data/DateTime.h"
#include "foundation/Const.h"

namespace Kazven::Data {

// What claiming a post gives.
ENGINE_ENUM(ePostRewardType, Present = 0, TimeEvent, Attend, Shop, RelicRankBox, PurchaseReward = 999)

// A mail with something to claim.
class Post : public BaseServerData {
public:
    std::string Uid;
    std::string Title, Desc;  // texts, or keys of texts when `isLocalize`
    ePostRewardType RewardType = ePostRewardType::Present;
    std::string RewardKey;  // id of an item, or of a shop product for `Shop` and `PurchaseReward`
    double RewardCount = 0;
    int RecvComplete = 0;
    int64_t DateToDelete = 0;  // ticks at which it expires
    int IsEditorReward = 0;    // above 0: written by an operator
    bool isLocalize = false;

    // A post as it lies in the cloud.
    static std::shared_ptr<Post> Read(const std::string& node, const Value& record);
    // From a JSON object, where only the literal `true` makes the texts keys.
    void ParseFromJson(const Value& dicData);

    // A post is written and deleted where it was found, whatever it calls itself.
    std::string UID() const override { return WasRead() ? node_ : Uid; }
    bool WasRead() const { return !node_.empty(); }
    EDataType DataType() const override { return EDataType::PostsData; }
    bool CheckValid() const;  // not expired
    Reward Content() const;   // as a reward

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;

private:
    std::string node_;
};

// The post box.
class PostData : public KazvenData<PostData> {
public:
    engine::OrderedMap<std::string, std::shared_ptr<Post>> m_dicPostInstance;  // by Uid
    // The Uid of each post that was to be removed in this run, held or not.
    std::vector<std::string> HASH_DELETE_DB_DELIVERY;

    std::string_view SaveKey() const override { return Const::SAVEKEY_POST; }
    std::vector<EDataType> dataType_AfterLoad() const override { return {EDataType::PostsData}; }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    // A new post that expires after 14 days. Its sender may know the time better than a game that slept.
    void PushPostBox(const std::string& strTitle, const std::string& strDesc, ePostRewardType erewardType,
                     const std::string& strItemTKey, double nitemCount, bool isLocalize,
                     engine::DateTime sent = {});
    // Takes a post in, unless one of its Uid is there or its count is none.
    void PushPostBox(const std::shared_ptr<Post>& added);

    // What can be claimed, the first to expire first.
    std::vector<std::shared_ptr<Post>> GetListPostBox() const;
    // Grants what a post holds and takes it out of the box. What came; bought goods are told by their own popup.
    // A post stays when it has expired, or holds something that this version does not know.
    std::vector<Reward> Claim(const Post& post);
    // All but bought goods and boxes, which are taken one by one.
    std::vector<Reward> ClaimAll();
    // Throws expired posts away; true when there were any.
    bool RefreshPost();
    void RemovePost(const std::string& Uid);
    void RemovePost(const Post& post) { RemovePost(std::string(post.Uid)); }
    void ClearRemoveList() { HASH_DELETE_DB_DELIVERY.clear(); }

private:
    // False when its count is none, or a post of that Uid is held. What repeats it at another node is deleted there.
    bool Take(const std::shared_ptr<Post>& post);
};

}  // namespace Kazven::Data
