#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/App.h"

namespace engine {

class AudioSource;

// All that sounds. Game code plays through AudioSource; tests ask here what a player would hear. In headless
// runs nothing is heard, but all of this holds.
class Sound final : public Service {
public:
    struct Voice {
        std::string clip;
        float volume = 1;  // as heard: 0 when muted
        bool loop = false;
        double at = 0;  // seconds from the clip's beginning
    };

    Sound();
    ~Sound() override;

    std::vector<Voice> Playing() const;

    // For AudioSource. `own`: the source's clip, of which one plays at a time. Of equal sounds that begin
    // together one is enough. Music fades into the next piece.
    void Play(const AudioSource& source, const std::string& clip, bool own, bool loop);
    void Stop(const AudioSource& source);  // the clip and all on top of it
    bool IsPlaying(const AudioSource& source) const;
    void Adjust(const AudioSource& source);  // to its volume and mute

    void EndFrame() override;
    void Pause(bool paused) override;

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine
