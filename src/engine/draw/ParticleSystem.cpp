/*
 * Throws out small pictures in bursts and a steady stream, and lets them fly and fade. Update
 * first moves the particles already there, then, while playing, advances the clock and has Emit
 * add new ones, which start at age 0 and unmoved. Draw changes nothing in the list and works out
 * colour, turn and size from each particle's age. In headless runs the clock still runs and play
 * ends as usual, but no particles are made.
 */
#include "engine/draw/ParticleSystem.h"

#include "engine/core/App.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/templates/Fields.h"

namespace engine {

ENGINE_COMPONENT(ParticleSystem);

namespace {

float Chance(Vec2 range) { return Random::Look(range.x, range.y); }

}  // namespace

void ParticleSystem::Describe(Fields& f) {
    Renderer::Describe(f);
    f("Duration", Duration)("Loop", Loop)("PlayOnEnable", PlayOnEnable)("Delay", Delay)("SimulationSpeed",
                                                                                        SimulationSpeed);
    f("Burst", Burst)("Rate", Rate)("Most", Most)("Shape", Shape)("ShapeSize", ShapeSize)("InWorld", InWorld);
    f("Direction", Direction)("Spread", Spread)("Speed", Speed)("Gravity", Gravity)("Drag", Drag);
    f("Pictures", Pictures)("Life", Life)("Size", Size)("GrowTo", GrowTo)("Turn", Turn)("Spin", Spin)(
        "FacesFlight", FacesFlight)("StartColor", StartColor)("EndColor", EndColor)("FadeIn", FadeIn)(
        "FadeOut", FadeOut)("Light", Light)("Flip", Flip);
}

void ParticleSystem::OnEnable() {
    Renderer::OnEnable();
    if (PlayOnEnable) Play();
}

void ParticleSystem::OnDisable() {
    Renderer::OnDisable();
    Stop();
    Clear();
}

void ParticleSystem::Play() {
    if (playing_) return;
    playing_ = true;
    time_ = 0;
    unborn_ = 0;
    // Makes the first Update past the delay throw a burst. Particles left from an earlier play are
    // kept.
    rounds_ = 0;
}

void ParticleSystem::Stop() { playing_ = false; }
void ParticleSystem::Clear() { particles_.clear(); }

void ParticleSystem::Update() {
    float step = Time::Delta() * SimulationSpeed;
    bool drawn = App::Current().Options().mode != ShowMode::Headless;
    if (drawn) Move(step);
    if (!playing_) return;
    time_ += step;
    double since = time_ - Delay;
    if (since < 0) return;
    // Counted from 0: with Duration 2 and 5 seconds since the delay this is round 2. Duration 0
    // stays in round 0, so a loop throws one burst and then only streams.
    int round = Duration > 0 ? static_cast<int>(since / Duration) : 0;
    bool over = !Loop && (Duration <= 0 || round > 0);
    if (drawn) {
        // The first burst comes even when `over` is already true, as with Duration 0 without Loop.
        // A long step that skips rounds gives one burst, not one for each.
        if (rounds_ == 0 || (!over && rounds_ <= round))
            for (int i = 0; i < Burst; ++i) Emit();
        // The rest is carried to the next frame: at Rate 30 and steps of 1/60 second each adds
        // 0.5, so every second frame emits one.
        if (!over)
            for (unborn_ += Rate * step; unborn_ >= 1; unborn_ -= 1) Emit();
    }
    rounds_ = round + 1;
    if (over) playing_ = false;
}

void ParticleSystem::Emit() {
    // At the limit a particle is dropped, not put off; the stream counts it as born all the same.
    if (static_cast<int>(particles_.size()) >= Most) return;
    Particle made{};
    switch (Shape) {
        case ParticleShape::Point: break;
        case ParticleShape::Circle:
            // The root spreads the points evenly over the disc: a quarter of them fall within half
            // the radius, which holds a quarter of the area.
            made.position = Affine::Of({}, Random::Look(0, 360), {1, 1})
                                .Point({ShapeSize.x * std::sqrt(Random::Look(0, 1)), 0});
            break;
        case ParticleShape::Edge: made.position = {Random::Look(-0.5f, 0.5f) * ShapeSize.x, 0}; break;
        case ParticleShape::Box:
            made.position = {Random::Look(-0.5f, 0.5f) * ShapeSize.x,
                             Random::Look(-0.5f, 0.5f) * ShapeSize.y};
            break;
    }
    float angle = (Direction + Random::Look(-0.5f, 0.5f) * Spread) * DegreesToRadians;
    made.speed = Vec2{std::cos(angle), std::sin(angle)} * Chance(Speed);
    // Stays above zero because Draw divides by it.
    made.life = std::max(Chance(Life), 0.01f);
    made.size = Chance(Size);
    made.turn = Chance(Turn);
    made.spin = Chance(Spin);
    // The draw ends just below the count, so cutting off the fraction gives a valid index: 0 to
    // 2.99 for three pictures.
    made.picture = Pictures.empty()
                       ? 0
                       : static_cast<size_t>(Random::Look(0, static_cast<float>(Pictures.size()) - 0.01f));
    if (InWorld) {
        Affine toWorld = GetTransform().ToWorld();
        made.position = toWorld.Point(made.position);
        made.speed = toWorld.Direction(made.speed);
        made.size *= toWorld.Direction({0, 1}).Length();
    }
    particles_.push_back(made);
}

void ParticleSystem::Move(float step) {
    // Exponential, so the loss does not depend on the frame rate: with Drag 1, 0.37 of the speed
    // is left after a second, however it is cut into steps.
    float kept = std::exp(-Drag * step);
    for (Particle& particle : particles_) {
        particle.age += step;
        particle.speed = particle.speed * kept + Gravity * step;
        particle.position += particle.speed * step;
        particle.turn += particle.spin * step;
    }
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
}

void ParticleSystem::Draw(Painter& painter, const Affine& toScreen, Color tint) {
    if (Pictures.empty()) return;
    // Particles in the world were converted by Emit; the object's transform must not be applied to
    // them twice.
    Affine place = InWorld ? toScreen : toScreen * GetTransform().ToWorld();
    for (const Particle& particle : particles_) {
        // `Pictures` is public and may have become shorter since the particle was made.
        const Sprite& picture = Pictures[std::min(particle.picture, Pictures.size() - 1)];
        if (!picture) continue;
        float share = particle.age / particle.life;
        Color color = Lerp(StartColor, EndColor, share) * tint;
        if (share < FadeIn) color.a *= share / FadeIn;
        // Move removes particles at the end of life, so `share` is below 1. With FadeOut 0.3 a
        // share of 0.85 leaves half the alpha; 0 never gets to the division.
        if (1 - share < FadeOut) color.a *= (1 - share) / FadeOut;
        float turn = particle.turn;
        if (FacesFlight) turn += std::atan2(particle.speed.y, particle.speed.x) / DegreesToRadians;
        float longer = std::max({picture->size.x, picture->size.y, 1.0f});
        // Scales the longer side to the particle's size: a 200 × 100 picture at size 50 becomes 50
        // × 25.
        Vec2 size = picture->size * (particle.size * Lerp(1, GrowTo, share) / longer);
        Vec2 scale{Flip.x >= 0.5f ? -1.0f : 1.0f, Flip.y >= 0.5f ? -1.0f : 1.0f};
        PictureLook look;
        look.tint = color;
        look.light = Light;
        painter.Picture(place * Affine::Of(particle.position, turn, scale), {size * -0.5f, size}, picture,
                        look);
    }
}

}  // namespace engine
