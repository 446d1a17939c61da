/*
 * Plays both sides of sharing a location: Aldis in the whole client, Corvin in the session ben_,
 * which the waits pump along. Befriend has to come first, since an offer to somebody who is no
 * friend is refused. HearOfHim then brings a fresh location and opens its question box, and a
 * press on a choice walks there or reads a scroll. The rest covers locations that are used up,
 * left or too old, and the order of the people to share with.
 */
#include "net/guard/shared_locations.h"

#include <gmock/gmock.h>

#include "automation/walk/map_walker.h"
#include "features/players/location_sharing.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/chat/chat_window.h"
#include "net/records/friends.h"
#include "net/records/party.h"
#include "realm/groups/friendships.h"
#include "realm/realm.h"
#include "support/player.h"
#include "support/world_road.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

// Friends tell each other where they are, and go there.
namespace tests {
namespace {

// Places of the two choices in the question box; walking keeps place 1 even when no scroll is
// offered.
constexpr std::size_t Scroll = 0, Walk = 1;

class SharedLocationsTest : public WorldRoad {
 protected:
  void SetUp() override {
    Begin();
    ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
    ASSERT_TRUE(ben_.Enter(*server_, "ben", "Corvin"));
    Enter();
    ben_.Hear<net::ShareLocationOffer>([this](const auto& offer) { offers_.push_back(offer); });
    ben_.Hear<net::ShareLocationRefusal>(
        [this](const auto& refusal) { refused_.push_back(refusal.Code); });
  }
  bool Both(const std::function<bool()>& come) {
    return app_->Until([&] {
      ben_.Session.Pump();
      return come();
    });
  }
  void Befriend() {
    // The friendship is made in the server's realm directly, without asking either of them. Both
    // characters must exist there, and the wait ends when the client has its list.
    realm::Realm& realm = server_->Realm();
    realm.Use<realm::Friendships>().Join(*realm.Characters.Find("Aldis"),
                                         *realm.Characters.Find("Corvin"));
    ASSERT_TRUE(Both([&] { return !Own().Friends->Friends.empty(); }));
  }
  void Wait(double seconds) {
    // Measured by the engine's real time, while both sides go on.
    const double end = app_->Engine().Time().RealTime() + seconds;
    ASSERT_TRUE(Both([&] { return app_->Engine().Time().RealTime() > end; }));
  }
  // Corvin to another place.
  void Send(std::string_view order) {
    const net::Place before = ben_.Session.OwnCharacter().Position;
    ben_.Session.Send(net::SendChat{net::ChatKind::All, "", std::string(order), {}});
    // Any change of position ends the wait, so the order must lead away from where he stands.
    ASSERT_TRUE(Both([&] { return ben_.Session.OwnCharacter().Position != before; }));
  }
  // Corvin tells Aldis where he is, who taps on that.
  void HearOfHim() {
    Wait(3.5);  // one doesn't tell it again and again
    // Without this the line from an earlier call would satisfy the wait below.
    Hud().Chat->Clear();
    ben_.Session.Send(net::ShareLocation{"Aldis"});
    ASSERT_TRUE(Both([&] { return Hud().Chat->Shows("Corvin is at ["); }));
    ASSERT_TRUE(app_->Get<features::LocationSharing>().UseNewest());
    ASSERT_TRUE(Hud().Questions.BoxShown());
  }
  std::string LastLine() {
    const hud::LogPanel& lines = Hud().SystemLog->Lines();
    // An empty log has no last line, and the index Count() - 1 would be out of range.
    return lines.Count() == 0 ? std::string() : lines.At(lines.Count() - 1).Text;
  }
  bool IsToldOf(const std::string& text) {
    return Both([&] { return LastLine().find(text) != std::string::npos; });
  }
  bool TapNewest(const std::string& reason) {
    // A box left open would look as if this tap had opened it. The tap counts when it is accepted,
    // asks nothing and leaves the reason as the last line of the log.
    Hud().Questions.CloseAll();
    return app_->Get<features::LocationSharing>().UseNewest() && !Hud().Questions.BoxShown() &&
           LastLine().find(reason) != std::string::npos;
  }

  sample::Player ben_;
  std::vector<net::ShareLocationOffer> offers_;
  std::vector<std::uint16_t> refused_;
};

TEST_F(SharedLocationsTest, OnlyFriendsLearnWhereHeIs) {
  Hud().Chat->ShareLocation();
  EXPECT_TRUE(IsToldOf("Nobody of your party"));
  ben_.Session.Send(net::ShareLocation{"Aldis"});
  ben_.Session.Send(net::ShareLocation{"Corvin"});
  ben_.Session.Send(net::ShareLocation{"Nobody"});
  using Refusal = net::ShareLocationRefusal;
  ASSERT_TRUE(Both([&] { return refused_.size() == 3; }));
  // The refusals come in the order of the requests: Aldis is no friend yet, Corvin is himself, and
  // there is no player called Nobody.
  EXPECT_THAT(refused_,
              testing::ElementsAre(Refusal::NoFriend, Refusal::Oneself, Refusal::Offline));

  Befriend();
  Hud().Chat->Drawn = hud::ChatWindow::Drawer::Phrases;
  PressControl(engine::GuiId("location").In("ChatDrawers"));
  // Corvin is the one friend and there is no party, so he is the first choice.
  PressControl({"choice", 0});
  ASSERT_TRUE(Both([&] { return Hud().Chat->Shows("shared your location with Corvin"); }));
  ASSERT_EQ(offers_.size(), 1u);
  EXPECT_EQ(offers_[0].Sender, "Aldis");
  EXPECT_EQ(offers_[0].Region, Own().Position.Region);
}

TEST_F(SharedLocationsTest, HeWalksThereOrReadsAScroll) {
  constexpr engine::Vec2 There{6440, 1000};
  Befriend();
  Send("!go 6440 1000");
  HearOfHim();
  EXPECT_FALSE(app_->Engine().Interface().PointOn(Hud(), {"choice", Scroll})) << "he has none";
  PressControl({"choice", Walk});
  auto& walker = app_->Get<automation::MapWalker>();
  ASSERT_TRUE(Both([&] { return walker.IsWalking(); }));
  EXPECT_LT(glm::distance(walker.Destination(), There), 2);
  EXPECT_EQ(walker.TargetName(), "To Corvin");
  EXPECT_TRUE(TapNewest("already used"));
  // Ends the walk, so that it can't carry him along while the scroll is tried.
  walker.StopRoute();

  // The scroll leads there, and as long as it hasn't it can be read again.
  Say("!give 61602");
  const auto here = [&] {
    // While the world is closed there may be no player to ask. The zero point stands in for him,
    // far enough from the goal not to end the wait.
    return app_->Get<app::WorldEntry>().WorldOpen()
               ? Hud().World().World->GameCoordinates(
                     app_->Get<app::WorldEntry>().Player()->Position)
               : engine::Vec2(0);
  };
  Send("!go 6204 702");
  HearOfHim();
  PressControl({"choice", Scroll});
  ASSERT_TRUE(Both([&] { return glm::distance(here(), engine::Vec2{6204, 702}) < 20; }));
  // Tried again in each round: until the location counts as used, a tap may still open the box,
  // which the next try closes.
  EXPECT_TRUE(Both([&] { return TapNewest("already used"); }));
}

TEST_F(SharedLocationsTest, WhatIsOverLeadsNowhere) {
  Befriend();
  HearOfHim();
  // Corvin leaves after the box is open and before the choice, so the place it offers no longer
  // holds.
  Send("!go 6204 702");  // he doesn't wait there
  PressControl({"choice", Walk});
  EXPECT_TRUE(IsToldOf("has left that place"));

  // He learns that there is no answer; one that comes late leads nowhere, and he may ask again.
  HearOfHim();
  Say("!next AskLocationPoint late 12000");
  PressControl({"choice", Walk});
  // The client gives up before the held-back answer comes.
  EXPECT_TRUE(IsToldOf("Nobody answers."));
  // Leaves room for the late answer to come in before the walker is checked.
  Wait(6);
  const auto& walker = app_->Get<automation::MapWalker>();
  EXPECT_FALSE(walker.IsWalking());
  // A try without an answer doesn't use the location up, so the same one opens its box again.
  ASSERT_TRUE(app_->Get<features::LocationSharing>().UseNewest());
  PressControl({"choice", Walk});
  EXPECT_TRUE(Both([&] { return walker.IsWalking(); }));

  HearOfHim();
  server_->Realm().EndGame(*server_->Realm().FindPlayer("Corvin"));
  // The client has to learn first that Corvin is gone, so the tap is repeated until the reason
  // changes.
  EXPECT_TRUE(Both([&] { return TapNewest("too old"); }));
}

TEST(ShareLocationCandidates, ThePartyComesFirstAndNobodyTwice) {
  net::OwnCharacterState own;
  own.Name = "Aldis";
  net::PartyInfo& party = *own.Party;
  party.InParty = true;
  party.OwnMemberId = 1;
  for (const char* name : {"aldis", "Corvin", "Isolde"})
    party.Members.push_back(
        {.MemberId = static_cast<std::uint32_t>(party.Members.size() + 1), .Name = name});
  // The friend "corvin" is the party's Corvin in other letters and may not appear twice; Piers has
  // false as his last value and is left out.
  own.Friends->Friends = {{1, 0, "corvin", true}, {2, 0, "Piers", false}};
  for (const char* name : {"a", "b", "c", "d", "e", "f", "g"})
    own.Friends->Friends.push_back({3, 0, name, true});
  std::string found;
  for (const features::LocationFriend& one : features::ShareLocationCandidates(own))
    found += one.Name + (one.InParty ? "+ " : " ");
  // "aldis" is member 1, the own one, and is skipped. Two from the party and the friends a to f
  // make eight names; g no longer fits.
  EXPECT_EQ(found, "Corvin+ Isolde+ a b c d e f ");
}

}  // namespace
}  // namespace tests
