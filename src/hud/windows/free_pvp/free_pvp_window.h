#pragma once

#include <cstdint>
#include <string>

#include "hud/registry/framed_window.h"

namespace hud {

// The cape of those who fight each other freely: its colour is chosen here, and seen as others will
// see it.
class FreePvpWindow final : public FramedWindow {
 public:
  explicit FreePvpWindow(HudKit& kit) : FramedWindow("FreePvp", kit) {}

  engine::Callback<void(std::uint8_t cape)> Choose{*this, "Choose"};  // 0: takes it off
  engine::Callback<std::string()> WhyNot{*this, "WhyNot"};            // empty: he may
  engine::Callback<int()> SecondsLeft{*this, "SecondsLeft"};          // of a change; 0: none

  // What he wears now.
  void Select(std::uint8_t cape);

  void Members(MemberTable& table) override;
  void Sample(std::string_view) override;

 protected:
  void AskRows() override { whyNot_ = WhyNot(); }
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void DrawSeen(engine::Gui& gui, engine::Rect at) const;
  void DrawColors(engine::Gui& gui, engine::Rect at);

  int worn_ = 0, chosen_ = 0;
  std::string whyNot_;
};

}  // namespace hud
