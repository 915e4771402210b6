#include "battle/core/GameManager.h"
#include "battle/core/OuterBattle.h"
#include "battle/hud/CharacterSkillPlate.h"
#include "battle/hud/FightScreen.h"
#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/damage/Damageable.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/AttackPatternPlayer.h"
#include "combatants/units/MonsterBehaviour.h"
#include "combatants/units/WitchBehaviour.h"

namespace Kazven::Ingame {

const GameManager::Units& GameManager::Party() const {
    static const Units Nobody;
    return RefCharacterProducer ? RefCharacterProducer->CharacterBhList : Nobody;
}
const GameManager::Units& GameManager::Monsters() const {
    static const Units Nobody;
    return RefMonsterProducer ? RefMonsterProducer->MonsterBhList : Nobody;
}

// Over a copy: units leave the lists while these are walked.
void GameManager::ForLiving(const Units& units, const std::function<void(CharacterBehaviour&)>& action) {
    for (const auto& unit : Units(units))
        if (unit && !unit->Dead) action(*unit);
}
void GameManager::ForAllUnits(const std::function<void(CharacterBehaviour&)>& action) const {
    ForLiving(Party(), action);
    ForLiving(Monsters(), action);
    if (RefMonsterProducer) ForLiving(RefMonsterProducer->SpecialMonsterBhList, action);
}

void GameManager::SetDragonStateAll(EDragonState state) {
    if (engine::Get<OuterBattle>().IsPlayingDialogue()) return;
    ForLiving(Party(), [&](CharacterBehaviour& unit) { unit.ChangeState(engine::EnumName(state)); });
}
void GameManager::SetDragonFiringAll(bool b) {
    ForLiving(Party(), [b](CharacterBehaviour& unit) { unit.SetFiring(b); });
}
void GameManager::SetMonsterFiringAll(bool b) {
    ForLiving(Monsters(), [b](CharacterBehaviour& unit) { unit.SetFiring(b); });
}
void GameManager::SetMonsterStopAll() {
    ForLiving(Monsters(), [](CharacterBehaviour& unit) {
        unit.SetFiring(false);
        auto* monster = dynamic_cast<MonsterBehaviour*>(&unit);
        if (monster && monster->RefPatternPlayer) monster->RefPatternPlayer->StopPattern();
    });
}
void GameManager::SetMonsterStateAll(EDragonState state) {
    if (engine::Get<OuterBattle>().IsPlayingDialogue()) return;
    ForLiving(Monsters(), [&](CharacterBehaviour& unit) { unit.ChangeState(engine::EnumName(state)); });
}

void GameManager::RestoreDragonAll(bool changeAniAttack) {
    for (const auto& unit : Units(Party())) {
        if (!unit) continue;
        if (unit->Dead)
            unit->Revive();
        else if (unit->RefDamageable)
            unit->RefDamageable->SetHealthMax();
    }
    if (RefUIGame && RefUIGame->RefCharacterSkillPlate) RefUIGame->RefCharacterSkillPlate->Initialize();
    if (changeAniAttack) SetDragonStateAll(EDragonState::Attack);
}
void GameManager::RestoreWitchBarrier() {
    WitchBehaviour* witch = RefCharacterProducer ? RefCharacterProducer->CurrentWitch.get() : nullptr;
    if (witch && !witch->Dead) witch->ReviveBarrier();
}
void GameManager::ResetlordNormalAttackCount() {
    if (RefCharacterProducer && RefCharacterProducer->CurrentWitch)
        RefCharacterProducer->CurrentWitch->NormalAttackCount = 0;
}

void GameManager::OnStartWave() {
    for (const auto& unit : Units(Party()))
        if (unit) unit->OnStartWave();
}
void GameManager::OnStartStage() {
    for (const auto& unit : Units(Party()))
        if (unit) unit->OnStartStage();
}

void GameManager::CalcCharacterTCoolAll() {
    if (const GameManager* game = Existing())
        for (const auto& unit : game->Party())
            if (unit && unit->RefSkillController) unit->RefSkillController->CalcActiveSkillCool();
}
void GameManager::ResetCharacterCoolAll() {
    for (const auto& unit : Party())
        if (unit && unit->RefSkillController) unit->RefSkillController->ResetActiveSkillCool();
}
void GameManager::SetCharacterCoolMax() {
    for (const auto& unit : Party())
        if (unit && unit->RefSkillController) unit->RefSkillController->SetMaxActiveSkillCool();
}

}  // namespace Kazven::Ingame
