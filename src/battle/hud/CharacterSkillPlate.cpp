#include "battle/hud/CharacterSkillPlate.h"

#include "battle/core/GameManager.h"
#include "battle/hud/CharacterSkillBtn.h"
#include "battle/units/CharacterProducer.h"
#include "combatants/skills/IActiveSkill.h"
#include "combatants/units/PetBehaviour.h"
#include "data/goals/BehaviourTracker.h"
#include "data/goals/ContentsLock.h"
#include "data/profile/SettingData.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Text.h"
#include "foundation/KZLocalization.h"
#include "foundation/SkeletonCustomExtension.h"
#include "stats/characters/CharacterSkill.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/Pet.h"
#include "stats/witch/WitchsData.h"

namespace Kazven::UI {

ENGINE_COMPONENT(CharacterSkillPlate);

namespace {

constexpr double InfoTime = 20;  // seconds

}  // namespace

void CharacterSkillPlate::Describe(engine::Fields& f) {
    f("characterSkillBtnList", characterSkillBtnList)("RefAutoSkillBtn", RefAutoSkillBtn);
    f("ObjSkillInfo", ObjSkillInfo)("TextSkillInfoName", TextSkillInfoName)("TextSkillInfoDesc",
                                                                            TextSkillInfoDesc);
    f.Operation("OnClickAutoSkill", &CharacterSkillPlate::OnClickAutoSkill);
}

void CharacterSkillPlate::Initialize() {
    SetEnabled(true);
    Owner().SetActive(true);
    HideSkillInfo();
    if (!ContentsLock::CheckConditionOnly(EContents::Auto_Skill)) Data::SettingData::SetAutoSkill(false);
    ShowAuto(Data::SettingData::AutoSkill());

    auto open = static_cast<size_t>(Data::WitchsData::Instance()->OpenPetSlots()),
         length = static_cast<size_t>(Data::DeckData::Instance()->CurrDeck()->Length());
    for (size_t i = 0; i < characterSkillBtnList.size(); ++i) {
        CharacterSkillBtn& button = *characterSkillBtnList[i];
        button.PRESS_CB = [this](const auto& skill) { ShowSkillInfo(skill); };
        button.PRESS_END_CB = [this] { HideSkillInfo(); };
        if (i < open && i < length)
            button.SetEmpty();
        else if (i < length)
            button.SetLock();
        else
            button.SetDisable();
        button.Owner().SetActive(i < open && i < length);
    }
    BindPets();
}
void CharacterSkillPlate::BindPets() {
    Ingame::CharacterProducer* party = GameManager::Instance()->RefCharacterProducer.get();
    if (!party) return;
    int place = 0;
    for (const auto& unit : party->CharacterBhList) {
        auto* pet = dynamic_cast<Ingame::PetBehaviour*>(unit.get());
        if (!pet || !pet->CharData) continue;
        int slot = Data::DeckData::Instance()->GetPetSlotIdx(pet->CharData->Uid);
        auto at = static_cast<size_t>(slot >= 0 ? slot : place);
        if (at < characterSkillBtnList.size()) characterSkillBtnList[at]->SetSkillInfo(*pet);
        ++place;
    }
}

void CharacterSkillPlate::Update() {
    float dt = engine::Time::Delta() * GameManager::Instance()->GameSpeed;
    for (const auto& button : characterSkillBtnList)
        if (button && button->IsActive()) button->OnUpdate(dt);
}

// --- casting by themselves

void CharacterSkillPlate::ShowAuto(bool isOn) {
    const char* look = isOn                                                      ? "Auto_On"
                       : ContentsLock::CheckConditionOnly(EContents::Auto_Skill) ? "Auto_Off"
                                                                                 : "Auto_Locked";
    SkeletonCustomExtension::SetAnimationChecked(RefAutoSkillBtn.get(), look, true);
}
void CharacterSkillPlate::OnClickAutoSkill() {
    if (!ContentsLock::CheckCondition(EContents::Auto_Skill, true))
        return Data::SettingData::SetAutoSkill(false);
    bool isOn = !Data::SettingData::AutoSkill();
    Data::SettingData::SetAutoSkill(isOn);
    if (isOn) BehaviourTracker::Append(EBehaviour::use_auto_skill, 1, 0);
    for (const auto& button : characterSkillBtnList)
        if (button && !button->IsLock()) button->SetAuto(isOn);
    ShowAuto(isOn);
}

// --- what a skill does

void CharacterSkillPlate::ShowSkillInfo(const std::shared_ptr<Ingame::IActiveSkill>& skill) {
    if (!skill || !ObjSkillInfo) return;
    ObjSkillInfo->SetActive(true);
    const Data::CharacterSkill& slot = *skill->GetCharSkill();
    if (TextSkillInfoName) TextSkillInfoName->SetText(slot.Name());
    if (TextSkillInfoDesc)
        TextSkillInfoDesc->SetText(engine::Format(
            "{0}\n{1} : {2:F1}{3}", slot.Desc(), KZLocalization::GetConstString("COOL_TIME_WORD"),
            skill->GetSkillInfo().cooldown, KZLocalization::GetConstString("TIME_SEC_WORD")));
    hiding_.Stop();
    hiding_ = StartRoutine(HideLater());
}
engine::Task<> CharacterSkillPlate::HideLater() {
    co_await engine::Seconds(InfoTime);
    HideSkillInfo();
}
void CharacterSkillPlate::HideSkillInfo() {
    if (ObjSkillInfo) ObjSkillInfo->SetActive(false);
}

}  // namespace Kazven::UI
