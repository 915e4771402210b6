#include "battle/hud/kzUIBossWarning.h"

#include "data/framework/ResHelper.h"
#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "foundation/SkeletonCustomExtension.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/monsters/MonstersData.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIBossWarning);

namespace {

constexpr const char* Warning = "Warning";

}  // namespace

void kzUIBossWarning::Describe(engine::Fields& f) {
    f("RefSkeleton", RefSkeleton)("RefBoss", RefBoss)("AnimName", AnimName);
    f("textBossName", textBossName)("textBossLv", textBossLv)("eventTime", eventTime);
    f.Operation("ChangeAni", &kzUIBossWarning::ChangeAni);
}

engine::Task<> kzUIBossWarning::StartAnimation(int bossId, int bossLv) {
    engine::Ref<kzUIBossWarning> self = this;
    const Data::MonsterInfo& boss = Data::MonstersData::Instance()->FindTableInfo(bossId);
    Owner().SetActive(true);
    if (AnimName) AnimName->Play("Idle");
    if (RefBoss) RefBoss->Owner().SetActive(false);
    if (textBossName) textBossName->SetText(boss.Name());
    if (textBossLv) textBossLv->SetText(engine::Format("Lv.{0}", bossLv));

    float length = SkeletonCustomExtension::GetAnimationDuration(RefSkeleton.get(), Warning);
    if (length <= 0) co_return Owner().SetActive(false);
    RefSkeleton->Play(Warning, false);

    bool isRevealed = false;
    while (self && RefSkeleton->GetTime() < length) {
        if (!isRevealed && RefSkeleton->GetTime() >= eventTime) {
            isRevealed = true;
            engine::SkeletonAsset art = co_await Data::ResHelper::GetCharacterSkeletonAsync(boss.skeleton);
            if (!self) co_return;
            if (RefBoss) {
                RefBoss->Data = art;
                RefBoss->InitialSkin = boss.useSkin ? boss.attrStr : "default";
                RefBoss->StartAnimation = "Idle";
                RefBoss->Initialize();
                RefBoss->EmptySlot("shadow");  // there is no ground under it
                RefBoss->Owner().SetActive(true);
            }
            if (AnimName) AnimName->Play("Play");
        }
        co_await engine::NextFrame();
    }
    if (self) Owner().SetActive(false);
}

void kzUIBossWarning::ChangeAni() {
    if (!RefBoss) return;
    RefBoss->Play("Skill", false);
    RefBoss->Queue("Idle", true);
}

}  // namespace Kazven::UI
