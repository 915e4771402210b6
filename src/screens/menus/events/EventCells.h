#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/widgets/UIItemCommon.h"

namespace Kazven::UI {

// A reward on an event's board: a day of a calendar, or a goal.
class kzUIEventPage_Reward final : public engine::Component {
public:
    enum class State { Past, Taken, Open, ToCome };

    engine::Ref<UIItemCommon> refReward;
    engine::Ref<engine::Text> tmpDay;
    engine::Ref<engine::Image> imgBack;
    engine::Sprite spriteEnable, spriteDisable, spriteCurrent;  // to come, past, open or taken just now
    engine::Color ColorEnable, ColorDisable, ColorCurrent;      // of the text, likewise
    engine::Ref<engine::SceneObject> objSelect, objClear;       // can be taken, was taken

    void SetData(const std::string& text, const Data::Reward& reward, State state);
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
