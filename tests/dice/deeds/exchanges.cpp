#include "dice/deeds.h"
#include "engine/gui/gui_system.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/exchange.h"
#include "world/entities/entity_lookups.h"

namespace dice {
namespace {

constexpr const char* Partner = "Isolde";

void Say(Player& player, std::string line) {
  player.With = line;
  player.Hud().Chat->SetInput(std::move(line));
  player.Hud().Chat->SendInput();
}

// Whoever is there; or somebody comes who agrees to everything.
bool Exchange(Player& player) {
  if (!player.Hud().Chat || player.Own().Exchange->Active) return false;
  if (const std::uint32_t who = player.OneIn(2) ? player.Somebody() : 0; who != 0) {
    player.Hud().PlayerMenu->AskExchange(who);
    return true;
  }
  const auto* partner = world::FindPlayerByName(player.Registry(), Partner);
  if (!partner)
    Say(player, std::string("!person ") + Partner + " 33 yes");
  else
    player.Hud().PlayerMenu->AskExchange(partner->UniqueId());
  return true;
}

bool PartnerActs(Player& player) {
  constexpr const char* Deeds[] = {"offer 61401 5", "offer 71", "gold 500", "take 0",
                                   "take 1",        "confirm",  "approve",  "cancel"};
  if (!player.Hud().Chat || !player.Own().Exchange->Active) return false;
  Say(player,
      std::string("!partner ") + Deeds[player.Dice.Integer(0, static_cast<int>(std::size(Deeds)))]);
  return true;
}

// Confirms what lies there, then approves it.
bool Agree(Player& player) {
  if (!player.Own().Exchange->Active) return false;
  const auto button = player.Engine().Interface().PointOn(
      player.Hud(), engine::GuiId("step").In(engine::GuiId("Exchange")));
  if (!button) return false;
  player.Tap(*button);
  return true;
}

constexpr Deed Rows[] = {
    {"exchange", 6, Exchange}, {"agree", 30, Agree}, {"the partner acts", 20, PartnerActs}};

}  // namespace

std::span<const Deed> ExchangeDeeds() {
  return Rows;
}

}  // namespace dice
