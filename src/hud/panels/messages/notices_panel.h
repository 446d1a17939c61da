#pragma once

#include <array>
#include <string>

#include "hud/panels/hud_panel.h"

namespace hud {

// Large lines in the middle of the screen, one of each kind at a time, that go by themselves. Never
// takes a touch.
class NoticesPanel final : public HudPanel {
 public:
  enum Kind : int { Notice = 0, Warning = 1, QuestNote = 2 };

  explicit NoticesPanel(HudKit& kit) : HudPanel("Notices", kit) {}

  void Add(std::string text, int kind);  // in place of the last one of that kind
  const std::string& TextOf(Kind kind) const { return lines_[kind].Text; }
  void ForgetUnseen();  // they tell of what has just happened

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void Members(MemberTable& table) override;
  void ForgetCharacter() override { lines_ = {}; }

 private:
  struct Line {
    std::string Text;
    double Since = 0;  // when it was first seen
    bool Seen = false;
  };
  std::array<Line, 3> lines_;
};

}  // namespace hud
