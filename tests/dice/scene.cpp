/*
 * Finds a scene by its name, and counts or sells the health draughts in a player's bag.
 */
#include "dice/scene.h"

#include <algorithm>
#include <fmt/format.h>

#include "automation/hunt/auto_potion_rules.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "net/records/bag_rules.h"

namespace dice {

const SceneRow* FindScene(std::string_view name) {
  const auto* found = std::ranges::find(SceneRows, name, &SceneRow::Name);
  return found == std::end(SceneRows) ? nullptr : found;
}

Draughts DraughtsOf(Player& player) {
  const auto& data = player.Get<gamedata::GameDataContext>().Data();
  Draughts all;
  // Slots before the first of the bag are passed over, as are items that have no row in the game
  // data.
  for (const net::InventoryItem& item : player.Own().Inventory)
    if (const auto* row = data.ObjectById(item.RefId);
        item.Slot >= net::FirstBagSlot && row &&
        automation::AutoPotionRules::IsOf(*row, automation::AutoPotionRules::Kind::Health)) {
      all.Count += item.Count;
      all.Slots += fmt::format(" {}", item.Slot);
    }
  return all;
}

bool RunDry(Player& player) {
  const std::string slots = DraughtsOf(player).Slots;
  if (slots.empty()) return false;
  // Each slot brings its own blank along: slots 13 and 14 make "!sell 13 14".
  player.Say("!sell" + slots);
  return true;
}

}  // namespace dice
