#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/core/event.h"

namespace engine {

// From now on a fatal signal leaves its raw stack in `file` before the process ends as it would
// have, and an exception that nobody catches is logged first. Once a process, on the main thread.
void WatchForCrashes(const std::string& file);

// What the last run left in `file`, read and removed: the signal's name, and the stack as
// `LogLine::Stack` writes it.
struct CrashReport {
  std::string Title;
  std::string Stack;
};
std::optional<CrashReport> TakeCrashReport(const std::string& file);

// Hears of exceptions that nobody catches, on the thread that threw, just before the process ends.
struct UnhandledException {
  std::string Type, Message, Stack;
};
[[nodiscard]] Subscription OnUnhandledException(
    std::function<void(const UnhandledException&)> listener);

}  // namespace engine
