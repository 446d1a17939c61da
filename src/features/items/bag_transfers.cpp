/*
 * Moves things between two bags with one request or, where only whole stacks may cross, with two:
 * a split inside the source bag, then the move of the part split off. Carry starts both ways; for
 * the second it leaves the waiting half in rest_, and Hear sends it once the split is reported as
 * done. A refused move, a new session, leaving the world or the time limit checked in Tick drops
 * that half.
 */
#include "features/items/bag_transfers.h"

#include <utility>

#include "features/items/moves_under_way.h"
#include "features/own/own_character.h"
#include "hud/hud_kit.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/records/bag_rules.h"
#include "net/records/same_item.h"
#include "net/session/game_session.h"
#include "rules/things.h"

namespace features {

void BagTransfers::OnSession(net::GameSession& session) {
  session_ = &session;
  rest_.reset();
  heard_ = session.On<net::ItemMoved>([this](const net::ItemMoved& moved) { Hear(moved); });
}

void BagTransfers::Tick(double now) {
  now_ = now;
  if (rest_ && now >= rest_->Until) rest_.reset();
}

bool BagTransfers::SaysWhyNot() const {
  constexpr int Things = 1;
  const bool rests = Rests();
  if (rests) kit_.ShowGameMessage(Things, rules::CannotLieThere);
  return rests;
}

// A given slot comes back as it is, unchecked. When the own character or the bag can't be found,
// AnySlot itself comes back, so callers see -1 without any message.
int BagTransfers::SlotFor(net::BagId bag, int slot) const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (slot != AnySlot || !own || !net::FindItems(*own, bag)) return slot;
  if (const int free = moves_.FreeSlot(*own, bag); free >= 0) return free;
  const hud::SkinPainter& skin = kit_.Skin();
  kit_.AddSystemLogLine(bag == net::BagId{}
                            ? skin.TextOr("UIIT_MSG_STRGERR_INVENTORY_FULL", "The bag is full.")
                            : skin.Word("There is no free slot left in it."),
                        0);
  return -1;
}

const net::InventoryItem* BagTransfers::Find(const Item& item, net::BagId in) const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  const auto* items = own ? net::FindItems(*own, in) : nullptr;
  const Item* there = items ? net::ItemIn(*items, item.Slot) : nullptr;
  return net::IsStill(there, item) ? there : nullptr;
}

// False when there is no kind of move between the two bags or moves_ doesn't take it. The request
// has room for one pet: the source's owner unless that is 0, else the target's.
bool BagTransfers::Send(net::BagId from, net::BagId to, int source, int target, int count) {
  const auto kind = net::KindOfMove(from.Kind, to.Kind);
  return kind && moves_.Send({.Kind = *kind,
                              .Source = static_cast<std::uint8_t>(source),
                              .Target = static_cast<std::uint8_t>(target),
                              .Count = static_cast<std::uint16_t>(count),
                              .NpcId = Keeper(),
                              .PetId = from.Owner != 0 ? from.Owner : to.Owner},
                             from, to);
}

void BagTransfers::Carry(const Item& item, net::BagId from, net::BagId to, int slot, int count) {
  const Item* there = Find(item, from);
  const auto kind = net::KindOfMove(from.Kind, to.Kind);
  if (!there || !kind || Rests() || moves_.Touch(from, item.Slot)) return;
  // Asked before any split, so a full target bag leaves the stack in one piece.
  const int target = SlotFor(to, slot);
  if (target < 0) return;
  // With 50 in the stack, All, 50 or 60 sends the 50 that are there; 20 is a part.
  const bool whole = count == All || count >= there->Count;
  if (whole || net::MayTakePart(*kind)) {
    Send(from, to, item.Slot, target, whole ? there->Count : count);
    return;
  }
  // Those 20 go to a free slot of their own bag first. rest_ keeps the slot asked for, not the one
  // found above, which may be taken by the time the split is done.
  const int aside = SlotFor(from, AnySlot);
  if (aside >= 0 && Send(from, from, item.Slot, aside, count))
    rest_ = Rest{
        *net::KindOfMove(from.Kind, from.Kind), static_cast<std::uint8_t>(aside), from, to, slot,
        now_ + MovesUnderWay::Patience};
}

// Nobody types a number for what can't be.
void BagTransfers::CarrySome(const Item& item, net::BagId from, net::BagId to, int slot) {
  if (SaysWhyNot()) return;
  if (item.Count < 2) return Carry(item, from, to, slot);
  // Only tells of a full bag before the question; Carry picks the slot again after the answer.
  if (SlotFor(to, slot) < 0) return;
  kit_.StoreBox->AskCount({NameOf(item), item.RefId}, item.Count,
                          [this, item, from, to, slot](std::int64_t count) {
                            Carry(item, from, to, slot, static_cast<int>(count));
                          });
}

void BagTransfers::Drop(const hud::ItemDragState::Cargo& cargo, net::BagId to, int slot) {
  if (cargo.From != hud::DragSource::BagItem || SaysWhyNot()) return;
  cargo.Split ? CarrySome(cargo.Item, cargo.Bag, to, slot) : Carry(cargo.Item, cargo.Bag, to, slot);
}

// Refusals don't say what they mean: whatever was under way is off.
void BagTransfers::Hear(const net::ItemMoveRecord& moved) {
  if (!rest_) return;
  if (!moved.Result.Done()) return rest_.reset();
  if (moved.Kind != rest_->After || moved.Target != rest_->Slot) return;
  // Emptied before sending, so a later report can't send the same part twice.
  const Rest rest = *std::exchange(rest_, std::nullopt);
  // If either bag was closed meanwhile, the part stays where the split put it.
  if (!IsOpen(rest.From.Kind) || !IsOpen(rest.To.Kind)) return;
  const int target = SlotFor(rest.To, rest.Target);
  if (target >= 0) Send(rest.From, rest.To, rest.Slot, target, moved.Count);
}

}  // namespace features
