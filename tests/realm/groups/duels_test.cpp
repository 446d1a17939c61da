/*
 * Checks who may strike whom while two players fight a duel, and that everything is as before once
 * it is over. A challenge and its answer travel as messages, while the fall, the journey and the
 * leaving are done to the world directly. The capes show whether a duel is on: they differ while
 * it lasts and get their old kinds back afterwards.
 */
#include "realm/groups/duels.h"

#include <gtest/gtest.h>

#include "net/guard/duels.h"
#include "net/records/messages.h"
#include "realm/fights/fights.h"
#include "realm/life/health.h"
#include "realm/world/movement.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "table_for_two.h"

namespace realm {
namespace {

class DuelsTest : public testing::Test, protected TableForTwo {
 protected:
  void Challenge(bool accepts) {
    Send(Aldis, net::BountyChallenge{"Mirelle", 500});
    Send(Mirelle, net::BountyAnswer{accepts});
  }
  bool MayStrike(const PracticeCharacter& one, const PracticeCharacter& other) {
    return World.Use<Fights>().MayStrike(*one.Body, *other.Body);
  }
  std::pair<int, int> Capes() const {
    return {Aldis.One.State.CapeKind, Mirelle.One.State.CapeKind};
  }
};

TEST_F(DuelsTest, TheyFightAloneUntilOneFallsOrLeaves) {
  // Isolde stands beside them with a cape of her own. She may strike Aldis when there is no duel,
  // so being kept from it shows that the duel shuts others out.
  net::SpawnRecord shown = MadeUpPlayer("Isolde");
  shown.Position = Aldis.One.State.Position;
  shown.Cape = 5;
  shown.Level = 60;
  PracticeCharacter& third = World.Use<StandIns>().Come(shown);
  // Each of these leaves both alive and in the game, as the next round begins with a new
  // challenge.
  const std::function<void()> ends[] = {
      [&] {
        World.Use<Health>().Kill(*Mirelle.One.Body);
        World.Use<Health>().Raise(*Mirelle.One.Body);
      },
      [&] { World.Use<Movement>().Travel(*Mirelle.One.Player, Mirelle.One.State.Position); },
      [&] {
        World.EndGame(*Mirelle.One.Player);
        Mirelle.Join();
      }};
  // Both begin with the same kind, so the difference during the duel can only come from the duel.
  Aldis.One.State.CapeKind = Mirelle.One.State.CapeKind = 2;
  for (const auto& end : ends) {
    Challenge(true);
    ASSERT_NE(Capes().first, Capes().second);
    EXPECT_TRUE(MayStrike(Aldis.One, Mirelle.One) && MayStrike(Mirelle.One, Aldis.One));
    EXPECT_FALSE(MayStrike(third, Aldis.One) || MayStrike(Mirelle.One, third));
    end();
    Answer();
    Answer();
    EXPECT_EQ(Capes(), std::pair(2, 2));
    // MayStrike needs both bodies, and hers was gone for a while in the last round.
    ASSERT_TRUE(Mirelle.One.Body);
    EXPECT_FALSE(MayStrike(Aldis.One, Mirelle.One) || MayStrike(Mirelle.One, Aldis.One));
    EXPECT_TRUE(MayStrike(third, Aldis.One));
  }
}

TEST_F(DuelsTest, NobodyFightsWhoHasNotAgreed) {
  std::vector<std::uint16_t> told;
  const auto heard = Aldis.Session.On<net::CodedMessage>(
      [&](const net::CodedMessage& message) { told.push_back(message.Code); });
  const auto before = Capes();
  // In order, the codes belong to the refusal, to the challenge left unanswered for 31 seconds,
  // and to the last two, for too much gold and to himself. The late yes between them adds none.
  Challenge(false);
  Send(Aldis, net::BountyChallenge{"Mirelle", 500});
  Pass(std::chrono::seconds(31));
  Send(Mirelle, net::BountyAnswer{true});
  Send(Aldis, net::BountyChallenge{"Mirelle", 2'000'000});
  Send(Aldis, net::BountyChallenge{"Aldis", 5});
  EXPECT_EQ(told, (std::vector<std::uint16_t>{0x30F6, 0x30F7, 0x30F4, 0x30F4}));
  EXPECT_EQ(Capes(), before);
}

}  // namespace
}  // namespace realm
