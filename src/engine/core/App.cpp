#include "engine/core/App.h"

#include <algorithm>
#include <csignal>
#include <mutex>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/core/TypeName.h"
#include "engine/draw/Painter.h"
#include "engine/objects/ObjectTree.h"
#include "engine/routines/Scheduler.h"

namespace engine {

namespace {

App* current = nullptr;
bool quitting = false;

struct Clock {
    float delta = 0, unscaledDelta = 0;
    double sinceStart = 0, realSinceStart = 0;
    double unspent = 0;  // time that fixed steps have not covered yet
    uint64_t frames = 0;
};
Clock clock;

std::mutex postLock;
std::vector<std::function<void()>> posted;

constexpr double LongestFrame = 0.25;  // seconds; what is longer counts as this

}  // namespace

float Time::Delta() { return clock.delta; }
float Time::UnscaledDelta() { return clock.unscaledDelta; }
double Time::SinceStart() { return clock.sinceStart; }
double Time::RealSinceStart() { return clock.realSinceStart; }
uint64_t Time::FrameCount() { return clock.frames; }

App::App(AppOptions options) : options_(std::move(options)) {
    if (current) throw std::logic_error("there is an App already");
    current = this;
    quitting = false;
    clock = {};
    std::signal(SIGPIPE, SIG_IGN);  // the log's reader may go, and a server: no reason to end unsaved
    Log::BeginRun();
    ComponentClass::CheckNames();
    if (options_.seed) Random::Seed(options_.seed);
    Get<routines::Scheduler>();
    Get<ObjectTree>();
    if (options_.mode != ShowMode::Headless) Get<Painter>();
}

App::~App() {
    Quit();
    Get<ObjectTree>().Clear();
    // The last made goes first.
    while (!services_.empty()) {
        auto ending = std::move(services_.back());
        services_.pop_back();
        std::ranges::replace(places_, ending.get(), nullptr);
    }
    {
        std::lock_guard guard(postLock);
        posted.clear();
    }
    current = nullptr;
}

App& App::Current() {
    if (!current) throw std::logic_error("no App is running");
    return *current;
}
bool App::IsRunning() { return current != nullptr; }
bool App::IsQuitting() { return quitting; }

size_t App::NewPlace() {
    static size_t places = 0;
    return places++;
}

void App::Add(size_t place, std::unique_ptr<Service> service) {
    if (places_.size() <= place) places_.resize(place + 1);
    places_[place] = service.get();
    services_.push_back(std::move(service));
}

void App::ForServices(const std::function<void(Service&)>& action) {
    for (size_t i = 0; i < services_.size(); ++i) {
        Service& service = *services_[i];
        try {
            action(service);
        } catch (const std::exception& failure) {
            Log::ErrorOnce("App", TypeName(typeid(service)) + ": " + failure.what());
        }
    }
}

void App::Step(double seconds) {
    auto& tree = Get<ObjectTree>();
    auto& scheduler = Get<routines::Scheduler>();
    double length = std::clamp(seconds, 0.0, LongestFrame);
    clock.unscaledDelta = static_cast<float>(std::max(seconds, 0.0));
    clock.delta = static_cast<float>(length);
    clock.sinceStart += length;
    clock.realSinceStart += std::max(seconds, 0.0);
    ++clock.frames;

    ForServices([](Service& service) { service.BeginFrame(); });
    MainThread::Drain();
    tree.RunStarts();

    clock.unspent += length;
    while (clock.unspent >= Time::FixedStep() - 1e-9) {
        clock.unspent -= Time::FixedStep();
        tree.RunFixedUpdates();
        ForServices([](Service& service) { service.FixedStep(Time::FixedStep()); });
    }

    // What is made within a frame starts before it is drawn: it would show unfilled.
    tree.RunStarts();
    tree.RunUpdates();
    scheduler.Run(false);
    ForServices([](Service& service) { service.Animate(Time::Delta()); });
    tree.RunStarts();
    tree.RunLateUpdates();
    tree.RunStarts();
    if (options_.mode == ShowMode::Window) Draw();
    scheduler.Run(true);
    tree.BuryDestroyed();
    tree.ChangeScene();
    ForServices([](Service& service) { service.EndFrame(); });
    if (quitRequested_) Quit();
}

void App::Run(double seconds) {
    constexpr double Frame = 1.0 / 60;
    for (double end = clock.sinceStart + seconds; clock.sinceStart < end - 1e-6 && !quitDone_;)
        Step(std::min(Frame, end - clock.sinceStart));
}

void App::Draw() {
    auto& painter = Get<Painter>();
    painter.BeginPicture();
    ForServices([](Service& service) { service.Draw(); });
    painter.EndPicture();
}

void App::Pause(bool paused) {
    Get<ObjectTree>().ForEachActive("OnApplicationPause",
                                    [=](Component& component) { component.OnApplicationPause(paused); });
    ForServices([=](Service& service) { service.Pause(paused); });
}

void App::Quit() {
    if (quitDone_) return;
    quitDone_ = quitRequested_ = true;
    Get<ObjectTree>().ForEachActive("OnApplicationQuit",
                                    [](Component& component) { component.OnApplicationQuit(); });
    quitting = true;
    ForServices([](Service& service) { service.Quit(); });
}

namespace MainThread {

void Post(std::function<void()> action) {
    std::lock_guard guard(postLock);
    posted.push_back(std::move(action));
}

void Drain() {
    std::vector<std::function<void()>> actions;
    {
        std::lock_guard guard(postLock);
        actions.swap(posted);
    }
    for (const auto& action : actions) {
        try {
            action();
        } catch (const std::exception& failure) {
            Log::Error("MainThread", failure.what());
        }
    }
}

}  // namespace MainThread

}  // namespace engine
