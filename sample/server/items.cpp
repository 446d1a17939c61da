/*
 * Handles what characters do with items and gold. A move is first planned against the character's
 * state, then each resulting record is applied there and sent to the client, so both sides make
 * the same change. Ground holds what was dropped until someone picks it up, and Users holds the
 * waiting times between uses. Both live in the handlers that AddItems registers. Two chat orders,
 * for getting items and losing health, help with trying things out.
 */
#include <algorithm>
#include <map>
#include <memory>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/tables/reuse_rule.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/item_use.h"
#include "sample/server/belongings.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// What characters do with their things: use, move, wear, drop and pick up.
namespace sample {
namespace {

using net::ItemMoved;
using net::ItemMoveRecord;
using net::MoveKind;

constexpr std::uint16_t BagFull = 0x1807, NotEnoughGold = 0x180F, ItemGone = 0x1812,
                        CannotLieThere = 0x1834, CannotBeDropped = 0x1838, NotReadyYet = 0x185B;

const gamedata::ObjectRow* RowOf(const net::InventoryItem& item) {
  return GameTables::Get().Items().Find(item.RefId);
}

ItemMoved Refused(std::uint16_t code) {
  return {{.Result = net::Result::Refused(code)}};
}

// What lies on the ground belongs to nobody.
class Ground {
 public:
  explicit Ground(Realm& realm) : realm_(realm) {}

  // An item without a row is still shown, just without a rarity of its own.
  void Lay(Client& by, const net::InventoryItem& item) {
    net::SpawnRecord shown = SpawnAt(by, item.RefId, item.Count);
    shown.Plus = item.PlusLevel;
    if (const auto* row = RowOf(item)) shown.DropRarity = row->Class;
    Show(std::move(shown), item, 0);
  }
  void LayGold(Client& by, std::uint64_t gold) {
    constexpr std::uint32_t Coins = 61441, Heap = 61443;
    // The shown amount has 32 bits, so larger sums are capped for display, while the thing keeps
    // the full sum for whoever picks it up. 9,999 pieces look like Coins, 10,000 like a Heap.
    const auto most = std::min<std::uint64_t>(gold, 0xFFFFFFFF);
    Show(SpawnAt(by, gold < 10'000 ? Coins : Heap, static_cast<std::uint32_t>(most)), {}, gold);
  }

  // Things dropped earlier were announced before the newcomer came, so he gets them all in one
  // message.
  void ShowTo(Client& client) const {
    if (things_.empty()) return;
    net::EntitiesSpawned spawned;
    for (const auto& [id, thing] : things_) spawned.Entities.push_back(thing.Shown);
    client.Send(spawned);
  }

  // Nothing changes until the gain is settled: with a full bag the thing stays on the ground for
  // another try. Gold goes to the purse and needs no room. Once it is taken, a second player
  // asking for the same id is told that it is gone.
  void GiveTo(Client& client, std::uint32_t id) {
    const auto found = things_.find(id);
    if (found == things_.end()) return client.Send(Refused(ItemGone));
    const Thing& thing = found->second;
    net::OwnCharacterState& own = client.Character->State;
    std::optional<ItemMoveRecord> gained;
    if (thing.Gold > 0)
      gained = {.Kind = MoveKind::Gained, .Target = net::PurseSlot, .Gold = thing.Gold};
    else
      gained = net::PlanGain(own, GameTables::Get(), thing.Item);
    if (!gained) return client.Send(Refused(BagFull));
    net::ApplyMove(own, *gained);
    client.Send(ItemMoved{*gained});
    if (thing.Gold == 0) client.Send(net::ItemGained{thing.Item.RefId, thing.Item.Count});
    realm_.Announce(net::EntitiesDespawned{{id}});
    // Must come last, because thing refers to the entry that is erased here.
    things_.erase(found);
  }

 private:
  struct Thing {
    net::SpawnRecord Shown;
    net::InventoryItem Item;
    // Above zero for gold, in which case Item is empty; zero marks an item.
    std::uint64_t Gold;
  };

  net::SpawnRecord SpawnAt(Client& by, std::uint32_t refId, std::uint32_t amount) {
    net::SpawnRecord shown;
    shown.Kind = net::EntityKind::Item;
    shown.RefId = refId;
    shown.UniqueId = realm_.NewUniqueId();
    // Where the dropper is at this moment, even in the middle of a walk. This needs his Body,
    // which Move checks before anything is laid down.
    shown.Position = by.Body->At(std::chrono::steady_clock::now());
    shown.Amount = amount;
    shown.DropperId = by.UniqueId();
    return shown;
  }
  void Show(net::SpawnRecord shown, net::InventoryItem item, std::uint64_t gold) {
    realm_.Announce(net::EntitiesSpawned{{shown}});
    // Read before shown is moved away in the next statement.
    const std::uint32_t id = shown.UniqueId;
    things_.emplace(id, Thing{std::move(shown), std::move(item), gold});
  }

  Realm& realm_;
  std::map<std::uint32_t, Thing> things_;
};

// The others see what is put on and taken off.
void ShowClothes(Realm& realm, Client& client) {
  std::vector<net::WornItem> worn;
  for (const net::InventoryItem& item : client.Character->State.Inventory)
    if (item.Slot < net::FirstBagSlot) worn.push_back({item.RefId, item.PlusLevel});
  for (const net::InventoryItem& item : client.Character->State.AvatarItems)
    worn.push_back({item.RefId, item.PlusLevel});
  // The entry gets a copy, and must get it before worn is moved into the message.
  client.Character->Entry.Worn = worn;
  realm.Announce(net::EntityLook{{client.UniqueId(), 0, std::move(worn)}}, &client);
}

// Things of higher levels stay in the bag.
bool MayWear(const net::OwnCharacterState& own, const net::ItemMove& wish) {
  const net::InventoryItem* item =
      wish.Target < net::FirstBagSlot ? net::ItemIn(own.Inventory, wish.Source) : nullptr;
  return !item || !RowOf(*item) || RowOf(*item)->Level <= own.Level;
}

// Chooses the reason for a failed plan: a bag without a free slot is named as the cause, otherwise
// the given code is.
std::uint16_t FreeOr(const net::OwnCharacterState& own, std::uint16_t otherwise) {
  return net::FirstFreeSlot(own) ? otherwise : BagFull;
}

void Move(Realm& realm, Ground& ground, Client& client, const net::ItemMove& wish) {
  if (!client.Body) return;
  net::OwnCharacterState& own = client.Character->State;
  std::vector<ItemMoveRecord> moves;
  switch (wish.Kind) {
    case MoveKind::Inside:
      if (!MayWear(own, wish)) return client.Send(Refused(CannotLieThere));
      // One wish may need several records; an empty plan means that it can't be done.
      moves = net::PlanMoves(own, GameTables::Get(), wish.Source, wish.Target, wish.Count);
      if (moves.empty()) return client.Send(Refused(FreeOr(own, CannotLieThere)));
      break;
    case MoveKind::AvatarOn:
    case MoveKind::AvatarOff: {
      const auto move = wish.Kind == MoveKind::AvatarOn
                            ? net::PlanCostumeOn(own, GameTables::Get(), wish.Source)
                            : net::PlanCostumeOff(own, wish.Source, wish.Target);
      if (!move) return client.Send(Refused(FreeOr(own, CannotLieThere)));
      moves = {*move};
      break;
    }
    case MoveKind::Drop: {
      const net::InventoryItem* item = net::ItemIn(own.Inventory, wish.Source);
      if (!item || wish.Source < net::FirstBagSlot || !RowOf(*item) || !(RowOf(*item)->Allowed & 1))
        return client.Send(Refused(CannotBeDropped));
      // The item is copied to the ground while it still lies in the inventory; the loop below
      // removes it, after which the pointer may no longer be used.
      ground.Lay(client, *item);
      moves = {{.Kind = wish.Kind, .Source = wish.Source}};
      break;
    }
    case MoveKind::DropGold:
      // Refusing more than the purse holds also keeps the later subtraction from going below zero.
      if (wish.Gold == 0 || wish.Gold > own.Gold) return client.Send(Refused(NotEnoughGold));
      ground.LayGold(client, wish.Gold);
      moves = {{.Kind = wish.Kind, .Gold = wish.Gold}};
      break;
    default:
      return client.Send(Refused(CannotLieThere));
  }
  for (const ItemMoveRecord& move : moves) {
    net::ApplyMove(own, move);
    client.Send(ItemMoved{move});
  }
  const bool costume = wish.Kind == MoveKind::AvatarOn || wish.Kind == MoveKind::AvatarOff;
  // The smaller slot lies below the bag when either end of the move is a worn slot, so both
  // putting on and taking off are shown, while moves within the bag are not.
  if (costume ||
      (wish.Kind == MoveKind::Inside && std::min(wish.Source, wish.Target) < net::FirstBagSlot))
    ShowClothes(realm, client);
}

// Red draughts heal, blue ones bring mana back, green ones do both.
void Drink(Realm& realm, Client& client, const gamedata::ObjectRow& row) {
  constexpr int Draught = 1, Red = 1, Blue = 2, Green = 3;
  // Other items were already counted down by Use and have no further effect here.
  if (row.TypeId3 != Draught) return;
  net::OwnCharacterState& own = client.Character->State;
  const std::uint32_t strength = row.AsItem()->ScrollValue;
  // Capped at the maximum: with 450 of 500 health, a strength of 120 gives 500.
  if (row.TypeId4 == Red || row.TypeId4 == Green) own.Hp = std::min(own.MaxHp, own.Hp + strength);
  if (row.TypeId4 == Blue || row.TypeId4 == Green) own.Mp = std::min(own.MaxMp, own.Mp + strength);
  realm.TellHealth(own);
}

class Users {
 public:
  explicit Users(Realm& realm) : realm_(realm) {}

  void Use(Client& client, const net::UseItem& wish) {
    if (!client.Body) return;
    net::OwnCharacterState& own = client.Character->State;
    const net::InventoryItem* item = net::ItemIn(own.Inventory, wish.Slot);
    const gamedata::ObjectRow* row = item ? RowOf(*item) : nullptr;
    // The client names the type it believes to be in the slot; if something else lies there by
    // now, nothing is used up. Worn things can't be used this way.
    if (!row || wish.Slot < net::FirstBagSlot || row->TypeWord() != wish.TypeWord)
      return client.Send(net::ItemUsed{net::Result::Refused(ItemGone)});
    const gamedata::ReuseRule rule = gamedata::ReuseRuleOf(*row);
    const Time now = std::chrono::steady_clock::now();
    // The first use creates an entry with the clock's zero time, which counts as ready. Items of
    // one reuse group share the wait, and as the key is the name, it outlasts a new login under
    // the same character.
    Time& ready = ready_[{own.Name, rule.Group}];
    if (rule.Delay.count() > 0 && now < ready)
      return client.Send(net::ItemUsed{net::Result::Refused(NotReadyYet)});
    ready = now + rule.Delay;
    // Worked out before SetCount, which may change or remove what item points to. The row belongs
    // to the tables and stays valid for Drink.
    const auto left = static_cast<std::uint16_t>(item->Count - 1);
    net::SetCount(own, wish.Slot, left);
    client.Send(net::ItemUsed{{}, wish.Slot, left});
    Drink(realm_, client, *row);
  }

 private:
  Realm& realm_;
  std::map<std::pair<std::string, std::uint32_t>, Time> ready_;  // by character and kind of item
};

// "/give 61401 20" puts so many of an item into the bag, as far as there is room.
bool Give(Client& client, std::string_view said) {
  constexpr std::string_view Order = "/give ";
  if (!said.starts_with(Order)) return false;
  const auto words = engine::Split(said.substr(Order.size()), ' ');
  const auto ref = engine::ParseInteger<std::uint32_t>(words[0]);
  const auto* row = ref ? GameTables::Get().Items().Find(*ref) : nullptr;
  const int count = words.size() > 1 ? engine::ParseInteger(words[1]).value_or(0) : 1;
  if (!row || count < 1 || count > 9999) return true;
  net::OwnCharacterState& own = client.Character->State;
  // At least 1, or the loop below would never get nearer to its end.
  const int most = std::max(1, row->AsItem()->MaxStack);
  // With stacks of 50, a count of 120 gives parts of 50, 50 and 20. When the bag is full the parts
  // already given stay.
  for (int left = count; left > 0; left -= most) {
    const auto part = static_cast<std::uint16_t>(std::min(left, most));
    const auto gained = net::PlanGain(own, GameTables::Get(), MakeItem(*row, 0, 0, part));
    if (!gained) {
      client.Send(Refused(BagFull));
      break;
    }
    net::ApplyMove(own, *gained);
    client.Send(ItemMoved{*gained});
    client.Send(net::ItemGained{row->Id, part});
  }
  return true;
}

// For trying draughts: "/hurt 500" takes so much health and mana.
bool Obey(Realm& realm, Client& client, std::string_view said) {
  constexpr std::string_view Order = "/hurt ";
  if (Give(client, said)) return true;
  if (!said.starts_with(Order)) return false;
  const std::uint32_t by =
      engine::ParseInteger<std::uint32_t>(said.substr(Order.size())).value_or(0);
  net::OwnCharacterState& own = client.Character->State;
  // Health stops at 1: with 300 left, an order for 500 takes 299. The inner min keeps the
  // subtraction from wrapping when health is already 0. Mana may fall to 0.
  own.Hp -= std::min(by, own.Hp - std::min(own.Hp, 1u));
  own.Mp -= std::min(by, own.Mp);
  realm.TellHealth(own);
  return true;
}

}  // namespace

void AddItems(Realm& realm) {
  // Shared by the handlers below, which keep both objects alive.
  auto ground = std::make_shared<Ground>(realm);
  auto users = std::make_shared<Users>(realm);
  realm.OnOrder(
      [&realm](Client& client, std::string_view said) { return Obey(realm, client, said); });
  realm.Keep(realm.Entered.Subscribe([ground](Client& newcomer) { ground->ShowTo(newcomer); }));
  realm.On<net::ItemMove>([&realm, ground](Client& client, const net::ItemMove& wish) {
    Move(realm, *ground, client, wish);
  });
  realm.On<net::UseItem>(
      [users](Client& client, const net::UseItem& wish) { users->Use(client, wish); });
  realm.On<net::PickUp>([ground](Client& client, const net::PickUp& wish) {
    if (client.Body) ground->GiveTo(client, wish.UniqueId);
  });
  realm.On<net::SaveQuickSlots>([](Client& client, const net::SaveQuickSlots& bar) {
    if (client.Character) client.Character->State.QuickSlots = bar.Slots;
  });
}

}  // namespace sample
