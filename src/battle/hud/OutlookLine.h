#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace Kazven::Data {
class Deck;
struct StageInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

// A few words about how a fight will probably go.
class OutlookLine final : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> ObjOutlooks;  // by EOutlook
    bool IsOfRoad = false;  // tells of the boss of the stage where the party fights, while it grows

    void Tell(const Data::StageInfo& stage, const Data::Deck& team);

    void OnEnable() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
