#include "battle/units/MonsterProducer.h"

#include "battle/core/GameManager.h"
#include "battle/hud/FightScreen.h"
#include "battle/hud/SleepMode.h"
#include "battle/hud/TotalStatusUI.h"
#include "battle/presentation/RollingCurrencyController.h"
#include "battle/presentation/VFXController.h"
#include "battle/units/CharacterProducer.h"
#include "combatants/bullets/BulletPool.h"
#include "combatants/damage/Damageable.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/AttackPatternPlayer.h"
#include "combatants/units/MonsterBehaviour.h"
#include "data/framework/ResHelper.h"
#include "data/stages/StagesData.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/templates/Fields.h"
#include "foundation/KZUtils.h"
#include "foundation/SkeletonCustomExtension.h"
#include "items/inventory/DropEventManager.h"
#include "items/inventory/ItemsData.h"
#include "stats/GlobalBuffManager.h"
#include "stats/monsters/MonstersData.h"
#include "ui/ScreenFader.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(MonsterProducer);

namespace {

const std::string kCommonMonsterEntryName = "MonsterCommon";
constexpr int CommonMonsters = 30;                          // made at the start of play
constexpr float BossDeathSeconds = 0.7f, DeathSeconds = 1;  // what follows waits for them

}  // namespace

void MonsterProducer::Describe(engine::Fields& f) {
    f("MonsterGround", MonsterGround)("CommonBulletPool", CommonBulletPool);
    f("MonsterCommonPrefab", MonsterCommonPrefab);
}

// --- pools

engine::Task<> MonsterProducer::PoolingMonster() {
    try {
        MakePool(kCommonMonsterEntryName, *MonsterCommonPrefab, CommonMonsters);
        const auto& rows = Data::MonstersData::Instance()->MonsterInfoDic;
        float done = 0;
        for (const auto& [id, row] : rows) {
            ++done;
            if (MonsterSkeletonDic.contains(row->skeleton)) continue;
            engine::SkeletonAsset data = co_await Data::ResHelper::GetCharacterSkeletonAsync(row->skeleton);
            if (data) MonsterSkeletonDic[row->skeleton] = data;
            ScreenFader::SetLoadingSlider(done / static_cast<float>(rows.Size()));
        }
    } catch (const std::exception& error) {
        // Play goes on with what is there.
        engine::Log::Error("MonsterProducer", error.what());
        KZUtils::PopupError(eERROR_CODE::FAIL_POOLING_MONSTER);
    }
}

engine::Task<> MonsterProducer::PrePoolingMonster(std::string code) {
    if (checkExistPool(code)) co_return;
    engine::SceneObject* prefab = co_await Data::ResHelper::GetDragonPrefabAsync(code);
    if (!prefab) throw std::runtime_error("there is no boss " + code);
    MakePool(code, *prefab, 1);
}

void MonsterProducer::MakePool(const std::string& entryName, engine::SceneObject& prefab, int initCount) {
    if (checkExistPool(entryName)) {
        engine::Log::Warn("MonsterProducer", "makepool exeption");
        return;
    }
    auto& pool = MonsterGround->AddComponent<MonsterPool>();
    pool.prefab = prefab;
    pool.SetParent(MonsterGround.get());
    pool.initialPoolCount = initCount;
    pool.Initialize();
    mMonsterPoolDic[entryName] = pool;
}

// --- making a monster

enum class Bar { None, BossesOnly, Everybody };

struct MonsterProducer::Making {
    UnitList& list;
    void (MonsterProducer::*onDie)(MonsterBehaviour&) = &MonsterProducer::RemoveMonster;
    bool bossHasBar = false;   // over its head, like ordinary monsters
    Bar totalBar = Bar::None;  // on the battle screen
    bool loadsEffects = true;
    bool isAlwaysCommon = false;  // whatever its row says
    float hpRate = 0;
};

MonsterBehaviour* MonsterProducer::Make(int monsterId, engine::Vec3 place, const Making& how,
                                        DyingCallback dyingCb) {
    const Data::MonsterInfo& row = Data::MonstersData::Instance()->FindTableInfo(monsterId);
    bool isBoss = row.isBoss && !how.isAlwaysCommon;
    auto pool = mMonsterPoolDic.find(isBoss ? row.prefab : kCommonMonsterEntryName);
    auto skeleton = MonsterSkeletonDic.find(row.skeleton);
    if (pool == mMonsterPoolDic.end() || skeleton == MonsterSkeletonDic.end()) {
        engine::Log::Error("MonsterProducer", "monster " + std::to_string(monsterId) + " can't be made");
        return nullptr;
    }

    std::shared_ptr<MonsterPoolObject> entry = pool->second->Pop(place);
    MonsterBehaviour& unit = *entry->monsterBh;
    unit.RefGameManager = RefGameManager;
    unit.InitData(row);
    unit.PrepareSkill();
    if (how.hpRate > 0) {
        unit.BuffStatusRate.HpRate += how.hpRate;
        unit.ApplyData();
    }
    if (!isBoss || how.bossHasBar) unit.InitStatusUI();
    unit.RefDamageable->OnTakeDamage.RemoveAll();  // who listened to its earlier life
    UI::FightScreen* screen = RefGameManager->RefUIGame.get();
    bool isShown = how.totalBar == Bar::Everybody || (how.totalBar == Bar::BossesOnly && isBoss);
    if (isShown && screen && screen->RefTotalStatusUI)
        screen->RefTotalStatusUI->AddCharacter(*unit.RefDamageable, isBoss);
    unit.DyingCB = std::move(dyingCb);
    unit.InitSkeleton(skeleton->second, row.useSkin);

    if (!isBoss) unit.SetBulletPool(CommonBulletPool.get());
    unit.OnDieEvent.RemoveAll();
    unit.OnDieEvent.Add(*this, how.onDie);
    if (entry->First && how.loadsEffects) {
        entry->First = false;
        if (VFXController* effects = VFXController::Existing()) effects->PoolingCharacterVFX(unit);
    }
    how.list.emplace_back(unit);
    return &unit;
}

bool MonsterProducer::MakeMonster(const SpawnMonsterInfo& info, DyingCallback dyingCb) {
    Making how{.list = MonsterBhList, .totalBar = Bar::Everybody};
    MonsterBehaviour* unit = Make(info.monsterIdx, info.startPos, how, std::move(dyingCb));
    if (!unit) return false;
    Enter(*unit, info);
    TellParty(*unit);
    return true;
}
bool MonsterProducer::MakeSpecialBoss(const SpawnMonsterInfo& info) {
    Making how{
        .list = SpecialMonsterBhList, .onDie = &MonsterProducer::RemoveSpecialMonster, .bossHasBar = true};
    MonsterBehaviour* unit = Make(info.monsterIdx, info.startPos, how, {});
    if (unit) Enter(*unit, info);
    return unit;
}
bool MonsterProducer::MakeTowerMonster(const SpawnMonsterInfo& info, DyingCallback dyingCb) {
    Making how{.list = MonsterBhList, .totalBar = Bar::BossesOnly, .loadsEffects = false};
    MonsterBehaviour* unit = Make(info.monsterIdx, info.startPos, how, std::move(dyingCb));
    if (!unit) return false;
    Enter(*unit, info);
    TellParty(*unit);
    return true;
}
bool MonsterProducer::MakeGoldDungeonMonster(int monsterId, engine::Vec3 startPos, float hpRate,
                                             DyingCallback dyingCb) {
    Making how{.list = MonsterBhList, .isAlwaysCommon = true, .hpRate = hpRate};
    MonsterBehaviour* unit = Make(monsterId, startPos, how, std::move(dyingCb));
    if (!unit) return false;
    unit->IsAppearEnd = true;
    unit->StartSkill();
    unit->SetFiring(false);
    ShowAppearance(startPos);
    unit->RefSkillController->Invoke(EBuffCondition::appear);
    TellParty(*unit);
    return true;
}

// --- its way onto the field

void MonsterProducer::Enter(MonsterBehaviour& unit, const SpawnMonsterInfo& info) {
    unit.ChangeAni(unit.Boss ? "Idle" : "Move", true);
    if (unit.Boss)
        unit.RefSkeleton->EmptySlot("shadow");  // until it has fallen into its place, where it raises dust
    else if (info.appearType == "Appear")
        ShowAppearance(info.endPos);
    unit.IsAppearEnd = info.speed <= 0 || info.pathKey != "x";
    if (info.pathKey != "x") return;
    if (info.speed > 0) unit.Speed = info.speed;
    unit.SetMove(info.endPos, [this, &unit] { Arrive(unit); });
}
void MonsterProducer::Arrive(MonsterBehaviour& unit) {
    unit.IsAppearEnd = true;
    if (!unit.Boss) {
        unit.ChangeAni("Idle", true);
        // Or they would all breathe as one.
        float length = SkeletonCustomExtension::GetAnimationDuration(unit.RefSkeleton.get(), "Idle");
        unit.RefSkeleton->SetTime(engine::Random::Range(0.0f, length));
    }
    unit.StartSkill();
    if (!unit.Boss) unit.BeginFiring();
    unit.RefSkillController->Invoke(EBuffCondition::appear);
    if (unit.Boss && unit.RefPatternPlayer && !unit.Dead) unit.RefPatternPlayer->StartPattern();
}
void MonsterProducer::TellParty(MonsterBehaviour& newcomer) const {
    for (const auto& member : UnitList(RefGameManager->RefCharacterProducer->CharacterBhList))
        if (member && !member->Dead)
            member->RefSkillController->Invoke(EBuffCondition::enemy_appear, &newcomer);
}
void MonsterProducer::ShowAppearance(engine::Vec3 place) {
    if (VFXController* effects = VFXController::Existing())
        effects->Trigger(ConstIngame::VFX_DEAD, place, 0, false, &Owner());
}

// --- and off it

void MonsterProducer::RemoveMonster(MonsterBehaviour& unit) {
    std::erase(MonsterBhList, &unit);
    if (Data::StagesData::Instance()->CurrStageInfo->stageType != EStageType::Main) return;
    if (!unit.Boss) GrantKill();
    DropEventItems(unit);
}
void MonsterProducer::RemoveSpecialMonster(MonsterBehaviour& unit) {
    std::erase(SpecialMonsterBhList, &unit);
}

void MonsterProducer::GrantKill() const {
    const Data::StageInfo& stage = *Data::StagesData::Instance()->CurrStageInfo;
    auto grant = [](int itemId, double count) {
        Data::ItemsData::Instance()->AcquireReward(itemId, count, eItemLogResult::UNKNOWN, false,
                                                   Data::Caps::Ignore, true);
    };
    Data::StagesData::Instance()->ApeendMonsterSlainCount(1);
    double gold = Data::GlobalBuffManager::CalcStageGold(stage.goldMonster);
    if (gold > 0) grant(Data::ItemsData::ITEM_ID_GOLD, gold);
    bool drops =
        engine::Random::Value() <= Data::GlobalBuffManager::CalcStageObsidian(stage.monsterKillRewardRate);
    if (drops) grant(Data::ItemsData::ITEM_ID_OBSIDIAN, 1);
    UI::SleepMode* sleep = RefGameManager->SleepMode ? RefGameManager->RefSleepMode.get() : nullptr;
    if (!sleep) return;
    sleep->AddKillCount(1);
    sleep->AddGold(gold);
    sleep->AddObsidian(drops ? 1 : 0);
}
void MonsterProducer::DropEventItems(const MonsterBehaviour& unit) const {
    auto* icons = RollingCurrencyController::Existing();
    if (!icons) return;
    for (const Data::DropEvent& event : DropEventManager::Instance()->mCurrentDropEvent) {
        if (!event.IsRateCheck()) continue;
        int count = event.dropItemCount();
        if (event.plusItem != 0 && Data::ItemsData::Instance()->HasItem(event.plusItem)) ++count;
        icons->CustomRoll(unit.GetTransform().Position(), unit.ColliderHeight(), event.dropItemImg,
                          event.dropItemId, count);
    }
}

float MonsterProducer::ClearMonsterAll() {
    float seconds = 0;
    for (const auto& unit : UnitList(MonsterBhList)) {
        if (!unit || unit->Dead) continue;
        seconds = unit->isBoss ? BossDeathSeconds : DeathSeconds;
        unit->ForceDie();
    }
    MonsterBhList.clear();
    ClearSepcialMonsterAll();
    return seconds;
}
void MonsterProducer::ClearSepcialMonsterAll() {
    for (const auto& unit : UnitList(SpecialMonsterBhList))
        if (unit && !unit->Dead) unit->ForceDie();
    SpecialMonsterBhList.clear();
}
void MonsterProducer::ClearTimeAttackMonsterAll() {
    for (const auto& unit : UnitList(MonsterBhList))
        if (unit && unit->isBoss) m_listTimeAttackBossBuff = BuffManager::Instance()->CopyCurrBuff(*unit);
    ClearMonsterAll();
}

}  // namespace Kazven::Ingame
