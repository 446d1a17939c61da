#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "hud/registry/hud_window.h"

namespace hud {

// The others of the party, a row each below the own character's frame. A tap chooses one.
class PartyQuickPanel final : public HudWindow {
 public:
  static constexpr std::size_t Most = 7;
  explicit PartyQuickPanel(HudKit& kit) : HudWindow("PartyQuick", kit) {}

  struct Mate {
    std::string Name;
    std::uint8_t Level = 0;
    float Health = 1, Mana = 1;
    bool Leads = false, Dead = false;
    bool Chosen = false;
  };
  engine::Callback<bool()> InParty{*this, "InParty"};
  engine::Callback<std::span<const Mate>()> Mates{*this, "Mates"};
  engine::Callback<engine::Rect()> Above{*this, "Above"};  // on the screen: rows begin below it
  engine::Callback<void(std::string_view name)> Choose{*this, "Choose"};

  bool IsOpen() const override { return InParty() || Open; }
  void Press(std::size_t index);  // as a finger does

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void Sample(std::string_view text) override;
  void Members(MemberTable& table) override;

 private:
  std::span<const Mate> Shown() const;
  void Paint(engine::Gui& gui, engine::Rect at, const Mate& mate) const;

  std::vector<Mate> sample_;  // shown while it is open without a party
};

}  // namespace hud
