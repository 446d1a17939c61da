#pragma once

#include "hud/windows/options/option_rows.h"

namespace hud {

// Quality as one level, and everything that it stands for. Part of the `OptionsWindow`.
class GraphicsSettingsPage {
 public:
  struct Device {
    bool IsPhone = false;
    int ScreenRate = 60;  // the most its screen shows
  };
  explicit GraphicsSettingsPage(const SkinPainter& skin);

  Device On;
  OptionList List;

  bool Draw(engine::Gui& gui, Form& form, engine::Rect at, options::OptionValues& values);
  // What follows from a row that has changed: a level changes all rows, a row the level.
  void Follow(const OptionRow& changed, options::OptionValues& values) const;
};

}  // namespace hud
