#include "Newcomer.h"

#include <algorithm>
#include <cstdio>

#include "battle/core/GameManager.h"
#include "battle/directors/kzGameDirector.h"
#include "battle/hud/CharacterSkillPlate.h"
#include "battle/hud/StageLimitTimeUI.h"
#include "battle/units/FieldTeam.h"
#include "data/goals/BehaviourTracker.h"
#include "data/profile/PostData.h"
#include "data/profile/SettingData.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "items/equipment/EquipmentsData.h"
#include "items/expedition/Expedition.h"
#include "items/expedition/ExpeditionTeam.h"
#include "items/lab/LabsData.h"
#include "progress/hints/GrowthAdvice.h"
#include "progress/quests/QuestsData.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/battle/contents/kzUIContentsResult.h"
#include "screens/growth/witch/UIWitchManagement_EquipGroup.h"
#include "screens/tutorials/TutorialManager.h"
#include "screens/tutorials/TutorialsData.h"
#include "screens/tutorials/kzTutoBase.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetCare.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchCare.h"
#include "stats/witch/WitchsData.h"
#include "ui/UIManager.h"

using namespace Kazven;
using Data::ItemsData;

namespace {

// Seconds.
constexpr double ReadsLine = 1.5, ReadsPopup = 2, LooksAround = 1, TriesBossAgain = 30, TriesGoalAgain = 15,
                 TriesLostFightAgain = 300, LooksAfterExpeditions = 600;
constexpr double GrowsEvery[] = {0, 300, 40};  // by habit; the first never does so unasked

ItemsData& Items() { return *ItemsData::Instance(); }
Data::Witch& HisWitch() { return *Data::WitchsData::Instance()->CurrentWitch(); }
const Data::Deck& Team() { return *Data::DeckData::Instance()->CurrDeck(); }
Data::StagesData& Stages() { return *Data::StagesData::Instance(); }

kzTutoBase* PresentTour() {
    const TutorialManager* tours = TutorialManager::Existing();
    return tours && tours->LayerDialog ? tours->LayerDialog->GetComponentInChildren<kzTutoBase>() : nullptr;
}
bool ShowsOutcome() { return !engine::FindComponents<UI::StageOutcomeScreen>().empty(); }

// The strongest first.
std::vector<std::shared_ptr<Data::Pet>> Pets() {
    std::vector<std::shared_ptr<Data::Pet>> pets;
    for (const auto& [id, pet] : Data::PetsData::Instance()->PetObjectDic) pets.push_back(pet);
    std::ranges::stable_sort(pets, {}, [](const auto& pet) {
        return std::tuple(-static_cast<int>(pet->Rank), -pet->Elite, -pet->Lv);
    });
    return pets;
}

}  // namespace

Newcomer::Newcomer(Habit habit, uint64_t luck) : habit_(habit) {
    game_.SignIn();
    game_.Enter();
    engine::Random::Seed(luck);
}
int Newcomer::Stage() const { return Data::UserData::Instance()->HighestStage(); }

void Newcomer::Play(int minutes) {
    while (now_ < minutes * 60) {
        Pass(1);
        CloseScreens();
        if (!MayOpenMenus()) continue;
        FollowGuide();
        if (lostAt_ >= 0) TakeAdvice();
        if (now_ - sentAt_ >= LooksAfterExpeditions) SendExpeditions();
        if (double every = GrowsEvery[static_cast<size_t>(habit_)]; every > 0 && now_ - grownAt_ >= every) {
            grownAt_ = now_;
            GrowEverything();
            if (habit_ == Habit::Diligent) UseTickets();
        }
        if (MayOpenMenus() && Stages().mStage->BossBattle && now_ - triedAt_ >= TriesBossAgain) {
            triedAt_ = now_;
            GameManager::Instance()->RefUIGame->RefStageLimitTimeUI->OnClickChallenge();
        }
    }
}

// --- time

void Newcomer::Pass(double seconds) {
    constexpr double Blink = 0.25;
    for (double end = now_ + seconds; now_ < end;) {
        game_.Run(Blink);
        now_ += Blink;
        Report();
        if (kzTutoBase* tour = PresentTour(); tour && !tour->IsWaiting()) FollowTour(*tour);
    }
}
void Newcomer::FollowTour(kzTutoBase& tour) {
    engine::Ref<kzTutoBase> present = tour;
    const Data::ContentsTutorialInfo* step = tour.CurrentInfo();
    game_.Run(ReadsLine);
    now_ += ReadsLine;
    if (!present || present->IsWaiting() || present->CurrentInfo() != step) return;
    if (step->funcName == "WaitDrag")
        BehaviourTracker::Append(EBehaviour::character_move, 1, 0);
    else
        present->OnClickNext();
}
bool Newcomer::MayOpenMenus() const {
    const GameManager& game = *GameManager::Instance();
    return game.CheckStartStage() && !game.isContentsBlock() && !TutorialManager::IsPlayingContentsTuto() &&
           !ShowsOutcome() && !UIManager::ExistStackUI() && !Stages().ChallengeStage;
}
void Newcomer::Visit(EContents contents, const Action& action) {
    while (TutorialManager::IsPlayingContentsTuto()) Pass(0.5);
    if (!ShortcutManager::GotoContents(contents, {}, true, true)) return;
    Pass(LooksAround);
    action();
    CloseScreens();
}
void Newcomer::CloseScreens() {
    while (TutorialManager::IsPlayingContentsTuto()) Pass(0.5);
    for (int tries = 0; tries < 20 && UIManager::ExistStackUI() && !TutorialManager::IsPlayingContentsTuto();
         ++tries) {
        Pass(ReadsPopup / 2);
        if (!TutorialManager::IsPlayingContentsTuto()) UIManager::Close();
    }
}

void Newcomer::Report() {
    auto at = [this] { return std::pair(static_cast<int>(now_) / 60, static_cast<int>(now_) % 60); };
    if (const kzTutoBase* tour = PresentTour(); tour && tour->CurrentInfo()) {
        if (!isOnTour_)
            std::printf("%3d:%02d          tour: %s, %.0f s after the last\n", at().first, at().second,
                        engine::EnumName(tour->CurrentInfo()->type).c_str(), now_ - touredAt_);
        isOnTour_ = true;
        touredAt_ = now_;
    } else {
        isOnTour_ = false;
    }
    for (; stage_ < Stage(); ++stage_, lost_ = 0)
        std::printf("%3d:%02d  stage %2d falls%s\n", at().first, at().second, stage_ + 1,
                    lost_ ? (" after " + std::to_string(lost_) + " defeats").c_str() : "");
    const auto* goal = Data::TutorialsData::Instance()->CurrentStep();
    if (int index = goal ? goal->index : 0; index != goal_) {
        double took = now_ - goalAt_;
        if (goalKind_ != EBehaviour::reach_stg) longestGoal_ = std::max(longestGoal_, took);
        if (goal)
            std::printf("%3d:%02d      goal %2d: %s %d%s\n", at().first, at().second, index,
                        engine::EnumName(goal->questType).c_str(), goal->questValue,
                        took > 300 ? "      (the one before took long)" : "");
        goal_ = index;
        goalKind_ = goal ? goal->questType : EBehaviour::reach_stg;
        goalAt_ = now_;
    }
    bool isLost = false;
    for (auto* result : engine::FindComponents<UI::StageOutcomeScreen>())
        isLost = isLost || result->Owner().OriginalName() == "UIContentsFail_Main";
    if (isLost && lostAt_ < 0) {
        lostAt_ = triedAt_ = now_;
        ++lost_;
    }
}

// --- what he is told

void Newcomer::FollowGuide() {
    Data::TutorialsData& guide = *Data::TutorialsData::Instance();
    const Data::TutorialStepInfo* step = guide.CurrentStep();
    if (!step) return;
    if (guide.CheckClearCurrTuto()) {
        Pass(1);
        guide.TutoRewardAndNext();
        return CloseScreens();
    }
    if (now_ < asksAgainAt_) return;
    asksAgainAt_ = now_ + TriesGoalAgain;
    Do(step->questType, step->questValue - guide.TutorialProgressInstance->CurrProgress);
}

void Newcomer::Do(EBehaviour what, int missing) {
    using enum EBehaviour;
    switch (what) {
        case witch_stat_up:
        case reach_witch_stat_lv: return Visit(EContents::WitchManagement, [&] { Train(missing); });
        case summon_staff: return Summon(EContents::SummonStaff, missing);
        case summon_book: return Summon(EContents::SummonBook, missing);
        case get_pet: return Summon(EContents::SummonPet, 1);
        case pet_summon: return Summon(EContents::SummonPet, missing);
        case staff_merge:
        case book_merge: {
            auto type = what == staff_merge ? EEquipmentType::Staff : EEquipmentType::Book;
            if (!Data::EquipmentsData::Instance()->AvailableAllMerge(type))
                Summon(what == staff_merge ? EContents::SummonStaff : EContents::SummonBook, 1);
            return Merge(type);
        }
        case staff_lv_up:
            return Visit(EContents::WitchEquipment_Staff,
                         [&] { Strengthen(EEquipmentType::Staff, missing); });
        case book_lv_up:
            return Visit(EContents::WitchEquipment_Book, [&] { Strengthen(EEquipmentType::Book, missing); });
        case reach_witch_step: return Stepup();
        case pet_deck_count: return FillTeam();
        case pet_lvup: return Visit(EContents::PetLevelup, [&] { RaisePets(missing); });
        case pet_eliteup:
            if (std::ranges::none_of(Pets(), [](const auto& pet) { return pet->AvaliableEliteUp(false); }))
                Summon(EContents::SummonPet, 1);
            return PromotePets();
        case pet_growth_up: return Visit(EContents::PetGrowthParts, [&] { GrowPets(missing); });
        case pet_potential_roll:
            return Visit(EContents::PetPotential, [&] {
                for (const auto& pet : Pets())
                    if (PetCare::Reroll(*pet)) return;
            });
        case use_auto_skill:
            if (const auto& plate = GameManager::Instance()->RefUIGame->RefCharacterSkillPlate)
                plate->OnClickAutoSkill();
            return;
        case clear_dailyquest:
            return Visit(EContents::DailyQuest, [&] {
                for (const auto& [id, quest] : Data::QuestsData::Instance()->DailyQuestDic)
                    if (quest->HaveReward()) return quest->ReceiveReward();
            });
        case do_alchemy:
            return Visit(EContents::LabAlchemy, [&] { Data::LabsData::Instance()->DoAlchemy(missing); });
        case end_lab_research:
        case total_research_lv:
            return Visit(EContents::LabResearch, [&] {
                for (const auto* research : Data::LabsData::Instance()->GetVaildResearchInfos())
                    if (missing-- > 0) Data::LabsData::Instance()->Research(*research);
            });
        case play_tower:
        case reach_tower: return Fight(EStageType::Tower);
        case play_gold_dg: return Fight(EStageType::GoldDungeon);
        case play_exp_dg:
        case reach_exp_dungeon: return Fight(EStageType::ExpDungeon);
        case play_attr: return Fight(EStageType::AttrDungeon);
        case play_timeattack: return Fight(EStageType::TimeAttack);
        case start_expedition: return SendExpeditions();
        case slain_monster:
        case reach_stg: return;  // that is what the party fights for
        default: std::printf("       he does not know how to %s\n", engine::EnumName(what).c_str());
    }
}

// What the screen of a defeat has said, and whatever else is marked at that place.
void Newcomer::TakeAdvice() {
    lostAt_ = -1;
    switch (EContents place = GrowthAdvice::Best().Place) {
        case EContents::WitchEquipment_Staff: TendEquipment(EEquipmentType::Staff); break;
        case EContents::WitchEquipment_Book: TendEquipment(EEquipmentType::Book); break;
        case EContents::PetDeckManagement: FillTeam(); break;
        case EContents::WitchStepup: Stepup(); break;
        case EContents::PetLevelup: Visit(place, [&] { RaisePets(99); }); break;
        case EContents::PetElite: PromotePets(); break;
        case EContents::Summon:
            for (EContents kind : {EContents::SummonStaff, EContents::SummonBook, EContents::SummonPet})
                Summon(kind, 1);
            break;
        case EContents::Lab: TendLab(); break;
        case EContents::GoldDungeon: Fight(EStageType::GoldDungeon); [[fallthrough]];
        case EContents::WitchManagement: Visit(EContents::WitchManagement, [&] { SpendGold(); }); break;
        default: break;
    }
}

// --- what can be done

// The stat that stands first, as the tour has shown.
void Newcomer::Train(int levels) {
    int trained = 0;
    while (trained < levels && HisWitch().WitchStatList.front().Train(1, true)) ++trained;
    Press(std::min(trained, 10));
}
// Whatever costs clearly less than attack, then attack.
void Newcomer::SpendGold() {
    constexpr double Cheap = 0.4;  // of a level of attack
    Data::WitchStat& attack = HisWitch().WitchStatList.front();
    auto train = [](Data::WitchStat& stat, double most) {
        return !stat.IsMaxLv() && stat.Condition() && stat.GetCost(1) <= most &&
               Items().UseableItem(ItemsData::ITEM_ID_GOLD, stat.GetCost(1)) && stat.Train(1, true);
    };
    for (bool isTrained = true; isTrained;) {
        isTrained = false;
        for (Data::WitchStat& stat : HisWitch().WitchStatList)
            if (&stat != &attack) isTrained = train(stat, attack.GetCost(1) * Cheap) || isTrained;
        isTrained = train(attack, attack.GetCost(1)) || isTrained;
    }
    Press(5);
}

void Newcomer::Merge(EEquipmentType type) {
    return Visit(
        type == EEquipmentType::Staff ? EContents::WitchEquipment_Staff : EContents::WitchEquipment_Book,
        [&] {
            for (auto* list : engine::FindComponents<UI::UIWitchManagement_EquipGroup>())
                if (Data::EquipmentsData::Instance()->AvailableAllMerge(type)) list->OnClickMergeAll();
            Pass(ReadsPopup);
        });
}
void Newcomer::TendEquipment(EEquipmentType type) {
    if (Data::EquipmentsData::Instance()->AvailableAllMerge(type)) Merge(type);
    auto best = Data::EquipmentsData::Instance()->GetHighEquipment(type);
    auto worn = HisWitch().Worn(type);
    if (best == worn && !(worn && worn->AvailableLevelup(false))) return;
    Visit(type == EEquipmentType::Staff ? EContents::WitchEquipment_Staff : EContents::WitchEquipment_Book,
          [&] {
              if (best != worn) HisWitch().EquipmentItem(*best);
              Press();
              Strengthen(type, 99);
          });
}
// What she wears, then whatever else is marked.
void Newcomer::Strengthen(EEquipmentType type, int levels) {
    int done = 0;
    auto raise = [&](Data::Equipment& one) {
        for (; done < levels && one.AvailableLevelup(false); ++done) one.Levelup();
    };
    if (auto worn = HisWitch().Worn(type)) raise(*worn);
    for (const auto& [id, owned] : *Data::EquipmentsData::Instance()->EquipmentObjectDic.Find(type))
        raise(*owned);
    Press(std::min(done, 10));
}

// With all tickets that he has; with diamonds only as often as he must.
void Newcomer::Summon(EContents contents, int atLeast) {
    return Visit(contents, [&] {
        bool isPet = contents == EContents::SummonPet, isStaff = contents == EContents::SummonStaff;
        int ticket = isPet     ? ItemsData::ITEM_ID_SUMMON_TICKET
                     : isStaff ? ItemsData::ITEM_ID_SUMMON_STAFF_TICKET
                               : ItemsData::ITEM_ID_SUMMON_BOOK_TICKET;
        if (!isPet) {  // the chest beside the draws
            auto type = isStaff ? EEquipmentType::Staff : EEquipmentType::Book;
            auto& equipments = *Data::EquipmentsData::Instance();
            for (int level = 2; level <= equipments.SummonLevelOf(type)->Level; ++level)
                if (equipments.ClaimSummonLevel(type, level)) Press();
        }
        int tickets = static_cast<int>(Items().GetItemCount(ticket));
        auto draw = [&](int count) {
            if (isPet)
                Data::PetsData::Instance()->Summon(count);
            else
                Data::EquipmentsData::Instance()->Summon(
                    isStaff ? EEquipmentType::Staff : EEquipmentType::Book, count, true);
            Pass(4);
        };
        for (int left = tickets; left > 0; left -= 10) draw(std::min(left, 10));
        if (tickets < atLeast) draw(atLeast - tickets);
        int pickups = static_cast<int>(Items().GetItemCount(ItemsData::ITEM_ID_PICKUP_SUMMON_TICKET));
        if (isPet && pickups > 0 && !PetCare::PickupSummon(pickups).empty()) Pass(4);
    });
}

void Newcomer::RaisePets(int levels) {
    int done = 0;
    for (; done < levels; ++done) {
        auto team = Team().GetUsedPetList();
        std::erase_if(team, [](const auto& pet) { return !pet->AvailableLevelup(); });
        if (team.empty()) break;
        PetCare::Train(**std::ranges::min_element(team, {}, [](const auto& pet) { return pet->Lv; }), 1);
    }
    Press(std::min(done, 10));
}
void Newcomer::FillTeam() {
    return Visit(EContents::PetDeckManagement, [&] {
        auto& decks = *Data::DeckData::Instance();
        auto preset = static_cast<Data::EDeckType>(decks.CurrDeck()->UseIdx);
        int slots = Data::WitchsData::Instance()->OpenPetSlots();
        auto best = Pets();
        best.resize(std::min(best.size(), static_cast<size_t>(slots)));
        auto isBest = [&](const auto& pet) { return std::ranges::find(best, pet) != best.end(); };
        bool isNew = false;
        for (const auto& pet : decks[preset]->GetUsedPetList())
            if (!isBest(pet)) decks.RemoveDragon(preset, pet->Uid);
        for (const auto& pet : best)
            if (!decks.ContainDragon(preset, pet->Uid)) {
                decks.AddPet(preset, pet->Uid);
                isNew = true;
            }
        if (isNew) Ingame::FieldTeam::Follow(preset);
        decks.SaveDeck(preset);
        Press(3);
        BehaviourTracker::Append(EBehaviour::pet_deck_count, 1, 0);
    });
}
void Newcomer::PromotePets() {
    return Visit(EContents::PetElite, [&] {
        for (const auto& pet : Pets())
            while (pet->AvaliableEliteUp(false) && PetCare::Promote(*pet)) Press();
    });
}
void Newcomer::GrowPets(int levels) {
    int done = 0;
    for (bool grown = true; grown && done < levels;) {
        grown = false;
        for (const auto& pet : Team().GetUsedPetList())
            if (done < levels && pet->AvailableGrowthPartsLvUp(EGrowthBuffType::Atk) &&
                PetCare::Grow(*pet, EGrowthBuffType::Atk)) {
                ++done;
                grown = true;
            }
    }
    Press(std::min(done, 10));
}
void Newcomer::TendLab() {
    return Visit(EContents::Lab, [&] {
        auto& lab = *Data::LabsData::Instance();
        if (ShortcutManager::CheckConditionOnly(EContents::LabAlchemy))
            lab.DoAlchemy(static_cast<int>(Items().GetItemCount(ItemsData::ITEM_ID_OBSIDIAN) / 1000));
        if (ShortcutManager::CheckConditionOnly(EContents::LabResearch))
            for (const auto* research : lab.GetVaildResearchInfos())
                while (research->CheckStart() && lab.Research(*research)) Press();
    });
}
void Newcomer::Stepup() {
    const auto* next = Data::WitchsData::Instance()->GetWitchStepInfo(HisWitch().WitchStep + 1);
    if (!next || !next->CheckCondition()) return;
    if (Items().UseableItem(ItemsData::ITEM_ID_ARCANE_STONE, next->cost))
        return Visit(EContents::WitchStepup, [] { WitchCare::Stepup(HisWitch()); });
    return Fight(EStageType::WitchStepupDungeon);
}

void Newcomer::Fight(EStageType type) {
    using enum EStageType;
    double& fightsAgainAt = fightsAgainAt_[type];
    if (now_ < fightsAgainAt) return;
    Ingame::StageStart start;
    EContents contents = EContents::None;
    int ticket = 0;
    switch (type) {
        case Tower:
            contents = EContents::Tower;
            start = {.stage = Stages().towerSaveData->totalClear + 1,
                     .buffStack = Stages().towerSaveData->buffStack};
            break;
        case GoldDungeon: {
            contents = EContents::GoldDungeon, ticket = ItemsData::ITEM_ID_GOLD_DG_TICKET;
            int next = Stages().GoldDungeonInstance->BestStep + 1;
            start.info = Stages().GetGoldDUngeonInfo(
                Stages().GoldDungeonInstance->AvailableStartStep(next) ? next : std::max(next - 1, 0));
            break;
        }
        case ExpDungeon:
            contents = EContents::ExpDungeon, ticket = ItemsData::ITEM_ID_EXP_DG_TICKET;
            start.info = Stages().GetExpDungeonInfo(Stages().ExpDungeonSaveInst->currStage + 1);
            break;
        case AttrDungeon: {
            contents = EContents::AttrDungeon, ticket = ItemsData::ITEM_ID_ATTR_DG_TICKET;
            // Of the pet that fights in front.
            auto team = Team().GetUsedPetList();
            EAttr attr = team.empty() ? EAttr::Water : team.front()->Attr();
            auto rows = Stages().GetAttrDungeonInfoList(attr);
            auto next = static_cast<size_t>(Stages().attrDungeonSaveData->GetAttrStep(attr));
            const auto* chosen = rows.at(std::min(next, rows.size() - 1));
            Stages().attrDungeonSaveData->currAttrDungeonInfo = chosen;
            start.stage = chosen->stageId;
            break;
        }
        case TimeAttack:
            contents = EContents::TimeAttack, ticket = ItemsData::ITEM_ID_TIMEATTACK_TICKET;
            start.info = Stages().timeAttackStageList.front().get();
            break;
        case WitchStepupDungeon:
            contents = EContents::WitchStepup;
            start.info = Stages().GetWitchStepupDungeonInfo(HisWitch().WitchStep);
            break;
        default: return;
    }
    if (!ShortcutManager::CheckConditionOnly(contents) || (ticket && !Items().HasItem(ticket)) ||
        (!start.info && !start.stage) || !GameManager::Instance()->StartStage(type, start))
        return;
    if (type == Tower) BehaviourTracker::Append(EBehaviour::play_tower, 1, 0);
    auto wins = [&] {
        return Stages().towerSaveData->totalClear + HisWitch().WitchStep - Items().GetItemCount(ticket);
    };
    const double before = wins();
    Pass(2);
    for (double end = now_ + 120; now_ < end && GameManager::Instance()->isContentsBlock();) {
        Pass(1);
        if (!ShowsOutcome()) continue;
        Pass(ReadsPopup);
        for (auto* result : engine::FindComponents<UI::StageOutcomeScreen>()) result->OnClickOK();
    }
    Pass(2);
    UIManager::CloseAll();
    if (wins() == before) fightsAgainAt = now_ + TriesLostFightAgain;
}

void Newcomer::SendExpeditions() {
    sentAt_ = now_;
    return Visit(EContents::Expedition, [] {
        Data::Expedition& expedition = *Data::ExpeditionData::Instance()->ExpeditionInstance;
        for (Data::ExpeditionItem& slot : expedition.ExpeditionItemList) {
            if (!slot.IsOpen() || slot.IsRunning()) continue;
            if (!slot.IsIdle()) slot.Claim();
            for (bool isOther = true; slot.IsIdle() && isOther;) {
                Data::ExpeditionTeam team(*slot.TableInfo);
                if (team.Choose() && team.MeetsAll()) slot.Send(team);
                isOther = slot.IsIdle() && expedition.AvailableFreeChange() && slot.Change();
            }
        }
    });
}

void Newcomer::GrowEverything() {
    for (EContents kind : {EContents::SummonStaff, EContents::SummonBook, EContents::SummonPet}) {
        int ticket = kind == EContents::SummonStaff  ? ItemsData::ITEM_ID_SUMMON_STAFF_TICKET
                     : kind == EContents::SummonBook ? ItemsData::ITEM_ID_SUMMON_BOOK_TICKET
                                                     : ItemsData::ITEM_ID_SUMMON_TICKET;
        double diamonds = Items().GetItemCount(ItemsData::ITEM_ID_DIAMOND);
        int extra = kind == EContents::SummonPet ? static_cast<int>(diamonds / 300)
                                                 : static_cast<int>(diamonds / 3 / 100);
        if (Items().HasItem(ticket) || extra > 0)
            Summon(kind, static_cast<int>(Items().GetItemCount(ticket)) + extra);
    }
    for (auto type : {EEquipmentType::Staff, EEquipmentType::Book}) TendEquipment(type);
    Stepup();
    Visit(EContents::WitchManagement, [&] { SpendGold(); });
    auto pets = Pets();
    size_t slots = static_cast<size_t>(Data::WitchsData::Instance()->OpenPetSlots());
    for (size_t i = 0; i < std::min(slots, pets.size()); ++i)
        if (!Team().ContainsKey(pets[i]->Uid)) {
            FillTeam();
            break;
        }
    if (std::ranges::any_of(pets, [](const auto& pet) { return pet->AvaliableEliteUp(false); }))
        PromotePets();
    if (std::ranges::any_of(Team().GetUsedPetList(), [](const auto& pet) { return pet->AvailableLevelup(); }))
        Visit(EContents::PetLevelup, [&] { RaisePets(99); });
    Visit(EContents::PetGrowthParts, [&] { GrowPets(99); });
    if (Data::LabsData::Instance()->AvailableLab()) TendLab();
    auto& quests = *Data::QuestsData::Instance();
    if (quests.HaveReward() && ShortcutManager::CheckConditionOnly(EContents::DailyQuest))
        Visit(EContents::Quest, [&] {
            std::vector<Data::Reward> all;
            auto claim = [&](const auto& list) {
                for (const auto& [id, quest] : list)
                    while (quest->HaveReward()) quest->AllReveiveReward(&all);
            };
            claim(quests.DailyQuestDic);
            claim(quests.AchievementDic);
        });
    if (!Data::PostData::Instance()->GetListPostBox().empty())
        Visit(EContents::Post, [] { Data::PostData::Instance()->ClaimAll(); });
}

void Newcomer::UseTickets() {
    for (EStageType type : {EStageType::GoldDungeon, EStageType::ExpDungeon, EStageType::AttrDungeon})
        if (MayOpenMenus()) Fight(type);
}
