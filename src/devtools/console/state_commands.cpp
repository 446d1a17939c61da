/*
 * Gathers the report for "state" and shuts windows for "close", without knowing any of them
 * itself: others hand in functions that tell a line, or that check and close a window. The order
 * comes from the Line numbers and from the list in the constructor, not from who registers first.
 * Those functions are kept and called later, so what they refer to must still be alive then.
 */
#include "devtools/console/state_commands.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <iterator>
#include <stdexcept>
#include <utility>

#include "devtools/console/dev_console.h"

namespace devtools {

StateCommands::StateCommands(DevConsole& console) : console_(console) {
  // Sets the closing order with entries that have no functions yet. CloseAll skips an entry until
  // AddWindow has filled it.
  for (const char* name : {"npc", "quest", "skills", "inventory", "character", "party", "friends",
                           "action", "worldmap", "system", "macro", "autopotion", "questwalkbox"})
    windows_.push_back({.Name = name});
  console.Add(
      "state",
      [this](const DevCommandLine& command) {
        const auto lines = StateLines();
        console_.LogDevCommandLines(lines);
        console_.ReplyDevCommand(command, fmt::format("ok {}", fmt::join(lines, " | ")));
      },
      true);
  const auto close = [this](const DevCommandLine& command) {
    console_.ReplyDevCommand(command, "ok closed " + CloseAll());
  };
  console.Add("close", close);
}

void StateCommands::AddLine(Line line, std::function<std::optional<std::string>()> text) {
  // A second text for the same line replaces the first.
  lines_[line] = std::move(text);
}

void StateCommands::AddWindow(const std::string& name, std::function<bool()> isOpen,
                              std::function<void()> close) {
  for (Window& window : windows_) {
    if (window.Name != name) continue;
    window.IsOpen = std::move(isOpen);
    window.Close = std::move(close);
    return;
  }
  throw std::invalid_argument("\"close\" knows no window " + name);
}

std::vector<std::string> StateCommands::StateLines() const {
  std::vector<std::string> texts;
  for (const auto& [line, text] : lines_) {
    // The map is sorted by Line and Client is the lowest, so outside the world the loop may end at
    // the first other line. A new line numbered before Client would break that.
    if (line != Line::Client && !console_.IsInWorld()) break;
    // A line without a value is left out of the report.
    if (auto told = text()) texts.push_back(std::move(*told));
  }
  return texts;
}

std::string StateCommands::CloseAll() {
  std::vector<std::string> closed;
  for (const Window& window : windows_) {
    if (!window.IsOpen || !window.IsOpen()) continue;
    window.Close();
    closed.push_back(window.Name);
  }
  // Optional, and run last, so its names follow those of the listed windows, as in "npc,quest" and
  // then the rest.
  if (CloseOthers) std::ranges::move(CloseOthers(), std::back_inserter(closed));
  return closed.empty() ? "nothing" : fmt::format("{}", fmt::join(closed, ","));
}

}  // namespace devtools
