#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace Engine {

class RefBase;

enum class LogLevel { Info, Warning, Error };

// The engine's log. From any thread. Without a sink, warnings and errors go to standard error.
void Log(LogLevel level, std::string_view text);
inline void LogInfo(std::string_view text) { Log(LogLevel::Info, text); }
inline void LogWarning(std::string_view text) { Log(LogLevel::Warning, text); }
inline void LogError(std::string_view text) { Log(LogLevel::Error, text); }

using LogSink = std::function<void(LogLevel, std::string_view)>;
// Takes the place of the present sink; the old one is returned.
LogSink SetLogSink(LogSink sink);

// The error boundary: runs the call; an error that it raises is logged with the place and ends
// only this call. The owner's class is told, too. Tells whether the call came through.
bool Guard(std::string_view place, const std::function<void()>& call,
           const RefBase* owner = nullptr);
// For catch blocks: the text of the exception being handled.
std::string CurrentErrorText();

}  // namespace Engine
