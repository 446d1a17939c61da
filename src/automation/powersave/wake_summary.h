#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "automation/powersave/sleep_logs.h"
#include "automation/powersave/sleep_painter.h"

namespace gamedata {
class GameDataContext;
}

namespace automation {

class SleepJournal;

// How much there has been of everything since the journal began.
struct WakeCounters {
  double ExpGained = 0;
  std::int64_t GoldGained = 0, SpGained = 0, ItemsPicked = 0, SilkEarned = 0;
  std::uint64_t StallGold = 0;
  int Kills = 0, Deaths = 0, Messages = 0, Uniques = 0, Sales = 0;
  std::map<std::uint32_t, std::int64_t> PickedItems;  // pieces, by their kind

  static WakeCounters Capture(const SleepJournal& journal);
  // What has come since then; a count that began anew counts as nothing.
  WakeCounters Since(const WakeCounters& baseline) const;
};

// Tells what has happened while he slept. Part of the `PowerSaveScreen`.
class WakeSummary {
 public:
  void StoreWakeBaseline(const SleepJournal& journal, NightTime now);
  void BuildWakeSummary(const gamedata::GameDataContext& data, const SleepJournal& journal,
                        double slept);
  void Show(double now);
  bool Shown() const { return shown_; }
  void Hide() { shown_ = false; }
  void DrawWakeSummary(const SleepPainter& paint, const gamedata::GameDataContext& data);

 private:
  struct Line {
    std::string Label, Value;  // a value alone stands below the line before
    engine::Color Ink = night::Dim;
  };
  static std::string PickedItemsSummary(const WakeCounters& night, const SleepJournal& journal);

  WakeCounters baseline_;
  NightTime since_;
  std::vector<Line> lines_;
  bool shown_ = false;
  double shownAt_ = 0;
};

}  // namespace automation
