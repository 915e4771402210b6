#pragma once

#include <memory>
#include <string>

#include "engine/math/Color.h"
#include "foundation/enums/EAttr.h"
#include "foundation/enums/ERace.h"
#include "foundation/enums/ERank.h"
#include "items/inventory/Item.h"
#include "stats/Status.h"
#include "stats/characters/CharacterSkill.h"

namespace Kazven::Enums {

ENGINE_ENUM(ECharType, Pet, Witch, Monster, Pvp_Pet, Pvp_Monster)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ECharType;
}

namespace Kazven::Data {

// Everything that fights: a kind, a level, final stats and skills.
class Character : public Item {
public:
    ECharType CType = ECharType::Pet;
    std::string Uid;  // among its kind
    int Lv = 0, Elite = 0;
    ERank Rank = ERank::R;
    std::shared_ptr<CharacterSkillBucket> SkBucket;
    Status Stat;  // final

    Character() = default;
    // Each has its own identity and skills: what makes another one of a character says how much it takes over.
    Character(const Character&) = delete;
    Character& operator=(const Character&) = delete;

    virtual Status StatOrg() const = 0;  // from the table, at level 1
    virtual float PowerAtk() const;
    virtual float PowerDef() const;
    virtual std::string Name() const = 0;
    virtual std::string Desc() const = 0;
    virtual std::string Code() const = 0;  // of its art
    virtual EAttr Attr() const = 0;
    virtual std::string AttrStr() const = 0;
    virtual ERace Race() const = 0;
    virtual std::string RaceStr() const = 0;
    virtual std::shared_ptr<Character> Clone() const { return nullptr; }

    std::string StrPowerAtk() const;
    std::string StrPowerDef() const;
    std::string LvDotLv() const { return "Lv." + std::to_string(Lv); }
    std::string IconCharacter() const { return std::to_string(Id); }
    std::string IconAttr() const;
    std::string IconRace() const;
    std::string IconRank() const;
    std::string IconAttrBig() const;
    std::string FrameRank() const;
    engine::Color ColorRank() const;

    bool Equals(const Character* other) const { return other && Uid == other->Uid; }

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

// A character that the player grows.
class PlayableCharacter : public Character {
public:
    virtual void CalculateStat() = 0;
    virtual void SetSkills() = 0;

    // Copies held besides the character itself.
    int Stack() const;
    void SetStack(int count) { Cnt = count; }
    bool Same(const PlayableCharacter& other) const { return Code() == other.Code(); }
    // Hands new values to the unit on the battlefield, when there is one.
    void ApplyDataIfDeckDragon() const;
};

}  // namespace Kazven::Data
