/*
 * Holds what was asked for until the game's data are ready and somebody can show it. The Ask
 * methods parse text into the pending fields, and Tick hands each request to its callback once.
 * The worn items don't pass through Tick; whoever shows the model fetches them with TakeEquip.
 */
#include "world/viewer/viewer_requests.h"

#include <utility>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"

namespace world {

void ViewerRequests::AskForWorld(std::string_view position) {
  const auto parts = engine::Split(position, ',');
  if (parts.size() != 2) return;
  const auto x = engine::ParseNumber(parts[0]), y = engine::ParseNumber(parts[1]);
  if (x && y) PendingWorldPos = engine::Vec2(*x, *y);
}

void ViewerRequests::AskForModel(std::string_view objectId) {
  // An id that can't be read leaves the earlier request standing.
  PendingModelId = engine::ParseInteger<std::uint32_t>(objectId).value_or(PendingModelId);
}

// Adds to what is pending. "3637+7,3640" gives the ids 3637 and 3640 with 7 and 0; an item without
// a readable id is left out, and an unreadable plus counts as 0.
void ViewerRequests::AskForEquip(std::string_view items) {
  for (const std::string_view item : engine::Split(items, ',')) {
    const auto parts = engine::Split(item, '+');
    const auto id = engine::ParseInteger<std::uint32_t>(parts[0]);
    if (!id) continue;
    PendingEquipIds.push_back(*id);
    PendingEquipPluses.push_back(
        parts.size() > 1 ? engine::ParseInteger<std::uint8_t>(parts[1]).value_or(0) : 0);
  }
}

void ViewerRequests::AskForEquip(std::span<const net::WornItem> items) {
  // Called to empty both lists, so these items replace the earlier ones.
  TakeEquip();
  for (const net::WornItem& item : items) {
    PendingEquipIds.push_back(item.RefId);
    PendingEquipPluses.push_back(item.Plus);
  }
}

std::vector<net::WornItem> ViewerRequests::TakeEquip() {
  std::vector<net::WornItem> worn;
  // Both lists must have the same length, as they are joined by index.
  for (std::size_t i = 0; i < PendingEquipIds.size(); ++i)
    worn.push_back({PendingEquipIds[i], PendingEquipPluses[i]});
  PendingEquipIds.clear();
  PendingEquipPluses.clear();
  return worn;
}

void ViewerRequests::Tick() {
  if (data_.State() != gamedata::StoreState::Ready) return;
  // The request is cleared before the callback runs, so one that the callback makes itself is kept
  // for the next Tick. Without a callback it stays pending.
  if (PendingWorldPos && OpenWorld) OpenWorld(*std::exchange(PendingWorldPos, std::nullopt));
  if (!PendingDungeon.empty() && OpenDungeon) OpenDungeon(std::exchange(PendingDungeon, {}));
  if (PendingModelId != 0 && OpenModel) OpenModel(std::exchange(PendingModelId, 0));
}

}  // namespace world
