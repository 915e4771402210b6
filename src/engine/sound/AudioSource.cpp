/*
 * Passes on to Sound what a game object wants to have played; the source itself keeps its clip and
 * settings, not what is sounding. Clips are checked against the catalogue when they are found or
 * read, so one that is not empty had an entry there.
 */
#include "engine/sound/AudioSource.h"

#include <algorithm>

#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"
#include "engine/sound/Sound.h"

namespace engine {

ENGINE_COMPONENT(AudioSource);

namespace {

bool IsSound(std::string_view address) {
    const AssetInfo* asset = Get<Catalogue>().Find(address);
    return asset && (asset->kind == "sound" || asset->kind == "music");
}

}  // namespace

AudioClip AudioClip::Find(std::string_view address) {
    AudioClip clip;
    if (IsSound(address))
        clip.address_ = address;
    else
        Log::Error("Sound", "there is no sound '" + std::string(address) + "'");
    return clip;
}

void FieldTraits<AudioClip>::Read(AudioClip& field, const Value& from, FieldContext& context) {
    field = {};
    if (from.IsNothing() || from == Value("")) return;
    if (!fields::Expect(from.IsText(), "the name of a sound", from, context)) return;
    // Find checks too, but would write to the log; this way the message goes through the context
    // of the field.
    if (!IsSound(from.GetText())) return context.Error("there is no sound '" + from.GetText() + "'");
    field = AudioClip::Find(from.GetText());
}

void AudioSource::Play() {
    if (Clip && IsActive()) Get<Sound>().Play(*this, Clip.Address(), true, Loop);
}
void AudioSource::Stop() { Get<Sound>().Stop(*this); }
void AudioSource::PlayOneShot(const AudioClip& clip) {
    if (clip && IsActive()) Get<Sound>().Play(*this, clip.Address(), false, false);
}
bool AudioSource::IsPlaying() const { return Get<Sound>().IsPlaying(*this); }

void AudioSource::SetMute(bool mute) {
    mute_ = mute;
    // Voices that already play keep their own copy of the volume, so they have to be told.
    Get<Sound>().Adjust(*this);
}
void AudioSource::SetVolume(float volume) {
    volume_ = std::clamp(volume, 0.0f, 1.0f);
    Get<Sound>().Adjust(*this);
}

void AudioSource::OnEnable() {
    if (PlayOnAwake) Play();
}
// Ends the one-shots too, and with them the pointers to this source that Sound keeps.
void AudioSource::OnDisable() { Stop(); }

void AudioSource::Describe(Fields& f) {
    f("Clip", Clip)("Loop", Loop)("PlayOnAwake", PlayOnAwake)("Mute", mute_)("Volume", volume_);
}

}  // namespace engine
