/*
 * Checks that the seconds left of something lent are reckoned from the server's time, carried on
 * by the running clock, and not from a date of the device.
 */
#include "features/own/server_time.h"

#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "net/records/world.h"
#include "net/session/game_session.h"

namespace features {
namespace {

TEST(ServerTimeTest, WhatIsLentLastsAsLongWhateverTheDeviceTakesForToday) {
  constexpr std::uint32_t LongAgo = 1'000'000'000;
  net::GameSession session;
  double now = 5;
  const engine::Clocks clocks({.Seconds = [&now] { return now; }});
  ServerTime time(clocks);
  time.OnSession(session);
  net::OwnCharacterReceived own;
  own.ServerTime = LongAgo;
  session.Raise(own);
  const net::InventoryItem lent{.RentKind = 1, .EndTime = LongAgo + 3600};
  now += 600;
  // Lent for 3600 seconds, of which the clock has run off 600.
  EXPECT_EQ(time.SecondsLeft(lent), 3000);
  EXPECT_EQ(time.SecondsLeft({.EndTime = LongAgo + 3600}), 0) << "it isn't lent";

  // A newer server time replaces the reckoned one: 3600 - 3000 leaves 600.
  session.Raise(net::OwnValue{net::OwnValue::Which::ServerTime, LongAgo + 3000});
  EXPECT_EQ(time.SecondsLeft(lent), 600) << "it let time pass at once";
  // 7200 is past the end at 3600, and the answer stops at 0 instead of going negative.
  own.ServerTime = LongAgo + 7200;
  session.Raise(own);
  EXPECT_EQ(time.SecondsLeft(lent), 0);
}

}  // namespace
}  // namespace features
