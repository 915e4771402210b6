#pragma once

#include <memory>

#include "engine/ui/Text.h"
#include "ui/KazvenUI.h"

namespace Kazven::Data {
class Character;
}

// What developers put into a scene to look into a battle.
namespace Kazven::KZDebug {

// Changes the level of a pet.
class CharacterDebug final : public UI::KazvenUI {
public:
    engine::Ref<engine::Text> TextName, TextLv;

    void SetDragon(std::shared_ptr<Data::Character> dragon);
    void DebugDragonLevel(int i);
    void DebugDragonEvolution(int evolution);
    void Describe(engine::Fields& f) override;

private:
    std::shared_ptr<Data::Character> mDragon;
};

// Lists the values of all units on the field.
class CharacterStatusViewr final : public engine::Component {
public:
    engine::Ref<engine::Text> Label;
    int RefreshTime = 1;  // seconds

    void Start() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> RefreshCharacterStatus();
};

// Frames a second: now, and on average since it was made.
class FPSManager final : public engine::Component {
public:
    engine::Ref<engine::Text> Label;

    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    float mDt = 0, mTotalDt = 0, mTotalFrame = 0;
};

}  // namespace Kazven::KZDebug
