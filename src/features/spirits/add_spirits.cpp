/*
 * Makes the spirits feature from server time, quick slots and item use, which have to be in the
 * table before it, and lets the bag ask it for an item's skills.
 */
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "features/own/server_time.h"
#include "features/slots/quick_slots.h"
#include "features/spirits/devil_spirits.h"

namespace features {

void AddSpirits(FeatureTable& table, const Basics& basics) {
  auto& spirits = table.Make<DevilSpirits>("spirits", basics, table.Get<ServerTime>(),
                                           table.Get<QuickSlots>(), table.Get<ItemUse>());
  table.Get<Bag>().SkillsOf = [&spirits](const net::InventoryItem& item) {
    return spirits.SpiritSkills(item);
  };
}

}  // namespace features
