#pragma once

#include <vector>

#include "engine/data/Enum.h"
#include "engine/draw/Renderer.h"

namespace engine {

// Where particles begin: at one point, in a disc, along a line, in a box.
ENGINE_ENUM(ParticleShape, Point, Circle, Edge, Box);

// Many small pictures that fly and fade: bursts, streams, cones. Works in the world and between widgets;
// lengths are in the units of the object's own tree there.
//
// Two numbers in one field are the least and the most; each particle draws its own value.
class ParticleSystem final : public Renderer {
public:
    // --- time
    float Duration = 1;  // seconds of one round
    bool Loop = false;
    bool PlayOnEnable = true;
    float Delay = 0;  // before the first particle
    float SimulationSpeed = 1;

    // --- how many, and where they begin
    int Burst = 0;   // at once at the begin of every round
    float Rate = 0;  // a second
    int Most = 200;  // at the same time
    ParticleShape Shape = ParticleShape::Point;
    Vec2 ShapeSize;        // Circle: radius; Edge: length; Box: width, height
    bool InWorld = false;  // particles stay behind when the object moves

    // --- how they fly
    float Direction = 90;  // degrees, counter-clockwise from the right
    float Spread = 360;    // degrees around the direction: 0 a ray, 30 a cone, 360 all around
    Vec2 Speed;
    Vec2 Gravity;    // change of speed in a second
    float Drag = 0;  // share of the speed lost in a second

    // --- how they look
    std::vector<Sprite> Pictures;  // each particle takes one of them
    Vec2 Life{1, 1};               // seconds
    Vec2 Size{1, 1};               // of the longer side
    float GrowTo = 1;              // the size at the end of life, as a share
    Vec2 Turn;                     // degrees at the begin
    Vec2 Spin;                     // degrees a second
    bool FacesFlight = false;
    Color StartColor, EndColor;
    float FadeIn = 0, FadeOut = 0.3f;  // shares of the life
    float Light = 0;                   // 1 adds the particles' light to what lies below
    Vec2 Flip;                         // 1 mirrors: x, y

    // Goes on when it plays already.
    void Play();
    // No new particles; those that fly live on.
    void Stop();
    void Clear();
    bool IsPlaying() const { return playing_; }
    // Plays, or particles of it still fly.
    bool IsAlive() const { return playing_ || !particles_.empty(); }

    void Draw(Painter& painter, const Affine& toScreen, Color tint) override;
    void Update() override;
    void OnEnable() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    struct Particle {
        Vec2 position, speed;
        float age, life, size, turn, spin;
        size_t picture;
    };
    void Emit();
    void Move(float step);

    bool playing_ = false;
    double time_ = 0;   // since Play, with the delay
    float unborn_ = 0;  // share of the next particle of the stream
    int rounds_ = 0;    // begun
    std::vector<Particle> particles_;
};

}  // namespace engine
