#include "engine/sound/Sound.h"

#include <SDL_mixer.h>

#include <cmath>
#include <map>

#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/sound/AudioSource.h"

namespace engine {

namespace {

constexpr int Voices = 48;  // short sounds at once; more are not heard
constexpr int NoChannel = -1, Music = -2;

int MixerVolume(float volume) { return static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)); }

}  // namespace

// What SDL plays: short sounds each on a channel of their own, one piece of music besides.
struct Sound::Impl {
    struct Playing {
        const AudioSource* source;
        std::string clip;
        bool own, loop;
        float volume;
        int channel;
        double until;  // where nothing is heard
    };

    std::vector<Playing> playing;
    std::map<std::string, Mix_Chunk*, std::less<>> chunks;
    Mix_Music* music = nullptr;
    bool heard = false;

    Impl() {
        if (App::Current().Options().mode != ShowMode::Window) return;
        heard = Mix_OpenAudio(48000, AUDIO_S16SYS, 2, 1024) == 0;
        if (heard)
            Mix_AllocateChannels(Voices);
        else
            Log::Warn("Sound", std::string("there is no sound device: ") + Mix_GetError());
    }
    ~Impl() {
        if (!heard) return;
        Mix_HaltChannel(-1);
        EndMusic();
        for (auto& [clip, chunk] : chunks) Mix_FreeChunk(chunk);
        Mix_CloseAudio();
    }

    void EndMusic() {
        if (music) Mix_FreeMusic(music);
        music = nullptr;
    }

    int Begin(const std::string& clip, bool loop, float volume) {
        if (!heard) return NoChannel;
        auto& catalogue = Get<Catalogue>();
        const AssetInfo* asset = catalogue.Find(clip);
        if (!asset) return NoChannel;
        std::string file = catalogue.FileOf(clip).string();
        if (asset->kind == "music") {
            std::erase_if(playing, [](const Playing& voice) { return voice.channel == Music; });
            EndMusic();
            music = Mix_LoadMUS(file.c_str());
            Mix_VolumeMusic(MixerVolume(volume));
            if (music && Mix_PlayMusic(music, loop ? -1 : 1) == 0) return Music;
            Log::Warn("Sound", "'" + clip + "' cannot be played: " + Mix_GetError());
            return NoChannel;
        }
        auto [known, added] = chunks.try_emplace(clip, nullptr);
        if (added) {
            known->second = Mix_LoadWAV(file.c_str());
            if (!known->second) Log::Warn("Sound", "'" + clip + "' cannot be played: " + Mix_GetError());
        }
        int channel = known->second ? Mix_PlayChannel(-1, known->second, loop ? -1 : 0) : NoChannel;
        if (channel >= 0) Mix_Volume(channel, MixerVolume(volume));
        return channel;
    }

    void End(const Playing& voice) {
        if (voice.channel >= 0) Mix_HaltChannel(voice.channel);
        if (voice.channel == Music) EndMusic();
    }

    static bool HasEnded(const Playing& voice) {
        if (voice.channel >= 0) return !Mix_Playing(voice.channel);
        if (voice.channel == Music) return !Mix_PlayingMusic();
        return !voice.loop && Time::SinceStart() >= voice.until;
    }

    void EndIf(const std::function<bool(const Playing&)>& condition) {
        for (const Playing& voice : playing)
            if (condition(voice)) End(voice);
        std::erase_if(playing, condition);
    }
};

Sound::Sound() : impl_(std::make_unique<Impl>()) {}
Sound::~Sound() = default;

std::vector<Sound::Voice> Sound::Playing() const {
    std::vector<Voice> voices;
    for (const auto& voice : impl_->playing) voices.push_back({voice.clip, voice.volume, voice.loop});
    return voices;
}

void Sound::Play(const AudioSource& source, const std::string& clip, bool own, bool loop) {
    if (own) impl_->EndIf([&](const auto& voice) { return voice.source == &source && voice.own; });
    float volume = source.Mute() ? 0 : source.Volume();
    int channel = impl_->Begin(clip, loop, volume);
    if (impl_->heard && channel == NoChannel) return;
    const AssetInfo* asset = Get<Catalogue>().Find(clip);
    double until = Time::SinceStart() + (asset ? asset->details["seconds"].AsDouble() : 0);
    impl_->playing.push_back({&source, clip, own, loop, volume, channel, until});
}

void Sound::Stop(const AudioSource& source) {
    impl_->EndIf([&](const auto& voice) { return voice.source == &source; });
}

bool Sound::IsPlaying(const AudioSource& source) const {
    for (const auto& voice : impl_->playing)
        if (voice.source == &source && voice.own) return true;
    return false;
}

void Sound::Adjust(const AudioSource& source) {
    for (auto& voice : impl_->playing) {
        if (voice.source != &source) continue;
        voice.volume = source.Mute() ? 0 : source.Volume();
        if (voice.channel >= 0) Mix_Volume(voice.channel, MixerVolume(voice.volume));
        if (voice.channel == Music) Mix_VolumeMusic(MixerVolume(voice.volume));
    }
}

void Sound::EndFrame() { std::erase_if(impl_->playing, Impl::HasEnded); }

void Sound::Pause(bool paused) {
    if (!impl_->heard) return;
    if (paused) {
        Mix_Pause(-1);
        Mix_PauseMusic();
    } else {
        Mix_Resume(-1);
        Mix_ResumeMusic();
    }
}

}  // namespace engine
