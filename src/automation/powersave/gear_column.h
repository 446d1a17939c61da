#pragma once

#include <string_view>

#include "automation/powersave/filled_text.h"
#include "automation/powersave/sleep_painter.h"

namespace hud {
class SkinPainter;
}

namespace automation {

struct SleepStatusData;

// How pets, equipment and timed rights stand: a row each, as far as there is room. Part of the
// status tab.
class GearColumn {
 public:
  struct Texts {
    FilledText Broken, Worn;
  };
  GearColumn(const SleepPainter& paint, const hud::SkinPainter& skin, Texts& texts)
      : paint_(paint), skin_(skin), texts_(texts) {}

  void DrawStatusRows(const SleepStatusData& status);

 private:
  struct Amount {
    std::string_view Text;
    engine::Color Ink;
  };
  void AddPets(const SleepStatusData& status);
  void AddGear(const SleepStatusData& status);
  void AddTimed(const SleepStatusData& status);
  engine::Rect Next();  // of no height when there is no room left
  engine::Rect AddHeader(std::string_view key);
  void AddNote(std::string_view text, engine::Color ink);
  void AddRow(std::string_view label, const Amount& value);
  void AddBarRow(std::string_view label, const Amount& value, double share);
  void DrawAvatarPicture(engine::Rect at, const SleepStatusData& status) const;

  const SleepPainter& paint_;
  const hud::SkinPainter& skin_;
  Texts& texts_;
  float y_ = night::Top + 0.0105f;
};

}  // namespace automation
