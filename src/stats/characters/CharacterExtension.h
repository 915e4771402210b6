#pragma once

#include "stats/Status.h"

namespace Kazven::Data {
class Monster;
class Pet;
class Witch;
struct MonsterInfo;
struct StageInfo;
}  // namespace Kazven::Data

// From table lines, growth and account-wide bonuses to the numbers a unit fights with. Everything is computed
// in single precision in the written order, so that it comes out the same on every machine.
namespace Kazven::CharacterExtension {

// Adds what the whole account gives to a base line.
void CalcCharacterBaseStat(Data::StatusClass& baseStat);

// A pet's line at a level, without changing the pet.
Data::Status CalculateJustStat(const Data::Pet& pet, int lv);
// Set level and final stats.
void CalculateStat(Data::Pet& pet, int lv);
void CalculateStat(Data::Witch& lord, int lv);
void CalculateStat(Data::Monster& monster, int lv, int showLv);

// Levels of a monster in a stage.
int CalcMonsterLv(const Data::MonsterInfo& monster, const Data::StageInfo& stage);
int CalcMonsterShowLv(const Data::MonsterInfo& monster, const Data::StageInfo& stage);

}  // namespace Kazven::CharacterExtension
