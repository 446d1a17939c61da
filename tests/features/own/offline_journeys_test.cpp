/*
 * Checks that a return scroll read without a server takes the player to the chosen place and is
 * used up only when the reading is finished. The session is entered alone with a sample character
 * who is given two scrolls. Its clock is the fixture's own, so time passes only through Pass,
 * which also pumps the session to let due events happen.
 */
#include "features/own/offline_journeys.h"

#include <gtest/gtest.h>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "net/records/bag_rules.h"
#include "net/records/item_casts.h"
#include "net/records/item_use.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "rules/journeys.h"
#include "rules/things.h"
#include "sample/server/entry/accounts.h"
#include "sample/server/game_tables.h"

namespace features {
namespace {

class OfflineJourneysTest : public testing::Test {
 protected:
  OfflineJourneysTest() {
    session_.Tables = &tables_;
    journeys_.OnSession(session_);
    net::OwnCharacterState own = sample::SampleAccounts()[0].Characters[0].State;
    own.Inventory.push_back({.Slot = Slot, .RefId = scroll_.Id, .Count = 2});
    session_.EnterAlone(own);
    session_.Pump();
    // Subscribed after the entry has been pumped, so went_ stays 0 until a journey really ends.
    heard_ = session_.On<net::PlaceChanged>([this](const auto& place) { went_ = place.Region; });
    for (const auto& place : tables_.Data().TeleportPlaces->All())
      if (place.Appointed) there_ = &place;
  }
  void Pass(std::chrono::seconds time) {
    // The clock is moved first, because the session reads it while pumping.
    now_ += time;
    session_.Pump();
  }
  int Scrolls() { return net::ItemIn(session_.OwnCharacter().Inventory, Slot)->Count; }

  static constexpr std::uint8_t Slot = 44;
  const sample::GameTables& tables_ = sample::GameTables::Get();
  const gamedata::ObjectRow& scroll_ =
      *tables_.Data().ObjectByCodeName("ITEM_MALL_REVERSE_RETURN_SCROLL");
  const gamedata::TeleportPlaceRow* there_ = nullptr;
  net::GameSession::Time now_{};
  // The clock reads now_, which is declared before the session and so is ready when it starts.
  net::GameSession session_{{}, [this] { return now_; }};
  OfflineJourneys journeys_{tables_};
  engine::Subscription heard_;
  int went_ = 0;  // the region
};

TEST_F(OfflineJourneysTest, AScrollIsReadToItsEndOrKept) {
  net::UseItem wish;
  EXPECT_EQ(journeys_.Read(scroll_, wish), rules::NowhereToGo) << "he has been nowhere yet";
  wish.ReturnTo = net::UseItem::ToPoint;
  wish.Point = there_->Id;
  EXPECT_EQ(journeys_.Read(scroll_, wish), 0);
  EXPECT_EQ(journeys_.Read(scroll_, wish), rules::CannotLieThere) << "he reads already";
  // Cancelling ends the reading: five seconds later he has not moved and both scrolls are left.
  session_.Raise(net::TeleportCancelled{});
  Pass(std::chrono::seconds(5));
  EXPECT_EQ(went_, 0);
  EXPECT_EQ(Scrolls(), 2);

  // After the cancelled try he may read again. This time the five seconds run out undisturbed, he
  // arrives, and one scroll of the two is gone.
  EXPECT_EQ(journeys_.Read(scroll_, wish), 0);
  Pass(std::chrono::seconds(5));
  EXPECT_EQ(went_, there_->Region);
  EXPECT_EQ(Scrolls(), 1);
}

}  // namespace
}  // namespace features
