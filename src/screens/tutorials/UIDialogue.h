#pragma once

#include <functional>

#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace Kazven::Data {
struct DialogueInfo;
}

namespace Kazven::UI {

class SkeletonForUI;

// Somebody says something: one line at a time, letter by letter. What comes next is up to who plays it.
class UIDialogue final : public KazvenUI {
public:
    engine::Ref<engine::Text> TMPSpeaker, TMPDialogue;
    engine::Ref<SkeletonForUI> SkeletonSpeaker;
    engine::Ref<engine::Button> BtnNext, BtnSkip;
    engine::Ref<engine::SceneObject> ObjNext;  // shows once the line stands in full, if a tap on it leads on
    bool LeadsOn = true;
    float LetterTime = 0.03f;  // seconds

    void Play(const Data::DialogueInfo& line);
    // Completes the line, or goes on.
    void HandleBtnNext();
    void HandleBtnSkip();
    void SetBtnSkip(bool shown);
    void ReplaceListenerBtnNext(std::function<void()> callback) { mNextCb = std::move(callback); }

    bool IsTyping() const { return TMPDialogue && TMPDialogue->Visible >= 0; }

    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    void StopTyping();

    float typed_ = 0;  // seconds of the present line
    engine::Callback<void()> mNextCb;
};

}  // namespace Kazven::UI
