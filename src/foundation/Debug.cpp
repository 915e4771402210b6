/*
 * Sends messages to the engine's log, draws lines as scene objects of limited life, and offers an
 * assertion and a breakpoint. Overloads with a context add where the object sits, through
 * WithContext and About. The header's format templates end in these overloads, so their output
 * bears the same source name.
 */
#include "foundation/Debug.h"

#include <csignal>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/draw/LineRenderer.h"
#include "engine/objects/Scenes.h"
#include "foundation/motion/AutoDestroy.h"

namespace {

constexpr const char* Source = "Debug";

// A component is named by its owner's path, a dot and its class. Other kinds of object give an
// empty text, which leaves empty brackets in the message.
std::string About(const engine::Object& context) {
    if (auto* object = dynamic_cast<const engine::SceneObject*>(&context)) return object->Path();
    if (auto* component = dynamic_cast<const engine::Component*>(&context))
        return component->Owner().Path() + "." + component->ClassName();
    return "";
}

std::string WithContext(const engine::Value& message, const engine::Object& context) {
    return message.AsText() + " (" + About(context) + ")";
}

}  // namespace

bool Debug::isDebugBuild() {
#ifdef NDEBUG
    // NDEBUG decides this, while SHOW_LOG decides whether DEBUG_ONLY calls are built in; the two
    // can differ.
    return false;
#else
    return true;
#endif
}

void Debug::Log(const engine::Value& message) { engine::Log::Info(Source, message.AsText()); }
void Debug::Log(const engine::Value& message, const engine::Object& context) {
    engine::Log::Info(Source, WithContext(message, context));
}
void Debug::LogWarning(const engine::Value& message) { engine::Log::Warn(Source, message.AsText()); }
void Debug::LogWarning(const engine::Value& message, const engine::Object& context) {
    engine::Log::Warn(Source, WithContext(message, context));
}
void Debug::LogError(const engine::Value& message) { engine::Log::Error(Source, message.AsText()); }
void Debug::LogError(const engine::Value& message, const engine::Object& context) {
    engine::Log::Error(Source, WithContext(message, context));
}

void Debug::DrawLine(engine::Vec3 start, engine::Vec3 end, engine::Color color, float duration,
                     bool depthTest) {
    engine::SceneObject& object = engine::CreateObject("DebugLine");
    auto& line = object.AddComponent<engine::LineRenderer>();
    // Only x and y are drawn; depth is dropped.
    line.Points = {start.XY(), end.XY()};
    line.StartColor = line.EndColor = color;
    line.SortingLayer = depthTest ? "" : "Front";
    object.AddComponent<Kazven::Action::AutoDestroy>().Delay = duration;
}
void Debug::DrawRay(engine::Vec3 start, engine::Vec3 dir, engine::Color color, float duration,
                    bool depthTest) {
    // The direction's length counts: from (1, 2, 0) along (3, 0, 0) the line ends at (4, 2, 0).
    DrawLine(start, start + dir, color, duration, depthTest);
}

void Debug::Assert(bool condition, const std::string& msg) {
    // Unlike the standard assert macro, this also checks when NDEBUG is set.
    if (!condition) throw std::logic_error(msg);
}

void Debug::Break() {
    // A debugger sees the signal although the program ignores it.
    auto usual = std::signal(SIGTRAP, SIG_IGN);
    std::raise(SIGTRAP);
    // The handler belongs to the whole process, so the earlier one must be put back.
    std::signal(SIGTRAP, usual);
}
