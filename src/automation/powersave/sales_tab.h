#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "automation/powersave/sleep_painter.h"

namespace gamedata {
class GameDataContext;
}

namespace automation {

class SleepJournal;

// What the own stall has sold, and what it has earned. Part of the `SleepTabs`.
class SalesTab {
 public:
  void DrawSalesTab(const SleepPainter& paint, const gamedata::GameDataContext& data,
                    const SleepJournal& journal);

 private:
  struct Line {
    std::string Left, Right;
    bool Silk = false;
  };
  void RebuildSalesLines(const gamedata::GameDataContext& data, const SleepJournal& journal);

  std::vector<Line> lines_;
  std::uint64_t revision_ = ~std::uint64_t{0};
  std::uint32_t language_ = 0;
};

}  // namespace automation
