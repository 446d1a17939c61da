/*
 * Carries players through gates for a fare and lets them choose the place they return to. The
 * constructor offers the talk options and sets the message handlers, which hold on to this object
 * and so need it to outlive them. Take is called from outside with a gate and a destination. The
 * return point is kept with the character: one handler writes it, and another travels to it.
 */
#include "realm/town/passages.h"

#include <algorithm>

#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/tables/row_table.h"
#include "net/records/merchants.h"
#include "net/records/quest_talks.h"
#include "net/records/world.h"
#include "realm/realm.h"
#include "realm/town/fortresses.h"
#include "realm/world/movement.h"
#include "realm/world/returns.h"
#include "realm/world/talks.h"
#include "rules/passages.h"

namespace realm {
namespace {

constexpr net::TalkOption ToReturnPoint{7};

// Null: one can't come back to where it stands.
const gamedata::TeleportPlaceRow* ReturnPointAt(const Realm& realm, std::uint32_t object) {
  // An object id of 0 is ruled out, or it would match places that have no object. Of several
  // appointed places at one object, the first in the table counts.
  for (const auto& place : realm.Tables.Data().TeleportPlaces->All())
    if (object != 0 && place.Object == object && place.Appointed) return &place;
  return nullptr;
}

}  // namespace

Passages::Passages(Realm& realm) : realm_(realm) {
  realm.Use<Talks>().Offer(net::TalkOption::Destinations, [this](const gamedata::ObjectRow& gate) {
    return !rules::PassagesOf(realm_.Tables, gate.Id).empty();
  });
  OfferReturns();
}

void Passages::OfferReturns() {
  auto& talks = realm_.Use<Talks>();
  talks.Offer(net::TalkOption::RevivalPoint, [this](const gamedata::ObjectRow& gate) {
    return ReturnPointAt(realm_, gate.Id) != nullptr;
  });
  // Every horse here knows the way home.
  talks.Offer(ToReturnPoint,
              [](const gamedata::ObjectRow& npc) { return npc.CodeName == "NPC_CH_HORSE"; });
  realm_.On<net::SetRevivalPoint>([this](Client& client, const net::SetRevivalPoint& wish) {
    const Entity* gate = realm_.Use<Talks>().PartnerOf(client, wish.NpcId);
    const auto* place = gate ? ReturnPointAt(realm_, gate->Shown.RefId) : nullptr;
    if (!place)
      return client.Send(net::RevivalPointSet{net::Result::Refused(rules::NobodyDoesThat)});
    // What is kept is the point of arrival and not the gate, so the later journey needs no lookup
    // of the gate.
    client.Character->Kept.Of<Returns>().Home = rules::ArrivalAt(*place);
    client.Send(net::RevivalPointSet{});
  });
  realm_.On<net::TeleportService>([this](Client& client, const net::TeleportService& wish) {
    auto& talks = realm_.Use<Talks>();
    const Entity* guide = talks.PartnerOf(client, wish.NpcId);
    // Being in talk with somebody isn't enough; he must also be one who offers the way home.
    if (!guide || !talks.IsOffered(*guide, ToReturnPoint))
      return client.Send(net::RequestRefused{0x8402, 13, rules::NobodyDoesThat});
    realm_.Use<Movement>().Travel(client, *client.Character->Kept.Of<Returns>().Home);
  });
}

void Passages::Take(Client& client, std::uint32_t gate, std::uint32_t destination) {
  constexpr std::uint8_t Done = 1, Refused = 2;
  const Entity* from = realm_.Use<Talks>().PartnerOf(client, gate);
  // With no gate the list is empty, so the search below fails and the same refusal covers both
  // cases. The list has to stay a local, as the iterator found points into it.
  const auto passages =
      from ? rules::PassagesOf(realm_.Tables, from->Shown.RefId) : std::vector<rules::Passage>();
  const auto passage = std::ranges::find_if(
      passages, [&](const rules::Passage& one) { return one.To->Id == destination; });
  if (passage == passages.end())
    return client.Send(net::GateAnswered{gate, Refused, rules::NobodyDoesThat});
  net::OwnCharacterState& own = client.Character->State;
  // The gate can't be null any more, since a passage was found. One tax value serves both the
  // check and the fare, so that they can't differ.
  const int tax = realm_.Use<Fortresses>().TaxFor(client, *from);
  if (const std::uint16_t code = rules::RefusalOf(own, *passage->Way, tax))
    return client.Send(net::GateAnswered{gate, Refused, code});
  // Gold is unsigned and would wrap around to a huge number if the fare were larger, so the
  // refusal above must stay ahead of this line.
  own.Gold -= static_cast<std::uint64_t>(rules::FareOf(*passage->Way, tax));
  client.Send(net::OwnValue{net::OwnValue::Which::Gold, static_cast<std::int64_t>(own.Gold)});
  // Gold and answer go out before the journey starts.
  client.Send(net::GateAnswered{gate, Done, 0});
  realm_.Use<Movement>().Travel(client, rules::ArrivalAt(*passage->To));
}

}  // namespace realm
