#pragma once

#include "engine/objects/Component.h"

namespace Kazven::UI {

// The skill buttons of the pets on the field.
class CharacterSkillPlate final : public engine::Component {
public:
    void Initialize();  // for the party as it stands now

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
