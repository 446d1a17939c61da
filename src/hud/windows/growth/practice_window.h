#pragma once

#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/info_lines.h"
#include "hud/registry/framed_window.h"

namespace hud {

// What the next level of a skill or mastery brings, beside the present one, and what it needs.
class PracticeWindow final : public FramedWindow {
 public:
  struct Level {
    std::string Heading;
    std::vector<InfoLine> Lines;
  };
  struct Contents {
    std::string Name;  // empty: nothing was chosen yet
    std::string_view IconPath;
    Level Now, Next;
    std::vector<InfoLine> Needs;
    bool MayRise = false;  // there is a next one
  };

  explicit PracticeWindow(HudKit& kit) : FramedWindow("Practice", kit) {}

  engine::Callback<Contents()> Chosen{*this, "Chosen"};
  engine::Callback<void()> LevelUp{*this, "LevelUp"};
  engine::Callback<double()> WaitSeconds{*this, "WaitSeconds"};  // after a fight

 protected:
  void AskRows() override { shown_ = Chosen(); }
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void DrawFooter(engine::Gui& gui, engine::Vec2 size);

  Contents shown_;
};

}  // namespace hud
