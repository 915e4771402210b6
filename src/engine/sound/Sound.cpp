/*
 * Keeps a list of the voices that sound and drives SDL_mixer along with it. Short sounds get a
 * mixer channel each, while music goes to one Music object that fades by itself. Play adds a
 * voice, Stop and Adjust find voices by the address of their source, and EndFrame drops those that
 * have ended and moves the music on. Without a device the list is kept just the same.
 */
#include "engine/sound/Sound.h"

#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <random>

#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Music.h"

namespace engine {

namespace {

constexpr int Voices = 48;  // short sounds at once; more are not heard
constexpr int NoChannel = -1;
// Equal sounds that begin closer together than this, in seconds, are not told apart: they only add up.
constexpr double Closest = 0.08;

int MixerVolume(float volume) { return static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)); }

// Only a game that is played in a window is heard.
struct Speaker {
    bool open = false;

    Speaker() {
        if (App::Current().Options().mode != ShowMode::Window) return;
        open = Mix_OpenAudio(48000, AUDIO_S16SYS, 2, 1024) == 0;
        if (open)
            Mix_AllocateChannels(Voices);
        else
            Log::Warn("Sound", std::string("there is no sound device: ") + Mix_GetError());
    }
    ~Speaker() {
        if (open) Mix_CloseAudio();
    }
};

}  // namespace

// What SDL plays: short sounds each on a channel of their own, and the music besides.
struct Sound::Impl {
    struct Playing {
        const AudioSource* source;
        std::string clip;
        bool own, loop, music;
        float volume;
        int channel;
        double began, until;  // where nothing is heard, it ends then
    };

    // Declared first, so destroyed last: the device closes after the music and the chunks are
    // freed. Music also needs `open` when it is built.
    Speaker speaker;
    Music music{speaker.open};
    std::vector<Playing> playing;
    std::map<std::string, Mix_Chunk*, std::less<>> chunks;  // by file
    std::map<std::string, size_t, std::less<>> takes;       // the last one that was played, by clip
    std::minstd_rand chance;                                // the game's own must not hang on what is heard

    ~Impl() {
        // No channel may still play a chunk when it is freed.
        if (speaker.open) Mix_HaltChannel(-1);
        for (auto& [file, chunk] : chunks) Mix_FreeChunk(chunk);
    }

    // A sound that is heard often has several takes: never the same one twice in a row.
    std::string FileOf(const std::string& clip, const AssetInfo& asset) {
        auto file = Get<Catalogue>().FileOf(clip);
        const auto& names = asset.details["takes"].GetList();
        if (names.size() < 2) return file.string();
        size_t& take = takes[clip];
        // Steps on by 1 to size - 1, so it cannot land on the last take again: of three, take 1 is
        // followed by 2 or 0.
        take = (take + 1 + chance() % (names.size() - 1)) % names.size();
        return file.replace_filename(names[take].GetText()).string();
    }

    int Begin(const std::string& clip, const AssetInfo& asset, bool loop, float volume) {
        // A file that fails to load stays in the map as null, so it is tried and warned about
        // once.
        auto [known, added] = chunks.try_emplace(FileOf(clip, asset), nullptr);
        if (added) {
            known->second = Mix_LoadWAV(known->first.c_str());
            if (!known->second) Log::Warn("Sound", "'" + clip + "' cannot be played: " + Mix_GetError());
        }
        // SDL_mixer gives -1, the same as NoChannel, when all channels are busy.
        int channel = known->second ? Mix_PlayChannel(-1, known->second, loop ? -1 : 0) : NoChannel;
        if (channel >= 0) Mix_Volume(channel, MixerVolume(volume));
        return channel;
    }

    void End(const Playing& voice) {
        if (voice.channel >= 0) Mix_HaltChannel(voice.channel);
        if (voice.music) music.Stop();
    }

    // Music and unheard voices have no channel; they end by the clock, unless they loop.
    static bool HasEnded(const Playing& voice) {
        if (voice.channel >= 0) return !Mix_Playing(voice.channel);
        return !voice.loop && Time::SinceStart() >= voice.until;
    }

    // The condition is asked twice for a voice that stays or goes and must answer alike both
    // times, or a voice could leave the list while its channel plays on.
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
    // Music is asked directly, since a piece can still be fading after its voice has left the
    // list.
    if (const Music& music = impl_->music; !music.Clip().empty())
        voices.push_back({music.Clip(), music.Volume(), music.Loops(), music.Place()});
    for (const auto& voice : impl_->playing)
        if (!voice.music)
            voices.push_back({voice.clip, voice.volume, voice.loop, Time::SinceStart() - voice.began});
    return voices;
}

void Sound::Play(const AudioSource& source, const std::string& clip, bool own, bool loop) {
    const AssetInfo* asset = Get<Catalogue>().Find(clip);
    if (!asset) return;
    float volume = source.Mute() ? 0 : source.Volume();
    double now = Time::SinceStart();
    bool isMusic = asset->kind == "music";
    auto sameNow = [&](const auto& voice) {
        // After a start at 1.00, the same clip is dropped at 1.05 and plays at 1.10. Muted and
        // looping voices do not count.
        return voice.clip == clip && !voice.loop && voice.volume > 0 && now - voice.began < Closest;
    };
    if (!isMusic && !loop && volume > 0 && std::ranges::any_of(impl_->playing, sameNow)) return;

    // If the source's own voice is music, this starts its fade; music.Play below takes that back
    // when the piece is the same.
    if (own) impl_->EndIf([&](const auto& voice) { return voice.source == &source && voice.own; });
    int channel = NoChannel;
    if (isMusic) {
        // Just the entry goes, without End(): Music itself fades the old piece into the new one.
        std::erase_if(impl_->playing, [](const auto& voice) { return voice.music; });
        impl_->music.SetVolume(volume);
        impl_->music.Play(clip, loop);
    } else if (impl_->speaker.open) {
        channel = impl_->Begin(clip, *asset, loop, volume);
        // Nothing sounds, so no voice is listed.
        if (channel == NoChannel) return;
    }
    double until = now + asset->details["seconds"].AsDouble();
    impl_->playing.push_back({&source, clip, own, loop, isMusic, volume, channel, now, until});
}

void Sound::Stop(const AudioSource& source) {
    impl_->EndIf([&](const auto& voice) { return voice.source == &source; });
}

// A voice counts until EndFrame has removed it, even if its sound ended during the frame.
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
        if (voice.music) impl_->music.SetVolume(voice.volume);
    }
}

void Sound::EndFrame() {
    std::erase_if(impl_->playing, Impl::HasEnded);
    impl_->music.Step(Time::Delta());
}

void Sound::Pause(bool paused) {
    if (!impl_->speaker.open) return;
    if (paused) {
        Mix_Pause(-1);
        Mix_PauseMusic();
    } else {
        Mix_Resume(-1);
        Mix_ResumeMusic();
    }
}

}  // namespace engine
