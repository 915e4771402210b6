#pragma once

#include <memory>
#include <vector>

#include "screens/tutorials/FloatingBtn.h"

namespace Kazven::Data {
class Quest;
}

namespace Kazven::UI {

// Follows one quest once the guide is over: the one that was completed last, or else the next goal. A tap claims
// it.
class AchiveFloatingBtn final : public FloatingBtn {
public:
    using QuestRef = std::shared_ptr<Data::Quest>;

    engine::Ref<engine::Text> TMPQuestType, TMPProgress;
    engine::Ref<engine::Slider> SliderProgress;

    void Initialize();
    void AddClearQuest(const QuestRef& quest);                // it can be claimed now
    void RemoveClearQuest(const QuestRef&) { FollowLast(); }  // something of it was claimed

    void OnClick();
    void OnClickHide() { SlideAside(); }
    void OnClickShow() { SlideIn(); }
    void OnDestroy() override;
    void Describe(engine::Fields& f) override;

private:
    void GetQuest();
    void FollowLast();  // of the completed ones, or the next goal
    void Follow(QuestRef quest);
    void Refresh();

    QuestRef mCurrentQuest;
    std::vector<QuestRef> mClearQuestList;
};

}  // namespace Kazven::UI
