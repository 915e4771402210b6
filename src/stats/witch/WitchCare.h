#pragma once

namespace Kazven::Data {
class Witch;
}

// What the player does for the witch, each with one press. It is checked at that moment; what stands in the way is
// told, and then nothing is paid and nothing changes.
namespace Kazven::WitchCare {

bool Stepup(Data::Witch& witch);  // to her next step, for arcane stones
// For diamonds. Neither a skin that is sold in another way nor one that is owned takes any.
bool BuySkin(int id);

}  // namespace Kazven::WitchCare
