#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/routines/Task.h"
#include "foundation/MonoSingleton.h"

namespace Kazven::Data {
struct ContentsTutorialGroupInfo;
struct DialogueInfo;
class Quest;
struct TutorialStepInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {
class AchiveFloatingBtn;
enum class ETutorialDoneFloatingType : int;
class kzTutorialDoneFloating;
class TutorialFloatingBtn;
class UIDialogue;
}  // namespace Kazven::UI

namespace Kazven {

class kzTutoBase;

// Shows what the guide and the tours are about: the present goal over the battle, notices of what is done,
// dialogues and tours. It stands in the scene; rules reach it through Existing().
class TutorialManager : public MonoSingleton<TutorialManager> {
public:
    engine::Ref<engine::SceneObject> DialoguePrefab, FloatingBtnPrefab, AchiveFloatingBtnPrefab,
        TutorialDoneFloatingPrefab;
    engine::Ref<engine::SceneObject> LayerTutorial, LayerDialog, LayerDone;

    static engine::Task<> Initialize();
    static void StartTutorial();  // play begins

    // --- the guide
    void DoStep();
    void RefreshProgressUI(bool showToast);
    void CompleteTutorial();
    // Red dots would lead a newcomer astray.
    static bool IsViewRedPointCondition();
    void ShowTutorialDone(UI::ETutorialDoneFloatingType type);

    // --- afterwards: one quest is followed
    void StartAchiveFloating();
    static void InitAchiveFloating();
    static void AddAchiveFloatingCompleteQuest(const std::shared_ptr<Data::Quest>& quest);
    static void RemoveAchiveFloatingCompleteQuest(const std::shared_ptr<Data::Quest>& quest);
    void CompleteAchiveFloating();

    // The buttons over the battle.
    static void SetActiveFloatingBtn(bool b);
    void FloatingHide() { SetActiveFloatingBtn(false); }
    void FloatingShow() { SetActiveFloatingBtn(true); }
    void LanguageRefresh();
    void SetClearTuto();

    // --- dialogues over the battle, which waits
    using Lines = std::vector<std::shared_ptr<const Data::DialogueInfo>>;
    void ShowCustomDialog(Lines lines) { PlayDialog(std::move(lines), false); }
    void ShowCustomDialogWithUIManager(Lines lines) { PlayDialog(std::move(lines), true); }
    static bool IsPlayingDialogue() { return Existing() && Existing()->isPlayingDialogue_; }

    // --- tours
    using Tour = std::shared_ptr<const Data::ContentsTutorialGroupInfo>;
    // It begins on the screen that it is about, once nothing lies over that, or when the battle is quiet and the player
    // has had time to watch it since the last one. Each waits at most once.
    void AddContentsTutoQueue(Tour group);
    void OpenContentsTuto(Tour group);
    static bool IsPlayingContentsTuto();

    void Describe(engine::Fields& f) override;

private:
    void PlayDialog(Lines lines, bool isUIDialog);
    void NextDialog();
    void ShowDialogLine();
    void ReleaseDialogue();
    engine::Task<> C_ContentsTutoQueue();
    engine::Task<> LoadTour(Tour group);

    std::shared_ptr<const Data::TutorialStepInfo> mCurrStepInfo;
    engine::Ref<UI::TutorialFloatingBtn> mFloatingBtn;
    engine::Ref<UI::AchiveFloatingBtn> mAchiveFloatingBtn;
    engine::Ref<UI::kzTutorialDoneFloating> _tutoDoneFloating;

    engine::Ref<UI::UIDialogue> mUIDialogue;
    Lines mCustomDialogList;
    size_t mCustomDialogIdx = 0;
    bool isUIDialog_ = false;
    bool isPlayingDialogue_ = false;

    std::deque<Tour> waiting_;
    engine::Routine queue_;
    engine::Ref<kzTutoBase> tour_;
    engine::Routine loading_;
};

}  // namespace Kazven
