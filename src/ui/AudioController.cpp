#include "ui/AudioController.h"

#include "foundation/OuterServices.h"
#include "ui/SoundInfo.h"

namespace Kazven {

ENGINE_COMPONENT(AudioController);
ENGINE_COMPONENT(SoundOnShow);

void AudioController::Describe(engine::Fields& f) {
    MonoSingleton::Describe(f);
    f("BgmAudio", BgmAudio)("SfxAudio", SfxAudio)("UISfxAudio", UISfxAudio)("Touch", Touch)(
        "Damaged", Damaged)("SoundGroup", SoundGroup);
}

void AudioController::OnAwake() {
    if (SoundGroup)
        for (const SoundInfo* sound : SoundGroup->GetComponentsInChildren<SoundInfo>())
            if (sound->eSound != ESFXSound::None) m_dicAudioClip.emplace(sound->eSound, sound->audioClip);
}

void AudioController::PlayBgm(EBGM bgm) {
    AudioController* audio = Existing();
    if (!audio || !audio->BgmAudio) return;
    engine::AudioSource& music = *audio->BgmAudio;
    if (bgm == EBGM::NONE) {
        music.Stop();
        music.Clip = {};
        return;
    }
    auto piece = engine::AudioClip::Find("Music/" + engine::EnumName(bgm));
    if (music.Clip && music.Clip == piece) return;
    music.Clip = piece;
    music.Play();
}

void AudioController::PlayEffect(engine::AudioSource& source) {
    const AudioController* sounds = Existing();
    if (sounds && sounds->SfxAudio) {
        source.SetMute(sounds->SfxAudio->Mute());
        source.SetVolume(sounds->SfxAudio->Volume());
    }
    source.Play();
}
void AudioController::PlayOnce(const engine::AudioClip& clip) {
    if (UISfxAudio && !UISfxAudio->Mute()) UISfxAudio->PlayOneShot(clip);
}
// Asleep only the music plays on.
void AudioController::Play(std::string_view sound) {
    AudioController* audio = Existing();
    if (audio && !Outer().IsAsleep()) audio->PlayOnce(engine::AudioClip::Find(sound));
}
void AudioController::PlayInBattle(std::string_view sound) {
    const AudioController* audio = Existing();
    if (audio && audio->SfxAudio && !audio->SfxAudio->Mute() && !Outer().IsAsleep())
        audio->SfxAudio->PlayOneShot(engine::AudioClip::Find(sound));
}
void AudioController::PlaySound(ESFXSound sound) {
    AudioController* audio = Existing();
    if (!audio) return;
    if (auto clip = audio->m_dicAudioClip.find(sound); clip != audio->m_dicAudioClip.end())
        audio->PlayOnce(clip->second);
}

void AudioController::MuteBGM(bool muted) {
    const AudioController* audio = Existing();
    if (audio && audio->BgmAudio) audio->BgmAudio->SetMute(muted);
}
void AudioController::MuteSFX(bool muted) {
    const AudioController* audio = Existing();
    if (!audio) return;
    for (const auto& source : {audio->SfxAudio, audio->UISfxAudio})
        if (source) source->SetMute(muted);
}
void AudioController::SetVolumes(float music, float effects) {
    const AudioController* audio = Existing();
    if (!audio) return;
    if (audio->BgmAudio) audio->BgmAudio->SetVolume(music);
    if (audio->SfxAudio) audio->SfxAudio->SetVolume(effects);
}

// --- SoundOnShow

void SoundOnShow::Describe(engine::Fields& f) { f("Clip", Clip)("InBattle", InBattle); }

void SoundOnShow::OnEnable() {
    InBattle ? AudioController::PlayInBattle(Clip.Address()) : AudioController::Play(Clip.Address());
}

}  // namespace Kazven
