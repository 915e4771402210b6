/*
 * Fades with one tween for each graphic, from the alpha it has at the call, so a fade turned round
 * midway goes on from there. Start calls Ready before Play, since Ready sets the count that FadeTo
 * goes by.
 */
#include "foundation/motion/ObjectFader.h"

#include <utility>

#include "engine/templates/Fields.h"

namespace Kazven::Action {

ENGINE_COMPONENT(ObjectFader);

void ObjectFader::Start() {
    Ready();
    if (AutoPlay) Play();
}

void ObjectFader::PlayRewind() {
    // mRewind tells what this call does and is flipped for the next; calling Play or Rewind
    // directly does not change it.
    if (std::exchange(mRewind, !mRewind))
        Rewind();
    else
        Play();
}

void ObjectFader::FadeTo(float alpha) {
    // Two fades must not pull at the same alpha.
    for (engine::Tween& fade : fades_) fade.Stop();
    fades_.clear();
    // The second bound matters when the list has shrunk since Ready.
    for (size_t i = 0; i < mCount && i < UIGraphicArray.size(); ++i)
        if (engine::Graphic* graphic = UIGraphicArray[i].get())
            fades_.push_back(engine::Tween::To(*graphic, graphic->Color.a, alpha, Duration).Delay(Delay));
}

void ObjectFader::Describe(engine::Fields& f) {
    KazvenAction::Describe(f);
    f("Type", Type)("UIGraphicArray", UIGraphicArray)("Delay", Delay)("Duration", Duration)("AutoPlay",
                                                                                            AutoPlay)
        .Operation("PlayRewind", &ObjectFader::PlayRewind);
}

}  // namespace Kazven::Action
