#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

namespace engine {

// Where sound comes from. A source plays its own clip, and any number of others once on top of it; volume and
// mute hold for all of them at once. Music, battle effects and interface effects are one source each; an
// effect may carry its own.
class AudioSource : public Component {
public:
    AudioClip Clip;
    bool Loop = false;
    bool PlayOnAwake = false;  // at every activation

    void Play();  // the clip from its beginning; some music goes on where it was left
    void Stop();
    void PlayOneShot(const AudioClip& clip);
    bool IsPlaying() const;  // its own clip

    bool Mute() const { return mute_; }
    float Volume() const { return volume_; }  // 0 to 1
    void SetMute(bool mute);
    void SetVolume(float volume);

    void OnEnable() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    bool mute_ = false;
    float volume_ = 1;
};

}  // namespace engine
