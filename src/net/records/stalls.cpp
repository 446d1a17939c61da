/*
 * Keeps a stall and its keeper's bag in step with the messages of the server. The two ApplyStall
 * functions write updates and visitors into a StallInfo, while HoldGoods and TakeBackGoods carry
 * the consequences over to the own character, whose LaidOut marks the bag slots with goods in the
 * stall. Those marks are derived from Slots, so HoldGoods has to run again after Slots change. The
 * rows for all stall messages are added at the end.
 */
#include "net/records/stalls.h"

#include <algorithm>

#include "net/records/bag_rules.h"
#include "net/session/opcode_rows.h"

namespace net {

// Searches by the slot's own Index, not by its position: with goods at 0 and 7, Find(7) gives the
// second element. The pointer leads into Slots and may be void once they change.
const StallSlot* StallInfo::Find(int index) const {
  const auto found = std::ranges::find(Slots, index, &StallSlot::Index);
  return found == Slots.end() ? nullptr : &*found;
}

void ApplyStall(StallInfo& stall, const StallUpdated& updated) {
  // A refusal lists nothing after Result, so What would still be Operating with its default of
  // false, and the stall would seem closed for trade.
  if (!updated.Result.Done()) return;
  switch (updated.What) {
    case StallChange::Goods:
    case StallChange::Added:
    case StallChange::Removed:
      // The message brings all goods that are there now, so one replacement serves changed, added
      // and removed goods alike.
      stall.Slots = updated.Slots;
      // Indexes 0 to 9 stay, 10 and above are dropped.
      std::erase_if(stall.Slots, [](const StallSlot& slot) { return slot.Index >= StallPlaces; });
      return;
    case StallChange::Operating:
      stall.Operating = updated.Operating;
      stall.InNetwork = updated.Network == 1;
      return;
    case StallChange::Title:
      stall.Title = updated.Text;
      return;
    case StallChange::Greeting:
      stall.Greeting = updated.Text;
  }
}

void ApplyStall(StallInfo& stall, const StallVisitor& visitor) {
  // Erasing first keeps each visitor in the list once, even if he is reported twice: {5, 8} with 5
  // entering becomes {8, 5}. For one who leaves, this is all.
  std::erase(stall.Visitors, visitor.VisitorId);
  if (visitor.Kind == StallVisitor::Change::Entered) stall.Visitors.push_back(visitor.VisitorId);
}

void HoldGoods(OwnCharacterState& own, const StallInfo& stall) {
  own.LaidOut.reset();
  for (const StallSlot& slot : stall.Slots) own.LaidOut.set(slot.BagSlot);
}

void TakeBackGoods(OwnCharacterState& own, StallInfo& stall, std::uint8_t index) {
  const auto slot = std::ranges::find(stall.Slots, index, &StallSlot::Index);
  if (slot == stall.Slots.end()) return;
  if (!ItemIn(own.Inventory, slot->BagSlot)) {
    own.Inventory.push_back(slot->Item);
    // The copied item may carry another slot number, so it gets the one its keeper had it in.
    own.Inventory.back().Slot = slot->BagSlot;
  }
  // Only now, as the item was copied from this element; and before HoldGoods, which would
  // otherwise mark its bag slot again.
  stall.Slots.erase(slot);
  HoldGoods(own, stall);
}

void AddStallRows(OpcodeTable& table) {
  table.Request<OpenStall>({0x70B1, "OpenStall", InWorld});
  table.Event<StallOpened>({0xB0B1, "StallOpened", InWorld});
  table.Request<CloseStall>({0x70B2, "CloseStall", InWorld});
  table.Event<StallClosed>({0xB0B2, "StallClosed", InWorld});
  table.Request<RequestEnterStall>({0x70B3, "RequestEnterStall", InWorld});
  table.Event<StallEntered>({0xB0B3, "StallEntered", InWorld});
  table.Request<BuyFromStall>({0x70B4, "BuyFromStall", InWorld});
  table.Event<StallBought>({0xB0B4, "StallBought", InWorld});
  table.Request<LeaveStall>({0x70B5, "LeaveStall", InWorld});
  table.Event<StallLeft>({0xB0B5, "StallLeft", InWorld});
  table.Request<UpdateStall>({0x70BA, "UpdateStall", InWorld});
  table.Event<StallUpdated>({0xB0BA, "StallUpdated", InWorld});
  table.Event<StallVisitor>({0x4A83, "StallVisitor", InWorld});
  table.Event<StallGoodsBack>({0x4A85, "StallGoodsBack", InWorld});
  table.Event<StallError>({0x4A86, "StallError", InWorld});
  table.Event<StallSaleMade>({0x4A87, "StallSaleMade", InWorld});
  table.Event<HeldStallAvatars>({0x315C, "HeldStallAvatars", InWorld});
  table.Request<UseStallAvatar>({0x7160, "UseStallAvatar", InWorld});
  table.Event<StallAvatarUsed>({0xB160, "StallAvatarUsed", InWorld});
  table.Request<StartOfflineStall>({0x7464, "StartOfflineStall", InWorld});
  table.Event<OfflineStallAnswer>({0xAABE, "OfflineStallAnswer", InWorld});
}

}  // namespace net
