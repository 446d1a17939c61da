/*
 * Sends the game's lines to the engine's log with a mark, and keeps them without it in a list for
 * the player. Lines from other threads wait in a queue until `TakeWorkerLines` passes them to
 * `AppendLogLine`, so only its caller's thread touches the list.
 */
#include "engine/log/app_log.h"

#include <limits>
#include <utility>

#include "engine/log/log.h"
#include "engine/platform/message_queue.h"

namespace engine {

namespace {

constexpr const char* Mark = "[Tornvale] ";

MessageQueue<std::string>& WorkerLines() {
  static MessageQueue<std::string> lines;
  return lines;
}

}  // namespace

AppLog& ShownLog() {
  static AppLog log;
  return log;
}

void LogGame(std::string text) {
  Log(Mark + text);
}

void LogGameWarning(std::string text) {
  LogWarning(Mark + text);
}

void AppendLogLine(std::string text) {
  LogGame(text);
  AppLog& shown = ShownLog();
  shown.LogLines.push_back(std::move(text));
  // One line comes in per call, so dropping one is enough: the 301st pushes out the first.
  if (shown.LogLines.size() > AppLog::MostLines) shown.LogLines.pop_front();
  shown.LogScroll.y = std::numeric_limits<float>::max();
}

void PostWorkerLine(std::string text) {
  WorkerLines().Push(std::move(text));
}

void TakeWorkerLines() {
  for (std::string& line : WorkerLines().TakeAll()) AppendLogLine(std::move(line));
}

}  // namespace engine
