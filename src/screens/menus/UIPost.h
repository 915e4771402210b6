#pragma once

#include <memory>
#include <vector>

#include "engine/data/DateTime.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
class Post;
}

namespace Kazven::UI {

class UIItemCommon;

// A post: what it says, what it holds, and how long it stays.
class UIPostItem final : public engine::Component {
public:
    engine::Ref<engine::Text> mTitleLabel, mDescLabel, mRestDateLabel;
    engine::Ref<engine::SceneObject> objRestDate;
    engine::Ref<engine::Image> imgRestDate;
    engine::Color ColorRest, ColorLastDay;  // of both
    engine::Ref<UIItemCommon> RefRewardItem;
    engine::Callback<void(const std::shared_ptr<Data::Post>&)> ClickItemCB;

    void SetPost(std::shared_ptr<Data::Post> post);
    void OnClickRecv();
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> CountDown(engine::DateTime end);

    std::shared_ptr<Data::Post> mPostInstance;
    engine::Routine counting_;
};

class UIPost final : public UIWithAction {
public:
    engine::Ref<engine::RecyclingList> mListView;
    engine::Ref<engine::Text> mPostRemainCount;
    engine::Ref<engine::SceneObject> mPostObject, mEmptyObject, AllRecvBtn;

    void ForceRefresh();
    void OnClickAllRecv();

    void OnStart() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    void RefreshNoChangePos();
    void OnClickRecv(const std::shared_ptr<Data::Post>& post);

    std::vector<std::shared_ptr<Data::Post>> mlistPost;
};

}  // namespace Kazven::UI
