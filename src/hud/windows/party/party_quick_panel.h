#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "hud/registry/hud_window.h"
#include "hud/windows/party/party_mate.h"

namespace hud {

// The others of the party, a row each below the own character's frame. A tap chooses one.
class PartyQuickPanel final : public HudWindow {
 public:
  static constexpr std::size_t Most = 7;
  explicit PartyQuickPanel(HudKit& kit);

  engine::Callback<bool()> InParty{*this, "InParty"};
  engine::Callback<std::span<const PartyMate>()> Mates{*this, "Mates"};  // also the player himself
  engine::Callback<bool()> BuffsShown{*this, "BuffsShown"};
  engine::Callback<engine::Rect()> Above{*this, "Above"};  // on the screen: rows begin below it
  engine::Callback<void(std::uint32_t number)> Choose{*this, "Choose"};

  bool IsOpen() const override { return InParty() || Open; }
  void Press(std::size_t index);  // of the others, as a finger does

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void Members(MemberTable& table) override;

 private:
  std::span<const PartyMate> Shown() const;
  void Paint(engine::Gui& gui, engine::Rect at, const PartyMate& mate) const;
  static void PaintGauges(engine::Gui& gui, engine::Rect all, std::span<const PartyMate> mates);
  void PaintBuffs(engine::Gui& gui, engine::Rect beside, const PartyMate& mate) const;

  const engine::GuiStyle name_, gone_, level_;  // ready-made: all rows are drawn in each frame
};

}  // namespace hud
