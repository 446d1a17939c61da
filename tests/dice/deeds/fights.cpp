#include "dice/deeds.h"
#include "features/targets/targeting.h"

namespace dice {
namespace {

bool Attack(Player& player) {
  player.Get<features::Targeting>().AttackTarget();
  return true;
}

bool NextTarget(Player& player) {
  player.Get<features::Targeting>().SwitchTarget();
  return true;
}

constexpr Deed Rows[] = {{"attack", 20, Attack}, {"next target", 8, NextTarget}};

}  // namespace

std::span<const Deed> FightDeeds() {
  return Rows;
}

}  // namespace dice
