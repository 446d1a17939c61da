#pragma once

#include <cstdint>
#include <string>

#include "automation/powersave/filled_text.h"
#include "automation/powersave/sleep_painter.h"

namespace automation {

class SleepJournal;

// The one thing that he should know first, under the clock. Part of the `PowerSaveScreen`.
class AlertStrip {
 public:
  void DrawAlertStrip(const SleepPainter& paint, const gamedata::GameDataContext& data,
                      const SleepJournal& journal);

 private:
  struct Alert {
    std::string_view Text;
    engine::Color Ink;
  };
  Alert Choose(const gamedata::GameDataContext& data, const SleepJournal& journal);

  std::string_view Warning(const SleepJournal& journal);

  std::string threat_;  // the nearest one, as of the last look
  std::string warning_;
  std::uint32_t looks_ = 0, warningLook_ = 0;
  FilledText gear_;
};

}  // namespace automation
