#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/registry/framed_window.h"

namespace hud {

// The ways back of the own character, who has fallen. Closed, it opens again by a tap on his
// portrait.
class ReviveWindow final : public FramedWindow {
 public:
  struct Way {
    std::string Text;
    std::uint8_t Choice = 0;  // 0: others are asked for help
  };

  explicit ReviveWindow(HudKit& kit) : FramedWindow("Revive", kit) {}

  engine::Callback<std::vector<Way>()> Ways{*this, "Ways"};
  engine::Callback<std::string()> About{*this, "About"};  // what they cost
  engine::Callback<void(std::uint8_t choice)> Choose{*this, "Choose"};

  engine::Callback<void()> Touched{*this, "Touched"};  // anywhere beside the buttons
  engine::Callback<void()> PutAway{*this, "PutAway"};  // by the player, who has chosen nothing

  bool Waits = false;  // for an answer: nothing else can be chosen
  std::string Coming;  // what happens if he chooses nothing; empty: nothing

  void Close() override {
    FramedWindow::Close();
    if (!Waits) PutAway();
  }

 protected:
  void AskRows() override;
  std::string_view Title() const override;
  engine::Vec2 Size() const override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  std::vector<Way> ways_;
  std::string about_;
};

}  // namespace hud
