#pragma once

#include <deque>
#include <string>

#include "engine/core/geometry.h"

namespace engine {

// A line of the game, which the engine's log marks with "[Tornvale] ". Any thread.
void LogGame(std::string text);
void LogGameWarning(std::string text);
// The one log call of the game: `text` goes to the engine's log behind "[Tornvale] ", and as it is
// into the list that the player can open. Main thread only.
void AppendLogLine(std::string text);
// The same for every other thread: the line waits for `TakeWorkerLines`.
void PostWorkerLine(std::string text);
// Logs what the other threads have posted, oldest first. Once a frame.
void TakeWorkerLines();

// What the start screens show as the log. Main thread only.
struct AppLog {
  static constexpr std::size_t MostLines = 300;
  std::deque<std::string> LogLines;  // the newest ones, oldest first
  Vec2 LogScroll{0};                 // each new line moves it to the end
};
AppLog& ShownLog();

}  // namespace engine
