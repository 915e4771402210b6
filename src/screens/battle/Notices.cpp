#include "screens/battle/Notices.h"

#include "data/goals/MiscellaneousData.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/motion/Animator.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/Parts.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIIngameMessage);
ENGINE_COMPONENT(ToastWaveReward);
ENGINE_COMPONENT(IngameNotice);

namespace {

constexpr float Rest = 60;     // seconds between two passes
constexpr float Beyond = 600;  // reference pixels that the line runs on after its end

}  // namespace

void UIIngameMessage::Describe(engine::Fields& f) {
    f("AnimMessage", AnimMessage)("TextMessage", TextMessage);
}
void UIIngameMessage::CheckShowAndHide() {
    const auto& message = Data::MiscellaneousData::Instance()->InGameMessage;
    message.IsShow && !message.Message.empty() ? OnShow(message.Message) : OnHide();
}
void UIIngameMessage::OnShow(const std::string& message) {
    if (AnimMessage) AnimMessage->SetBool("IsShow", true);
    Write(TextMessage, message);
}
void UIIngameMessage::OnHide() {
    if (AnimMessage) AnimMessage->SetBool("IsShow", false);
    Write(TextMessage, "");
}

void ToastWaveReward::Describe(engine::Fields& f) {
    f("TextLaptime", TextLaptime)("RefAnimator", RefAnimator)("RefItems", RefItems);
}
void ToastWaveReward::SetFaderRewardInfo(float laptime, const std::vector<Data::Reward>& Rewards) {
    Write(TextLaptime, engine::Format("{0:F2}", laptime));
    for (size_t i = 0; i < RefItems.size(); ++i) {
        Show(RefItems[i], i < Rewards.size());
        if (i < Rewards.size() && RefItems[i]) RefItems[i]->SetItem(Rewards[i]);
    }
}
void ToastWaveReward::SetRewardInfo(float laptime, const std::vector<Data::Reward>& Rewards) {
    SetFaderRewardInfo(laptime, Rewards);
    if (RefAnimator) RefAnimator->Play("Appear");
}
void ToastWaveReward::ShowFaderReward() {
    Owner().SetActive(true);
    if (RefAnimator) RefAnimator->Play("Appear");
}

void IngameNotice::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("HideObject", HideObject)("TextIngameNotice", TextIngameNotice)("fSpeed", fSpeed)("InitPosition",
                                                                                        InitPosition);
}
void IngameNotice::HideIngameNotice() {
    Show(HideObject, false);
    felapsedTime = 0;
}
void IngameNotice::SetPosInit() {
    if (TextIngameNotice) TextIngameNotice->GetRect()->SetAnchoredPosition(InitPosition);
    felapsedTime = 0;
}
void IngameNotice::SetSHOW_NOTICE(bool show) {
    SetPosInit();
    bStartShow = show;
    if (show) bhide = false;
}
void IngameNotice::StartShowNotice(const std::string& noticemessage) {
    Write(TextIngameNotice, noticemessage);
    Show(HideObject, !bhide);
}
void IngameNotice::Update() {
    if (!bStartShow || !TextIngameNotice) return;
    if (bhide) {
        felapsedTime += engine::Time::Delta();
        if (felapsedTime < Rest) return;
        Show(HideObject, true);
        felapsedTime = 0;
        bhide = false;
        return;
    }
    engine::RectTransform& line = *TextIngameNotice->GetRect();
    line.SetAnchoredPosition(line.AnchoredPosition() - engine::Vec2{fSpeed * engine::Time::Delta(), 0});
    if (-line.AnchoredPosition().x < TextIngameNotice->Extent().x + Beyond) return;
    SetPosInit();
    bhide = true;
    Show(HideObject, false);
}

}  // namespace Kazven::UI
