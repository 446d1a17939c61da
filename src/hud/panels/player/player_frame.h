#pragma once

#include "engine/core/callback.h"
#include "hud/hud_values.h"
#include "hud/kit/level_text.h"
#include "hud/kit/masked_picture.h"
#include "hud/kit/skin_painter.h"
#include "hud/panels/hud_panel.h"
#include "hud/panels/player/low_bar_alarm.h"

namespace net {
struct CharacterStats;
struct OwnCharacterState;
}  // namespace net
namespace options {
struct GameOptions;
}

namespace hud {

// The own character in the upper left corner: its living portrait, name and level, how it fares,
// and the ways to more. A tap selects it.
class PlayerFrame final : public HudPanel {
 public:
  explicit PlayerFrame(HudKit& kit) : HudPanel("PlayerFrame", kit) {}

  engine::Callback<const net::CharacterStats*()> Stats{*this, "Stats"};  // null: not known yet
  engine::Callback<const options::GameOptions*()> Options{*this, "Options"};
  // Asked in each repaint that shows it, and only then.
  engine::Callback<engine::Handle<engine::Texture>()> PortraitTexture{*this, "PortraitTexture"};
  engine::Callback<bool()> IsSelected{*this, "IsSelected"}, IsPartyLeader{*this, "IsPartyLeader"},
      RevivePending{*this, "RevivePending"};
  engine::Callback<void()> Select{*this, "Select"}, ReopenRevive{*this, "ReopenRevive"},
      OpenCharacterInfo{*this, "OpenCharacterInfo"}, SoundAlarm{*this, "SoundAlarm"};

  bool StatsShown = false;
  void OpenStatsPanel() { StatsShown = true; }

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void Members(MemberTable& table) override;
  void ForgetCharacter() override { StatsShown = false; }

 private:
  void DrawSelectionRing(engine::Gui& gui) const;
  void DrawBars(engine::Gui& gui);
  void DrawCautionFlash(engine::Gui& gui, float top, std::string_view picture) const;
  void DrawExpBar(engine::Gui& gui) const;
  void DrawNameAndLevel(engine::Gui& gui);
  void DrawButtons(engine::Gui& gui);
  bool DrawPkStatus(engine::Gui& gui);  // false: he has killed nobody

  MaskedPicture portrait_;
  LowBarAlarm hpAlarm_, mpAlarm_;
  LevelText level_;
};

}  // namespace hud
