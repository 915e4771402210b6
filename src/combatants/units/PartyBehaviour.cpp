#include "combatants/units/PartyBehaviour.h"

#include "combatants/bullets/Launchers.h"
#include "combatants/skills/SkillController.h"
#include "engine/skeleton/Skeleton.h"

namespace Kazven::Ingame {

bool PartyBehaviour::ShowSkeleton(const engine::SkeletonAsset& data, const std::string& skin) {
    if (!data || !RefSkeleton) return false;
    RefSkeleton->Data = data;
    RefSkeleton->InitialSkin = skin;
    RefSkeleton->Initialize();
    ChangeAni("Idle", true);
    RefSkeleton->OnEvent.Add(*this, &PartyBehaviour::OnSkeletonEvent);
    RefSkeleton->OnComplete.Add(*this, &PartyBehaviour::OnAnimationEnd);
    return true;
}

void PartyBehaviour::BeginSkill() {
    IsCastSkill = true;
    IsUsekill = false;
    SetFiring(true);
    ChangeAni("Skill", false);
}
void PartyBehaviour::RefundSkill() {
    if (IsCastSkill && !IsUsekill) RefSkillController->ResetActiveSkillCool();
}

void PartyBehaviour::OnSkeletonEvent(const engine::SkeletonEvent& event) {
    if (Dead || IsUsekill || event.Name != "CastSkill") return;
    IsUsekill = true;
    RefSkillController->Invoke(EBuffCondition::use_active);
    for (const auto& launcher : SkillLauncherArray)
        if (launcher) launcher->StartFire();
}
void PartyBehaviour::OnAnimationEnd(const std::string& animation) {
    if (animation == "Skill") ChangeState(EDragonState::Attack);
}

}  // namespace Kazven::Ingame
