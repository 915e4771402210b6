#pragma once

#include <string>

#include "engine/draw/Sprite.h"
#include "engine/objects/Component.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EStat.h"
#include "foundation/enums/EStatType.h"
#include "stats/pets/PetInfo.h"

namespace Kazven::Data {
class Character;
class Status;
}  // namespace Kazven::Data

namespace Kazven::UI {

// What stands before its value. A stat, its percentage and its factor share one.
engine::Sprite GetStatIcon(EStatType stat);

// Attack, defence and health. While it shows, its numbers count up to the new ones.
class CharacterStatus final : public engine::Component {
public:
    engine::Ref<engine::Text> textAtk, textDef, textHp;

    void SetStatus(const Data::Status& status, bool useComma);
    void SetStatus(float atk, float def, float hp);
    void SetStatus_ConvertString(const Data::Status& status);
    void SetStatusKBM(float atk, float def, float hp);
    void SetStatusRate(const Data::Status& status, bool useTween);  // without `useTween` nothing changes
    void SetStatusValue(const Data::Status& status);                // as what is added
    void SetStatusTimeAttack(const std::string& def);               // of a boss that cannot die

    void Awake() override;
    void Describe(engine::Fields& f) override;

private:
    using Count = void (*)(engine::Text& text, float value, float duration);
    void CountTo(Count count, const Data::Status& status);
};

// Attack and defence power. While it shows, its numbers count up to the new ones.
class kzUICharacterPower final : public engine::Component {
public:
    engine::Ref<engine::Text> textAtk, textDef;

    void SetStatus_ConvertString(const Data::Character& character);
    void SetStatus_ConvertString(const Data::Status& status);
    void SetStatus_ConvertString(float atk, float def);

    void Describe(engine::Fields& f) override;
};

// A value, and what it will be.
class kzUIStatWithNext final : public engine::Component {
public:
    engine::Ref<engine::Text> textCurrent, textNext;
    engine::Ref<engine::SceneObject> objArrow;

    void SetValue(EStatType stat, double current, double next, bool isNext);
    void SetValue(EStat stat, double current, double next, bool isNext);
    void SetValue(EGrowthBuffType type, double current, double next, bool isNext);
    void SetValue(int current, int next, bool isNext);
    void SetValue(const std::string& current, const std::string& next, bool isNext);

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
