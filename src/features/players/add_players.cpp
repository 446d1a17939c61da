/*
 * Sets up what players do with one another: parties, friends, duels, exchanges, stalls and the
 * questions that go with them. AddPlayers makes each feature in the table and hands it the ones it
 * works with, so the order of the calls is the order of dependence: people in view and the
 * questions come early because many later features take them. It also binds five action numbers to
 * these features, three of them aimed at the player who is faced. Chat, the bag, item use and the
 * guard values are taken from the table, not made here.
 */
#include "engine/core/engine.h"
#include "features/actions/action_command_set.h"
#include "features/basics.h"
#include "features/chat/chat.h"
#include "features/feature_table.h"
#include "features/heads/player_flags.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "features/players/duels.h"
#include "features/players/exchange_requests.h"
#include "features/players/location_sharing.h"
#include "features/players/own_friends.h"
#include "features/players/own_party.h"
#include "features/players/partner_body.h"
#include "features/players/party_kind.h"
#include "features/players/party_matching.h"
#include "features/players/party_rows.h"
#include "features/players/people_in_view.h"
#include "features/players/player_exchange.h"
#include "features/players/player_menu.h"
#include "features/players/player_questions.h"
#include "features/players/player_stall.h"
#include "features/players/server_questions.h"
#include "features/trade/silk_prices.h"
#include "features/trade/stall_network.h"
#include "net/guard/guard_values.h"

namespace features {

namespace {

// By the game's table of actions.
enum Action : std::uint32_t {
  // Trace, Exchange and InviteToParty are aimed at the faced player and go through the helper at
  // the end; Stall and Matching need nobody and are taken directly, each after the feature it
  // opens.
  Trace = 1003,
  Exchange = 1006,
  InviteToParty = 1007,
  Stall = 1008,
  Matching = 1014
};

}  // namespace

// Expects the table to supply what Get asks for below: Chat, PlayerFlags, ActionCommandSet,
// ItemUse, Bag, StallNetwork, SilkPrices and the GuardValueTable. A feature added here has to
// stand after everything it is handed.
void AddPlayers(FeatureTable& table, const Basics& basics) {
  // Comes first, as it takes none of the others. The commands at the end keep a reference to it,
  // so the object has to stay where it is for as long as one of them can run.
  const auto& people = table.Make<PeopleInView>("people in view", basics.Data);
  auto& menu =
      table.Make<PlayerMenu>("player menu", PlayerMenu::Services{.Kit = basics.Kit,
                                                                 .Talks = table.Get<Chat>(),
                                                                 .Messages = basics.Messages,
                                                                 .Options = basics.Options,
                                                                 .People = people});
  // One object for whoever puts a question to the player: party, matching, friends, duels,
  // exchange requests and the server's own questions all get it. ExchangeRequests signs up with it
  // in its constructor, so it has to exist before that.
  auto& questions =
      table.Make<PlayerQuestions>("questions of players", basics.Kit, basics.Messages, people);
  // The own party and the matching get the same object, so the two go by one kind.
  auto& kind = table.Make<PartyKind>("kind of party", table.Get<net::GuardValueTable>(),
                                     basics.Engine.Stored());
  const auto& rows =
      table.Make<PartyRows>("party rows", PartyRows::Services{.Kit = basics.Kit,
                                                              .Own = basics.Own,
                                                              .Messages = basics.Messages,
                                                              .Options = basics.Options,
                                                              .Flags = table.Get<PlayerFlags>()});
  // Stands after kind, rows and questions, which it takes, and before the matching, which takes it
  // in turn.
  auto& party = table.Make<OwnParty>("own party", OwnParty::Services{.Kit = basics.Kit,
                                                                     .Messages = basics.Messages,
                                                                     .Options = basics.Options,
                                                                     .Kind = kind,
                                                                     .Rows = rows,
                                                                     .People = people,
                                                                     .Questions = questions});
  auto& matching = table.Make<PartyMatching>("party matching",
                                             PartyMatching::Services{.Kit = basics.Kit,
                                                                     .Messages = basics.Messages,
                                                                     .Talks = table.Get<Chat>(),
                                                                     .Kind = kind,
                                                                     .Party = party,
                                                                     .Questions = questions});
  // No MayRun is given, as the window has nothing to do with who is faced. The lambda captures the
  // object that the local reference names, so it still holds after this function has returned.
  table.Get<ActionCommandSet>().Take(Matching, {.Run = [&matching] { matching.OpenWindow(); }});
  table.Make<OwnFriends>("own friends", OwnFriends::Services{.Kit = basics.Kit,
                                                             .Talks = table.Get<Chat>(),
                                                             .Messages = basics.Messages,
                                                             .Options = basics.Options,
                                                             .People = people,
                                                             .Questions = questions});
  const auto& guard = table.Get<net::GuardValueTable>();
  // Duels reads offer, currency and limit from the guard values each time it needs them, so it can
  // be made before those values are there.
  table.Make<Duels>("duels", Duels::Services{.Kit = basics.Kit,
                                             .Messages = basics.Messages,
                                             .Guard = guard,
                                             .People = people,
                                             .Questions = questions});
  table.Make<LocationSharing>("shared locations",
                              LocationSharing::Services{.Kit = basics.Kit,
                                                        .Data = basics.Data,
                                                        .Messages = basics.Messages,
                                                        .Talks = table.Get<Chat>(),
                                                        .Use = table.Get<ItemUse>(),
                                                        .Guard = guard,
                                                        .Time = basics.Engine.Time()});
  table.Make<ServerQuestions>("questions of the server", basics.Messages, questions,
                              basics.Engine.Time());
  // Does the asking; the exchange itself is the next feature. Neither is handed the other: what
  // they share here are people, messages and guard values. The reference is kept for the command
  // below.
  auto& exchanges = table.Make<ExchangeRequests>(
      "exchange requests", ExchangeRequests::Services{.Messages = basics.Messages,
                                                      .Options = basics.Options,
                                                      .Guard = guard,
                                                      .Use = table.Get<ItemUse>(),
                                                      .People = people,
                                                      .Questions = questions});
  table.Make<PlayerExchange>("exchange", PlayerExchange::Services{.Kit = basics.Kit,
                                                                  .Data = basics.Data,
                                                                  .Own = basics.Own,
                                                                  .Tables = basics.Tables,
                                                                  .Guard = guard,
                                                                  .Messages = basics.Messages,
                                                                  .People = people,
                                                                  .Bag = table.Get<Bag>()});
  auto& stall =
      table.Make<PlayerStall>("stall", PlayerStall::Services{.Kit = basics.Kit,
                                                             .Data = basics.Data,
                                                             .Own = basics.Own,
                                                             .Tables = basics.Tables,
                                                             .Guard = guard,
                                                             .Messages = basics.Messages,
                                                             .Talks = table.Get<Chat>(),
                                                             .People = people,
                                                             .Bag = table.Get<Bag>(),
                                                             .Use = table.Get<ItemUse>(),
                                                             .Network = table.Get<StallNetwork>(),
                                                             .Silk = table.Get<SilkPrices>()});
  table.Get<ActionCommandSet>().Take(Stall, {.Run = [&stall] { stall.StallOpen(); }});
  table.Make<PartnerBody>("exchange partner", basics.Models, basics.Own, people);

  // What is asked of whoever he faces.
  const auto take = [&](Action action, std::function<void(std::uint32_t player)> ask) {
    // The faced player is looked up when the command runs, not when it is bound. MayRun looks for
    // itself and says no at 0, when nobody is faced; Run doesn't check again, so it relies on
    // MayRun being asked first. The ask is moved into the lambda because the parameter ends with
    // this call.
    table.Get<ActionCommandSet>().Take(
        action, {.Run = [&people, ask = std::move(ask)] { ask(people.FacedPlayer()); },
                 .MayRun = [&people] { return people.FacedPlayer() != 0; }});
  };
  take(Trace, [&menu](std::uint32_t player) { menu.Trace(player); });
  take(Exchange, [&exchanges](std::uint32_t player) { exchanges.AskExchangeRequest(player); });
  take(InviteToParty, [&party](std::uint32_t player) { party.InviteToParty(player); });
}

}  // namespace features
