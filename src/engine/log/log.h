#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/event.h"

namespace engine {

class StackTrace;

enum class LogLevel : std::uint8_t { Log, Warning, Error, Assert, Exception };
std::string_view NameOf(LogLevel level);

// Lines from any thread. They are written by a thread of the log's own, to the standard output and
// to the log file if there is one. Errors, failed asserts and exceptions carry a stack.
void Log(std::string text);
void LogWarning(std::string text);
void LogError(std::string text);
void LogAssert(bool holds, std::string text);  // nothing when it holds
// As type name, ": " and message, with the stack of the place that threw it.
void LogException(std::exception_ptr error = std::current_exception());

// Calls, and logs what is thrown; false then.
template <class Call>
bool Guarded(const Call& call) {
  try {
    call();
    return true;
  } catch (...) {
    LogException();
    return false;
  }
}

struct LogLine {
  LogLevel Level = LogLevel::Log;
  std::string Text;
  std::shared_ptr<const StackTrace> Trace;  // none for plain lines
  // "at Name () in file:line", one frame a line. The first call takes long: it reads symbols.
  std::string Stack() const;
};

// Which thread a receiver runs on: the one that logs, or the main thread at the next frame.
enum class LogThread : std::uint8_t { Logging, Main };
using LogReceiver = std::function<void(const LogLine&)>;
// Hears all lines from now on. What it logs itself it doesn't hear. Any thread.
[[nodiscard]] Subscription ReceiveLog(LogThread thread, LogReceiver receiver);
// Hands the waiting lines to the receivers of the main thread; by the frame loop.
void DeliverLog();

// Adds every line to the end of this file; an empty path ends that.
void WriteLogTo(const std::string& path);
void SetLogEcho(bool on);  // lines on the standard output
void FlushLog();           // returns once all lines so far are written

}  // namespace engine
