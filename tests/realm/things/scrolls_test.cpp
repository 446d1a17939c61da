/*
 * Uses a return scroll through a client session and counts the refusals, cancellations and moves
 * it hears of. A use without a destination, a doubled use, a cancelled reading and a completed one
 * follow each other on one stack. The counters are never reset, so each expectation builds on the
 * steps before it.
 */
#include <gmock/gmock.h>

#include "gamedata/tables/row_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/item_casts.h"
#include "net/records/item_use.h"
#include "net/records/world.h"
#include "rules/things.h"
#include "sample/server/entry/accounts.h"
#include "support/lone_session.h"

namespace realm {
namespace {

constexpr std::uint8_t Slot = 57;

TEST(ScrollsTest, AScrollIsReadToItsEndOrKept) {
  const rules::Tables& tables = sample::GameTables::Get();
  const gamedata::ObjectRow& scroll =
      *tables.Data().ObjectByCodeName("ITEM_MALL_REVERSE_RETURN_SCROLL");
  const gamedata::TeleportPlaceRow* there = nullptr;
  for (const auto& place : tables.Data().TeleportPlaces->All())
    if (place.Appointed) there = &place;
  ASSERT_TRUE(there);
  net::OwnCharacterState own = sample::SampleAccounts()[0].Characters[0].State;
  // Two, so that one is left in the slot after the completed reading: scrolls() follows the found
  // item without checking that there is one.
  own.Inventory.push_back(rules::NewItem(scroll, Slot, 2));
  net::GameSession session;
  tests::LoneSession realm(session, own);
  int went = 0, refused = 0, cancelled = 0;
  const auto goes =
      session.On<net::PlaceChanged>([&went](const auto& place) { went = place.Region; });
  const auto uses = session.On<net::ItemUsed>(
      [&refused](const net::ItemUsed& used) { refused += !used.Result.Done(); });
  const auto ends = session.On<net::TeleportCancelled>([&](const auto&) { ++cancelled; });
  const auto scrolls = [&session] {
    return int{net::ItemIn(session.OwnCharacter().Inventory, Slot)->Count};
  };

  net::UseItem wish{.Slot = Slot, .TypeWord = scroll.TypeWord()};
  session.Send(wish);
  realm.Answer();
  EXPECT_EQ(refused, 1) << "he has been nowhere yet";
  wish.ReturnTo = net::UseItem::ToPoint;
  wish.Point = there->Id;
  session.Send(wish);
  session.Send(wish);
  realm.Answer();
  EXPECT_EQ(refused, 2) << "he reads already";
  session.Send(net::CancelAction{});
  // A whole minute, so that a reading which went on despite the cancelling would show in the
  // region and in the count.
  realm.Pass(std::chrono::minutes(1));
  EXPECT_EQ(cancelled, 1);
  EXPECT_EQ(went, 0);
  EXPECT_EQ(scrolls(), 2);
  session.Send(wish);
  realm.Answer();
  realm.Pass(std::chrono::minutes(1));
  EXPECT_EQ(went, there->Region);
  EXPECT_EQ(scrolls(), 1);
}

}  // namespace
}  // namespace realm
