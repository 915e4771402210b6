#include "ui/SoundInfo.h"

#include "engine/templates/Fields.h"
#include "engine/ui/Button.h"
#include "ui/AudioController.h"

namespace Kazven {

ENGINE_COMPONENT(SoundInfo);
ENGINE_COMPONENT(SoundUpdater);

void SoundInfo::Describe(engine::Fields& f) { f("eSound", eSound)("audioClip", audioClip); }

void SoundUpdater::Awake() {
    if (auto* button = GetComponent<engine::Button>())
        button->OnClick.Add(*this, AudioController::PlayClickButton);
}
// A toggle's own event also tells what code has set.
void SoundUpdater::OnPointerClick(const engine::PointerEvent&) {
    if (auto* toggle = GetComponent<engine::Toggle>(); toggle && toggle->IsUsable())
        AudioController::PlayClickButton();
}

}  // namespace Kazven
