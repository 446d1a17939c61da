/*
 * Turns the answers of merchants and smiths into changes of the own character's bags, and enters
 * their messages, with those of gates and NPC menus, into the opcode table. A sold thing is known
 * by its entry number, which ItemsOf makes its slot and ApplyBoughtBack later looks for.
 */
#include "net/records/merchants.h"

#include "net/guard/guard_rows.h"
#include "net/records/bag_rules.h"
#include "net/records/trade_prices.h"
#include "net/session/opcode_rows.h"

namespace net {

std::vector<InventoryItem> ItemsOf(const SoldThings& sold) {
  std::vector<InventoryItem> items;
  for (const SoldThing& thing : sold.Things) {
    items.push_back(thing.Item);
    // Overwrites the slot that came with the item: a thing of entry 3 lies in slot 3, whatever its
    // Item said.
    items.back().Slot = thing.Entry;
  }
  return items;
}

void ApplyBoughtBack(OwnCharacterState& own, const BoughtBack& bought) {
  // A refusal is read no further than Result, so Entry would still be 0 and the thing in slot 0
  // would be lost.
  if (!bought.Result.Done()) return;
  std::erase_if(own.Bags[{BagKind::BuyBack}].Items,
                [&](const InventoryItem& item) { return item.Slot == bought.Entry; });
  ApplyMove(own, {.Kind = MoveKind::Gained, .Target = bought.Target, .Item = bought.Item});
}

void ApplyRepaired(OwnCharacterState& own, const Repaired& repaired) {
  // A failed answer has no Things, so nothing changes then; slots where no item is found are
  // passed over.
  for (const Repaired::Thing& thing : repaired.Things)
    if (InventoryItem* item = ItemIn(own.Inventory, thing.Slot))
      item->Durability = thing.Durability;
}

void AddMerchantRows(OpcodeTable& table) {
  table.Event<StoreRefused>({0x4481, "StoreRefused"});
  table.Event<SoldThings>({0x4482, "SoldThings"});
  table.Request<BuyBack>({0x7168, "BuyBack"});
  table.Event<BoughtBack>({0xB168, "BoughtBack"});
  table.Request<RepairItem>({0x8301, "RepairItem"});
  table.Request<RepairAll>({0x8302, "RepairAll"});
  table.Event<Repaired>({0x4302, "Repaired"});
  table.Request<AskTradePrices>({0x8408, "AskTradePrices"});
  table.Event<TradePrices>({0x4408, "TradePrices"});

  table.Request<Teleport>({0x705A, "Teleport"});
  table.Event<GateAnswered>({0xB05A, "GateAnswered"});
  table.Event<NpcServicesChanged>({0x4484, "NpcServicesChanged"});
  table.Event<NpcEventAnswer>({0x4485, "NpcEventAnswer"});
  table.Event<TalkBroken>({0x4489, "TalkBroken"});

  constexpr std::uint8_t npcLines = 166;
  table.Request<PickNpcLine>(GuardRow(npcLines, 1, "PickNpcLine", InWorld));
  table.Event<NpcLines>(GuardRow(npcLines, 1, "NpcLines", InWorld));
}

}  // namespace net
