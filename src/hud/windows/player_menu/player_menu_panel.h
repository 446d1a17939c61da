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
  explicit PlayerMenuPanel(const SkinPainter& skin) : HudWindow("PlayerMenu"), skin_(skin) {}

  // An action that nobody has taken over is grey.
  engine::Callback<void(std::uint32_t id)> Whisper, AskExchange, AskFriend, InviteToParty, Trace;

  // `point`: in screen pixels from the upper left corner.
  void Show(std::uint32_t id, std::string name, engine::Vec2 point);

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void Sample(std::string_view text) override;
  void Members(MemberTable& table) override;

 private:
  const SkinPainter& skin_;
  std::uint32_t id_ = 0;
  std::string name_;
  engine::Vec2 point_{0};
};

}  // namespace hud
