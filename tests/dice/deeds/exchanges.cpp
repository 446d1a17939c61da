#include "dice/deeds.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/exchange.h"
#include "world/entities/entity_lookups.h"

namespace dice {
namespace {

constexpr const char* Partner = "Isolde";

// Somebody comes who agrees to everything, unless she is there.
bool Exchange(Player& player) {
  if (!player.Hud().Chat || player.Own().Exchange->Active) return false;
  const auto* partner = world::FindPlayerByName(player.Registry(), Partner);
  if (!partner)
    player.Say(std::string("!person ") + Partner + " 33 yes");
  else
    player.Hud().PlayerMenu->AskExchange(partner->UniqueId());
  return true;
}

bool PartnerActs(Player& player) {
  constexpr const char* Deeds[] = {"offer 61401 5", "offer 71", "gold 500", "take 0",
                                   "take 1",        "confirm",  "approve",  "cancel"};
  if (!player.Hud().Chat || !player.Own().Exchange->Active) return false;
  player.Say(std::string("!partner ") +
             Deeds[player.Dice.Integer(0, static_cast<int>(std::size(Deeds)))]);
  return true;
}

constexpr Deed Rows[] = {{"exchange", 6, Exchange}, {"the partner acts", 20, PartnerActs}};

}  // namespace

std::span<const Deed> ExchangeDeeds() {
  return Rows;
}

}  // namespace dice
