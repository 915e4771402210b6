#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/sound/AudioSource.h"
#include "foundation/MonoSingleton.h"
#include "foundation/enums/EBGM.h"
#include "foundation/enums/ESFXSound.h"

namespace Kazven {

// The music, the sounds of the interface and those of the battle. What sounds as long as it shows, like a
// laser, carries its own source and copies mute and volume of `SfxAudio`; all else plays once on that.
class AudioController : public MonoSingleton<AudioController> {
public:
    engine::Ref<engine::AudioSource> BgmAudio, SfxAudio, UISfxAudio;
    engine::AudioClip Touch, Damaged;
    engine::Ref<engine::SceneObject> SoundGroup;  // holds a SoundInfo for each sound of the interface

    // The same piece plays on; `NONE` is silence.
    static void PlayBgm(EBGM bgm);
    static void PlaySound(ESFXSound sound);
    static void PlayClickButton() { PlaySound(ESFXSound::button); }
    // Any sound by its address: as loud as the interface, or as the battle. Silent while the game sleeps.
    static void Play(std::string_view sound);
    static void PlayInBattle(std::string_view sound);
    void PlayTouch() { PlayOnce(Touch); }
    void PlayDamaged() { PlayOnce(Damaged); }

    // An effect of the battle that carries its own source, as loud as all of them.
    static void PlayEffect(engine::AudioSource& source);

    static void MuteBGM(bool muted);
    static void MuteSFX(bool muted);
    // Softer while screens lie over the battle.
    static void SetUIAudio() { SetVolumes(0.3f, 0.1f); }
    static void RevertUIAudio() { SetVolumes(1, 0.3f); }

    void Describe(engine::Fields& f) override;

protected:
    void OnAwake() override;

private:
    static void SetVolumes(float music, float effects);
    void PlayOnce(const engine::AudioClip& clip);

    std::map<ESFXSound, engine::AudioClip> m_dicAudioClip;
};

// Sounds whenever its object shows.
class SoundOnShow final : public engine::Component {
public:
    engine::AudioClip Clip;
    bool InBattle = false;  // as loud as the battle, else as the interface

    void OnEnable() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven
