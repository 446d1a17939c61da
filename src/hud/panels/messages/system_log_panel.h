#pragma once

#include <array>
#include <string>

#include "engine/core/callback.h"
#include "hud/kit/log_panel.h"
#include "hud/kit/skin_painter.h"
#include "hud/kit/tab_row.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// What happens to the own character, line by line above the chat. Each line fades after a while; a
// tap on them unfolds the last sixty. While something lies over that place, the newest line stands
// at the lower edge of the screen, in front of all: whoever deals in a window hears why it failed.
class SystemLogPanel final : public HudPanel {
 public:
  // The kinds of lines that have an ink of their own.
  enum Kind : int { General = 0, Gain = 1, State = 3, Party = 4, Restriction = 5, Message = 7 };

  explicit SystemLogPanel(HudKit& kit) : HudPanel("SystemLog", kit) {}

  void Add(std::string text, int kind);
  void Add(std::string text, int kind, engine::Color ink);
  void Remove(std::string_view text);  // the newest line that says so

  engine::Callback<bool()> Hidden{*this, "Hidden"};  // while the chat needs its place
  // What stands before it for a while, in screen pixels: lines begin above that.
  engine::Callback<engine::Rect()> InFront{*this, "InFront"};

  // What the line at the lower edge leaves free, in screen pixels.
  engine::Callback<engine::Rect()> KeptFree{*this, "KeptFree"};

  bool Unfolded = false;
  int Page = 0;  // all lines, or one sort of them
  const LogPanel& Lines() const { return log_; }

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void DrawAtEdge(engine::Gui& gui, const HudScreen& screen);  // in a repaint
  void Members(MemberTable& table) override;
  void ForgetCharacter() override;

 private:
  static constexpr std::size_t Shown = 6;
  void AgeLines(const engine::Gui& gui);
  float OpacityOf(std::size_t back, double now) const;  // of one of the last lines
  engine::Rect DrawFolded(engine::Gui& gui, engine::Rect at);
  float Lift(const engine::Gui& gui, engine::Rect at) const;
  engine::Rect DrawUnfolded(engine::Gui& gui, engine::Rect at);

  LogPanel log_{60};
  std::array<double, Shown> since_{};  // when the last lines were first seen, the newest first
  std::size_t fresh_ = 0;              // of them, still shown
  TabRow tabs_;
};

}  // namespace hud
