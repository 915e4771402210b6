#pragma once

#include <map>
#include <memory>
#include <string>

namespace engine {

// One piece of music at a time. Its volume glides, quickly down and slowly up, a new piece waits until the old one
// has faded, and a piece whose score says "resumes" goes on where it was left.
class Music {
public:
    explicit Music(bool heard) : heard_(heard) {}

    // One that plays plays on.
    void Play(const std::string& clip, bool loop);
    void Stop();
    void SetVolume(float volume);
    void Step(float delta);  // seconds

    // What sounds now; empty when there is nothing.
    const std::string& Clip() const { return now_.clip; }
    bool Loops() const { return now_.loop; }
    float Volume() const { return volume_; }
    double Place() const;  // seconds from the beginning of the piece

private:
    struct Piece {
        std::string clip;
        bool loop = false;
    };
    void Begin(Piece piece);
    void Leave();
    void Tell() const;  // the volume, to the device

    bool heard_;
    Piece now_, next_;
    bool leaving_ = false;
    float volume_ = 0, wanted_ = 1;
    float patience_ = 0;  // seconds until it grows louder
    double began_ = 0;    // as if it had played from its beginning
    std::map<std::string, double> left_;
    std::shared_ptr<void> music_;  // what the device plays
};

}  // namespace engine
