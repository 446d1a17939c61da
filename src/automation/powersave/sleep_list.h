#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "automation/powersave/sleep_logs.h"
#include "automation/powersave/sleep_painter.h"

namespace automation {

// The lines of a log, the newest first, to scroll through. Only those in view are put into words,
// each once. What is read or held stays where it is when more come.
class SleepList {
 public:
  struct Line {
    std::string Text;
    engine::Color Ink;
    bool Bold = false;
    bool Opens = false;  // a tap on it means something
  };
  struct Place {
    float Top, Bottom;  // of the screen
    std::uint32_t Language;
  };

  // The entry that was tapped. `write(entry)` answers its line.
  template <class Log, class Write>
  std::optional<std::size_t> Draw(const SleepPainter& paint, const Place& place, const Log& log,
                                  const Write& write) {
    const auto tapped =
        DrawLines(paint, place, {log.Count(), log.Added(), log.Revision(), log.PlaceOf(topNumber_)},
                  [&](std::size_t entry) { return std::pair(log[entry].Time, write(log[entry])); });
    if (paint.Gui.Repainting()) topNumber_ = log.NumberOf(top_);
    return tapped;
  }
  bool Moves() const { return moves_; }  // held, or on its way
  void ScrollToTop() { scrolled_ = {0, 0}; }

 private:
  struct State {
    std::size_t Count = 0;
    std::uint32_t Added = 0;
    std::uint64_t Revision = 0;
    std::size_t Top = 0;  // where the line is now that was the first in view
  };
  struct Shown {
    std::size_t Entry = 0;
    std::string Time;
    SleepList::Line Line;
  };
  using Words = std::function<std::pair<NightTime, Line>(std::size_t entry)>;
  std::optional<std::size_t> DrawLines(const SleepPainter& paint, const Place& place,
                                       const State& log, const Words& words);
  void Follow(const State& log, float row, bool held);
  const Shown* Format(std::size_t entry, const Words* words);  // null: not in view

  engine::Vec2 scrolled_{0}, before_{0};
  State known_;
  std::size_t top_ = 0;  // the first line in view
  std::uint32_t topNumber_ = 0;
  std::uint32_t language_ = 0;
  std::vector<Shown> shown_;  // those in view
  bool held_ = false, moves_ = false;
};

}  // namespace automation
