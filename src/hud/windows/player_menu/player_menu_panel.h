#pragma once

#include <cstdint>
#include <string>

#include "engine/core/callback.h"
#include "hud/kit/skin_painter.h"
#include "hud/registry/hud_window.h"

namespace hud {

// What one can do with another player, at the finger that tapped him.
class PlayerMenuPanel final : public HudWindow {
 public:
  explicit PlayerMenuPanel(HudKit& kit) : HudWindow("PlayerMenu", kit) {}

  // An action that nobody has taken over is grey.
  engine::Callback<void(std::uint32_t id)> Whisper{*this, "Whisper"},
      AskExchange{*this, "AskExchange"}, AskFriend{*this, "AskFriend"},
      InviteToParty{*this, "InviteToParty"}, InviteToGuild{*this, "InviteToGuild"},
      Trace{*this, "Trace"};
  engine::Callback<bool()> MayInviteToGuild{*this, "MayInviteToGuild"};

  // `point`: in screen pixels from the upper left corner.
  void Show(std::uint32_t id, std::string name, engine::Vec2 point);
  std::uint32_t Whose() const { return id_; }

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void Sample(std::string_view text) override;

 private:
  std::uint32_t id_ = 0;
  std::string name_;
  engine::Vec2 point_{0};
};

}  // namespace hud
