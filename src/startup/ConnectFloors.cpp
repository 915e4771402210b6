#include "startup/ConnectFloors.h"

#include <algorithm>

#include "battle/core/GameManager.h"
#include "battle/core/OuterBattle.h"
#include "battle/units/CharacterProducer.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/WitchBehaviour.h"
#include "foundation/KZLocalization.h"
#include "foundation/OuterServices.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/services/KazvenAdjust.h"
#include "online/services/KazvenBilling.h"
#include "online/services/RankingSystemManager.h"
#include "progress/events/TotalEventsData.h"
#include "progress/hints/kzNotifyManager.h"
#include "progress/quests/QuestsData.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/StageRewardText.h"
#include "screens/battle/UIGame.h"
#include "screens/battle/UIOfflineReward.h"
#include "screens/menus/social/PopupMessageChangeNickName.h"
#include "screens/tutorials/TutorialManager.h"
#include "screens/tutorials/TutorialsData.h"
#include "stats/pets/PetsData.h"
#include "ui/AudioController.h"
#include "ui/MiniLoading.h"
#include "ui/Toasts.h"
#include "ui/UIManager.h"

namespace Kazven {

using namespace Data;

namespace {

// --- the fight

Ingame::CharacterBehaviour* UnitOf(const std::string& uid) {
    const auto& field = GameManager::Instance()->RefCharacterProducer;
    return field ? field->FindDragon(uid) : nullptr;
}
float GoldOfUnits() {
    float factor = 1;
    if (const auto& field = GameManager::Instance()->RefCharacterProducer)
        for (const auto& unit : field->CharacterBhList)
            if (unit) factor += std::max(unit->BuffStatusRate.GoldUp, 0.0f);
    return factor;
}
void DressWitch() {
    Ingame::WitchBehaviour* witch = Ingame::WitchBehaviour::OnField.get();
    if (!witch) return;
    witch->LoadWitchSkinCostume();
    witch->LoadWitchWeapon();
}
void ShowStageRewardText(int itemId, double count) {
    const UI::UIGame* screen = UI::UIGame::Present();
    if (screen && screen->RefStageRewardTextPool)
        screen->RefStageRewardTextPool->ShowStageRewardText(itemId, count);
}
void OpenUIOfflineReward(engine::TimeSpan away, const OfflineRewardInfo& info) {
    GameManager::AddPopup([away, info] {
        auto* popup = UIManager::Open<UI::UIOfflineReward>("UIOfflineReward", UI::EUIOpenType::POPUP);
        if (popup) popup->SetInfo(away, info);
        return popup;
    });
}

// --- quests, events, guide and tours

template <class Manager>
OuterServices::Deed Tell() {
    return [](EBehaviour key, int value, int id) {
        if (auto* manager = Manager::Existing()) manager->Append(key, value, id);
    };
}

std::optional<int> ProgressOf(EBehaviour behaviour) {
    switch (behaviour) {
        case EBehaviour::clr_tuto: return TutorialsData::Instance()->IsDoneTutorial();
        case EBehaviour::tutorial_step: {
            const auto& progress = TutorialsData::Instance()->TutorialProgressInstance;
            return progress ? progress->CurrTutoStep : 0;
        }
        case EBehaviour::clear_dailyquest: return QuestsData::Instance()->GetDailyQuestCompleteCount();
        case EBehaviour::clear_weeklyquest: return QuestsData::Instance()->GetWeeklyQuestCompleteCount();
        case EBehaviour::condition_summon_book:
            return kzNotifyManager::HasBetterThanWorn(EEquipmentType::Book);
        case EBehaviour::condition_summon_staff:
            return kzNotifyManager::HasBetterThanWorn(EEquipmentType::Staff);
        // Whoever has promoted one knows how.
        case EBehaviour::condition_pet_elite:
            return !PetsData::Instance()->GetPetEliteCount(1) && kzNotifyManager::CheckNotifyPetManagement();
        default: return std::nullopt;
    }
}

void FollowQuest(const std::shared_ptr<Quest>& quest) {
    quest->HaveReward() ? TutorialManager::AddAchiveFloatingCompleteQuest(quest)
                        : TutorialManager::RemoveAchiveFloatingCompleteQuest(quest);
}
void ShowPortraitDone(EPortraitType type) {
    using enum UI::ETutorialDoneFloatingType;
    constexpr UI::ETutorialDoneFloatingType Notices[] = {Portrait, PortraitFrame, PortraitTitle};
    if (auto* manager = TutorialManager::Existing())
        manager->ShowTutorialDone(Notices[static_cast<size_t>(type)]);
}

bool AskForName(std::function<void()> named) {
    auto* popup = UIManager::Open<UI::PopupMessageChangeNickName>("UIChangeNickNamePopup",
                                                                  UI::EUIOpenType::POPUP, false);
    if (popup) popup->SetPopup(KZLocalization::GetConstString("닉네임 설정"), std::move(named), {});
    return popup;
}

void Connect(OuterServices& outer) {
    outer.MayWrite = [] { return KazvenFirebase::Instance()->MayWrite(); };
    outer.SaveServerData = [] { KazvenFirebase::Instance()->SaveServerData(); };
    outer.ForceSaveToRealtimeDatabase = [](std::function<void(bool)> done) {
        KazvenFirebase::Instance()->ForceSaveToRealtimeDatabase(std::move(done));
    };
    outer.StartStorePurchase = [](const ItemShopProductInfo& product) {
        KazvenBilling::Instance()->Purchase(product);
    };
    outer.Track1st_Purchase = KazvenAdjust::Track1st_Purchase;
    outer.SendStageRankingUpdate = [](int stage) {
        RankingSystemManager::SendStageRankingUpdate(stage);
        RankingSystemManager::SendSyncAccount();
    };

    outer.ShowToast = [](const std::string& text, bool overlap) {
        overlap ? UIManager::ShowOverlapToast(text) : UIManager::ShowToast(text);
    };
    outer.ShowToastNoAlpha = UIManager::ShowToastNoAlphaBackGround;
    outer.ShowPopupMessage = [](const std::string& text) { UIManager::ShowPopupMessage(text); };
    outer.ShowToastNotEnoughItem = UIManager::ShowToastNotEnoughItem;
    outer.BlockInput = MiniLoading::BlockInput;
    outer.MuteBGM = AudioController::MuteBGM;
    outer.MuteSFX = AudioController::MuteSFX;

    outer.AddMessageCallback = GameManager::AddMessageCallback;
    outer.AddPurchaseCallBack = GameManager::AddPurchaseCallBack;
    outer.OpenUIOfflineReward = OpenUIOfflineReward;
    outer.AddReserveUI = [](EContents contents) { GameManager::AddReserveUI(contents); };

    outer.IsAsleep = GameManager::IsAsleep;
    outer.StopGame = [] {
        if (auto* game = GameManager::Existing()) game->StopGame();
    };
    outer.ShowStageRewardText = ShowStageRewardText;
    outer.ApplyData = [](const std::string& uid) {
        if (auto* unit = UnitOf(uid)) unit->ApplyData();
    };
    outer.AddSkill = [](const std::string& uid, const std::shared_ptr<CharacterSkill>& skill) {
        if (auto* unit = UnitOf(uid)) unit->RefSkillController->AddSkill(skill);
    };
    outer.DressWitch = DressWitch;
    outer.GoldOfUnits = GoldOfUnits;

    outer.TellQuests = Tell<QuestsData>();
    outer.TellGuide = Tell<TutorialsData>();
    outer.TellEvents = Tell<TotalEventsData>();
    outer.CounterOf = [](EBehaviour key) {
        auto* quests = QuestsData::Existing();
        return quests ? quests->BehaviourDic.FindPointee(key) : nullptr;
    };
    outer.ProgressOf = ProgressOf;
    outer.GuideStep = [](int place) { return TutorialsData::Instance()->GetTutorialStepInfo(place); };
    outer.CheckContentsTuto = TutorialsData::CheckContentsTuto;
    outer.PurchaseEventPass = [](const std::string& passKey, int passIndex) {
        TotalEventsData::Instance()->PurchaseEventPass(passKey, passIndex);
    };
    outer.QuestRewardChanged = FollowQuest;
    outer.ShowPortraitDone = ShowPortraitDone;
}

void Connect(OuterBattle& outer) {
    outer.IsPlayingDialogue = TutorialManager::IsPlayingDialogue;
    outer.IsPlayingContentsTuto = TutorialManager::IsPlayingContentsTuto;
    outer.StartTutorial = TutorialManager::StartTutorial;
    outer.InitAchiveFloating = TutorialManager::InitAchiveFloating;
    outer.SetActiveFloatingBtn = TutorialManager::SetActiveFloatingBtn;
    outer.OpenContents = [](EContents contents) { ShortcutManager::GotoContents(contents, {}, false, true); };
    outer.AskForName = AskForName;
}

}  // namespace

void ConnectFloors() {
    Connect(engine::Get<OuterServices>());
    Connect(engine::Get<OuterBattle>());
}

}  // namespace Kazven
