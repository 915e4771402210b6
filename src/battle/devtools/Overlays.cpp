#include "battle/devtools/Overlays.h"

#include "battle/core/GameManager.h"
#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/units/MonsterBehaviour.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "ui/Parts.h"

namespace Kazven::KZDebug {

ENGINE_COMPONENT(CharacterDebug);
ENGINE_COMPONENT(CharacterStatusViewr);
ENGINE_COMPONENT(FPSManager);

void CharacterDebug::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("TextName", TextName)("TextLv", TextLv);
    f.Operation("DebugDragonLevel", &CharacterDebug::DebugDragonLevel)
        .Operation("DebugDragonEvolution", &CharacterDebug::DebugDragonEvolution);
}
void CharacterDebug::SetDragon(std::shared_ptr<Data::Character> dragon) {
    mDragon = std::move(dragon);
    UI::Write(TextName, mDragon->Name());
    UI::Write(TextLv, std::to_string(mDragon->Lv));
}
void CharacterDebug::DebugDragonLevel(int i) {
    if (!mDragon || mDragon->Lv + i <= 0) return;
    mDragon->Lv += i;
    DebugDragonEvolution(0);
}
void CharacterDebug::DebugDragonEvolution(int) {
    if (auto playable = std::dynamic_pointer_cast<Data::PlayableCharacter>(mDragon))
        playable->CalculateStat();
}

void CharacterStatusViewr::Describe(engine::Fields& f) { f("Label", Label)("RefreshTime", RefreshTime); }
void CharacterStatusViewr::Start() { StartRoutine(RefreshCharacterStatus()); }
engine::Task<> CharacterStatusViewr::RefreshCharacterStatus() {
    auto list = [](std::string& text, const auto& units) {
        for (const auto& unit : units)
            if (unit && unit->CharData)
                text += engine::Format("{0} Lv.{1} - {2}/{3}/{4}\n", unit->Owner().Name, unit->CharData->Lv,
                                       unit->Atk(), unit->Def(), unit->Hp());
    };
    for (;;) {
        GameManager& game = *GameManager::Instance();
        std::string text = "[Dragon]\n";
        if (game.RefCharacterProducer) list(text, game.RefCharacterProducer->CharacterBhList);
        text += "[Monster]\n";
        if (game.RefMonsterProducer) list(text, game.RefMonsterProducer->MonsterBhList);
        UI::Write(Label, text);
        co_await engine::Seconds(RefreshTime);
    }
}

void FPSManager::Describe(engine::Fields& f) { f("Label", Label); }
void FPSManager::Update() {
    mDt += (engine::Time::UnscaledDelta() - mDt) * 0.1f;
    mTotalDt += mDt;
    ++mTotalFrame;
    if (mDt > 0) UI::Write(Label, engine::Format("{0:F1} (Avg {1:F1}.)", 1 / mDt, mTotalFrame / mTotalDt));
}

}  // namespace Kazven::KZDebug
