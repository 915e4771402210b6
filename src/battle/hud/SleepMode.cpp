#include "battle/hud/SleepMode.h"

#include <algorithm>
#include <utility>

#include "battle/core/GameManager.h"
#include "data/profile/SettingData.h"
#include "data/stages/StagesData.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/device/Device.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "ui/Parts.h"
#include "ui/UIFunctions.h"
#include "ui/UIManager.h"
#include "ui/widgets/SkeletonForUIController.h"

namespace Kazven::UI {

ENGINE_COMPONENT(SleepMode);

namespace {

constexpr int QuietFrames = 20;  // a second; with fewer the fight earns less
constexpr float SlideBack = 2;   // of the slider a second
// What never moves burns into some screens.
constexpr float Wander = 4;  // reference pixels to each side

}  // namespace

void SleepMode::Describe(engine::Fields& f) {
    f("objArt", objArt)("Wanderer", Wanderer)("Contents", Contents)("UnlockSlider", UnlockSlider)("textStage",
                                                                                                  textStage);
    f("textClock", textClock)("textBattleTime", textBattleTime)("textKillCount", textKillCount);
    f("textGold", textGold)("textObsidian", textObsidian)("textBattery", textBattery);
    f("imgBatterys", imgBatterys)("mRelease", mRelease)("Curtain", Curtain);
    f.Operation("OnSliderDown", &SleepMode::OnSliderDown)
        .Operation("OnSliderUp", &SleepMode::OnSliderUp)
        .Operation("OnSliderValueChange", &SleepMode::OnSliderValueChange)
        .Operation("Sliding", &SleepMode::Sliding)
        .Operation("OnDark", &SleepMode::OnDark)
        .Operation("OnGone", &SleepMode::OnGone);
}

void SleepMode::Lock() {
    GameManager::Instance()->SleepMode = true;
    Owner().SetActive(true);
    if (Curtain) Curtain->Play("Close");
    if (UnlockSlider) UnlockSlider->SetValueSilently(0);
    mHandling = false;  // the finger that woke the game was lifted unheard
    _killCnt = 0;
    _gold = _obsidian = 0;
    if (objArt) CoverWideScreen(*objArt);
    if (Wanderer) Wanderer->StartAI();
    AddKillCount(0);
    AddGold(0);
    AddObsidian(0);
    StartRoutine(CountSeconds());
}
void SleepMode::Unlock() {
    if (!std::exchange(GameManager::Instance()->SleepMode, false)) return;
    mIsDark = false;
    UIManager::FollowStack();
    if (Curtain) Curtain->Play("Open");
}
void SleepMode::OnDark() {
    mIsDark = true;
    UIManager::FollowStack();
}
void SleepMode::OnGone() { Owner().SetActive(false); }
void SleepMode::OnDisable() {
    mIsDark = false;
    engine::Get<engine::Device>().FrameRate = Data::SettingData::Frame();
}

engine::Task<> SleepMode::CountSeconds() {
    for (int seconds = 0;; ++seconds) {
        std::tm now = engine::Device::LocalTime();  // the player's; the server lives elsewhere
        Write(textClock, engine::Format("{0:00}:{1:00}", now.tm_hour, now.tm_min));
        Write(textBattleTime, engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
        RefreshStage();
        RefreshBattery(engine::Get<engine::Device>().Battery);
        if (Contents)
            Contents->GetTransform().SetLocalPosition({engine::Random::Range(-Wander, Wander), 0, 0});
        co_await engine::Seconds(1);
    }
}
void SleepMode::RefreshStage() {
    const Data::StageInfo* stage = Data::StagesData::Instance()->CurrStageInfo;
    if (stage) Write(textStage, stage->Name());
}
void SleepMode::RefreshBattery(float level) {
    float shown = level < 0 ? 1 : level;
    Write(textBattery, engine::Format("{0:P0}", shown));
    auto step = static_cast<size_t>(shown * 4);
    for (size_t i = 0; i < imgBatterys.size(); ++i)
        if (imgBatterys[i]) imgBatterys[i]->Owner().SetActive(i == step);
}

void SleepMode::AddKillCount(int cnt) {
    _killCnt += cnt;
    Write(textKillCount, KZUtils::ConvertDoubleToDisplay(_killCnt));
}
void SleepMode::AddGold(double amount) {
    _gold += amount;
    Write(textGold, KZUtils::ConvertItemCountToDisplay(Data::ItemsData::ITEM_ID_GOLD, _gold));
}
void SleepMode::AddObsidian(double amount) {
    _obsidian += amount;
    Write(textObsidian, KZUtils::ConvertItemCountToDisplay(Data::ItemsData::ITEM_ID_OBSIDIAN, _obsidian));
}

void SleepMode::OnSliderValueChange() {
    if (UnlockSlider && UnlockSlider->Value() >= mRelease) Unlock();
}
void SleepMode::Update() {
    bool isPulled = UnlockSlider && UnlockSlider->Value() > 0;
    if (!mHandling && isPulled)
        UnlockSlider->SetValueSilently(
            std::max(UnlockSlider->Value() - SlideBack * engine::Time::Delta(), 0.0));
    int wanted = Data::SettingData::Frame();
    bool isQuiet = mIsDark && !mHandling && !isPulled;
    engine::Get<engine::Device>().FrameRate = isQuiet ? std::min(wanted, QuietFrames) : wanted;
}

}  // namespace Kazven::UI
