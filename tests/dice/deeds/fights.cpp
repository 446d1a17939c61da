#include "dice/deeds.h"
#include "features/targets/targeting.h"
#include "hud/game_hud.h"
#include "hud/panels/touch/touch_buttons.h"

namespace dice {
namespace {

bool Attack(Player& player) {
  const bool any = player.Anybody([](const world::EntityRecord& one) {
    return one.Kind() == net::EntityKind::Monster;
  }) != 0;
  if (!any) {
    if (!player.Hud().Chat || !player.OneIn(8)) return false;
    player.GoToHunt();
    return true;
  }
  player.Get<features::Targeting>().AttackTarget();
  return true;
}

bool NextTarget(Player& player) {
  player.Get<features::Targeting>().SwitchTarget();
  return true;
}

bool Hunt(Player& player) {
  player.Hud().TouchButtons->ToggleHunt();
  return true;
}

// The buttons on its pages are pressed like any others then.
bool SayHowToHunt(Player& player) {
  player.Hud().TouchButtons->OpenHuntOptions();
  return true;
}

constexpr Deed Rows[] = {{"attack", 20, Attack},
                         {"next target", 8, NextTarget},
                         {"hunt", 6, Hunt},
                         {"say how to hunt", 3, SayHowToHunt}};

}  // namespace

std::span<const Deed> FightDeeds() {
  return Rows;
}

}  // namespace dice
