#include "screens/growth/summon/UISummonResultPet.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/routines/Waits.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Button.h"
#include "foundation/Const.h"
#include "foundation/EnumHelper.h"
#include "stats/characters/CharacterSkill.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "ui/AudioController.h"
#include "ui/Parts.h"
#include "ui/Toasts.h"
#include "ui/UIFunctions.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"
#include "ui/widgets/SkeletonForUI.h"
#include "ui/widgets/UIPetItem.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UISummonResultPet_Item);
ENGINE_COMPONENT(UISummonResultPet);

using Data::PetsData;

namespace {

constexpr const char* ANI_KEY_COMMON_SUMMON = "summon_r";
constexpr const char* ANI_KEY_RARE_SUMMON = "summon_sr";  // a legend is among them
constexpr double BetweenCards = 0.07;                     // seconds
constexpr double BeforeAgain = 0.7;  // seconds, so that a double click on "Next" pays for nothing

const char* SoundOf(ERank rank) {
    if (rank == ERank::L) return "Sfx/card_legend";
    return rank == ERank::E ? "Sfx/card_rare" : "Sfx/card";
}

}  // namespace

// --- a card

void UISummonResultPet_Item::Describe(engine::Fields& f) {
    f("Anim", Anim)("RefCard", RefCard)("Puppet", Puppet)("ImgPetAttrs", ImgPetAttrs)("ImgPetRaces",
                                                                                      ImgPetRaces);
    f("LightE", LightE)("LightL", LightL);
}
void UISummonResultPet_Item::PreSetSkeleton(const std::string& code) {
    if (Puppet) Puppet->ChangeDragonSkeletonAssetAni(code, "Idle");
}
void UISummonResultPet_Item::SetItem(const std::shared_ptr<Data::Pet>& pet, bool isNew) {
    if (RefCard) {
        RefCard->SetDragonInfo(pet);
        RefCard->SetNew(isNew);
        if (Puppet) Show(RefCard->ImgIcon, false);
    }
    Picture(ImgPetAttrs, UIManager::GetAttrIcon(pet->Attr()));
    Picture(ImgPetRaces, UIManager::GetRaceIcon(pet->Race()));
    Show(LightE, pet->Rank == ERank::E);
    Show(LightL, pet->Rank == ERank::L);
    if (Anim) Anim->Play("Appear");
    AudioController::Play(SoundOf(pet->Rank));
}
void UISummonResultPet_Item::SetItemtoInfo(const Data::PetInfo& petinfo, bool isNew) {
    SetItem(std::make_shared<Data::Pet>(PetsData::Instance()->PetInfoDic.At(petinfo.id)), isNew);
}

// --- the screen

void UISummonResultPet::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefSummonAnim", RefSummonAnim)("AnimWhite", AnimWhite)("ObjSkip", ObjSkip)("ObjNewPet", ObjNewPet);
    f("objNewIcon", objNewIcon)("NewPet", NewPet)("NewPetGround", NewPetGround)("TMPNewPetName",
                                                                                TMPNewPetName);
    f("TMPNewPetAttr", TMPNewPetAttr)("TMPNewPetRace", TMPNewPetRace)("ImgNewPetRank", ImgNewPetRank);
    f("ImgNewPetAttr", ImgNewPetAttr)("ImgNewPetRace", ImgNewPetRace)("TMPNewPetSkills", TMPNewPetSkills);
    f("ImgNewPetSkills", ImgNewPetSkills)("ObjPetList", ObjPetList)("ObjPetList_Ten", ObjPetList_Ten);
    f("ObjInfoGroup", ObjInfoGroup)("RefPetItems", RefPetItems)("RefPetItems_Ten", RefPetItems_Ten);
    f("RefBtnAgain", RefBtnAgain)("TMPSummonFixCnt", TMPSummonFixCnt)("SummonFixSlider", SummonFixSlider);
    f.Operation("OnClickSkip", &UISummonResultPet::OnClickSkip)
        .Operation("OnClickNext", &UISummonResultPet::OnClickNext)
        .Operation("OnClickSkipNew", &UISummonResultPet::OnClickSkipNew)
        .Operation("OnClickSummon", &UISummonResultPet::OnClickSummon);
}

// One, five or ten: as many as have come.
int UISummonResultPet::AgainCount() const {
    if (mGachaPetList.size() <= 1) return 1;
    return IsMany() ? 10 : 5;
}

void UISummonResultPet::OnStart() {
    if (RefSummonAnim) CoverWideScreen(RefSummonAnim->Owner());
}
void UISummonResultPet::ShowResult(ESummonType type, Summoned drawn) {
    StopAllRoutines();
    type_ = type;
    mGachaPetList = std::move(drawn.Pets);
    SetCurrency({KindOf(type).Ticket});
    for (const auto& part : {ObjNewPet, ObjPetList, ObjPetList_Ten, ObjInfoGroup}) Show(part, false);
    Show(ObjSkip, true);
    if (!IsMany())
        for (size_t i = 0; i < mGachaPetList.size(); ++i)
            if (RefPetItems[i]) RefPetItems[i]->PreSetSkeleton(mGachaPetList[i]->Code());
    StartRoutine(Reveal());
}

engine::Task<> UISummonResultPet::Reveal() {
    Suspense suspense;
    std::vector<std::shared_ptr<Data::Pet>> legends;
    for (const auto& pet : mGachaPetList)
        if (pet->Rank == ERank::L && std::ranges::find(legends, pet->Id, &Data::Pet::Id) == legends.end())
            legends.push_back(pet);
    isSkipped_ = false;
    if (RefSummonAnim) {
        const char* name = legends.empty() ? ANI_KEY_COMMON_SUMMON : ANI_KEY_RARE_SUMMON;
        Show(RefSummonAnim, true);
        RefSummonAnim->Play(name, false);
        const engine::SkeletonAnimation* falls = RefSummonAnim->FindAnimation(name);
        co_await engine::Until(
            [&] { return isSkipped_ || !falls || RefSummonAnim->GetTime() >= falls->Length; });
        Show(RefSummonAnim, false);
    }
    if (AnimWhite) AnimWhite->Play("Start");
    Show(ObjSkip, false);
    for (const auto& pet : legends) {
        Show(ObjNewPet, true);
        ShowNewPet(*pet);
        mShowNext = true;
        co_await engine::Until([this] { return !mShowNext; });
    }
    Show(ObjNewPet, false);
    co_await ShowPetList();
}

void UISummonResultPet::ShowNewPet(const Data::Pet& pet) {
    AudioController::Play(SoundOf(pet.Rank));
    if (NewPet) NewPet->ChangeDragonSkeletonAsset(pet.Code(), "Idle");
    if (NewPetGround) {
        NewPetGround->Play("SR_Bg_Start", false);
        NewPetGround->Queue("SR_Bg_Idle", true);
    }
    Picture(ImgNewPetRank,
            engine::Sprite::Find("AtlasScreens/Ui_Skin_Summon_Rank_" + engine::EnumName(pet.Rank)));
    Write(TMPNewPetName, pet.Name());
    Write(TMPNewPetAttr, EnumHelper::ToLoc(pet.Attr()));
    Write(TMPNewPetRace, EnumHelper::ToLoc(pet.Race()));
    Picture(ImgNewPetAttr, UIManager::GetAttrIcon(pet.Attr()));
    Picture(ImgNewPetRace, UIManager::GetRaceIcon(pet.Race()));
    const auto& skills = pet.SkBucket->Skills;
    for (size_t i = 0; i < skills.size() && i < TMPNewPetSkills.size() && i < ImgNewPetSkills.size(); ++i) {
        if (skills[i]->Empty()) continue;
        Write(TMPNewPetSkills[i], skills[i]->Name());
        Picture(ImgNewPetSkills[i], UIManager::GetSkillSprite(skills[i]->TableInfo().IconName));
    }
    const auto& newcomers = PetsData::Instance()->NewGachaList;
    Show(objNewIcon, std::ranges::find(newcomers, pet.Id) != newcomers.end());
}
void UISummonResultPet::OnClickSkipNew() {
    StopAllRoutines();
    Show(ObjNewPet, false);
    StartRoutine(ShowPetList());
}

engine::Task<> UISummonResultPet::ShowPetList() {
    Suspense suspense;
    Show(ObjPetList, !IsMany());
    Show(ObjPetList_Ten, IsMany());
    Show(ObjInfoGroup, true);
    ShowPullsToLegend(TMPSummonFixCnt, type_);
    if (SummonFixSlider) {
        SummonFixSlider->Max = Const::SUMMON_FIX_COUNT;
        SummonFixSlider->SetValueSilently(Const::SUMMON_FIX_COUNT - PullsToLegend(type_));
    }
    ShowCost(RefBtnAgain, type_, AgainCount());
    Show(RefBtnAgain, false);
    const double begin = engine::Time::SinceStart();
    const Cards& cards = ItsCards();
    for (size_t i = 0; i < cards.size(); ++i) Show(cards[i], i < mGachaPetList.size());
    for (size_t i = 0; i < cards.size() && i < mGachaPetList.size(); ++i) {
        // Only the first of two that come together is new.
        bool isNew = std::erase(PetsData::Instance()->NewGachaList, mGachaPetList[i]->Id) > 0;
        if (cards[i]) cards[i]->SetItem(mGachaPetList[i], isNew);
        co_await engine::Seconds(BetweenCards);
    }
    co_await engine::Seconds(std::max(begin + BeforeAgain - engine::Time::SinceStart(), 0.0));
    Show(RefBtnAgain, true);
}

void UISummonResultPet::OnClickSummon() {
    Pull(*this, type_, AgainCount(), [this](Summoned drawn) { ShowResult(type_, std::move(drawn)); });
}

}  // namespace Kazven::UI
