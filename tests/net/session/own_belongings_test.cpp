#include <gtest/gtest.h>

#include "net/records/guild.h"
#include "net/records/world.h"
#include "net/session/game_session.h"

namespace net {
namespace {

TEST(OwnBelongingsTest, AChangeOfPlaceKeepsWhatIsToldApart) {
  GameSession session;
  const OwnCharacterState& own = session.OwnCharacter();
  session.Raise(GuildReceived{{.InGuild = true, .Name = "Millers"}});
  OwnCharacterReceived told;
  told.Name = "Anna";
  session.Raise(told);
  session.OwnCharacter().QuickSlots = {{1, 0x46, 3}};  // not saved yet
  session.Raise(told);
  EXPECT_EQ(own.Guild->Name, "Millers");
  EXPECT_EQ(own.QuickSlots.size(), 1u);
  told.Name = "Ben";
  session.Raise(told);
  EXPECT_TRUE(own.QuickSlots.empty());
}

TEST(OwnBelongingsTest, WhatIsToldOneByOneIsTakenOver) {
  GameSession session;
  const OwnCharacterState& own = session.OwnCharacter();
  session.OwnCharacter().PkPenalty = 40;
  using enum OwnValue::Which;
  for (const auto& [kind, value] : {std::pair(PkCount, 2), {StorageGold, 70}, {TradeValue, 900}})
    session.Raise(OwnValue{kind, value});
  EXPECT_EQ(own.PkToday, 2);
  EXPECT_EQ(own.Bags.at({BagKind::Storage}).Gold, 70u);
  EXPECT_EQ(own.TradeValue, 900u);
  session.Raise(OwnValue{PkCount, 0});
  EXPECT_EQ(own.PkPenalty, 0u) << "the sign of a murderer goes";
}

}  // namespace
}  // namespace net
