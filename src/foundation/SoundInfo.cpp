/*
 * Describes a sound and its clip as named fields, and on Awake ties a click sound to the object's
 * button, if there is one.
 */
#include "foundation/SoundInfo.h"

#include "engine/templates/Fields.h"
#include "engine/ui/Button.h"
#include "foundation/OuterServices.h"

namespace Kazven {

ENGINE_COMPONENT(SoundInfo);
ENGINE_COMPONENT(SoundUpdater);

void SoundInfo::Describe(engine::Fields& f) { f("eSound", eSound)("audioClip", audioClip); }

void SoundUpdater::Awake() {
    if (auto* button = GetComponent<engine::Button>())
        button->OnClick.Add(*this, [] { Outer().PlayClickButton(); });
}

}  // namespace Kazven
