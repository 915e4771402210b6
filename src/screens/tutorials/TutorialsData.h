#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/framework/KazvenData.h"
#include "screens/tutorials/TutorialInfos.h"

namespace Kazven::Data {

// The guide, which gives a newcomer one goal after the other, and the tours, each of which shows a content once.
// What of them is seen is the tutorial manager's.
class TutorialsData : public KazvenData<TutorialsData> {
public:
    std::shared_ptr<TutorialProgress> TutorialProgressInstance;
    std::vector<std::shared_ptr<const TutorialStepInfo>> mBasicTutorialList;

    std::string_view SaveKey() const override { return "TutorialData"; }
    std::vector<EDataType> dataType_Normal() const override {
        return {EDataType::Tutorial, EDataType::ContentsTuto};
    }
    engine::Task<> InitializeAsync() override;
    void LoadDataFromServer(EDataType type, const std::string& key, const Value& record) override;

    // --- the guide

    // By its place in the list; nothing past the end.
    const TutorialStepInfo* GetTutorialStepInfo(int step) const;
    const TutorialStepInfo* CurrentStep() const;
    bool IsDoneTutorial() const { return !CurrentStep(); }
    bool CheckClearCurrTuto() const { return CheckClearCurrTuto(CurrentStep()); }
    bool CheckClearCurrTuto(const TutorialStepInfo* stepInfo) const;
    void Append(EBehaviour key, int value, int keyId);
    // Enters the present step, or ends the guide.
    void SetTutorialInfo();
    // Claims the present step when its goal is reached.
    void TutoRewardAndNext();
    ETutorialSpecialKey GetTutorialSpecialKey() const;
    void ForceCompleteTutorial();

    // --- tours

    // Lines up the tours that wait for this behaviour and whose condition the player meets.
    static void CheckContentsTuto(EBehaviour checkType);
    static bool MeetsCondition(const ContentsTutorialGroupInfo& tour);
    bool IsDoneContentsTuto(EContentsTutoType type) const { return _contentsTutoSaveData.Contains(type); }
    void DoneContentsTuto(EContentsTutoType type);
    std::vector<std::shared_ptr<const ContentsTutorialInfo>> GetContentsTutoInfoList(
        EContentsTutoType type) const;
    const DialogueInfo* GetContentsTutoDialogueInfo(int id) const {
        return _contentsTutoDialogueDic.FindPointee(id);
    }
    const ContentsTutorialGroupInfo* GetContentsTutorialGroupInfo(EContentsTutoType type) const {
        return _contentsTutoGroupInfoDic.FindPointee(type);
    }

private:
    // Progress that still counts for the present step.
    bool Waits(EBehaviour key, int keyId) const;
    void SetProgress(int progress);

    engine::OrderedMap<EContentsTutoType, std::shared_ptr<ContentsTutoSaved>> _contentsTutoSaveData;
    engine::OrderedMap<EContentsTutoType, std::shared_ptr<const ContentsTutorialGroupInfo>>
        _contentsTutoGroupInfoDic;
    engine::OrderedMap<EContentsTutoType, std::vector<std::shared_ptr<const ContentsTutorialInfo>>>
        _contentsTutoInfoDic;
    engine::OrderedMap<int, std::shared_ptr<const DialogueInfo>> _contentsTutoDialogueDic;
};

}  // namespace Kazven::Data
