#include "screens/tutorials/UIDialogue.h"

#include "engine/core/Time.h"
#include "screens/tutorials/TutorialInfos.h"
#include "ui/UIManager.h"
#include "ui/widgets/SkeletonForUI.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIDialogue);

void UIDialogue::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TMPSpeaker", TMPSpeaker)("TMPDialogue", TMPDialogue)("SkeletonSpeaker", SkeletonSpeaker)(
        "BtnNext", BtnNext)("BtnSkip", BtnSkip)("ObjNext", ObjNext)("LetterTime", LetterTime)
        .Operation("HandleBtnNext", &UIDialogue::HandleBtnNext)
        .Operation("HandleBtnSkip", &UIDialogue::HandleBtnSkip);
}

void UIDialogue::Play(const Data::DialogueInfo& line) {
    if (TMPSpeaker) TMPSpeaker->SetText(line.Name());
    if (TMPDialogue) {
        TMPDialogue->SetText(line.Dialogue());
        TMPDialogue->Visible = 0;
    }
    typed_ = 0;
    if (ObjNext) ObjNext->SetActive(false);
    if (!SkeletonSpeaker) return;
    SkeletonSpeaker->Owner().SetActive(!line.ResCode.empty());
    if (line.ResCode.empty()) return;
    SkeletonSpeaker->SetNormal();
    SkeletonSpeaker->ChangeDragonSkeletonAssetAni(line.ResCode, line.AniKey);
    SkeletonSpeaker->SetScale(line.Scale);
    SkeletonSpeaker->SetPosition(line.PosX, line.PosY);
}

void UIDialogue::Update() {
    if (!IsTyping()) return;
    typed_ += engine::Time::Delta();
    TMPDialogue->Visible = static_cast<int>(typed_ / LetterTime);
    if (static_cast<size_t>(TMPDialogue->Visible) >= TMPDialogue->Length()) StopTyping();
}
void UIDialogue::StopTyping() {
    TMPDialogue->Visible = -1;
    if (ObjNext) ObjNext->SetActive(LeadsOn);
}

void UIDialogue::HandleBtnNext() {
    if (IsTyping())
        StopTyping();
    else
        mNextCb();
}
void UIDialogue::HandleBtnSkip() { UIManager::Close(); }
void UIDialogue::SetBtnSkip(bool shown) {
    if (BtnSkip) BtnSkip->Owner().SetActive(shown);
}

}  // namespace Kazven::UI
