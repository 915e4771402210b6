#include "screens/tutorials/TutorialsData.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "data/framework/LoadRows.h"
#include "data/goals/BehaviourTracker.h"
#include "data/goals/kzQuestUtil.h"
#include "data/profile/SettingData.h"
#include "data/stages/StagesData.h"
#include "items/expedition/Expedition.h"
#include "items/inventory/ItemsData.h"
#include "online/services/KazvenAdjust.h"
#include "screens/tutorials/TutorialManager.h"
#include "ui/UIManager.h"

namespace Kazven::Data {

ENGINE_COMPONENT(TutorialsData);

namespace {

int ExpeditionsOut() {
    const auto& slots = ExpeditionData::Instance()->ExpeditionInstance->ExpeditionItemList;
    return static_cast<int>(std::ranges::count(slots, false, &ExpeditionItem::IsIdle));
}
int AttrStepsWon() {
    int won = 0;
    for (const auto& [attr, step] : StagesData::Instance()->attrDungeonSaveData->AttrDungeonStepDic)
        won += step;
    return won;
}

}  // namespace

engine::Task<> TutorialsData::InitializeAsync() {
    mBasicTutorialList = co_await LoadRows<TutorialStepInfo>("TutorialBasicTable");
    _contentsTutoGroupInfoDic.Clear();
    for (const auto& group : co_await LoadRows<ContentsTutorialGroupInfo>("ContentsTutorialGroupTable"))
        _contentsTutoGroupInfoDic.Add(group->type, group);
    _contentsTutoInfoDic.Clear();
    for (const auto& step : co_await LoadRows<ContentsTutorialInfo>("ContentsTutorialTable"))
        _contentsTutoInfoDic[step->type].push_back(step);
    for (auto& [type, steps] : _contentsTutoInfoDic)
        std::ranges::stable_sort(steps, {}, [](const auto& step) { return step->step; });
    _contentsTutoDialogueDic.Clear();
    for (const auto& line : co_await LoadRows<DialogueInfo>("ContentsTutorialDialogueTable"))
        _contentsTutoDialogueDic.Add(line->Id, line);

    TutorialProgressInstance = std::make_shared<TutorialProgress>();
    SaveData(TutorialProgressInstance);
    _contentsTutoSaveData.Clear();
    InstanceDataManager::Instance()->TryAddManager(*this, std::string(SaveKey()));
}

void TutorialsData::LoadDataFromServer(EDataType type, const std::string&, const Value& record) {
    if (type == EDataType::Tutorial) TutorialProgressInstance->Parse(record.GetMap());
    if (type == EDataType::ContentsTuto) {
        auto played = std::make_shared<ContentsTutoSaved>();
        played->Parse(record.GetMap());
        _contentsTutoSaveData.Add(played->type, played);
    }
}

// --- the guide

const TutorialStepInfo* TutorialsData::GetTutorialStepInfo(int step) const {
    auto place = static_cast<size_t>(step);
    return step >= 0 && place < mBasicTutorialList.size() ? mBasicTutorialList[place].get() : nullptr;
}
const TutorialStepInfo* TutorialsData::CurrentStep() const {
    return TutorialProgressInstance ? GetTutorialStepInfo(TutorialProgressInstance->CurrTutoStep) : nullptr;
}
bool TutorialsData::CheckClearCurrTuto(const TutorialStepInfo* stepInfo) const {
    return !stepInfo || !TutorialProgressInstance ||
           TutorialProgressInstance->CurrProgress >= stepInfo->questValue;
}

bool TutorialsData::Waits(EBehaviour key, int keyId) const {
    const TutorialStepInfo* step = CurrentStep();
    return step && step->questType == key && step->keyId == keyId && !CheckClearCurrTuto(step);
}
void TutorialsData::SetProgress(int progress) {
    TutorialProgressInstance->CurrProgress = progress;
    SaveData(TutorialProgressInstance);
    GameManager::ForceSave();
}

void TutorialsData::Append(EBehaviour key, int value, int keyId) {
    if (!Waits(key, keyId)) return;
    int present = TutorialProgressInstance->CurrProgress;
    int reached = kzQuestUtil::GetBehaviourValue(key, keyId).value_or(present + value);
    if (reached == present) return;
    SetProgress(reached);
    if (auto* manager = TutorialManager::Existing()) manager->RefreshProgressUI(true);
}

void TutorialsData::SetTutorialInfo() {
    if (const TutorialStepInfo* step = CurrentStep()) {
        // A goal that is a state begins with what the player has already.
        int progress = TutorialProgressInstance->CurrProgress;
        auto state = kzQuestUtil::GetBehaviourValue(step->questType, step->keyId);
        // What is out counts as sent: it may hold every place for hours.
        if (step->questType == EBehaviour::start_expedition) state = std::max(progress, ExpeditionsOut());
        // If the player has won before, his next step may be far too hard yet.
        if (step->questType == EBehaviour::play_attr) state = std::max(progress, AttrStepsWon());
        if (step->questType == EBehaviour::use_auto_skill && SettingData::AutoSkill())
            state = step->questValue;
        if (state && Waits(step->questType, step->keyId) && *state != progress) SetProgress(*state);
        CheckContentsTuto(EBehaviour::tutorial_step);
        ItemsData::Instance()->CheckShopLimitProductAll(EBehaviour::tutorial_step, 0);
    } else {
        BehaviourTracker::Append(EBehaviour::clr_tuto, 1, 0);
        CheckContentsTuto(EBehaviour::clr_tuto);
    }
    if (auto* manager = TutorialManager::Existing()) manager->DoStep();
}

void TutorialsData::TutoRewardAndNext() {
    const TutorialStepInfo* step = CurrentStep();
    if (!step) {
        if (auto* manager = TutorialManager::Existing()) manager->DoStep();
        return;
    }
    if (!CheckClearCurrTuto(step)) return;
    KazvenAdjust::TrackGuideMission(step->index);
    std::vector<Reward> rewards;
    for (const Reward& reward : step->rewardArray)
        if (reward.id != 0) rewards.emplace_back(reward.id, ItemsData::CountOf(reward));
    UIManager::OpenUIAcquision(rewards);
    ItemsData::Instance()->AcquireReward(rewards, eItemLogResult::I_TUTORIAL_REWARD);
    TutorialProgressInstance->ProceedStep();
    SetTutorialInfo();
}

ETutorialSpecialKey TutorialsData::GetTutorialSpecialKey() const {
    const TutorialStepInfo* step = CurrentStep();
    return step ? step->specialKey : ETutorialSpecialKey::none;
}
void TutorialsData::ForceCompleteTutorial() {
    TutorialProgressInstance->CurrTutoStep = static_cast<int>(mBasicTutorialList.size());
    SetProgress(0);
    for (const auto& [type, group] : _contentsTutoGroupInfoDic) DoneContentsTuto(type);
}

// --- tours

bool TutorialsData::MeetsCondition(const ContentsTutorialGroupInfo& tour) {
    auto state = kzQuestUtil::GetBehaviourValue(tour.conditionType, tour.conditionKeyID);
    return state && *state >= tour.conditionValue;
}

void TutorialsData::CheckContentsTuto(EBehaviour checkType) {
    const TutorialsData* self = Existing();
    if (!self) return;
    for (const auto& [type, group] : self->_contentsTutoGroupInfoDic) {
        if (group->conditionType != checkType || self->IsDoneContentsTuto(type)) continue;
        if (auto* manager = TutorialManager::Existing(); manager && MeetsCondition(*group))
            manager->AddContentsTutoQueue(group);
    }
}

void TutorialsData::DoneContentsTuto(EContentsTutoType type) {
    auto played = std::make_shared<ContentsTutoSaved>(type);
    if (!_contentsTutoSaveData.Add(type, played)) return;
    SaveData(played);
    GameManager::ForceSave();
}

std::vector<std::shared_ptr<const ContentsTutorialInfo>> TutorialsData::GetContentsTutoInfoList(
    EContentsTutoType type) const {
    return _contentsTutoInfoDic.Get(type);
}

}  // namespace Kazven::Data
