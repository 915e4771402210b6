#include "combatants/skills/SkillControllers.h"

#include "combatants/skills/Skill.h"
#include "combatants/units/PetBehaviour.h"
#include "engine/core/Random.h"
#include "engine/templates/Fields.h"
#include "stats/characters/CharacterSkill.h"
#include "stats/skills/SkillsData.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(SkillController_Pet);
ENGINE_COMPONENT(SkillController_Witch);
ENGINE_COMPONENT(SkillController_Monster);

void SkillController::Describe(engine::Fields& f) { f("RefCharacterBh", RefCharacterBh); }
void SkillController::Awake() {
    if (!RefCharacterBh) RefCharacterBh = Owner().GetComponentInParent<CharacterBehaviour>(true);
}

// --- what the unit has

void SkillController::InitSkill(const std::shared_ptr<Data::CharacterSkillBucket>& bucket) {
    RemoveSkillAll();
    if (bucket)
        for (const auto& slot : bucket->Skills)
            if (slot->Available()) AddSkill(slot);
    RefCharacterBh->HashingSkillVFX();
}
void SkillController::AddSkill(int skillId, int skillLv) {
    auto slot = std::make_shared<Data::CharacterSkill>();
    slot->InitSkill(skillId, skillLv);
    slot->OwnerCharacter = RefCharacterBh->CharData.get();
    AddSkill(slot);
}
void SkillController::AddSkill(const std::shared_ptr<Data::CharacterSkill>& characterSkill) {
    RemoveSkill(characterSkill->SkId);
    CharacterBehaviour& unit = *RefCharacterBh;
    std::shared_ptr<Skill> made;
    if (characterSkill->TableInfo().skillType == ESkillType::passive) {
        made = std::make_shared<SkillPassive>(unit, characterSkill);
    } else {
        std::shared_ptr<SkillWithCooldown> active;
        if (characterSkill->TableInfo().skillType == ESkillType::bullet)
            active = std::make_shared<SkillBullet>(unit, characterSkill);
        else
            active = std::make_shared<SkillActive>(unit, characterSkill);
        Hold(active);
        made = active;
    }
    mSkillDic.Set(characterSkill->SkId, made);
}
void SkillController::RemoveSkill(int skillId) {
    const std::shared_ptr<Skill>* held = mSkillDic.Find(skillId);
    if (!held) return;
    if (auto* active = dynamic_cast<IActiveSkill*>(held->get())) Drop(*active);
    mSkillDic.Remove(skillId);
}
void SkillController::RemoveSkillAll() {
    for (const auto& active : Actives()) Drop(*active);
    mSkillDic.Clear();
}
void SkillController::SetSkillLv(int skillId, int skillLv) {
    if (const std::shared_ptr<Skill>* held = mSkillDic.Find(skillId)) (*held)->CharSkill->SkLv = skillLv;
}
bool SkillController::HaveSkill(int skillId) const { return mSkillDic.Contains(skillId); }

// --- what happens to it. Walks go over copies: an answer may end the unit and take its skills.

void SkillController::Invoke(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                             const InvokeEventData* invokeData) {
    std::vector<std::shared_ptr<SkillPassive>> passives;
    for (const auto& [id, skill] : mSkillDic)
        if (auto passive = std::dynamic_pointer_cast<SkillPassive>(skill)) passives.push_back(passive);
    for (const auto& passive : passives) passive->TryInvoke(condition, customTargetBh, invokeData);
}

void SkillController::ResetActiveSkillCool() {
    for (const auto& skill : Actives()) skill->ResetSkillCool();
}
void SkillController::SetMaxActiveSkillCool() {
    for (const auto& skill : Actives()) skill->SetMaxSkillCool();
}
void SkillController::CalcActiveSkillCool() {
    for (const auto& skill : Actives()) skill->CalcSkillTCool();
}

// --- witch and pets

SkillController::ActiveList SkillController_Single::Actives() const {
    return mSkillActive ? ActiveList{mSkillActive} : ActiveList();
}
void SkillController_Single::Drop(const IActiveSkill& skill) {
    if (mSkillActive.get() == &skill) mSkillActive = nullptr;
}

void SkillController_Pet::OnAct(float dt) {
    if (auto skill = mSkillActive) skill->TryRun(dt);
}
void SkillController_Pet::Invoke(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                                 const InvokeEventData* invokeData) {
    if (auto skill = mSkillActive) skill->TryInvoke(condition, customTargetBh, invokeData);
    SkillController::Invoke(condition, customTargetBh, invokeData);
}
void SkillController_Pet::SetMaxActiveSkillCool() {
    SkillController::SetMaxActiveSkillCool();
    if (auto* pet = dynamic_cast<PetBehaviour*>(RefCharacterBh.get())) pet->IsCastSkill = false;
}

// --- monsters

void SkillController_Monster::InitSkill(const std::shared_ptr<Data::CharacterSkillBucket>& bucket) {
    _curActiveSkill = nullptr;
    SkillController::InitSkill(bucket);
}
void SkillController_Monster::Drop(const IActiveSkill& skill) {
    std::erase_if(mSkillActiveList, [&skill](const auto& held) { return held.get() == &skill; });
}
void SkillController_Monster::OnAct(float dt) {
    for (const auto& skill : Actives()) skill->TryRun(dt);
}
void SkillController_Monster::Invoke(EBuffCondition condition, CharacterBehaviour* customTargetBh,
                                     const InvokeEventData* invokeData) {
    if (auto skill = _curActiveSkill) skill->TryInvoke(condition, customTargetBh, invokeData);
    SkillController::Invoke(condition, customTargetBh, invokeData);
}
std::shared_ptr<IActiveSkill> SkillController_Monster::GetActiveSkill(int idx) const {
    auto place = static_cast<size_t>(idx);
    return place < mSkillActiveList.size() ? mSkillActiveList[place] : nullptr;
}
void SkillController_Monster::Run(int skillIdx) {
    if (mSkillActiveList.empty()) return;
    auto skill = GetActiveSkill(skillIdx);
    if (!skill) skill = GetActiveSkill(engine::Random::Range(0, static_cast<int>(mSkillActiveList.size())));
    skill->Run();
}

}  // namespace Kazven::Ingame
