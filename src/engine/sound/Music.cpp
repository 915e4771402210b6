/*
 * Plays one piece at a time and fades between pieces as a small state machine. Play and Stop note
 * what is wanted, and Play begins at once if nothing sounds. Step moves the volume and changes the
 * piece when the old one is silent. The position comes from the clock, so it also holds where
 * nothing is heard.
 */
#include "engine/sound/Music.h"

#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace engine {

namespace {

constexpr float FallTime = 0.3f, RiseTime = 3;  // seconds from full volume to silence, and back
// A player who leaves a screen often opens the next one: until it is clear that he does not, the music stays
// soft.
constexpr float Patience = 2;

}  // namespace

double Music::Place() const {
    const AssetInfo* piece = Get<Catalogue>().Find(now_.clip);
    double length = piece ? piece->details["seconds"].AsDouble() : 0;
    double played = Time::RealSinceStart() - began_;
    return length > 0 ? std::fmod(played, length) : played;
}

void Music::Play(const std::string& clip, bool loop) {
    // Asking again for the piece that is fading out takes the leaving back, and it rises again.
    leaving_ = !now_.clip.empty() && now_.clip != clip;
    if (leaving_)
        next_ = {clip, loop};
    else if (now_.clip.empty())
        Begin({clip, loop});
}

void Music::Stop() {
    leaving_ = true;
    next_ = {};
}

void Music::SetVolume(float volume) {
    if (volume > wanted_ && volume_ > 0) patience_ = Patience;
    wanted_ = volume;
}

void Music::Step(float delta) {
    if (now_.clip.empty()) return;
    patience_ -= delta;
    float goal = leaving_ ? 0 : wanted_;
    // With a delta of 0.03 the volume falls by at most 0.1 or rises by at most 0.01, and it does
    // not rise while patience_ lasts.
    volume_ += std::clamp(goal - volume_, -delta / FallTime, patience_ > 0 ? 0 : delta / RiseTime);
    if (leaving_ && volume_ <= 0) {
        Leave();
        if (!next_.clip.empty()) Begin(std::exchange(next_, {}));
    }
    Tell();
}

void Music::Begin(Piece piece) {
    now_ = std::move(piece);
    leaving_ = false;
    patience_ = 0;
    double place = left_[now_.clip];
    // Resuming at 20 when the clock shows 100 puts the start at 80, so Place() gives 20 at once.
    began_ = Time::RealSinceStart() - place;
    volume_ = place > 0 ? 0 : wanted_;  // a first note needs no fading
    if (!heard_) return;
    Mix_Music* music = Mix_LoadMUS(Get<Catalogue>().FileOf(now_.clip).string().c_str());
    music_.reset(music, Mix_FreeMusic);
    Tell();
    if (!music || Mix_FadeInMusicPos(music, now_.loop ? -1 : 1, 0, place))
        Log::Warn("Sound", "'" + now_.clip + "' cannot be played: " + Mix_GetError());
}

void Music::Leave() {
    // Place() needs now_, so the position is kept before now_ is cleared.
    const AssetInfo* piece = Get<Catalogue>().Find(now_.clip);
    if (piece && piece->details["resumes"].AsBool()) left_[now_.clip] = Place();
    now_ = {};
    music_.reset();
}

void Music::Tell() const {
    if (music_) Mix_VolumeMusic(static_cast<int>(std::lround(volume_ * MIX_MAX_VOLUME)));
}

}  // namespace engine
