#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kazven::Ingame {
class kzGameDirector_Tower;
}

namespace Kazven::UI {

// What a tower floor asks for, and how much of it is left.
class kzUITowerClearCondition final : public engine::Component {
public:
    engine::Ref<engine::Text> textCondition, textValue;
    engine::Ref<engine::Slider> sliderValue;

    // The floor must outlive the widget.
    void SetData(const Ingame::kzGameDirector_Tower& director);
    void Refresh();

    void Describe(engine::Fields& f) override;

private:
    const Ingame::kzGameDirector_Tower* _director = nullptr;
};

}  // namespace Kazven::UI
