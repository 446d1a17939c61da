/*
 * Keeps who holds each fortress and which one is fought about, and derives from that the tax on
 * trade, the services that holders may buy from the keep's steward, and the ways in which the
 * fallen may rise. The constructor sets a first holder; after that GiveTo and FightAbout change
 * the state, and both send the new state whole to the players. AddFortresses ties this to the
 * realm's events, so that whoever joins gets the same state through TellTo.
 */
#include "realm/town/fortresses.h"

#include <algorithm>
#include <utility>

#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/fortress_desk.h"
#include "net/records/guild.h"
#include "net/records/own_groups.h"
#include "net/records/world.h"
#include "realm/life/buffs.h"
#include "realm/realm.h"
#include "realm/things/possessions.h"
#include "realm/world/movement.h"
#include "realm/world/talks.h"
#include "rules/trade.h"

namespace realm {
namespace {

constexpr std::uint32_t TownsKeep = 1;  // by "siegefortress.txt"

// Whoever speaks for the town's keep; null: somebody else, or nobody.
Entity* StewardIn(Realm& realm, std::uint32_t npc) {
  // The NPC is known by the code name of its table row, so an id of anything else, or one that
  // isn't found, ends in null.
  Entity* one = realm.Entities.Find(npc);
  const gamedata::ObjectRow* row = one ? realm.Tables.Items().Find(one->Shown.RefId) : nullptr;
  return row && row->CodeName == "NPC_CH_FORTRESS_MANAGER" ? one : nullptr;
}

// Null: he may not have it, and is told.
const gamedata::FortressServiceRow* Sell(Realm& realm, Client& client, std::uint32_t npc,
                                         std::uint32_t value, std::uint8_t list) {
  const auto refuse = [&](std::uint16_t code) {
    client.Send(net::RequestRefused{0x840B, 1, code});
    return nullptr;
  };
  // All three must hold: the id is the steward's, the client is in talk with him, and his guild or
  // its union has the keep. This is checked anew for each request, since the keep may have changed
  // hands after the talk began.
  if (!StewardIn(realm, npc) || !realm.Use<Talks>().PartnerOf(client, npc) ||
      !realm.Use<Fortresses>().Holds(client, TownsKeep))
    return refuse(rules::NotHere);
  // Value and list together pick the service, as the same value may stand in more than one list.
  // Gold is taken only once a row matches; if TakeGold fails, the result is null and no refusal is
  // sent from here.
  for (const auto& service : realm.Tables.Data().FortressServices->Of(TownsKeep))
    if (service.Value == value && static_cast<std::uint8_t>(service.In) == list)
      return realm.Use<Possessions>().TakeGold(client, static_cast<std::uint64_t>(service.Gold))
                 ? &service
                 : nullptr;
  return refuse(rules::ItemGone);
}

void AddSteward(Realm& realm) {
  using List = gamedata::FortressServiceRow::List;
  realm.Keep(realm.Selected.Subscribe([&realm](Client& client, std::uint32_t) {
    if (!StewardIn(realm, client.Selected)) return;
    // The context goes out to those who don't hold the keep too, with the flag false; Sell makes
    // its own check later.
    const bool holds = realm.Use<Fortresses>().Holds(client, TownsKeep);
    client.Send(net::FortressContext{TownsKeep, client.Selected, holds});
  }));
  realm.On<net::ChooseAtFortress>([&realm](Client& client, const net::ChooseAtFortress& wish) {
    const auto* service = Sell(realm, client, wish.NpcId, wish.Value, wish.List);
    if (!service) return;
    constexpr std::chrono::minutes Lasts{30};
    constexpr net::Place Cellar{32786, 0, 0, 0};
    // A row of the dungeon list moves the buyer at once. Other rows name a skill by their code,
    // which then lies on his body for thirty minutes.
    if (service->In == List::Dungeons) return realm.Use<Movement>().Travel(client, Cellar);
    if (const auto* skill = realm.Tables.Data().SkillByCodeName(service->Code))
      realm.Use<Buffs>().Begin(*client.Body, skill->Id, Lasts);
  });
  realm.On<net::OrderFromForge>([&realm](Client& client, const net::OrderFromForge& wish) {
    // The list is fixed here and not read from the message, so that only rows of the forge can
    // match. Null from Sell skips the item as well.
    const auto* service =
        Sell(realm, client, wish.NpcId, wish.Value, static_cast<std::uint8_t>(List::Forge));
    const auto* row = service ? realm.Tables.Items().FindByCode(service->Code) : nullptr;
    if (row) realm.Use<Possessions>().Give(client, rules::NewItem(*row, 0));
  });
}

}  // namespace

Fortresses::Fortresses(Realm& realm) : realm_(realm) {
  // If there is no such guild, the map stays empty and Holds is false for everybody until GiveTo
  // is called.
  if (const Guild* millers = realm.Guilds.Find("Millers"))
    holders_[TownsKeep] = {.FortressId = TownsKeep,
                           .Guild = millers->Info.Name,
                           .GuildId = millers->Info.GuildId,
                           .Master = "Gerold",
                           .Union = millers->Info.UnionName};
}

const gamedata::FortressRow* Fortresses::Over(const Entity& npc) const {
  const gamedata::ObjectRow* row = realm_.Tables.Items().Find(npc.Shown.RefId);
  return row ? rules::FortressOver(realm_.Tables, row->CodeName) : nullptr;
}

// A fortress without an entry in the map is held by nobody, which gives false and not an error.
bool Fortresses::Holds(const Client& client, std::uint32_t fortress) const {
  const auto holder = holders_.find(fortress);
  return holder != holders_.end() &&
         net::IsOwnGuildOrUnion(client.Character->State, holder->second);
}

// Merchants and passages both take their tax from here. An NPC under no fortress costs no tax;
// under one, the rate depends on whether the client belongs to the holders.
int Fortresses::TaxFor(const Client& client, const Entity& npc) const {
  const gamedata::FortressRow* fortress = Over(npc);
  return fortress ? rules::TaxFor(fortress->Tax, Holds(client, fortress->Id)) : 0;
}

void Fortresses::GiveTo(std::uint32_t fortress, net::FortressHolder holder) {
  // The id in the record is overwritten with the key, so that the two agree even when the caller
  // leaves it out, as "!keep" does.
  holder.FortressId = fortress;
  holders_[fortress] = std::move(holder);
  for (const Entity* player : realm_.Entities.Players()) TellTo(*player->Player);
}

void Fortresses::FightAbout(std::uint32_t fortress) {
  using enum net::FortressWar::News;
  // The new value is stored and the old one compared in one step. From 0 to 1 is announced as
  // begun and from 1 to 0 as ended; 1 to 1, or 0 to 0, is no news and stops here.
  if (std::exchange(atWar_, fortress) == fortress) return;
  realm_.Announce(net::FortressWar{fortress != 0 ? Begun : Ended});
  for (const Entity* player : realm_.Entities.Players()) TellTo(*player->Player);
}

std::span<const rules::FortressWay> Fortresses::WaysFor(const Client& client,
                                                        std::uint16_t region) const {
  const gamedata::FortressRow* row = realm_.Tables.Data().Fortresses->Find(atWar_);
  // Only the regions of the fortress that is fought about offer ways; elsewhere the span is empty.
  if (!row || std::ranges::find(row->Regions, region) == row->Regions.end()) return {};
  const auto holder = holders_.find(atWar_);
  const std::uint32_t guild = net::OwnGuildId(client.Character->State);
  // Owning takes the very guild that holds this fortress, a union isn't enough. Without the test
  // for 0, somebody with no guild would match a holder whose guild id is 0.
  const bool owns = holder != holders_.end() && guild != 0 && holder->second.GuildId == guild;
  // This asks about each fortress held, not just the one at war, and counts the union too.
  const bool allied =
      std::ranges::any_of(holders_, [&](const auto& held) { return Holds(client, held.first); });
  return rules::FortressWays(owns, allied);
}

void Fortresses::TellTo(Client& client) const {
  net::FortressWar state;
  // The full list is sent each time, in order of fortress id, so a client needs nothing from
  // earlier messages.
  for (const auto& [id, holder] : holders_) state.Holders.push_back(holder);
  state.AtWar = atWar_;
  client.Send(state);
}

void AddFortresses(Realm& realm) {
  auto& fortresses = realm.Use<Fortresses>();
  realm.Keep(realm.Joined.Subscribe([&fortresses](Client& client) { fortresses.TellTo(client); }));
  realm.Keep(realm.Use<Talks>().Described.Subscribe(
      [&fortresses](net::NpcSelectAnswer& answer, Entity& npc) {
        const gamedata::FortressRow* fortress = fortresses.Over(npc);
        // Without a fortress the answer keeps the values it came with.
        if (!fortress) return;
        answer.FortressId = fortress->Id;
        answer.Tax = static_cast<std::int16_t>(fortress->Tax);
      }));
  AddSteward(realm);
  // "!war": the town's keep is fought about; again: no more.
  realm.OnOrder("war", [&fortresses, atWar = false](Client&, const Order& order) mutable {
    // The flag lives in the order itself and is shared by all who use it. Starting from false,
    // "!war" gives true and begins the fight, a second "!war" gives false and ends it; "!war off"
    // gives false in either case.
    atWar = !atWar && order.Text != "off";
    fortresses.FightAbout(atWar ? TownsKeep : 0);
  });
  // "!keep": the town's keep is the own guild's; "!keep Millers" gives it back.
  realm.OnOrder("keep", [&fortresses, &realm](Client& client, const Order& order) {
    const Guild* guild =
        order.Text.empty() ? realm.Guilds.Of(*client.Character) : realm.Guilds.Find(order.Text);
    if (guild)
      fortresses.GiveTo(TownsKeep, {.Guild = guild->Info.Name, .GuildId = guild->Info.GuildId});
  });
}

}  // namespace realm
