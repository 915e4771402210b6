#include "screens/menus/events/EventCells.h"

#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIEventPage_Reward);

void kzUIEventPage_Reward::Describe(engine::Fields& f) {
    f("refReward", refReward)("tmpDay", tmpDay)("imgBack", imgBack);
    f("spriteEnable", spriteEnable)("spriteDisable", spriteDisable)("spriteCurrent", spriteCurrent);
    f("ColorEnable", ColorEnable)("ColorDisable", ColorDisable)("ColorCurrent", ColorCurrent);
    f("objSelect", objSelect)("objClear", objClear);
}

void kzUIEventPage_Reward::SetData(const std::string& text, const Data::Reward& reward, State state) {
    using enum State;
    bool isCurrent = state == Open || state == Taken;
    const engine::Sprite& back = isCurrent ? spriteCurrent : state == Past ? spriteDisable : spriteEnable;
    if (back) Picture(imgBack, back);
    if (tmpDay) tmpDay->Color = isCurrent ? ColorCurrent : state == Past ? ColorDisable : ColorEnable;
    Write(tmpDay, text);
    if (refReward) refReward->SetItem(reward);
    Show(objSelect, state == Open);
    Show(objClear, state == Past || state == Taken);
}

}  // namespace Kazven::UI
