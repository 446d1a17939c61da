#include <fmt/format.h>

#include "dice/deeds.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/store/store_window.h"

namespace dice {
namespace {

bool Talk(Player& player) {
  const std::uint32_t who = player.Anybody([](const world::EntityRecord& one) {
    return one.Kind() == net::EntityKind::Npc || one.Kind() == net::EntityKind::Gate;
  });
  if (who == 0) return false;
  player.With = player.Registry().Entities.Find(who)->CodeName;
  player.Registry().Taps.SelectEntity(who);
  player.Registry().Taps.NpcClicked(who, {640, 360});
  return true;
}

bool ChooseLine(Player& player) {
  hud::NpcWindow& window = *player.Hud().Npc;
  const auto lines = window.NpcOptionLabels();
  if (!window.Open || lines.empty()) return false;
  const int line = player.Dice.Integer(0, static_cast<int>(lines.size()));
  player.With = lines[static_cast<std::size_t>(line)];
  return window.PressOptionAt(line);
}

bool PressGood(Player& player) {
  hud::StoreWindow& store = *player.Hud().Store;
  if (!store.Open) return false;
  const int slot = player.Dice.Integer(0, 12);
  player.With = fmt::format("slot {}", slot);
  store.PressGood(slot);
  return true;
}

bool Confirm(Player& player) {
  if (!player.Hud().Questions.BoxShown()) return false;
  player.With = player.Hud().Questions.BoxText();
  player.OneIn(4) ? player.Hud().Questions.CloseBox() : player.Hud().Questions.ConfirmBox();
  return true;
}

constexpr Deed Rows[] = {{"talk", 12, Talk},
                         {"choose a line", 60, ChooseLine},
                         {"press a good", 40, PressGood},
                         {"answer a question", 60, Confirm}};

}  // namespace

std::span<const Deed> TownDeeds() {
  return Rows;
}

}  // namespace dice
