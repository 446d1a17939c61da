/*
 * Keeps who holds which fortress, and finds the tax that a client pays to an npc. One holder is
 * set at the start; GiveTo replaces a holder and tells the players, and a client who joins gets
 * the same list through TellTo. Over leads from an npc to his fortress, for TaxFor as well as for
 * the answer when an npc is selected. The order "keep" hands the town's keep over.
 */
#include "sample/server/town/fortresses.h"

#include "gamedata/tables/region_rows.h"
#include "net/records/own_groups.h"
#include "rules/trade.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"
#include "sample/server/world/talks.h"

namespace sample {
namespace {

constexpr std::uint32_t TownsKeep = 1;  // by "siegefortress.txt"
constexpr std::uint32_t Millers = 3;

}  // namespace

Fortresses::Fortresses(Realm& realm) : realm_(realm) {
  holders_[TownsKeep] = {.FortressId = TownsKeep,
                         .Guild = "Millers",
                         .GuildId = Millers,
                         .Master = "Gerold",
                         .Union = {}};
}

const gamedata::FortressRow* Fortresses::Over(const Entity& npc) {
  const gamedata::ObjectRow* row = GameTables::Get().Items().Find(npc.Shown.RefId);
  // An npc without a row has no fortress; for others the code name decides, and null means none.
  return row ? rules::FortressOver(GameTables::Get(), row->CodeName) : nullptr;
}

int Fortresses::TaxFor(const Client& client, const Entity& npc) const {
  const gamedata::FortressRow* fortress = Over(npc);
  if (!fortress) return 0;
  const auto holder = holders_.find(fortress->Id);
  return rules::TaxFor(
      fortress->Tax,
      holder != holders_.end() && net::IsOwnGuildOrUnion(client.Character->State, holder->second));
}

void Fortresses::GiveTo(std::uint32_t fortress, net::FortressHolder holder) {
  // The key wins over what the caller filled in, so the order below can leave FortressId out. The
  // holder is replaced whole: a master or union not given is empty afterwards.
  holder.FortressId = fortress;
  holders_[fortress] = std::move(holder);
  for (const Entity* player : realm_.Entities.Players()) TellTo(*player->Player);
}

void Fortresses::TellTo(Client& client) const {
  net::FortressWar state;
  for (const auto& [id, holder] : holders_) state.Holders.push_back(holder);
  client.Send(state);
}

void AddFortresses(Realm& realm) {
  auto& fortresses = realm.Use<Fortresses>();
  realm.Keep(realm.Joined.Subscribe([&fortresses](Client& client) { fortresses.TellTo(client); }));
  realm.Keep(realm.Use<Talks>().Described.Subscribe([](net::NpcSelectAnswer& answer, Entity& npc) {
    const gamedata::FortressRow* fortress = Fortresses::Over(npc);
    if (!fortress) return;
    answer.FortressId = fortress->Id;
    // This is the fortress's plain tax, since the handler isn't told which client asks.
    answer.Tax = static_cast<std::int16_t>(fortress->Tax);
  }));
  // "!keep": the town's keep is the own guild's; "!keep Millers" gives it back.
  realm.OnOrder("keep", [&fortresses](Client& client, const Order& order) {
    if (!order.Text.empty())
      return fortresses.GiveTo(TownsKeep, {.Guild = std::string(order.Text), .GuildId = Millers});
    const net::GuildInfo& guild = client.Character->State.Guild;
    fortresses.GiveTo(TownsKeep, {.Guild = guild.Name, .GuildId = guild.GuildId});
  });
}

}  // namespace sample
