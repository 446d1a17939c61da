#include "dice/deeds.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/exchange.h"

namespace dice {
namespace {

bool Exchange(Player& player) {
  if (!player.Hud().Chat || player.Own().Exchange->Active) return false;
  if (const std::uint32_t partner = player.Companion())
    player.Hud().PlayerMenu->AskExchange(partner);
  return true;
}

bool PartnerActs(Player& player) {
  constexpr const char* Deeds[] = {"offer 61401 5", "offer 71", "gold 500", "take 0",
                                   "take 1",        "confirm",  "approve",  "cancel"};
  if (!player.Hud().Chat || !player.Own().Exchange->Active) return false;
  player.Say(std::string("!partner ") + *player.Any(Deeds));
  return true;
}

constexpr Deed Rows[] = {{"exchange", 6, Exchange}, {"the partner acts", 20, PartnerActs}};

}  // namespace

std::span<const Deed> ExchangeDeeds() {
  return Rows;
}

}  // namespace dice
