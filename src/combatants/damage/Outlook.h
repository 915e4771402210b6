#pragma once

namespace Kazven::Data {
class Deck;
struct StageInfo;
}  // namespace Kazven::Data

namespace Kazven::Ingame {

enum class EOutlook { Good, Open, Poor };

// How the witch and a team will probably fare in a stage that can be lost. It goes by the stats of both sides;
// skills and luck decide what is open.
EOutlook OutlookOf(const Data::StageInfo& stage, const Data::Deck& team);

}  // namespace Kazven::Ingame
