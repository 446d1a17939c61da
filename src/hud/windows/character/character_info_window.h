#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/callback.h"
#include "hud/registry/framed_window.h"

namespace net {
struct CharacterStats;
struct OwnCharacterState;
}  // namespace net

namespace hud {

// Who the character is: level, strength, what it can bear and deal, and its job.
class CharacterInfoWindow final : public FramedWindow {
 public:
  enum class Stat : std::uint8_t { Strength = 1, Intelligence = 2 };
  // How free points are spent by themselves.
  struct AutoStats {
    enum class Plan : std::uint8_t { Strength, Intelligence, Ratio };
    bool On = false;
    Plan Way = Plan::Strength;
    int Strength = 1, Intelligence = 1;  // of the ratio, 0 to 10
    friend bool operator==(const AutoStats&, const AutoStats&) = default;
  };

  explicit CharacterInfoWindow(HudKit& kit) : FramedWindow("Character", kit) {}

  engine::Callback<const net::CharacterStats*()> Figures{*this, "Figures"};  // null: not sent yet
  engine::Callback<void(Stat)> RaiseStat{*this, "RaiseStat"};
  engine::Callback<int()> CheckAutoStats{*this,
                                         "CheckAutoStats"};  // above 0: why it can't be switched on
  engine::Callback<void()> AutoStatsRefused{*this, "AutoStatsRefused"};
  engine::Callback<void(const AutoStats&)> AutoStatsChanged{*this, "AutoStatsChanged"};

  AutoStats Auto;

  void ForgetCharacter() override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void DrawBars(engine::Gui& gui, const net::OwnCharacterState& own) const;
  void DrawStat(engine::Gui& gui, engine::Rect at, Stat stat, int value, bool mayRaise);
  void DrawFigures(engine::Gui& gui, const net::CharacterStats& stats) const;
  void DrawJob(engine::Gui& gui, const net::OwnCharacterState& own) const;
  void DrawAutoStats(engine::Gui& gui);
  void DrawShare(engine::Gui& gui, engine::GuiId id, engine::Rect at, std::string_view label,
                 int& share);
};

}  // namespace hud
