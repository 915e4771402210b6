#include "data/profile/PostData.h"

#include <algorithm>
#include <cmath>

#include "data/framework/SavedFields.h"
#include "engine/core/Log.h"
#include "foundation/KZUtils.h"
#include "foundation/LogManager.h"
#include "foundation/ServerClock.h"

namespace Kazven::Data {

ENGINE_COMPONENT(PostData);

namespace {

constexpr auto TimeToClaim = engine::TimeSpan::Of(14, 0, 0, 0);

}  // namespace

bool Post::CheckValid() const { return DateToDelete > ServerClock::CURRENT_TICKS(); }

void Post::ToDictionary_Child(ValueMap& dicData) const {
    dicData.Set("Uid", Uid);
    dicData.Set("Title", Title);
    dicData.Set("Desc", Desc);
    dicData.Set("RewardType", std::to_string(static_cast<int>(RewardType)));
    dicData.Set("RewardKey", RewardKey);
    dicData.Set("RewardCount", Value(RewardCount).AsText());
    dicData.Set("RecvComplete", std::to_string(RecvComplete));
    dicData.Set("DateToDelete", std::to_string(DateToDelete));
    dicData.Set("IsEditorReward", IsEditorReward);
    dicData.Set("isLocalize", isLocalize);
}

void Post::Parse_Child(const ValueMap& dicData) {
    ReadSaved(dicData, "Uid", Uid);
    ReadSaved(dicData, "Title", Title);
    ReadSaved(dicData, "Desc", Desc);
    ReadSaved(dicData, "RewardType", RewardType);
    ReadSaved(dicData, "RewardKey", RewardKey);
    ReadSaved(dicData, "RewardCount", RewardCount);
    ReadSaved(dicData, "RecvComplete", RecvComplete);
    ReadSaved(dicData, "DateToDelete", DateToDelete);
    ReadSaved(dicData, "IsEditorReward", IsEditorReward);
    const Value* localize = dicData.Find("isLocalize");
    isLocalize = localize && SavedBool(*localize).value_or(false);
}

void Post::ParseFromJson(const Value& dicData) {
    Parse(dicData.GetMap());
    isLocalize = dicData["isLocalize"] == Value(true);
}

std::shared_ptr<Post> Post::Read(const std::string& node, const Value& record) {
    auto post = std::make_shared<Post>();
    post->Parse(record.GetMap());
    post->node_ = node;
    if (post->Uid.empty()) post->Uid = node;
    return post;
}

engine::Task<> PostData::InitializeAsync() {
    m_dicPostInstance.Clear();
    InstanceDataManager::Instance()->TryAddManager(*this, engine::EnumName(EDataType::PostsData));
    co_return;
}

void PostData::LoadDataFromServer(EDataType type, const std::string& key, const Value& record) {
    if (type != EDataType::PostsData || !record.IsMap()) return;
    auto post = Post::Read(key, record);
    if (post->CheckValid())
        Take(post);
    else
        RemoveData(post);
}

bool PostData::Take(const std::shared_ptr<Post>& post) {
    // Once claimed, such a count would spoil its item for ever.
    if (!(post->RewardCount >= 0) || !std::isfinite(post->RewardCount)) {
        engine::Log::Warn("PostData",
                          "a post is left out: its count is " + Value(post->RewardCount).AsText());
        return false;
    }
    if (m_dicPostInstance.Add(post->Uid, post)) return true;
    // The same node may be told again: that is the held post itself.
    if (post->WasRead() && post->UID() != m_dicPostInstance.At(post->Uid)->UID()) RemoveData(post);
    return false;
}

void PostData::PushPostBox(const std::string& strTitle, const std::string& strDesc,
                           ePostRewardType erewardType, const std::string& strItemTKey, double nitemCount,
                           bool isLocalize, engine::DateTime sent) {
    auto post = std::make_shared<Post>();
    post->Uid = std::to_string(KZUtils::GenerateID());
    post->Title = strTitle;
    post->Desc = strDesc;
    post->RewardType = erewardType;
    post->RewardKey = strItemTKey;
    post->RewardCount = nitemCount;
    post->isLocalize = isLocalize;
    engine::DateTime begin = std::max(ServerClock::NOW(), sent);
    post->DateToDelete = (std::min(begin, engine::DateTime::MaxValue() - TimeToClaim) + TimeToClaim).ticks;
    PushPostBox(post);
}

void PostData::PushPostBox(const std::shared_ptr<Post>& added) {
    if (Take(added)) SaveData(added);
    LogManager::AddPostBoxLog(added->Uid);
}

std::vector<std::shared_ptr<Post>> PostData::GetListPostBox() const {
    std::vector<std::shared_ptr<Post>> posts;
    int64_t now = ServerClock::CURRENT_TICKS();
    for (const auto& [uid, post] : m_dicPostInstance)
        if (post->DateToDelete >= now) posts.push_back(post);
    std::ranges::stable_sort(posts, {}, &Post::DateToDelete);
    return posts;
}

bool PostData::RefreshPost() {
    std::vector<std::string> expired;
    for (const auto& [uid, post] : m_dicPostInstance)
        if (!post->CheckValid()) expired.push_back(uid);
    for (const std::string& uid : expired) RemovePost(uid);
    return !expired.empty();
}

void PostData::RemovePost(const std::string& Uid) {
    if (std::ranges::find(HASH_DELETE_DB_DELIVERY, Uid) == HASH_DELETE_DB_DELIVERY.end())
        HASH_DELETE_DB_DELIVERY.push_back(Uid);
    const auto* held = m_dicPostInstance.Find(Uid);
    if (!held) return;
    LogManager::RemovePostBoxLog(Uid);
    RemoveData(*held);
    m_dicPostInstance.Remove(Uid);
}

}  // namespace Kazven::Data
