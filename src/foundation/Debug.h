#pragma once

#include <string>
#include <string_view>

#include "engine/data/Format.h"
#include "engine/data/Value.h"
#include "engine/math/Color.h"
#include "engine/math/Vec.h"
#include "engine/objects/Object.h"

// Messages, lines and checks for who works on the game. They are called through DEBUG_ONLY:
//
//     DEBUG_ONLY(Debug::Log("the unit stands still", unit));
//
// Only builds with SHOW_LOG contain such a call. In all others it costs nothing: its arguments are not
// computed.
#ifdef SHOW_LOG
#define DEBUG_ONLY(call) call
#else
#define DEBUG_ONLY(call)       \
    do {                       \
        if constexpr (false) { \
            call;              \
        }                      \
    } while (false)
#endif

class Debug {
public:
    // True in builds for development; the one member that every build may call directly.
    static bool isDebugBuild();

    // `context`: what the message is about.
    static void Log(const engine::Value& message);
    static void Log(const engine::Value& message, const engine::Object& context);
    static void LogWarning(const engine::Value& message);
    static void LogWarning(const engine::Value& message, const engine::Object& context);
    static void LogError(const engine::Value& message);
    static void LogError(const engine::Value& message, const engine::Object& context);

    template <class... Args>
    static void LogFormat(std::string_view format, Args&&... args) {
        Log(engine::Format(format, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void LogFormat(const engine::Object& obj, std::string_view format, Args&&... args) {
        Log(engine::Format(format, std::forward<Args>(args)...), obj);
    }
    template <class... Args>
    static void LogWarningFormat(std::string_view format, Args&&... args) {
        LogWarning(engine::Format(format, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void LogWarningFormat(const engine::Object& obj, std::string_view format, Args&&... args) {
        LogWarning(engine::Format(format, std::forward<Args>(args)...), obj);
    }
    template <class... Args>
    static void LogErrorFormat(std::string_view format, Args&&... args) {
        LogError(engine::Format(format, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void LogErrorFormat(const engine::Object& obj, std::string_view format, Args&&... args) {
        LogError(engine::Format(format, std::forward<Args>(args)...), obj);
    }

    // In the world, for so many seconds; 0: one frame. Without `depthTest` units don't cover them.
    static void DrawLine(engine::Vec3 start, engine::Vec3 end, engine::Color color = {0, 0, 0, 0},
                         float duration = 0, bool depthTest = true);
    static void DrawRay(engine::Vec3 start, engine::Vec3 dir, engine::Color color = {0, 0, 0, 0},
                        float duration = 0, bool depthTest = true);

    // Throws std::logic_error when the condition does not hold.
    static void Assert(bool condition, const std::string& msg = "");
    // Stops in the debugger that watches the program; without one the game goes on.
    static void Break();
};
