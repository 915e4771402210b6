#pragma once

#include <string>

namespace engine {
class SkeletonGraphic;
}

namespace Kazven::Data {
class Witch;
}

// The witch between widgets: calmer than in a fight.
namespace Kazven::UI::WitchPuppet {

inline constexpr float CalmPace = 0.7f;

// As she is dressed, with her staff and her book.
void Dress(engine::SkeletonGraphic& puppet, const Data::Witch& witch);
// A robe alone.
void ShowRobe(engine::SkeletonGraphic& puppet, const std::string& skin);

}  // namespace Kazven::UI::WitchPuppet
