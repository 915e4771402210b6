#include "battle/presentation/DamageTextController.h"

#include <algorithm>
#include <cmath>

#include "battle/core/GameManager.h"
#include "battle/presentation/DamageText.h"
#include "combatants/damage/kzDamageInfo.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Canvas.h"
#include "foundation/IngameUtil.h"
#include "foundation/KZUtils.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(DamageTextController);
ENGINE_COMPONENT(DamageText);

namespace {

constexpr float Shown = 1;     // seconds
constexpr float Clear = 0.6f;  // seconds; an older number has almost faded, and the next one may cover it
// World units. A number stands clear of the unit that was hit, and of the numbers before it.
constexpr float kRandomX = 0.5f;
constexpr engine::Vec2 Beside{1, 2.4f}, BesideBoss{0, 1};
// All units hit a boss in one place. So the numbers are placed as the units are, but closer together: those of units
// behind the front row are further left.
constexpr engine::Vec2 CloserOnBoss{0.3f, 0.35f};
constexpr float FrontRow = -4;
constexpr engine::Vec2 Room{3.1f, 1};  // of a number
constexpr float Rise = 0.5f;           // after its leap
// If a place is taken, the number looks for another one that far away.
constexpr float Across[] = {0, -3.2f, 3.2f}, Down[] = {0, 1.1f, 2.2f};
// Closer to the right and the upper edge it would begin or end under the menu and the strip of items.
constexpr engine::Vec2 FromEdges{4.6f, 5.9f};
constexpr int MinorOrder = 19, Order = 20;  // the higher ones cover the others

engine::Vec3 PlaceFor(const kzDamageInfo& hit) {
    if (!hit.target) return hit.position;
    engine::Vec2 beside = hit.target->isBoss ? BesideBoss : Beside;
    float inwards = hit.target->GetTransform().Position().x < hit.position.x ? -beside.x : beside.x;
    engine::Vec2 lane;
    if (hit.target->isBoss && hit.attacker) {
        engine::Vec3 place = hit.attacker->GetTransform().Position();
        lane = {std::min(place.x - FrontRow, 0.0f), place.y - hit.target->GetTransform().Position().y};
    }
    return {hit.position.x + inwards + lane.x * CloserOnBoss.x,
            hit.position.y + beside.y + lane.y * CloserOnBoss.y, hit.position.z};
}

engine::Vec3 InSight(engine::Vec3 place) {
    const engine::Camera* camera = IngameUtil::sMainCamera.get();
    if (!camera) return place;
    engine::Vec2 farthest = camera->View().Max() - FromEdges;
    return {std::min(place.x, farthest.x), std::min(place.y, farthest.y), place.z};
}

// A place where the number covers no other one: below those that are there, because they rise, or beside them. In a
// hail of hits some numbers share a place. Minor ones keep no place from others.
engine::Vec3 ClearOfOthers(const DamageTextPool& numbers, engine::Vec3 wanted, bool isMinor) {
    auto isFree = [&numbers, isMinor](engine::Vec3 place) {
        return std::ranges::none_of(numbers.pool, [place, isMinor](const auto& number) {
            if (number->inPool || !number->damageText || number->damageText->Age() > Clear) return false;
            if (number->damageText->IsMinor() && !isMinor) return false;
            engine::Vec3 away = place - number->damageText->GetTransform().Position();
            return std::abs(away.x) < Room.x && away.y > -Room.y && away.y < Room.y + Rise;
        });
    };
    wanted = InSight(wanted);
    for (float x : Across)
        for (float y : Down)
            if (engine::Vec3 place = InSight(wanted + engine::Vec3(x, -y)); isFree(place)) return place;
    return wanted;
}

}  // namespace

// --- one number

void DamageText::Describe(engine::Fields& f) {
    f("RefText", RefText)("ObjCri", ObjCri);
    f("CriticalColor", CriticalColor)("Size", Size)("CriticalSize", CriticalSize)("MinorSize", MinorSize);
}

void DamageText::Print(const std::string& text, bool isCri, const DamageFontInfo& style) {
    mIsMinor = style.IsMinor;
    if (auto* canvas = Owner().GetComponent<engine::WorldCanvas>())
        canvas->SortingOrder = mIsMinor ? MinorOrder : Order;
    if (RefText) {
        RefText->Color = isCri ? CriticalColor : style.TextColor;
        RefText->Size = mIsMinor ? MinorSize : isCri ? CriticalSize : Size;
        RefText->SetText(text);
    }
    if (ObjCri) ObjCri->SetActive(isCri);
}
void DamageText::UpdateText() {
    mTimer += engine::Time::Delta();
    if (mTimer > Shown)
        if (auto entry = PoolObject.lock()) entry->ReturnToPool();
}

void DamageTextObject::SetReferences() {
    damageText = instance->GetComponent<DamageText>();
    if (damageText) damageText->PoolObject = weak_from_this();
}

// --- all of them

void DamageFontInfo::Describe(engine::Fields& f) { f("TextColor", TextColor)("IsMinor", IsMinor); }
void DamageTextController::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("PoolParent", PoolParent)("InitialObjectCount", InitialObjectCount)("DamageTextPrefab",
                                                                          DamageTextPrefab);
    f("InfoNormal", InfoNormal)("InfoSkill", InfoSkill)("InfoBuff", InfoBuff)("InfoHeal", InfoHeal);
}

void DamageTextController::OnAwake() {
    auto& pool = Owner().AddComponent<DamageTextPool>();
    pool.initialPoolCount = InitialObjectCount;
    pool.PoolParent = PoolParent;
    pool.prefab = DamageTextPrefab;
    pool.Initialize();
    mObjectPool = pool;
}

void DamageTextController::PrintDamageText(const kzDamageInfo& hit) {
    // Asleep, nobody sees the numbers, and nobody takes them back.
    if (!mObjectPool || hit.damage <= 0 || GameManager::Instance()->SleepMode) return;
    DamageFontInfo style = hit.damageType == EDamageType::Skill  ? InfoSkill
                           : hit.damageType == EDamageType::Buff ? InfoBuff
                           : hit.damageType == EDamageType::Heal ? InfoHeal
                                                                 : InfoNormal;
    // The blow that finishes off a weak monster counts as a buff, too.
    if (hit.target && hit.damage >= hit.target->Hp()) style.IsMinor = false;
    engine::Vec3 place = PlaceFor(hit);
    place.x += engine::Random::Range(-kRandomX, kRandomX);
    auto number = mObjectPool->Pop(ClearOfOthers(*mObjectPool, place, style.IsMinor));
    if (number->damageText)
        number->damageText->Print(KZUtils::ConvertDoubleToDisplay(hit.damage), hit.isCri, style);
}

void DamageTextController::UpdateController() {
    if (!mObjectPool) return;
    for (size_t i = 0, count = mObjectPool->pool.size(); i < count; ++i) {
        const auto& number = mObjectPool->pool[i];
        if (!number->inPool && number->damageText) number->damageText->UpdateText();
    }
}
void DamageTextController::ReturnToPoolAll() {
    if (mObjectPool) mObjectPool->ReturnToPoolAll();
}

}  // namespace Kazven::Ingame
