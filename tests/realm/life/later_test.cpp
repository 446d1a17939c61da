/*
 * Starts a premium ticket and a boost of 60 seconds each by order, moves the world's clock on in
 * two steps of 30 and expects the client to have been told 30 and then 0 seconds left for both.
 */
#include <gtest/gtest.h>

#include "net/guard/exp_boost.h"
#include "net/records/buffs.h"
#include "sample/server/entry/accounts.h"
#include "support/lone_session.h"

namespace realm {
namespace {

using namespace std::chrono_literals;

TEST(LaterTest, ClientsHearHowLongWhatTheyHaveStillLasts) {
  net::GameSession session;
  tests::LoneSession lone(session, sample::SampleAccounts()[0].Characters[0].State);
  // Neither 30 nor 0, so a record that never arrives fails the test.
  std::int64_t ticket = -1, boost = -1;
  const auto tickets = session.On<net::PremiumState>(
      [&ticket](const net::PremiumState& told) { ticket = told.SecondsLeft; });
  const auto boosts = session.On<net::BoostRecord>(
      [&boost](const net::BoostRecord& told) { boost = told.SecondsLeft; });
  for (const char* order : {"!premium 9278 60", "!boost 200 60"})
    lone.Realm.World.Obeys(*lone.Realm.Player(), order);
  for (const std::int64_t left : {30, 0}) {
    lone.Realm.World.LetPass(30s);
    lone.Answer();
    EXPECT_EQ(ticket, left);
    EXPECT_EQ(boost, left);
  }
}

}  // namespace
}  // namespace realm
