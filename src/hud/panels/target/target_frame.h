#pragma once

#include "engine/core/callback.h"
#include "hud/hud_values.h"
#include "hud/kit/level_text.h"
#include "hud/kit/skin_painter.h"
#include "hud/panels/hud_panel.h"
#include "hud/panels/target/target_view.h"

namespace hud {

// Whom the player has selected, in the middle above: how strong, how healthy, under which
// influence. Other players can be spoken to from here.
class TargetFrame final : public HudPanel {
 public:
  explicit TargetFrame(HudKit& kit);

  TargetView Target;  // written by whoever knows
  BuffIconRow Buffs;

  engine::Callback<void()> Deselect{*this, "Deselect"};
  // 0 whisper, 1 exchange, 2 friend, 3 party, 4 follow.
  engine::Callback<bool(int entry)> PlayerMenuOffered{*this, "PlayerMenuOffered"};
  engine::Callback<void(int entry, std::uint32_t uniqueId)> PlayerMenu{*this, "PlayerMenu"};
  engine::Callback<bool(std::string_view name)> VoiceOffered{*this, "VoiceOffered"};
  engine::Callback<bool()> InVoice{*this, "InVoice"};
  engine::Callback<void()> ToggleVoice{*this, "ToggleVoice"};
  engine::Callback<bool()> BountyOn{*this, "BountyOn"};
  engine::Callback<void(std::uint32_t uniqueId)> BountyChallenge{*this, "BountyChallenge"};
  // A row of their own for game masters; `below` is where it begins, in frame units.
  engine::Callback<void(engine::Gui& gui, const TargetView& target, engine::Rect below)>
      GmTargetRow{*this, "GmTargetRow"};

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  struct Layout;
  const Layout& LayoutNow() const;
  void DrawHead(engine::Gui& gui) const;
  void DrawHpBar(engine::Gui& gui, const Layout& layout) const;
  void DrawMonsterLine(engine::Gui& gui);
  void DrawJobLine(engine::Gui& gui) const;
  float DrawPlayerButtons(engine::Gui& gui, float top);  // answers where they end

  LevelText level_;
};

}  // namespace hud
