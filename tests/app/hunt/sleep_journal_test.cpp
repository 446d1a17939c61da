/*
 * Plays a client against a server in the same process and checks that the journal tells what
 * really happened to the character. Chat lines that begin with "!" make the server bring something
 * about, Soon waits until it has come about, and the journal's texts, counters and messages are
 * then checked. For kills, finds and experience the realm's ledger is the second witness. Its
 * books are closed once before the span, to drop what came earlier, and once after it, to get the
 * pages of the span alone.
 */
#include "automation/powersave/sleep_journal.h"

#include <gmock/gmock.h>
#include <numeric>

#include "app/session/session_owner.h"
#include "features/pets/pet_list.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "hud/windows/chat/chat_window.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/item_moves.h"
#include "net/session/game_session.h"
#include "power_save_road.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "support/player.h"

// What a night has brought, as he reads it in the morning.
namespace tests {
namespace {

using automation::SleepEventKind;
using testing::Contains;
using testing::HasSubstr;
using Tabs = automation::SleepTabs;

class NightRoad : public PowerSaveRoad {
 protected:
  automation::SleepJournal& Journal() { return app_->Get<automation::SleepJournal>(); }
  // Turns the entries into text at the time of the call, so the tests compare what the player
  // would read and not how an event is stored.
  std::vector<std::string> Events() {
    std::vector<std::string> texts;
    for (const auto& event : Journal().EventLog.Entries) texts.push_back(Journal().TextOf(event));
    return texts;
  }
  // Counts whole texts that are equal, not parts of them. Texts with a changing tail need Events()
  // with HasSubstr instead.
  int Told(std::string_view text) {
    const auto events = Events();
    return static_cast<int>(std::ranges::count(events, text));
  }
  realm::Client& Known() { return *server_->Realm().FindPlayer(Own().Name); }
  // Closing hands out the pages since the last closing and begins new ones. A call whose result is
  // dropped therefore sets the starting point for the next.
  realm::Ledger::Pages CloseBooks() { return server_->Realm().Use<realm::Ledger>().Close(Known()); }
  // Waits by the engine's clock while the game keeps running. The limit is one second longer than
  // the wait, so that the condition ends it and not the limit: Rest(5) may take up to 6.
  void Rest(double seconds) {
    const double until = app_->Engine().Time().RealTime() + seconds;
    Soon([&] { return app_->Engine().Time().RealTime() >= until; }, seconds + 1);
  }
};

int Sum(const std::map<std::uint32_t, int>& counts) {
  return std::accumulate(counts.begin(), counts.end(), 0,
                         [](int sum, const auto& one) { return sum + one.second; });
}

TEST_F(NightRoad, ANightAgreesWithTheLedgerOfTheRealm) {
  PlayInField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Rest(5);
  // Whatever fell in the first five seconds belongs to neither side of the comparison. The ledger,
  // the purse and the counters all start close together from here.
  CloseBooks();
  const std::uint64_t purse = Own().Gold;
  Dark().EnterPowerSave();
  const automation::WakeCounters before = automation::WakeCounters::Capture(Journal());
  Rest(120);
  app_->Pocket(120);
  Rest(60);
  Say("!die");
  ASSERT_TRUE(Soon([&] { return Told("Died in South Meadow") == 1; }));
  ASSERT_TRUE(Soon([&] { return Player() && !Player()->Dead; }));
  // The hunt has to stop before the books are closed. A kill between the last look at the ledger
  // and the last look at the journal would be in one count and not in the other.
  Hunt().StopAutoHunt();
  Rest(10);  // blows that are on their way arrive
  const realm::Ledger::Pages books = CloseBooks();
  Slide(1);
  ASSERT_FALSE(Dark().IsAsleep());
  // The journal's counters run on from before the night, so the night is the difference between
  // the two captures.
  const automation::WakeCounters night = automation::WakeCounters::Capture(Journal()).Since(before);
  const auto& found = books.Changes[realm::Ledger::Found];
  EXPECT_GT(night.Kills, 10);
  EXPECT_EQ(night.Kills, Sum(books.Killed)) << Journal().HuntStats.Kills;
  EXPECT_EQ(night.ItemsPicked, Sum(found.Things));
  // A loss works too: the unsigned difference wraps round, and the cast turns it back into a
  // negative number.
  EXPECT_EQ(night.GoldGained, static_cast<std::int64_t>(Own().Gold - purse));
  EXPECT_EQ(night.Deaths, 1);
  // The share below is worked out with the need of a single level, which would be wrong if he had
  // risen during the night.
  ASSERT_EQ(books.Levels, 0);
  const auto level = app_->Get<gamedata::GameDataContext>().Data().Levels->Experience(Own().Level);
  // The journal keeps experience as percent of the current level, the ledger as points. With 500
  // points earned and 2000 needed for the level, both sides would be 25.
  EXPECT_NEAR(night.ExpGained,
              100.0 * static_cast<double>(books.Experience) / static_cast<double>(level), 0.001);
  EXPECT_THAT(app_->Log(), Contains(HasSubstr("Power save wake summary: ")));
  Frames(3);
  ShowOnEveryScreen("power-save-summary");
}

// The blow that is told to end it says whose it is, though he has gone before it lands.
TEST_F(NightRoad, AMonsterIsHisFromTheWordThatHeEndsIt) {
  PlayInField();
  // Two ways to be gone before the blow lands: the connection drops, or he stays connected and is
  // suddenly somewhere else.
  const struct {
    const char* Name;
    std::function<void()> Goes;
  } ways[] = {{"a lost line", [&] { LoseLineForAWhile(); }},
              {"a gate", [&] { Say("!go 6418 1028"); }}};
  bool ends = false;
  const auto heard = app_->Get<app::SessionOwner>().Session().On<net::ActionStarted>(
      [&](const net::ActionStarted& begun) {
        // Set by the handler and cleared by the loop below. It takes a blow of his own with at
        // least one hit that is marked as the last; blows of others don't count.
        ends |= begun.CasterId == Own().UniqueId &&
                std::ranges::any_of(begun.Hits, &net::HitRecord::Ends);
      });
  for (const auto& way : ways) {
    SCOPED_TRACE(way.Name);
    ASSERT_TRUE(Hunt().StartAutoHunt());
    CloseBooks();
    const int before = Journal().HuntStats.Kills;
    // Cleared after the hunt has started and right before the wait, so that a blow from the
    // previous way can't pass for this one.
    ends = false;
    ASSERT_TRUE(Soon([&] { return ends; }, 60));
    // Stopped at once, since a second monster begun now would spoil the count of exactly one.
    Hunt().StopAutoHunt();
    way.Goes();
    Rest(10);
    EXPECT_EQ(Sum(CloseBooks().Killed), 1);
    EXPECT_EQ(Journal().HuntStats.Kills, before + 1);
  }
}

// A burn may make a blow the last one that was never told to be.
TEST_F(NightRoad, AMonsterThatFallsUntoldBehindHisBackIsNobodys) {
  PlayInField();
  realm::Realm& realm = server_->Realm();
  const auto& seen = Known().Sees;
  const auto monster = std::ranges::find_if(seen, [&](std::uint32_t id) {
    return realm.Entities.Find(id)->Kind() == net::EntityKind::Monster;
  });
  ASSERT_NE(monster, seen.end());
  // The number is copied out because the set changes as soon as he goes away, and the iterator
  // with it.
  const std::uint32_t id = *monster;
  CloseBooks();
  Say("!go 6418 1028");
  // The server itself must have dropped the monster from what he sees. Until then its death would
  // still happen before his eyes.
  ASSERT_TRUE(Soon([&] { return !Known().Sees.contains(id); }));
  realm::Entity* left = realm.Entities.Find(id);
  ASSERT_TRUE(left);
  // Kills without any blow, yet names him as the one who did it. Nothing was announced beforehand
  // and he is out of sight, so the ledger gives him nothing.
  realm.Use<realm::Health>().Kill(*left, Known().Body);
  EXPECT_EQ(Sum(CloseBooks().Killed), 0);
}

TEST_F(NightRoad, AWhisperIsAnsweredInTheDark) {
  PlayInField();
  sample::Player wren;
  std::vector<std::string> heard;
  wren.Hear<net::ChatLineReceived>([&](const net::ChatLineReceived& line) {
    if (line.Kind == net::ChatKind::Whisper) heard.push_back(line.Text);
  });
  ASSERT_TRUE(wren.Enter(*server_, "ben", "Corvin"));
  const auto whisper = [&](const std::string& text) {
    wren.Session.Send(net::SendChat{net::ChatKind::Whisper, Own().Name, text, {}});
    wren.Session.Pump();
  };
  // The second player has no loop of its own. Unless its session is pumped inside the wait, it
  // neither sends nor hears anything.
  const auto pass = [&](const std::function<bool()>& come) {
    return Soon(
        [&] {
          wren.Session.Pump();
          return come();
        },
        30);
  };
  auto& messages = Journal().MessageLog;
  const int shakes = app_->Engine().PhoneScript().Requests().Vibrations;
  whisper("lit");
  ASSERT_TRUE(pass([&] { return Hud().Chat->Shows("lit"); }));
  EXPECT_EQ(messages.Entries.Count(), 0u) << "he reads it in the chat";
  Dark().EnterPowerSave();
  whisper("one");
  whisper("two");
  ASSERT_TRUE(pass([&] { return messages.UnreadCount == 2; }));
  // Two whispers close together make the phone vibrate once, though both are counted as unread.
  EXPECT_EQ(app_->Engine().PhoneScript().Requests().Vibrations, shakes + 1) << "no storm of them";
  app_->Engine().PhoneScript().Pause(true);
  whisper("three");
  // The game's own loop stands still while the phone is paused, so the steps are made by hand: at
  // most 50 of 0.1 seconds, which is 5 seconds.
  for (int step = 0; step < 50 && messages.UnreadCount < 3; ++step) {
    app_->Engine().StepPaused();
    app_->Pass(0.1);
  }
  EXPECT_EQ(messages.UnreadCount, 3) << "also while the phone is locked";
  app_->Engine().PhoneScript().Pause(false);
  // One more than the message log holds, because the event log also took "lit", which came while
  // he was awake.
  EXPECT_EQ(Told("Private message from Corvin"), 4);

  TapAt(At(0.38f, 0.22f));
  Frames(2);
  EXPECT_EQ(Dark().Tabs.SelectedTab, Tabs::Messages);
  EXPECT_EQ(messages.UnreadCount, 0) << "he sees them";
  TapAt(At(0.3f, 0.28f));
  auto& reply = Dark().Tabs.Reply();
  ASSERT_EQ(reply.Target(), "Corvin");
  // An open reply box raises the frame rate from 10 to 30, as the checks further down show from
  // the other side.
  EXPECT_EQ(Rate(), 30);
  Type("good night");
  ShowOnEveryScreen("power-save-reply");
  // The phone's keyboard lies over the lower half: what he writes stays in view, and so does
  // "Send".
  app_->Engine().PhoneScript().Answers.KeyboardHeight = 0.5f * Size().y;
  Frames(2);
  SavePicture("power-save-reply-keyboard", app_->Engine().Screen().Read());
  // With the keyboard over the lower half, 0.463 is just above its edge at 0.5, so the tap can
  // still reach "Send".
  TapAt(At(0.9f, 0.463f));
  ASSERT_TRUE(pass([&] { return heard == std::vector<std::string>{"good night"}; }));
  ASSERT_TRUE(pass([&] { return messages.Entries[0].Outgoing; }));
  EXPECT_EQ(reply.Draft(), "");
  Say("!next SendChat late 2000");
  reply.SetDraft("one thing more");
  reply.SendReply();
  // The box is closed while the answer is still under way. The message must reach the log all the
  // same.
  reply.CloseReplyBox();
  ASSERT_TRUE(pass([&] { return messages.Entries[0].Text == "one thing more"; }));
  reply.OpenReplyBox("Corvin");
  app_->Engine().PhoneScript().Answers.KeyboardHeight = 0;

  // Nobody hears it, and it stays.
  wren.Session.Close();
  ASSERT_TRUE(pass([&] { return !server_->Realm().FindPlayer("Corvin"); }));
  Type("still there?");
  Press(engine::Key::Return);
  Rest(2);
  // A draft is emptied once the message has gone out, as above, and is kept when it was refused,
  // so nothing has to be typed twice.
  EXPECT_EQ(reply.Draft(), "still there?");
  EXPECT_EQ(reply.Refusal(), "Nobody by that name is here.");
  Say("!hush 30");
  Rest(1);
  Press(engine::Key::Return);
  EXPECT_EQ(reply.Refusal(), "You cannot chat right now.");
  EXPECT_TRUE(reply.IsOpen());
  // The box stays open behind the other tab. What raises the rate is that it can be seen, so it
  // falls to 10 here and rises again on the way back.
  Dark().Tabs.SelectedTab = Tabs::Status;
  Rest(1);
  EXPECT_EQ(Rate(), 10) << "nobody sees it";
  Dark().Tabs.SelectedTab = Tabs::Messages;
  Rest(1);
  EXPECT_EQ(Rate(), 30);
  Press(engine::Key::Escape);
  EXPECT_FALSE(reply.IsOpen());
  Rest(2);
  EXPECT_EQ(Rate(), 10);
}

TEST_F(NightRoad, WhyTheHuntHasEndedIsReadInTheMorning) {
  constexpr std::string_view Why = "[Macro Bot] Auto hunt cannot run here.";
  PlayInField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Dark().EnterPowerSave();
  // The beginning of the night, so that HuntEndSince answers for this night alone. While the hunt
  // still runs it gives an empty text.
  const auto dark = app_->Engine().Time().Date();
  Rest(11);
  EXPECT_EQ(Journal().HuntEndSince(dark), "");
  Say("!right 2 0");
  ASSERT_TRUE(Soon([&] { return !Hunt().IsHunting(); }));
  EXPECT_EQ(Told(Why), 1);
  Slide(1);
  ASSERT_FALSE(Dark().IsAsleep());
  EXPECT_EQ(Journal().HuntEndSince(dark), Why);
  Frames(3);
  ShowOnEveryScreen("power-save-summary-ended");
}

TEST_F(NightRoad, WhatBefallsHimStandsInItOnce) {
  PlayInField();
  Rest(6);
  Say("!grant 2130706449 0");  // the operator wants no phone to vibrate
  const int shakes = app_->Engine().PhoneScript().Requests().Vibrations;
  Dark().EnterPowerSave();
  Say("!person Isolde 33");
  Say("!as Isolde party " + Own().Name);
  Say("!person Ravenna 40");
  // Waiting for the last person asked for shows that the server has got through the commands
  // before it.
  ASSERT_TRUE(Soon([&] { return server_->Realm().Characters.Find("Ravenna") != nullptr; }));
  Say("!as Isolde die");
  Rest(3);
  EXPECT_EQ(Told("Party invite from Isolde"), 1);
  Say("!give 61401 30000");
  ASSERT_TRUE(Soon([&] { return Journal().FreeBagSlots == 0; }));
  // The condition already holds, and the extra time gives a second notice the chance to appear
  // before they are counted.
  Rest(2);
  EXPECT_EQ(Told("Bag is full"), 1);
  Say("!wear 2");
  ASSERT_TRUE(Soon([&] { return Told("Equipment is near breaking") == 1; }));
  Say("!go 6400 960");
  ASSERT_TRUE(Soon([&] { return Journal().LastSnapshot.InTown; }));
  Rest(2);
  EXPECT_THAT(Events(), Contains(HasSubstr("Back in town: ")));
  Say("!go 6421 840");
  ASSERT_TRUE(Soon([&] { return Told("Left town") == 1; }));

  server_.reset();
  ASSERT_TRUE(Soon([&] { return Told("Connection lost") == 1; }));
  Rest(20);
  StartServer();
  // The newest entry comes first, here the lost connection. Its length is unknown until the line
  // is back; after 20 seconds offline it must be more than 15.
  ASSERT_TRUE(Soon([&] { return Journal().EventLog.Entries[0].Seconds.has_value(); }));
  EXPECT_GT(*Journal().EventLog.Entries[0].Seconds, 15);
  EXPECT_EQ(Told("Went to sleep"), 1) << "the same one goes on";
  EXPECT_EQ(Told("Connection lost"), 1);
  // Compared with the count from before the night: after the operator's change none of all these
  // events made the phone vibrate.
  EXPECT_EQ(app_->Engine().PhoneScript().Requests().Vibrations, shakes);
}

// Whoever walks to and fro at the edge of what counts as near is no news each time.
TEST_F(NightRoad, SomebodyDangerousIsToldOfOnceForEachTimeHeComes) {
  constexpr std::string_view News = "Ravenna in a PK cape is near";
  PlayInField();
  Dark().EnterPowerSave();
  Say("!person Ravenna 40");
  const realm::Entity* ravenna = nullptr;
  // The character can be known before it has a body in the world, so both are awaited, and the
  // body is kept for the walks below.
  ASSERT_TRUE(Soon([&] {
    const auto* one = server_->Realm().Characters.Find("Ravenna");
    return one && (ravenna = one->Body) != nullptr;
  }));
  Say(fmt::format("!cape 3 {} now", ravenna->Id()));
  ASSERT_TRUE(Soon([&] { return Told(News) == 1; }));
  // Brings her to a distance along x. Positions are in tenths of a metre: from 57 to 65 she is
  // told to walk 80. While the client doesn't see her the distance reads 1000, so the wait can't
  // end by mistake.
  const auto walkTo = [&](float metres) {
    const auto away = [&] {
      const world::EntityRecord* seen = Registry().Entities.Find(ravenna->Id());
      return seen ? (seen->Position.x - Player()->Position.x) / 10 : 1'000;
    };
    Say(fmt::format("!as Ravenna walk {:.0f} 0", (metres - away()) * 10));
    EXPECT_TRUE(Soon([&] { return std::abs(away() - metres) < 2; })) << metres << " " << away();
    Rest(2);
  };
  for (const float metres : {65.0f, 57.0f, 65.0f}) walkTo(metres);
  EXPECT_EQ(Told(News), 1);
  // Far enough to be struck off the list of threats. Only after that does coming near count as
  // news again, while 57 and 65 were still the same visit.
  walkTo(90);
  EXPECT_TRUE(Journal().Status.Threats.empty());
  walkTo(50);
  EXPECT_EQ(Told(News), 2);
}

TEST_F(NightRoad, WhatPetsFindCountsOnceAndWhatIsMovedNever) {
  PlayInField();
  Say("!hare");
  const auto& pets = app_->Get<features::PetList>().All();
  ASSERT_TRUE(Soon([&] { return !pets.empty(); }));
  Rest(2);
  const auto& hunt = Journal().HuntStats;
  ASSERT_EQ(hunt.ItemsPicked, 0);
  for (int i = 0; i < 3; ++i) Say("!drop 1805");
  ASSERT_TRUE(Soon([&] { return hunt.ItemsPicked == 3; }));
  const std::uint32_t hare = pets.front().UniqueId;
  const auto& carried = Own().Bags[{net::BagKind::Pet, hare}].Items;
  const auto free = *net::FirstFreeSlot(Own());
  // There and back with one thing: first from the pet into the free slot, then from that slot into
  // slot 20 of the pet. Neither way may raise the count of things found.
  for (const net::MoveKind way : {net::MoveKind::PetToBag, net::MoveKind::BagToPet}) {
    const bool out = way == net::MoveKind::PetToBag;
    const std::uint8_t there = out ? carried.front().Slot : std::uint8_t{20};
    app_->Session().Send(net::ItemMove{
        .Kind = way, .Source = out ? there : free, .Target = out ? free : there, .PetId = hare});
    Rest(2);
    EXPECT_EQ((net::ItemIn(Own().Inventory, free) != nullptr), out);
  }
  EXPECT_EQ(hunt.ItemsPicked, 3);

  // One that comes may find something in the same moment.
  net::InventoryItem brought = carried.front(), found = brought;
  brought.Slot = 20;
  net::PetSummoned other;
  other.UniqueId = hare + 1000;
  other.RefId = pets.front().RefId;
  other.HasInventory = true;
  other.BagSize = 28;
  other.BagItems = {brought};
  Known().Send(other);
  // Sent right behind the summoning. The bag that came with the pet counts for nothing and what
  // the update adds counts as one, so 3 becomes 4 and not 5.
  Known().Send(net::PetUpdated{.PetId = other.UniqueId,
                               .Kind = net::PetUpdated::Change::Bag,
                               .BagSize = 28,
                               .BagItems = {brought, found}});
  EXPECT_TRUE(Soon([&] { return hunt.ItemsPicked == 4; }));
}

TEST_F(NightRoad, AFullPetIsToldOfOnceWhateverGatesHeTakes) {
  PlayInField();
  Say("!hare");
  Say("!pack 3632");
  ASSERT_TRUE(Soon([&] { return Told("Pet bag is full") == 1; }));
  Say("!go 6418 1028");
  Rest(5);
  EXPECT_EQ(Told("Pet bag is full"), 1);
}

TEST_F(NightRoad, AStallSellsAndUniquesComeInTheDark) {
  constexpr std::uint32_t Draught = 61401;
  PlayInField();
  Rest(2);
  Say("!stall Fresh draughts");
  Say(fmt::format("!offer {} 5 180", Draught));
  Say("!trade");
  Dark().EnterPowerSave();
  Say("!person Isolde 33");
  const auto isolde = [&] { return server_->Realm().Characters.Find("Isolde"); };
  ASSERT_TRUE(Soon([&] { return isolde() != nullptr; }));
  isolde()->State.Gold = 10'000;
  Say("!as Isolde visit " + Own().Name);
  Rest(3);
  Say("!as Isolde buy 0");
  const automation::SleepSalesLog& sales = Journal().SalesLog;
  ASSERT_TRUE(Soon([&] { return sales.SaleCount == 1; }, 60));
  // Five pieces at 180 each.
  EXPECT_EQ(sales.GoldTotal, 900u);
  EXPECT_EQ(sales.Entries[0].Buyer, "Isolde");
  EXPECT_EQ(Told("Sold " + Journal().NameOfThing(Draught) + " x5"), 1);
  EXPECT_EQ(Journal().HuntStats.ItemsPicked, 0) << "what is laid out isn't found";

  Say("!monster 1954 300 0");
  ASSERT_TRUE(Soon([&] { return Journal().UniqueCount == 1; }, 60));
  EXPECT_EQ(Told("The Sleepless Stone was seen in the vale!"), 1);
}

TEST_F(NightRoad, AListDoesNotGrowUnderTheFinger) {
  PlayInField();
  Dark().EnterPowerSave();
  Dark().Tabs.SelectedTab = Tabs::Messages;
  const auto whisper = [&](int number) {
    Journal().AddSleepMessage(net::ChatKind::Whisper, fmt::format("Friend{}", number), "hello");
  };
  for (int i = 0; i < 40; ++i) whisper(i);
  // A finger that answers a question presses nothing beneath it.
  std::string question = "Are you still there?";
  // The screen asks for the text again and again, so it hands out a view of the local string.
  // Emptying that string takes the question away.
  Dark().MessageText = [&] { return std::string_view(question); };
  Dark().MessageButtonPressed = [&] { question.clear(); };
  Frames(2);
  TapAt(At(0.5f, 0.54f));
  Frames(2);
  EXPECT_TRUE(question.empty());
  EXPECT_FALSE(Dark().Tabs.Reply().IsOpen());
  // The middle of the third row: the list begins at 0.262 and a row is 0.0365 high, so 0.262 + 2.5
  // * 0.0365 is about 0.353.
  const engine::Vec2 third = At(0.3f, 0.262f + 2.5f * 0.0365f);
  Script().Press(Now(), 1, third);
  Frames(3);
  EXPECT_EQ(Rate(), 60);
  // Added while the finger is down. Newest first, the third row was Friend37; had the list moved
  // on, Friend42 would lie there at the release.
  for (int i = 40; i < 45; ++i) whisper(i);
  Frames(2);
  Script().Release(Now(), 1, third);
  Frames(3);
  EXPECT_EQ(Dark().Tabs.Reply().Target(), "Friend37");
}

TEST_F(NightRoad, AnotherCharacterBeginsAnew) {
  PlayInField();
  Dark().EnterPowerSave();
  Say("!give 61401 1");
  ASSERT_TRUE(Soon([&] { return Journal().HuntStats.ItemsPicked == 1; }));
  // Called directly, without logging in as somebody else. By now there are events and one thing
  // picked up, so there is something to forget.
  app_->App().Features.OnOtherCharacter();
  EXPECT_EQ(Journal().EventLog.Entries.Count(), 0u);
  EXPECT_EQ(Journal().HuntStats.ItemsPicked, 0);
}

}  // namespace
}  // namespace tests
