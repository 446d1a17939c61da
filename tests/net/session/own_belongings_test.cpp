/*
 * Raises server records on a bare GameSession and checks the own character's state that it builds
 * from them. Records about one part, such as the guild or a single amount, have to blend with the
 * full character record, and the next Pump sums up the changed parts in one OwnChanged.
 */
#include <gtest/gtest.h>

#include "net/records/guild.h"
#include "net/records/merchants.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace net {
namespace {

TEST(OwnBelongingsTest, AChangeOfPlaceKeepsWhatIsToldApart) {
  GameSession session;
  const OwnCharacterState& own = session.OwnCharacter();
  session.Raise(GuildReceived{{.InGuild = true, .Name = "Millers"}});
  OwnCharacterReceived told;
  told.Name = "Anna";
  session.Raise(told);
  // The full record says nothing of quick slots: under the same name they stay, under another name
  // they belong to somebody else and go.
  session.ChangeOwn({}).QuickSlots = {{1, 0x46, 3}};  // not saved yet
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
  session.ChangeOwn({}).PkPenalty = 40;
  using enum OwnValue::Which;
  for (const auto& [kind, value] : {std::pair(PkCount, 2), {StorageGold, 70}, {TradeValue, 900}})
    session.Raise(OwnValue{kind, value});
  EXPECT_EQ(own.PkToday, 2);
  EXPECT_EQ(own.Bags.at({BagKind::Storage}).Gold, 70u);
  EXPECT_EQ(own.TradeValue, 900u);
  session.Raise(OwnValue{Gold, 600});
  // An amount of -1 is ignored, so 600 and 70 stay as they were.
  for (const OwnValue::Which kind : {Gold, StorageGold}) session.Raise(OwnValue{kind, -1});
  EXPECT_EQ(own.Gold, 600u) << "nobody has less than nothing";
  EXPECT_EQ(own.Bags.at({BagKind::Storage}).Gold, 70u);
  // A count of zero also clears the penalty of 40 set at the start.
  session.Raise(OwnValue{PkCount, 0});
  EXPECT_EQ(own.PkPenalty, 0u) << "the sign of a murderer goes";
}

TEST(OwnBelongingsTest, WhatHasChangedIsToldOnceAStep) {
  GameSession session;
  // Uses up whatever a new session may have to tell, so that the count below starts from nothing.
  session.Pump();
  std::vector<OwnChanged> told;
  const auto heard =
      session.On<OwnChanged>([&](const OwnChanged& parts) { told.push_back(parts); });
  session.Raise(GuildReceived{});
  session.Raise(SoldThings{});
  EXPECT_TRUE(told.empty());
  session.Pump();
  session.Pump();
  ASSERT_EQ(told.size(), 1u);
  EXPECT_TRUE(told[0].Has(OwnPart::Guild) && told[0].Has(OwnPart::Storage));
  EXPECT_FALSE(told[0].HasAny({OwnPart::Bag, OwnPart::Party}));
}

}  // namespace
}  // namespace net
