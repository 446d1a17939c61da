/*
 * Sends the player to the people of the town and trades there: he buys, sells, buys back and
 * repairs at a merchant, and moves things and gold at a storekeeper. GoTo walks and talks until
 * the right window is open, and Trade and UseStorage act once that window is drawn. After a deed
 * the counts and the gold that he should end up with are worked out from what he has now, and the
 * witness waits until they are reached. When he lacks gold or goods, a chat line such as "!gold"
 * asks for them and the trade is left for another draw.
 */
#include <fmt/format.h>

#include "dice/deeds.h"
#include "dice/own_things.h"
#include "features/items/bag.h"
#include "features/npc/shop.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/market/open_market_window.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/storage/storage_window.h"
#include "hud/windows/store/store_window.h"
#include "rules/trade.h"

namespace dice {
namespace {

using Item = net::InventoryItem;

// He has it before him, not only somewhere under the rest.
bool Sees(const hud::HudWindow& window) {
  return window.IsOpen() && window.DrawnAt.width > 0;
}

// Up to somebody of the town, and to the line behind which he does what he is for: all at once, or
// something else would come between for hours. Nobody promises that he gets there.
bool GoTo(Player& player, std::string_view npc, std::string_view line, bool (*isThere)(Player&)) {
  constexpr double Longest = 20, Pause = 5;  // seconds, until he taps again
  if (!player.Hud().Chat || !HasFreeHands(player)) return false;
  player.With = npc;
  // The walking happens inside this check, which is called again and again. It comes true when he
  // is there and also when 20 seconds are over, and the witness is given 25, so not arriving is no
  // failure. The name and the line are kept as views and must outlive the call; the callers pass
  // literals.
  player.Sees.Expect(
      fmt::format("He sets out to {}", npc),
      [&see = player.Sees, npc, line, isThere, until = player.Sees.Now() + Longest,
       next = 0.0]() mutable {
        if (see.Now() >= until) return true;
        if (see.Now() < next) return false;
        // Set before he tries, so that a failed TalkTo is not repeated for five seconds.
        next = see.Now() + Pause;
        engine::Random dice(0);
        Player player(see.Client, dice, see);
        if (isThere(player)) return true;
        if (!player.TalkTo(npc)) return false;
        hud::NpcWindow& window = *player.Hud().Npc;
        const int at = window.Open ? window.FindNpcLine(line) : -1;
        // Once he is talking, the wait is taken back and the line is looked for at the next call.
        // After it has been pressed he waits again, to give the window time to open.
        next = see.Now();
        if (at >= 0 && window.PressOptionAt(at)) next += Pause;
        return false;
      },
      Longest + Pause);
  return true;
}

// The press or click that asks for an amount must come before this, since the box is filled and
// confirmed at once.
void TypeCount(Player& player, std::int64_t count) {
  hud::StoreAmountBox& box = *player.Hud().StoreBox;
  box.FillAmounts(0, count);
  box.ConfirmAmount();
}

// "1,200"; 0: it costs no gold.
std::int64_t GoldOf(std::string_view price) {
  // "1,200" grows as 1, 12, 120, 1200, with commas and points passed over. Any other character,
  // even a space, makes it 0, and so does an empty text; callers take that as no price in gold.
  std::int64_t gold = 0;
  for (const char letter : price) {
    if (letter >= '0' && letter <= '9')
      gold = gold * 10 + (letter - '0');
    else if (letter != ',' && letter != '.')
      return 0;
  }
  return gold;
}

// What has come of a trade: so many more of them, and so much more gold.
void ExpectTrade(Player& player, std::string what, std::uint32_t thing, int more,
                 std::int64_t gold) {
  // Counts what he has at this moment as the start, so it must be called before the trade has been
  // answered. With 5 things and 1000 gold, buying 3 at 20 each waits for 8 things and 940 gold.
  // Both must fit at the same time.
  const OwnThings own(player.Sees);
  player.Sees.Expect(std::move(what), [own, thing, has = own.Count(thing) + more,
                                       purse = static_cast<std::int64_t>(own.Own().Gold) + gold] {
    return own.Count(thing) == has && static_cast<std::int64_t>(own.Own().Gold) == purse;
  });
}

bool Buy(Player& player) {
  hud::StoreWindow& store = *player.Hud().Store;
  const auto tabs = store.Tabs();
  if (tabs.empty()) return false;
  const int tab = player.Dice.Integer(0, static_cast<int>(tabs.size()));
  const auto* good = player.Any(tabs[static_cast<std::size_t>(tab)].Goods);
  const std::int64_t price = good ? GoldOf(good->Below) : 0;
  const auto* row =
      good ? player.Get<gamedata::GameDataContext>().Data().ObjectById(good->Thing.RefId) : nullptr;
  // A price of 0 also stands for a tab without goods, so past this line there is a good to look
  // at. Two free slots leave room for what he buys.
  if (price == 0 || net::CountFreeBagSlots(player.Own()) < 2) return false;
  // What stacks is bought 1 to 9 at a time, anything else singly.
  const int count = row->AsItem()->MaxStack > 1 ? player.Dice.Integer(1, 10) : 1;
  if (rules::FreeGold(player.Own()) < static_cast<std::uint64_t>(price * count)) {
    player.Say(fmt::format("!gold {}", price * count));
    return true;
  }
  player.With = fmt::format("{} of {}", count, good->Thing.RefId);
  // The page must be turned first, because the good is pressed by its slot on that page.
  store.Page = tab;
  store.PressGood(good->Thing.Slot);
  TypeCount(player, count);
  ExpectTrade(player, fmt::format("He buys {} for {} each", player.With, price), good->Thing.RefId,
              count * std::max<int>(1, good->Thing.Count), -price * count);
  return true;
}

bool Sell(Player& player) {
  const Item* found = PlainThing(player);
  if (!found) return true;
  // Copied, because the inventory may change once the item has been sent to the window.
  const Item thing = *found;
  const auto& row = *player.Get<gamedata::GameDataContext>().Data().ObjectById(thing.RefId);
  // From one up to the whole stack, as the upper bound is exclusive.
  const int count = player.Dice.Integer(1, thing.Count + 1);
  player.With = fmt::format("{} of {} in slot {}", count, thing.RefId, thing.Slot);
  // The same click on an item repairs while Repairing is on, as Mend uses it, so it has to be off
  // for a sale.
  player.Hud().Store->Repairing = false;
  player.Get<features::Bag>().RouteItemToOpenWindow(thing);
  TypeCount(player, count);
  ExpectTrade(player, "He sells " + player.With, thing.RefId, -count,
              row.AsItem()->SellPrice * count);
  return true;
}

// All of it, for what stands there.
bool HaveBack(Player& player) {
  hud::StoreWindow& store = *player.Hud().Store;
  const auto sold = store.Sold();
  const auto* one = player.Any(sold);
  // With nothing sold yet, or no room to take it back, he sells something instead, which also
  // fills the page for a later call.
  if (!one || net::CountFreeBagSlots(player.Own()) == 0) return Sell(player);
  const std::int64_t price = GoldOf(one->Below);
  if (rules::FreeGold(player.Own()) < static_cast<std::uint64_t>(price)) {
    player.Say(fmt::format("!gold {}", price));
    return true;
  }
  player.With = fmt::format("{} of {}", one->Thing.Count, one->Thing.RefId);
  // The sold things lie on the page after the last tab: with three tabs, 0 to 2, that is page 3.
  store.Page = static_cast<int>(store.Tabs().size());
  store.PressGood(one->Thing.Slot);
  player.Hud().StoreBox->ConfirmAmount();
  ExpectTrade(player, fmt::format("He buys back {} for {}", player.With, price), one->Thing.RefId,
              std::max<int>(1, one->Thing.Count), -price);
  return true;
}

// Things that he wears, one by one or all at once.
bool Mend(Player& player) {
  // The cost of repairing isn't worked out here; he just has to own plenty before he begins.
  constexpr std::uint64_t Enough = 1'000'000;
  hud::StoreWindow& store = *player.Hud().Store;
  if (!store.MayRepair) return false;
  // The durability that the item should have afterwards, or 0 for what can't be repaired. As no
  // durability is below 0, such items are passed over in the loop.
  const auto most = [&player](const Item& item) {
    const auto* row = player.Get<gamedata::GameDataContext>().Data().ObjectById(item.RefId);
    return row && rules::MayBeRepaired(*row, item)
               ? static_cast<std::uint32_t>(row->AsItem()->MaxDurability)
               : 0;
  };
  // Each thing together with its full durability, taken before the repair and compared with its
  // slot afterwards.
  std::vector<std::pair<Item, std::uint32_t>> worn;
  for (const Item& item : player.Own().Inventory)
    if (item.Slot < net::FirstBagSlot && item.Durability < most(item))
      worn.emplace_back(item, most(item));
  if (worn.empty() || rules::FreeGold(player.Own()) < Enough) {
    player.Say(worn.empty() ? "!wear 5" : "!gold 1000000");
    return true;
  }
  store.Repairing = true;
  if (player.OneIn(2)) {
    store.RepairAll();
    // Repairing all at once puts a question first, and nothing is mended until it is answered.
    player.Hud().Questions.Confirm();
  } else {
    // Narrowed to the one that he clicks, so that the check below doesn't wait for the others.
    worn = {*player.Any(worn)};
    player.Get<features::Bag>().RouteItemToOpenWindow(worn.front().first);
  }
  player.With = fmt::format("{} things", worn.size());
  player.Sees.Expect("He has mended " + player.With, [own = OwnThings(player.Sees), worn] {
    return std::ranges::all_of(worn, [&own](const auto& one) {
      const Item* there = own.At(one.first.Slot);
      return there && there->Durability == one.second;
    });
  });
  return true;
}

bool GoToMerchant(Player& player) {
  constexpr std::string_view Merchants[] = {"NPC_CH_SMITH", "NPC_CH_POTION", "NPC_CH_ARMOR",
                                            "NPC_CH_ACCESSORY"};
  const auto isThere = [](Player& one) { return one.Hud().Store->Open; };
  return !isThere(player) && GoTo(player, *player.Any(Merchants), "TVM_W_BUY_AND_SELL", isThere);
}

bool Trade(Player& player) {
  // Trade goods are shown in the same window but aren't bought and sold in this way, so he leaves
  // them alone.
  if (!Sees(*player.Hud().Store) || player.Get<features::Shop>().ShowsTradeGoods() ||
      !HasFreeHands(player))
    return false;
  constexpr bool (*Deeds[])(Player&) = {Buy, Sell, HaveBack, Mend};
  return (*player.Any(Deeds))(player);
}

net::BagId Shown(Player& player) {
  return {player.Hud().Storage->OfGuild ? net::BagKind::GuildStorage : net::BagKind::Storage};
}

// So many lie in the storage now, and none has got lost on the way.
void ExpectStored(Player& player, std::string what, std::uint32_t thing, int more) {
  // A positive number goes into the storage, a negative one comes out. With 20 in the bag and 10
  // stored, storing 7 must give 13 and 17, and taking out 7 must give 27 and 3. Checking both
  // sides finds what was lost or doubled on the way.
  const OwnThings own(player.Sees), stored(player.Sees, Shown(player));
  player.Sees.Expect(std::move(what), [own, stored, thing, has = own.Count(thing) - more,
                                       lies = stored.Count(thing) + more] {
    return own.Count(thing) == has && stored.Count(thing) == lies;
  });
}

int FreeIn(Player& player, net::BagId bag) {
  const auto* items = net::FindItems(player.Own(), bag);
  const net::SlotRange slots = net::SlotsOf(player.Own(), bag);
  // Each item fills one slot, whatever its count. A bag that isn't known yet has 0 free, so
  // callers treat it as full.
  return items ? slots.End - slots.First - static_cast<int>(items->size()) : 0;
}

// One after the other, faster than the storekeeper answers.
bool Store(Player& player) {
  // Copies of up to three plain things from the bag, without what he wears or has laid out; the
  // inventory may change while they are sent off.
  std::vector<Item> things;
  for (const Item& item : player.Own().Inventory)
    if (std::ranges::find(PlainThings, item.RefId) != std::end(PlainThings) &&
        item.Slot >= net::FirstBagSlot && !rules::IsLaidOut(player.Own(), item.Slot) &&
        things.size() < 3)
      things.push_back(item);
  if (things.size() < 2) {
    for (const std::uint32_t thing : PlainThings) player.Say(fmt::format("!give {} 7", thing));
    return true;
  }
  if (FreeIn(player, Shown(player)) < 4) return false;
  // Summed by kind, because two stacks of one kind end in a single count. Stacks of 7 and 5 give
  // one expectation of 12; two separate ones would wait for 7 and for 5 more and could not both
  // hold at the end.
  std::map<std::uint32_t, int> all;
  for (const Item& thing : things) {
    player.Get<features::Bag>().RouteItemToOpenWindow(thing);
    all[thing.RefId] += thing.Count;
  }
  player.With = fmt::format("{} things", things.size());
  for (const auto& [thing, count] : all)
    ExpectStored(player, fmt::format("He stores {} of {}", count, thing), thing, count);
  return true;
}

// All of it, or some.
bool TakeOut(Player& player) {
  const Item* found = PlainThing(player, 1, Shown(player));
  // Room is wanted on both sides, although things move in one direction only.
  if (!found || net::CountFreeBagSlots(player.Own()) < 2 || FreeIn(player, Shown(player)) < 2)
    return false;
  const Item thing = *found;
  const int count = player.Dice.Integer(1, thing.Count + 1);
  player.With = fmt::format("{} of {} {}", count, thing.Count, thing.RefId);
  player.Hud().Storage->Take(thing);
  // A single thing is taken without a question; the box for the amount comes up for a stack.
  if (thing.Count > 1) TypeCount(player, count);
  ExpectStored(player, "He takes out " + player.With, thing.RefId, -count);
  return true;
}

// Some of a stack, carried there with the key that splits.
bool StoreSome(Player& player) {
  // At least two are needed, since the count drawn below stops one short of the stack and so
  // leaves something in the bag.
  const Item* found = PlainThing(player, 2);
  if (!found) return true;
  if (net::CountFreeBagSlots(player.Own()) < 2 || FreeIn(player, Shown(player)) < 2) return false;
  const Item thing = *found;
  const OwnThings stored(player.Sees, Shown(player));
  int to = 0;
  while (stored.At(to)) ++to;
  const int count = player.Dice.Integer(1, thing.Count);
  player.With = fmt::format("{} of {} {}", count, thing.Count, thing.RefId);
  player.Hud().Storage->DropItem(
      {.From = hud::DragSource::BagItem, .Item = thing, .Slot = thing.Slot, .Split = true}, to);
  TypeCount(player, count);
  ExpectStored(player, "He stores " + player.With, thing.RefId, count);
  return true;
}

bool StoreGold(Player& player) {
  const auto bag = player.Own().Bags.find(Shown(player));
  const bool in = player.OneIn(2);
  const std::uint64_t has = in                               ? rules::FreeGold(player.Own())
                            : bag == player.Own().Bags.end() ? 0
                                                             : bag->second.Gold;
  if (has == 0) return false;
  // At most 100, or all that there is if it is less: with 40 gold he moves 1 to 40.
  const int gold = player.Dice.Integer(1, static_cast<int>(std::min<std::uint64_t>(has, 100)) + 1);
  player.With = fmt::format("{} gold {}", gold, in ? "in" : "out");
  in ? player.Hud().Inventory->DropGold() : player.Hud().Storage->TakeGold();
  TypeCount(player, gold);
  const OwnThings own(player.Sees);
  player.Sees.Expect("The storekeeper moves " + player.With,
                     [own, id = Shown(player), stored = bag->second.Gold, purse = own.Own().Gold,
                      more = in ? gold : -gold] {
                       const auto now = own.Own().Bags.find(id);
                       return now != own.Own().Bags.end() &&
                              now->second.Gold == stored + static_cast<std::uint64_t>(more) &&
                              own.Own().Gold == purse - static_cast<std::uint64_t>(more);
                     });
  return true;
}

// Afterwards no two stacks of a kind could still be one.
bool Tidy(Player& player) {
  constexpr double Longest = 60;  // seconds
  if (!player.Hud().Storage->MayTidy(false)) return false;
  player.Hud().Storage->Tidy(false);
  player.Sees.Expect(
      "The storage is sorted",
      [own = OwnThings(player.Sees), id = Shown(player)] {
        const auto* items = net::FindItems(own.Own(), id);
        // Counts for each plain kind the stacks with fewer than 50 in them, of which one may
        // remain. Stacks of 50, 50 and 12 pass; 50, 30 and 12 count as two and the check goes on
        // waiting. Without any plain things it passes at once.
        std::map<std::uint32_t, int> begun;
        if (!items) return false;
        for (const Item& item : *items)
          if (std::ranges::find(PlainThings, item.RefId) != std::end(PlainThings))
            begun[item.RefId] += item.Count < 50;
        return std::ranges::all_of(begun, [](const auto& one) { return one.second < 2; });
      },
      Longest);
  return true;
}

bool GoToStorekeeper(Player& player) {
  // Captures nothing, as it has to turn into the plain function pointer that GoTo takes.
  const auto isThere = [](Player& one) { return one.Hud().Storage->Open; };
  return !isThere(player) && GoTo(player, "NPC_CH_WAREHOUSE_M", "UIIT_STT_STORAGEROOM", isThere);
}

bool GoToMarket(Player& player) {
  const auto isThere = [](Player& one) {
    const hud::OpenMarketWindow& market = *one.Hud().OpenMarket;
    // The window being open isn't enough; he has arrived when it also trades.
    return market.Open && market.Trades();
  };
  return !isThere(player) && GoTo(player, "NPC_CH_SPECIALTY", "TVM_W_MARKET", isThere);
}

bool UseStorage(Player& player) {
  if (!Sees(*player.Hud().Storage) || !HasFreeHands(player)) return false;
  // Storing stands here twice, so it is drawn twice as often as each of the others and keeps the
  // storage supplied.
  constexpr bool (*Deeds[])(Player&) = {Store, Store, TakeOut, StoreSome, StoreGold, Tidy};
  return (*player.Any(Deeds))(player);
}

constexpr Deed Rows[] = {{"go to a merchant", 8, GoToMerchant},
                         {"trade", 60, Trade},
                         {"go to a storekeeper", 8, GoToStorekeeper},
                         {"use a storage", 60, UseStorage},
                         {"go to the market", 8, GoToMarket}};

}  // namespace

std::span<const Deed> CounterDeeds() {
  return Rows;
}

}  // namespace dice
