#pragma once

#include <memory>

#include "engine/objects/Component.h"

namespace Kazven::Data {
class Pet;
}

namespace Kazven::UI {

// The banner that slides in when a pet uses its skill; others wait for their turn.
class kzUICharacterSkill_TimeLine final : public engine::Component {
public:
    void SetData(std::shared_ptr<Data::Pet> pet);
    void Clear();

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
