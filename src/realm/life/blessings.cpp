/*
 * Handles long-lasting help: tickets kept by category with the character, spirits whose time
 * stands in the item itself, and item skills handed on to Buffs. Used items arrive through
 * ItemUses by their pair of type numbers, and chat orders reach much the same results without an
 * item. Tickets have no clock of their own: the time left is worked out whenever the client is
 * told, and those run out are dropped then.
 */
#include <algorithm>

#include "gamedata/tables/skill_row.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "realm/life/buffs.h"
#include "realm/realm.h"
#include "realm/things/item_uses.h"
#include "realm/things/moves.h"
#include "realm/things/possessions.h"
#include "rules/influences.h"

// What helps for a long time: premium tickets, spirits, skills out of a bottle, and what is good
// for a whole world.
namespace realm {
namespace {

using std::chrono::seconds;

// One ticket for each category. Until is a point on the realm's clock, so the time left is never
// stored.
struct Tickets {
  struct Ticket {
    std::uint32_t RefId;
    Time Until;
    bool Rests = false;
  };
  std::map<std::uint8_t, Ticket> ByCategory;
};

void Tell(const Realm& realm, Client& client, std::uint8_t category, const Tickets::Ticket& one) {
  constexpr std::uint16_t Daily = 7200, Extra = 1800;
  // A ticket may have run out before anybody looks; it is then told as 0 seconds, as a negative
  // count would turn huge in the unsigned field.
  const auto left =
      std::max(seconds(0), std::chrono::duration_cast<seconds>(one.Until - realm.Now()));
  client.Send(net::PremiumState{category, one.RefId, static_cast<std::uint32_t>(left.count()),
                                Daily, Extra, one.Rests});
}

void BeginTicket(const Realm& realm, Client& client, const gamedata::ObjectRow& item,
                 seconds length, bool rests = false) {
  const std::uint8_t category = rules::TicketCategoryOf(item);
  if (category == 0) return;
  auto& ticket = client.Character->Kept.Of<Tickets>().ByCategory[category];
  // The new ticket replaces the old one of its category and adds nothing: with 600 seconds left, a
  // ticket of 3600 gives 3600.
  ticket = {item.Id, realm.Now() + length, rests};
  client.Send(net::PremiumBegan{item.Id, static_cast<std::uint32_t>(length.count()), 0, category});
  Tell(realm, client, category, ticket);
}

void AddTickets(Realm& realm) {
  constexpr int Mall = 13, Ticket = 7;
  realm.Use<ItemUses>().On({Mall, Ticket}, [&realm](Client& client, const UsedItem& used) {
    BeginTicket(realm, client, used.Row, seconds(used.Row.AsItem()->Duration));
  });
  const auto tellAll = [&realm](Client& client) {
    auto& all = client.Character->Kept.Of<Tickets>().ByCategory;
    // Telling comes before erasing, so a ticket that has run out is told once with 0 seconds and
    // then forgotten.
    for (const auto& [category, ticket] : all) Tell(realm, client, category, ticket);
    std::erase_if(all, [&realm](const auto& one) { return one.second.Until <= realm.Now(); });
  };
  realm.Keep(realm.Joined.Subscribe(tellAll));
  realm.Keep(realm.Later.Subscribe(tellAll));
  realm.On<net::TogglePremium>([](Client& client, const net::TogglePremium& wish) {
    auto& all = client.Character->Kept.Of<Tickets>().ByCategory;
    const auto ticket = all.find(wish.Category);
    if (ticket == all.end()) return;
    // Only the flag changes; Until stays as it is, also while the ticket rests.
    ticket->second.Rests = wish.State == 0;
    client.Send(net::PremiumToggled{wish.Category, ticket->second.RefId, wish.State});
  });
  // "!premium 9278 60": such a ticket works for so many seconds, with a 1 behind it that rests;
  // with 0 seconds it is over.
  realm.OnOrder("premium", [&realm](Client& client, const Order& order) {
    const auto* item = realm.Tables.Data().ObjectById(order.Number(0));
    if (!item) return;
    const seconds length(order.Number(1, 3600u));
    // Without a second number the length is 3600, so only a written 0 gets past this line and ends
    // the ticket.
    if (length.count() > 0) return BeginTicket(realm, client, *item, length, order.Number(2) == 1);
    const std::uint8_t category = rules::TicketCategoryOf(*item);
    // The client hears of an end only if there was a ticket in that category.
    if (client.Character->Kept.Of<Tickets>().ByCategory.erase(category) > 0)
      client.Send(net::PremiumState{category, item->Id, 0, 0, 0, false});
  });
}

void Renew(Realm& realm, Client& client, std::uint8_t slot) {
  net::InventoryItem* spirit = rules::SpiritToRenew(client.Character->State, realm.Tables, slot);
  if (!spirit) return client.Send(net::SpiritResult{});
  using What = net::SpiritResult::What;
  // This must be read before RentKind is set below: a spirit at 0 awakes, one already at 1 is
  // renewed.
  const What what = spirit->RentKind == 0 ? What::Awake : What::Renewed;
  spirit->RentKind = 1;
  // The time is set afresh, not added to what was left, and EndTime must follow from the same
  // number.
  spirit->RemainingSeconds = rules::SpiritSeconds(*realm.RowOf(*spirit));
  spirit->EndTime = realm.Date() + spirit->RemainingSeconds;
  client.Send(net::SpiritResult{true, 0, 0, what, spirit->Slot});
  // Others see only the spirit he wears; one renewed elsewhere changes nobody's view.
  if (spirit->Slot == rules::SpiritSlot)
    realm.Entities.Tell(*client.Body, net::ItemLook{client.UniqueId(), spirit->RefId});
}

void AddSpirits(Realm& realm) {
  constexpr int Mall = 13, Thread = 5;
  realm.Use<ItemUses>().On({Mall, Thread}, [&realm](Client& client, const UsedItem& used) {
    Renew(realm, client, used.Wish.ItemSlot);
  });
  // "!spirit 60 3": he wears a spirit with this plus, which has so many seconds left.
  realm.OnOrder("spirit", [&realm](Client& client, const Order& order) {
    constexpr std::uint32_t Spirit = 24409;
    net::OwnCharacterState& own = client.Character->State;
    const auto* row = realm.Tables.Data().ObjectById(Spirit);
    const auto free = net::FirstFreeSlot(own);
    // One free place in the bag is needed even when a spirit is already worn, because the old one
    // passes through it.
    if (!row || !free) return;
    // With place 20 free, the old spirit moves to 20 and is taken from there; the new one is then
    // made in 20 and moves from there to SpiritSlot.
    if (net::ItemIn(own.AvatarItems, rules::SpiritSlot)) {
      const net::ItemMoveRecord gone{
          .Kind = net::MoveKind::AvatarOff, .Source = rules::SpiritSlot, .Target = *free};
      net::ApplyMove(own, gone);
      client.Send(net::ItemMoved{gone});
      realm.Use<Possessions>().Take(client, *free, 1);
    }
    net::InventoryItem spirit = rules::NewItem(*row, *free);
    spirit.PlusLevel = order.Number<std::uint8_t>(1);
    spirit.RentKind = 1;
    spirit.RemainingSeconds = order.Number(0, 60u);
    spirit.EndTime = realm.Date() + spirit.RemainingSeconds;
    // The move below starts from the place where the gift lies, so a failed gift must end here.
    if (!realm.Use<Possessions>().Give(client, spirit)) return;
    const net::ItemMoveRecord on{
        .Kind = net::MoveKind::AvatarOn, .Source = *free, .Target = rules::SpiritSlot};
    Move(*client.Character, on);
    TellClothes(realm, client);
  });
}

}  // namespace

void AddBlessings(Realm& realm) {
  AddTickets(realm);
  AddSpirits(realm);
  constexpr int Mall = 13, Blessing = 3;
  realm.Use<ItemUses>().On({Mall, Blessing}, [&realm](Client& client, const UsedItem& used) {
    const auto* skill = rules::SkillOfItem(realm.Tables.Data(), used.Row);
    // An item without a skill does nothing. Duration is counted in milliseconds here, unlike that
    // of a ticket, which is in seconds.
    if (skill)
      realm.Use<Buffs>().Begin(*client.Body, skill->Id, std::chrono::milliseconds(skill->Duration),
                               client.Body);
  });
  // "!bless 5501 600": this skill is good for the whole vale, for so many seconds.
  realm.OnOrder("bless", [](Client& client, const Order& order) {
    client.Send(net::GuardValue{static_cast<std::uint32_t>(net::GuardFeature::WorldBuffs), 1});
    // Nothing is stored and no clock is set; the length, 600 if none is given, is only told to the
    // client.
    client.Send(net::WorldBuffs{{{1, order.Number(0), order.Number(1, 600u), 1}}});
  });
}

}  // namespace realm
