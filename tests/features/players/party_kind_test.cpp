/*
 * Checks which sharing rules a party shows, and which a new one gets, when the guard's value, the
 * server's word and the player's stored choice disagree. While the guard sets a value it wins; -1
 * hands the decision back.
 */
#include "features/players/party_kind.h"

#include <gtest/gtest.h>

#include "engine/preferences/preferences.h"
#include "net/guard/guard_values.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "support/temporary_folder.h"

namespace features {
namespace {

TEST(PartyKind, TheGuardDecidesForAsLongAsItWantsTo) {
  constexpr std::uint8_t Items = net::SharesItems, Experience = net::SharesExperience;
  net::GameSession session;
  net::GuardValueTable values;
  const tests::TemporaryFolder folder;
  engine::Preferences stored(folder.Path() / "preferences");
  PartyKind kind(values, stored);
  values.OnSession(session);
  kind.OnSession(session);
  const auto join = [&](std::uint8_t told) {
    net::PartyReceived party;
    party.InParty = true;
    party.Kind = told;
    session.Raise(party);
  };
  const auto decide = [&](std::int32_t value) {
    session.Raise(net::GuardValue{static_cast<std::uint32_t>(net::GuardFeature::PartyKind), value});
  };
  // A reference, so that the checks below read the kind as the last event left it.
  const std::uint8_t& now = session.OwnCharacter().Party->Kind;

  join(Items);
  EXPECT_EQ(now, Items);
  // 8 lies above the lowest three bits and is dropped, which leaves Experience.
  decide(8 | Experience);  // after the party, as when he enters the world
  EXPECT_EQ(now, Experience) << "only three bits count";
  EXPECT_EQ(kind.OfNewParty(), Experience);
  join(Items);  // somebody else has joined
  EXPECT_EQ(now, Experience);
  decide(-1);
  // Back to what the server told last, which must therefore be remembered while the guard
  // overrides it.
  EXPECT_EQ(now, Items);
  EXPECT_EQ(kind.OfNewParty(), Experience | net::AnyoneInvites);
  kind.SetOfNewParty(Items);
  EXPECT_EQ(kind.OfNewParty(), Items);
  // The choice is kept by the character's name, so another name gets the default again.
  session.ChangeOwn({}).Name = "Tamsin";
  EXPECT_EQ(kind.OfNewParty(), Experience | net::AnyoneInvites) << "each character has his own";
  // Without a party there is nothing to decide about, so the guard's value must not give it a
  // kind.
  session.Raise(net::PartyReceived{});
  decide(Experience);
  EXPECT_EQ(now, 0) << "he is in none";
}

}  // namespace
}  // namespace features
