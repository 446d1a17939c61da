#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "automation/powersave/gear_column.h"
#include "automation/powersave/sleep_painter.h"
#include "hud/kit/level_text.h"

namespace hud {
class HudKit;
class SkinPainter;
}  // namespace hud

namespace automation {

class SleepJournal;

// How he is, what an hour brings, and how the others of his party are. Part of the `SleepTabs`.
class StatusTab {
 public:
  void DrawStatusTab(const SleepPainter& paint, const hud::HudKit& kit,
                     const SleepJournal& journal);

 private:
  enum Title : std::uint8_t { Where, Hourly, Party, Deaths, Titles };

  void TakeTitles(bool classic, const hud::SkinPainter& skin);
  void DrawCharacter(const SleepPainter& paint, const hud::HudKit& kit,
                     const SleepJournal& journal);
  void DrawHour(const SleepPainter& paint, const hud::SkinPainter& skin,
                const SleepJournal& journal) const;

  std::array<std::string, Titles> titles_;  // as the look writes them
  std::uint32_t language_ = 0;
  hud::LevelText level_;
  GearColumn::Texts gear_;
};

}  // namespace automation
