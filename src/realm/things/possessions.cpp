/*
 * Puts things and gold into a character's bag and purse, and takes them out. Each method changes
 * the state first and then sends the record or the new sum, so that client and server agree. A
 * ledger entry lives around each change, opened after any refusal. Gifts are booked as Given and
 * what is taken as Used, unless somebody further out has said otherwise.
 */
#include "realm/things/possessions.h"

#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/records/world.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "rules/bag_moves.h"
#include "rules/laid_out.h"

namespace realm {

bool Possessions::Give(Client& client, const net::InventoryItem& item) {
  net::OwnCharacterState& own = client.Character->State;
  // Planning changes nothing yet, so a refusal leaves the bag as it was.
  const auto gained = rules::PlanGain(own, realm_.Tables, item);
  if (!gained) {
    client.Send(net::ItemMoved{{.Result = net::Result::Refused(BagFull)}});
    return false;
  }
  const Ledger::Entry entry(client, Ledger::Given);
  net::ApplyMove(own, *gained);
  client.Send(net::ItemMoved{*gained});
  client.Send(net::ItemGained{item.RefId, item.Count});
  return true;
}

// Checks nothing itself: the caller has to know that the slot holds that many.
void Possessions::Take(Client& client, std::uint8_t slot, std::uint16_t count) {
  const Ledger::Entry entry(client, Ledger::Used);
  const net::ItemMoveRecord gone{.Kind = net::MoveKind::Gone, .Source = slot, .Count = count};
  net::ApplyMove(client.Character->State, gone);
  client.Send(net::ItemMoved{gone});
}

void Possessions::GiveGold(PracticeCharacter& one, std::uint64_t gold) {
  const Ledger::Entry entry(one, Ledger::Given);
  const net::ItemMoveRecord gained{
      .Kind = net::MoveKind::Gained, .Target = net::PurseSlot, .Gold = gold};
  net::ApplyMove(one.State, gained);
  one.Send(net::ItemMoved{gained});
}

bool Possessions::TakeGold(PracticeCharacter& one, std::uint64_t gold) {
  std::uint64_t& purse = one.State.Gold;
  // Measured against the free gold and not the whole purse: with 500 in it and 200 free, 300 are
  // refused.
  if (gold > rules::FreeGold(one.State)) {
    one.Send(net::ItemMoved{{.Result = net::Result::Refused(NotEnoughGold)}});
    return false;
  }
  const Ledger::Entry entry(one, Ledger::Used);
  purse -= gold;
  // The new sum goes out, not the difference: 120 taken from 500 sends 380.
  one.Send(net::OwnValue{net::OwnValue::Which::Gold, static_cast<std::int64_t>(purse)});
  return true;
}

// "!give 61401 20" puts so many of an item into the bag, as far as there is room, "!give 80 1 5"
// one with a plus of 5; "!gold 500", "!as Isolde gold 500".
void AddPossessions(Realm& realm) {
  auto& possessions = realm.Use<Possessions>();
  realm.Use<Ledger>();
  realm.OnOrder("give", [&realm, &possessions](Client& client, const Order& order) {
    constexpr int Most = 9'999;
    const auto* row = realm.Tables.Items().Find(order.Number(0));
    if (!row || !row->AsItem()) return;
    // At least 1, or a stack size of 0 would keep the loop below from ever ending.
    const int stack = std::max(1, row->AsItem()->MaxStack);
    int left = std::min(order.Number<int>(1, 1), Most);
    // One stack at a time: 120 of something that stacks to 50 come as 50, 50 and 20. When one
    // finds no room the rest is dropped, and those before it stay.
    for (; left > 0; left -= stack) {
      net::InventoryItem item =
          rules::NewItem(*row, 0, static_cast<std::uint16_t>(std::min(left, stack)));
      item.PlusLevel = order.Number<std::uint8_t>(2);
      if (!possessions.Give(client, item)) return;
    }
  });
  realm.OnDeed("gold", [](Entity& one, const Order& order) {
    Possessions::GiveGold(*one.Character, order.Number<std::uint64_t>(0));
  });
}

}  // namespace realm
