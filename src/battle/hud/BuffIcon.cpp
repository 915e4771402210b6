#include "battle/hud/BuffIcon.h"

#include "combatants/skills/BuffManager.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"

namespace Kazven::UI {

ENGINE_COMPONENT(BuffIcon);

namespace {

constexpr size_t MostIcons = 10;

}  // namespace

void BuffIcon::Describe(engine::Fields& f) { f("IconImg", IconImg)("TimeImg", TimeImg); }

void BuffIcon::SetBuff(const std::shared_ptr<Ingame::_Buff>& buff) {
    shown_ = buff;
    if (IconImg)
        IconImg->Picture =
            engine::Sprite::Find("AtlasSkill/Buff_" + engine::EnumName(buff->BuffEffectType()));
    if (TimeImg) TimeImg->FillAmount = buff->RemainTimeRatio();
    Owner().SetActive(true);
}
void BuffIcon::ResetBuff() {
    shown_ = nullptr;
    Owner().SetActive(false);
    Owner().SetAsLastSibling();
}

void BuffIcons::Refresh(engine::SceneObject* area, engine::SceneObject* iconTemplate,
                        const std::shared_ptr<Ingame::_Buff>& buff) {
    if (!area || !buff) return;
    BuffIcon* free = nullptr;
    for (BuffIcon* icon : area->GetComponentsInChildren<BuffIcon>(true)) {
        if (icon->Shows(*buff)) return icon->SetBuff(buff);
        if (!free && !icon->Owner().ActiveSelf()) free = icon;
    }
    if (!free && iconTemplate && area->ChildCount() < MostIcons)
        free = engine::Instantiate(*iconTemplate, area).GetComponent<BuffIcon>();
    if (free) free->SetBuff(buff);
}
void BuffIcons::Remove(engine::SceneObject* area, const Ingame::_Buff& buff) {
    if (!area) return;
    for (BuffIcon* icon : area->GetComponentsInChildren<BuffIcon>(true))
        if (icon->Shows(buff)) return icon->ResetBuff();
}

}  // namespace Kazven::UI
