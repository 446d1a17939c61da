#include <fmt/format.h>

#include "dice/deeds.h"
#include "engine/gui/gui_system.h"
#include "features/items/bag.h"
#include "hud/windows/exchange/exchange_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/exchange.h"

namespace dice {
namespace {

// Whoever is there; or she who agrees to everything.
bool Exchange(Player& player) {
  if (!player.Hud().Chat || player.Own().Exchange->Active) return false;
  const std::uint32_t other = player.OneIn(4) ? player.Somebody() : 0;
  if (const std::uint32_t partner = other != 0 ? other : player.Companion())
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

bool LayOut(Player& player) {
  const net::InventoryItem* item = player.Thing();
  if (!player.Own().Exchange->Active || !item) return false;
  if (player.OneIn(4)) {
    player.Hud().Exchange->AskGold();
    return true;
  }
  player.Get<features::Bag>().RouteItemToOpenWindow(net::InventoryItem(*item));
  return true;
}

// Whatever of the window his finger finds, such as a thing that he has laid there.
bool TakeBack(Player& player) {
  constexpr float Height = 720;
  if (!player.Own().Exchange->Active) return false;
  const engine::Rect at = player.Hud().Exchange->DrawnAt;
  std::vector<engine::Vec2> points;
  for (const engine::Vec2 point : player.Engine().Interface().ControlPoints())
    if (at.Contains({point.x, Height - point.y})) points.push_back(point);
  const engine::Vec2* point = player.Any(points);
  if (point) player.Tap(*point);
  return point != nullptr;
}

// She does as he does: so some come to a good end before something comes between.
bool Agree(Player& player) {
  if (!player.Own().Exchange->Active) return false;
  player.Hud().Exchange->PressExchangeAction();
  return true;
}

constexpr Deed Rows[] = {{"exchange", 8, Exchange},
                         {"the partner acts", 16, PartnerActs},
                         {"lay out", 30, LayOut},
                         {"take back", 20, TakeBack},
                         {"agree", 60, Agree}};

}  // namespace

std::span<const Deed> ExchangeDeeds() {
  return Rows;
}

}  // namespace dice
