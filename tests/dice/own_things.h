#pragma once

#include <algorithm>
#include <cstdint>

#include "automation/hunt/auto_hunt.h"
#include "dice/player.h"
#include "engine/input/input.h"
#include "features/players/player_stall.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/records/bag_rules.h"
#include "net/records/exchange.h"
#include "net/records/own_character.h"
#include "rules/laid_out.h"

namespace dice {

// What somebody has, for what must come of his deeds: it may be asked at any later moment.
class OwnThings {
 public:
  using Item = net::InventoryItem;

  OwnThings(Witness& see, net::BagId bag = {}) : see_(see), bag_(bag) {}

  const net::OwnCharacterState& Own() const { return see_.Client.Session().OwnCharacter(); }
  const Item* At(int slot) const {
    const auto* items = net::FindItems(Own(), bag_);
    return items ? net::ItemIn(*items, slot) : nullptr;
  }
  bool Has(std::uint32_t thing, int slot, int count) const {
    const Item* there = At(slot);
    return there && there->RefId == thing && there->Count == count;
  }
  // Of what isn't worn.
  int Count(std::uint32_t thing) const {
    int count = 0;
    const auto* items = net::FindItems(Own(), bag_);
    if (!items) return 0;
    for (const Item& item : *items)
      if (item.RefId == thing && (item.Slot >= net::FirstBagSlot || bag_ != net::BagId{}))
        count += std::max<int>(1, item.Count);
    return count;
  }

 private:
  Witness& see_;
  net::BagId bag_;
};

// Whatever he is asked now, and whatever comes and goes, comes of what he does.
inline bool HasFreeHands(Player& player) {
  constexpr int Dead = 2;
  return player.Engine().Inputs().Touches().empty() && !player.Hud().Questions.IsOpen() &&
         !player.Hud().StoreBox->Open && !player.Hud().WindowsHoldThings() &&
         player.Own().LifeState != Dead && !player.Own().Exchange->Active &&
         !player.Get<features::PlayerStall>().GetStallState().Open &&
         !player.Get<automation::AutoHunt>().Engine().IsHunting();
}

// Things that come in stacks, do nothing by themselves, and may lie anywhere.
inline constexpr std::uint32_t PlainThings[] = {61461, 61465, 61487};

// One of them out of that bag, at least so many of it; null: some are on their way to him, if it is
// his own.
inline const net::InventoryItem* PlainThing(Player& player, int least = 1, net::BagId bag = {}) {
  std::vector<const net::InventoryItem*> all;
  static const std::vector<net::InventoryItem> Nothing;
  const auto* items = net::FindItems(player.Own(), bag);
  for (const net::InventoryItem& item : items ? *items : Nothing)
    if (std::ranges::find(PlainThings, item.RefId) != std::end(PlainThings) &&
        item.Count >= least && (bag != net::BagId{} || !rules::IsLaidOut(player.Own(), item.Slot)))
      all.push_back(&item);
  if (const auto* one = player.Any(all)) return *one;
  if (bag == net::BagId{}) player.Say("!give " + std::to_string(*player.Any(PlainThings)) + " 12");
  return nullptr;
}

}  // namespace dice
