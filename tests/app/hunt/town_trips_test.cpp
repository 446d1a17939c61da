/*
 * Lets the automatic hunt go to town by itself and checks that it sells, stores, mends and buys
 * there and comes back to the place where it hunted. A test puts the character in the field,
 * chooses the town settings, gives a reason to go such as a full bag, and starts the hunt. It then
 * follows the mode and the state text until he is back. Along the way the tests bring lost lines,
 * unanswered requests, refusals, death and touches. The two long tests at the end run for minutes,
 * or for hours if the environment asks for it.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "automation/town/town_loop.h"
#include "features/items/bag.h"
#include "features/scrolls/scrolls.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/storage/storage_window.h"
#include "hud/windows/store/store_window.h"
#include "hunt_road.h"
#include "net/connection/line.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/merchants.h"
#include "net/records/movement.h"
#include "net/records/quick_slots.h"
#include "net/records/storages.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "sample/server/game_tables.h"
#include "support/player.h"

// He hunts, and restocks in town.
namespace tests {
namespace {

using automation::TownLoopSettings;
using Mode = automation::AutoHuntEngine::Mode;
using testing::HasSubstr;

constexpr engine::Vec2 Field(6421, 840), Town(6418, 1028);

// A network that passes nothing on any more, and tells neither side.
class MuteLine final : public net::Line {
 public:
  // The flag is shared with whoever made the line, so it can be silenced from outside while the
  // session is using it.
  MuteLine(std::shared_ptr<net::Line> line, std::shared_ptr<bool> mute)
      : line_(std::move(line)), mute_(std::move(mute)) {}
  // What is sent while the line is mute is lost and not kept for later.
  void Send(net::Packet packet) override {
    if (!*mute_) line_->Send(std::move(packet));
  }
  // What has arrived stays in the inner line and isn't handed on.
  std::optional<net::Packet> TryTakeReceived() override {
    return *mute_ ? std::nullopt : line_->TryTakeReceived();
  }
  std::size_t PendingCount() const override { return *mute_ ? 0 : line_->PendingCount(); }
  // Even a closed line isn't reported while mute. The client gets no sign and has to find out by
  // itself that nobody answers.
  std::optional<std::string> CloseReason() const override {
    return *mute_ ? std::nullopt : line_->CloseReason();
  }
  std::vector<std::uint16_t> TakeSentOpcodes() override { return line_->TakeSentOpcodes(); }

 private:
  const std::shared_ptr<net::Line> line_;
  const std::shared_ptr<bool> mute_;
};

class TownTripsRoad : public HuntRoad {
 protected:
  // Kinds of things as single bits, which are joined with | for what he sells.
  static constexpr std::uint64_t Weapons = 1 << 6, Jewels = 1 << 9;

  // Changes a copy of the current settings and hands it back whole, so whatever the caller doesn't
  // touch stays as it was.
  void SetTown(const std::function<void(TownLoopSettings&)>& how) {
    auto& settings = app_->Get<automation::HuntSettings>();
    TownLoopSettings changed = settings.Town();
    how(changed);
    settings.Adopt(changed);
  }
  int Free() { return net::CountFreeBagSlots(Own()); }
  int Count(std::uint32_t item) { return net::CountBagItems(Own(), item); }
  void FillBag(int free = 2) {
    constexpr int FirstSword = 3632;
    // One sword for each slot too many: with 10 free and 2 wanted, i runs from 10 to 3 and eight
    // are given. Free() is read once at the start, so it doesn't matter how soon they arrive.
    for (int i = Free(); i > free; --i) Say(fmt::format("!give {}", FirstSword));
    ASSERT_TRUE(Soon([&] { return Free() == free; }));
  }
  // Somebody who is to go to town at once.
  void PlayWithFullBag(int monsters = 10, const char* user = "anna",
                       const char* character = "Aldis") {
    Play(user, character, monsters);
    Say("!people");
    SetTown([](TownLoopSettings& town) {
      town.On = true;
      town.Sells = Weapons;
    });
    // The field comes before the full bag, so he is out there when he gets his reason to go.
    GoToField();
    FillBag();
  }
  // By their slots: what lies in quick slots.
  std::map<int, std::uint32_t> AtHand() {
    // A quick slot whose thing is no longer in the bag is left out. Two of these maps are equal
    // only if the same things lie in the same slots.
    std::map<int, std::uint32_t> things;
    for (const net::QuickSlotRecord& record : Own().QuickSlots)
      if (const net::InventoryItem* item = net::ThingOf(Own(), record))
        things[record.Slot] = item->RefId;
    return things;
  }
  bool IsOnErrand(std::string_view what) {
    // The text has to match exactly, and the mode too, since the state text also serves the other
    // modes.
    return Hunt().Now() == Mode::Town && Hunt().StateText() == what;
  }
  // Both are needed: he also fights elsewhere, and he may pass the field before the trip has
  // ended.
  bool IsBack() { return Hunt().Now() == Mode::Fight && IsAt(Field, 60); }
  bool HasWindowsOpen() {
    return Hud().Npc->Open || Hud().Store->Open || Hud().Storage->Open || Hud().Inventory->Open;
  }
  // What the server says once more, to whoever comes anew.
  void ExpectTheServersSay() {
    // Nothing may change between the copy taken below and the new login, so the hunt is stopped
    // and things settle first.
    Hunt().StopAutoHunt();
    Settle();
    // A copy, because entering the world again fills Own() anew from what the server says.
    const net::OwnCharacterState before = Own();
    app_->Session().Close();
    ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
    EXPECT_EQ(Own().Gold, before.Gold);
    EXPECT_EQ(Own().Inventory.size(), before.Inventory.size());
    // With equal sizes, finding each old thing in its old slot means that the two bags are the
    // same.
    for (const net::InventoryItem& item : before.Inventory) {
      const net::InventoryItem* now = net::ItemIn(Own().Inventory, item.Slot);
      ASSERT_TRUE(now) << item.Slot;
      EXPECT_EQ(std::pair(now->RefId, now->Count), std::pair(item.RefId, item.Count));
    }
    constexpr net::BagId Storage{net::BagKind::Storage};
    // Storage is known to the client once it has been opened, so this suits only a hunt that has
    // been there; at() would throw otherwise.
    const std::size_t stored = before.Bags.at(Storage).Items.size();
    EXPECT_GT(stored, 0u);
    Say("!storage");
    EXPECT_TRUE(Soon([&] {
      const auto bag = Own().Bags.find(Storage);
      return bag != Own().Bags.end() && bag->second.Items.size() == stored;
    }));
  }
};

TEST_F(TownTripsRoad, AFullBagIsEmptiedAndTheHuntGoesOn) {
  PlayWithFullBag();
  Say("!wear 2");
  const auto atHand = AtHand();
  constexpr std::uint32_t Blue = 61411;
  ASSERT_EQ(atHand.at(2), Blue);
  ASSERT_TRUE(Hunt().StartAutoHunt());
  const double begun = app_->Engine().Time().RealTime();
  ASSERT_TRUE(Soon([&] { return app_->Engine().Time().RealTime() > begun + 3; }));
  // Sells the draughts that the quick slot points to. He has to buy new ones and put them back
  // where they were.
  Say("!sell 15");
  ASSERT_TRUE(Soon([&] { return Count(Blue) == 0; })) << "all of them, and the slot is empty";
  std::string seen;
  // Notes each new state and returns false, so that inside Soon the other half of the condition
  // decides. A state that lasts is written once: "sells" for many frames and then "stores" adds ",
  // sells, stores".
  const auto look = [&] {
    if (const std::string now(Hunt().StateText()); !seen.ends_with(now)) seen += ", " + now;
    return false;
  };
  ASSERT_TRUE(Soon([&] { return look() || Hud().Store->Open; })) << "as for a touch";
  EXPECT_TRUE(Soon([&] { return look() || (IsBack() && Free() > 10); })) << seen << Told();
  // The errands in exactly this order, with nothing between them.
  EXPECT_THAT(seen, HasSubstr("sells, stores, has things mended, buys, goes back"));
  EXPECT_FALSE(HasWindowsOpen());
  // Slot 2 lost its draughts before the trip and must have them again.
  EXPECT_EQ(AtHand(), atHand);
  // The weapon was worn down to 2, so anything above that was mended.
  EXPECT_GT(net::ItemIn(Own().Inventory, net::WeaponSlot)->Durability, 2u);
  EXPECT_TRUE(Kills());
  ExpectTheServersSay();
}

// Whoever taps on the dark screen doesn't take over.
TEST_F(TownTripsRoad, BehindTheDarkScreenItGoesOnAndIsNamedRightly) {
  using enum automation::SleepActivity;
  PlayWithFullBag();
  auto& dark = app_->Get<automation::PowerSaveScreen>();
  dark.EnterPowerSave();
  // A reference that follows the count, and below it a copy from before the hunt.
  const auto& picked = app_->Get<automation::SleepJournal>().HuntStats.ItemsPicked;
  const std::int64_t before = picked;
  auto& ledger = server_->Realm().Use<realm::Ledger>();
  realm::Client& known = *server_->Realm().FindPlayer(Own().Name);
  ledger.Close(known);
  ASSERT_TRUE(Hunt().StartAutoHunt());
  std::vector<automation::SleepActivity> seen;
  const auto look = [&] {
    const auto now = automation::ActivityOf(Hunt(), Player() && Player()->Dead);
    // Death is passed over because it may happen on any hunt, and a state that lasts is noted
    // once. False is returned so that the wait goes on.
    if (now == Dead || (!seen.empty() && seen.back() == now)) return false;
    seen.push_back(now);
    return false;
  };
  ASSERT_TRUE(Soon([&] { return look() || Hunt().RunsErrands(); }));
  // A touch on the lit screen would put the trip on hold for him. Behind the dark screen it must
  // not, so the trip is expected to finish.
  TapAt({20, 30});
  EXPECT_TRUE(Soon([&] { return look() || (IsBack() && Free() > 10); })) << Told();
  // The order doesn't matter here, and further states may come between them.
  EXPECT_THAT(seen, testing::IsSupersetOf({GoingToTown, InTownBuying, Returning, Hunting}));
  EXPECT_THAT(seen, testing::Not(testing::Contains(MacroStopped)));
  EXPECT_TRUE(dark.IsAsleep());
  const realm::Ledger::Pages books = ledger.Close(known);
  std::int64_t found = 0;
  for (const auto& [what, pieces] : books.Changes[realm::Ledger::Found].Things) found += pieces;
  // The journal has to agree with what the ledger calls found. Things bought or taken out of
  // storage come into the bag as well and must not be counted.
  EXPECT_EQ(picked - before, found) << "and nothing that he has bought or fetched";
  app_->Pocket(120);
  EXPECT_TRUE(Kills());
  EXPECT_TRUE(dark.IsAsleep());
  Hunt().StopAutoHunt();
  EXPECT_EQ(automation::ActivityOf(Hunt(), false), MacroStopped);
}

// He was about to sell something, which nobody has refused.
TEST_F(TownTripsRoad, ALineThatFallsSilentCostsHimNoTrip) {
  PlayWithFullBag(2);
  SetTown([](TownLoopSettings& town) { town.Stores = 0; });
  auto mute = std::make_shared<bool>(false);
  auto& dial = app_->Session().Dial;
  // Wraps the way of dialling that was there before, copied into way so that it doesn't call
  // itself. The flag is caught by reference, so each new line takes whichever flag mute holds when
  // it is dialled.
  dial = [way = dial, &mute](net::ServerKind kind, const std::string& host, std::uint16_t port) {
    return std::make_shared<MuteLine>(way(kind, host, port), mute);
  };
  // The line in use was dialled before the wrapping. It has to be lost once so that the next one
  // is a MuteLine.
  LoseLineForAWhile();  // the new one can fall silent
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Soon([&] { return IsOnErrand("sells") && Hud().Store->Open; })) << Hunt().StateText();
  *mute = true;
  ASSERT_TRUE(Soon([&] { return !app_->Session().IsOnline(); }));
  // A new flag and not a reset one: the dead line keeps the old flag and stays silent, while the
  // lines dialled from now on can speak.
  mute = std::make_shared<bool>(false);
  EXPECT_TRUE(Soon([&] { return IsBack() && Free() > 10; })) << Hunt().StateText() << Told();
}

// By a scroll, and nearly everybody fails to answer once.
TEST_F(TownTripsRoad, GoesInThePocketTooWhateverIsNotAnswered) {
  PlayWithFullBag(2);
  Say("!wear 2");
  constexpr std::uint32_t Scroll = 61451;
  const int scrolls = Count(Scroll);
  constexpr engine::Vec2 Lonely(6440, 762);
  Say("!go 6440 762");
  ASSERT_TRUE(Soon([&] { return IsAt(Lonely, 5); }));
  ASSERT_TRUE(Hunt().StartAutoHunt());
  // Lets time pass second by second as in a pocket and looks before each one, so it stops within a
  // second of the event. The longest time is in seconds, and there is a last look at the end.
  const auto passes = [this](const std::function<bool()>& come, int longest) {
    for (int second = 0; second < longest && !come(); ++second) app_->Pocket(1);
    return come();
  };
  ASSERT_TRUE(passes([&] { return IsOnErrand("sells"); }, 300)) << Hunt().StateText();
  // He went by one scroll and not on foot.
  EXPECT_EQ(Count(Scroll), scrolls - 1);
  // Each one hits the next request of its kind. They are all laid out before he needs them, so
  // that a single trip meets every sort of failure: no answer, a refusal and a late answer.
  for (const char* mishap :
       {"SelectEntity never", "ChooseTalkOption never", "OpenStorage refuse 6162", "ItemMove never",
        "RepairItem late 7000", "EndTalk late 3000"})
    Say(fmt::format("!next {}", mishap));
  // He returns to where he set out from and not to the usual field, hence Lonely in place of
  // IsBack().
  EXPECT_TRUE(passes([&] { return Hunt().Now() == Mode::Fight && IsAt(Lonely, 30); }, 900))
      << Hunt().StateText();
  EXPECT_GT(Free(), 10);
  EXPECT_GT(net::ItemIn(Own().Inventory, net::WeaponSlot)->Durability, 2u);
  ExpectTheServersSay();

  // Struck while he reads.
  Say("!go 6440 762");
  ASSERT_TRUE(Soon([&] { return IsAt(Lonely, 5); }));
  FillBag();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  const auto reads = [this] { return app_->Get<features::Scrolls>().IsReading(); };
  ASSERT_TRUE(passes(reads, 60));
  // The monster breaks off the reading. The trip has to come about nevertheless, which the free
  // slots show.
  Say("!monster 1933 30 0");
  ASSERT_TRUE(passes([&] { return !reads(); }, 20));
  EXPECT_TRUE(passes([&] { return Free() > 10; }, 300)) << Hunt().StateText();
}

TEST_F(TownTripsRoad, AStorekeeperWhoRefusesForGoodEndsItInTown) {
  PlayWithFullBag();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  int asked = 0;
  const auto refuse = [&] {
    // A refusal serves for one request. It is renewed at the first look and at every twentieth
    // after it, so that he keeps being refused however often he tries again.
    if (asked++ % 20 == 0) Say("!next OpenStorage refuse 6162");
    return !Hunt().IsHunting();
  };
  ASSERT_TRUE(Soon(refuse, 900)) << Hunt().StateText();
  EXPECT_THAT(Told(), HasSubstr("Town trip failed: Nobody serves him."));
  // Giving up leaves him in town and not halfway, with his windows closed.
  EXPECT_TRUE(IsAt(Town, 150));
  EXPECT_FALSE(HasWindowsOpen());
}

TEST_F(TownTripsRoad, NobodyGoesForNothing) {
  PlayWithFullBag();
  // The bag is full, but he may sell nothing and the storage has no room. A trip couldn't free a
  // slot, so he has to go on fighting.
  SetTown([](TownLoopSettings& town) { town.Sells = 0; });
  Say("!storage full");
  ASSERT_TRUE(Soon([&] { return Hud().Storage->Open; }));
  // The command opens the window, and the hunt is to start without it.
  Hud().Storage->Close();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  EXPECT_TRUE(Kills(4));
  EXPECT_EQ(Hunt().Now(), Mode::Fight);
}

TEST_F(TownTripsRoad, WhereTheHareHasNoRoomHePicksUpAndTheNextTripEmptiesItsBag) {
  Play();
  Say("!people");
  SetTown([](TownLoopSettings& town) {
    town.On = true;
    town.Sells = Weapons;
  });
  Say("!hare");
  Say("!pack 3632");
  // Adds up whatever the pets carry. The bags are kept by kind and owner, so the kind picks them
  // out.
  const auto carried = [this] {
    std::size_t count = 0;
    for (const auto& [id, bag] : Own().Bags)
      if (id.Kind == net::BagKind::Pet) count += bag.Items.size();
    return count;
  };
  ASSERT_TRUE(Soon([&] { return carried() > 20; }));
  GoToField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  const auto gold = Own().Gold;
  // Rising gold shows that he picks things up himself, since the pet with its full bag doesn't.
  EXPECT_TRUE(Soon([&] { return Own().Gold > gold; }, 300)) << "nobody else does it any more";
  FillBag();
  EXPECT_TRUE(Soon([&] { return IsBack() && Free() > 10; })) << Hunt().StateText() << Told();
  EXPECT_LT(carried(), 5u);
}

// The last one is in his quiver, and the village sells more.
TEST_F(TownTripsRoad, ABowmanFetchesArrows) {
  constexpr std::uint32_t Arrows = 61452;
  Play();
  Say("!people");
  SetTown([](TownLoopSettings& town) { town.On = true; });
  GoToField();
  // Looked up by its code name in the game's tables, so the test needs no number for it.
  const std::uint32_t bow =
      sample::GameTables::Get().Data().ObjectByCodeName("ITEM_CH_BOW_01_A")->Id;
  Say(fmt::format("!give {}", bow));
  Say("!gold 100000");
  ASSERT_TRUE(Soon([&] { return Count(bow) == 1; }));
  const auto given = std::ranges::find(Own().Inventory, bow, &net::InventoryItem::RefId);
  // Wearing it changes the very inventory that given points into, so a copy is handed over.
  app_->Get<features::Bag>().WearItem(net::InventoryItem(*given));
  ASSERT_TRUE(Soon([&] { return net::ItemIn(Own().Inventory, net::WeaponSlot)->RefId == bow; }));
  // Goes through a copy, since the sales take things out of the real one.
  for (const net::InventoryItem& item : std::vector(Own().Inventory))
    if (item.RefId == Arrows) Say(fmt::format("!sell {}", item.Slot));
  ASSERT_TRUE(Soon([&] { return Count(Arrows) == 0; }));
  ASSERT_TRUE(Hunt().StartAutoHunt());
  EXPECT_TRUE(Soon([&] { return IsBack() && Count(Arrows) > 500; }))
      << Hunt().StateText() << Told();
  EXPECT_TRUE(Kills(2));
}

// The phone wakes every ten seconds.
TEST_F(TownTripsRoad, WhoHasLeftForGoodIsAskedAndItEndsInTown) {
  Play("anna", "Aldis", 0);
  Say("!people");
  SetTown([](TownLoopSettings& town) { town.On = true; });
  Say("!go 6421 840");
  ASSERT_TRUE(Soon([&] { return IsAt(Field, 5); }));
  ASSERT_TRUE(Hunt().StartAutoHunt());
  constexpr double Hour = 3600;
  // From here to the question, 5 + 4.9 hours are still too few and 0.15 more are enough: he is
  // asked after ten hours without a touch. The lost line in between doesn't start the count again.
  app_->Pocket(5 * Hour, 10);
  LoseLineForAWhile();
  app_->Pocket(4.9 * Hour, 10);
  EXPECT_FALSE(Hud().LoopAsk->Open);
  app_->Pocket(0.15 * Hour, 10);
  ASSERT_TRUE(Hud().LoopAsk->Open) << Hunt().StateText();
  TapAt({2, 2});
  Settle();
  EXPECT_FALSE(Hud().LoopAsk->Open) << "any touch says yes";
  // Part of the next ten hours. Had the touch on the dark screen below not counted, 0.2 + 9.9
  // would be 10.1 hours and he would be asked too early.
  app_->Pocket(0.2 * Hour, 10);
  auto& dark = app_->Get<automation::PowerSaveScreen>();
  dark.EnterPowerSave();
  Settle();
  ASSERT_TRUE(dark.IsAsleep());
  TapAt({2, 2});
  dark.WakePowerSave();
  app_->Pocket(9.9 * Hour, 10);
  EXPECT_FALSE(Hud().LoopAsk->Open) << "on the dark screen, too";
  app_->Pocket(0.15 * Hour, 10);
  ASSERT_TRUE(Hud().LoopAsk->Open);
  PressControl(engine::GuiId("no").In("LoopAsk"));
  EXPECT_FALSE(Hud().LoopAsk->Open);
  // A "no" doesn't stop the hunt on the spot. It takes effect at the next trip, which ends in town
  // and doesn't lead back.
  EXPECT_TRUE(Hunt().IsHunting());
  // The answer has to outlive a new connection.
  LoseLineForAWhile();
  FillBag();
  EXPECT_TRUE(Soon([&] { return !Hunt().IsHunting(); })) << Hunt().StateText();
  EXPECT_TRUE(IsAt(Town, 150));
  EXPECT_THAT(Told(), HasSubstr("Nobody was there any more"));
}

TEST_F(TownTripsRoad, OneTapAndThePlayerHasItInHisHands) {
  PlayWithFullBag();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Soon([&] { return Hud().Store->Open; }));
  TapAt({2, 2});
  const double tapped = app_->Engine().Time().RealTime();
  const auto gold = Own().Gold;
  const auto waits = [&] { return app_->Engine().Time().RealTime() - tapped < 55; };
  // Ends either when 55 seconds are over or when the window closes. The two checks below tell
  // which: it must be still open and the time must be up.
  EXPECT_TRUE(Soon([&] { return !waits() || !Hud().Store->Open; }));
  EXPECT_TRUE(Hud().Store->Open);
  EXPECT_FALSE(waits()) << "nothing closes";
  // The touch can't call back a sale that has already been sent, so a little more gold is allowed.
  EXPECT_LE(Own().Gold, gold + 1000) << "one sale may have been on its way";
  EXPECT_TRUE(Soon([&] { return IsBack() && Free() > 10; })) << "once he has let go";
}

// In the middle of a trade, whose prices rise; then he dies on the way back.
TEST_F(TownTripsRoad, ALostLineDeathAndALostRightDoNotStrandHim) {
  PlayWithFullBag(10, "ben", "Corvin");
  Say("!keep");
  ASSERT_TRUE(Hunt().StartAutoHunt());
  // Once while he sells and once while he buys, the prices change and the line is cut. He has to
  // find his way back into the same trip both times.
  for (const char* errand : {"sells", "buys"}) {
    ASSERT_TRUE(Soon([&] { return IsOnErrand(errand) && Hud().Store->Open; })) << errand;
    Say("!keep Millers");  // who take taxes of him
    CutLine();
  }
  // Taken from him during the trip, which may still be finished. That he goes on his way
  // afterwards is awaited next.
  Say("!right 9 0");
  ASSERT_TRUE(Soon([&] { return Hunt().Now() == Mode::Travel; })) << "this one is finished";
  Say("!die");
  ASSERT_TRUE(Soon([&] { return Hunt().Now() == Mode::Dead; }));
  EXPECT_TRUE(Soon([&] { return IsBack(); }));
  FillBag();
  // The bag is full again, which would have sent him to town before. Kills show that he stays and
  // fights.
  EXPECT_TRUE(Kills(3)) << "and never goes again";
}

TEST_F(TownTripsRoad, OthersSeeHimAndTalkToTheSameSmithAndHeTakesHisOwnWayBack) {
  PlayWithFullBag();
  constexpr engine::Vec2 Aside(6340, 930);
  SetTown([&](TownLoopSettings& town) {
    // Points on the way back. Aside lies far to the side of the straight line between town and
    // field, so he can't come by it unless he follows them.
    for (const engine::Vec2 at : {engine::Vec2(6400, 1016), Aside, engine::Vec2(6400, 880)})
      town.Path.push_back({true, {}, at.x, at.y, 0});
  });
  sample::Player cleo;
  ASSERT_TRUE(cleo.Enter(*server_, "cleo", "Tamsin"));
  std::uint32_t smith = 0;
  bool talks = false;
  int steps = 0;
  const std::uint32_t him = Own().UniqueId;
  // The second player learns of the smith from what the server shows her, and needs that number to
  // speak to him.
  cleo.Hear<net::EntitiesSpawned>([&](const net::EntitiesSpawned& appeared) {
    constexpr std::uint32_t Oswin = 2000;
    for (const net::SpawnRecord& one : appeared.Entities)
      if (one.RefId == Oswin) smith = one.UniqueId;
  });
  // Adds one for each movement that is his, since the comparison counts as 0 or 1.
  cleo.Hear<net::EntityMoved>([&](const auto& moved) { steps += moved.UniqueId == him; });
  cleo.Hear<net::NpcSelectAnswered>([&](const auto& answer) { talks |= answer.Result.Done(); });
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Soon([&] {
    cleo.Session.Pump();
    return Hud().Store->Open;
  }));
  // Sent while his store window is open, so both of them deal with the same smith at once.
  cleo.Session.Send(net::SelectEntity{smith});
  bool aside = false;
  EXPECT_TRUE(Soon([&] {
    cleo.Session.Pump();
    // Kept once true, as he is at that point for a moment only.
    aside |= IsAt(Aside, 10);
    return IsBack();
  }));
  EXPECT_TRUE(aside);
  EXPECT_TRUE(talks);
  EXPECT_GT(steps, 3);

  // It leads to this field, and to no other one.
  const automation::HuntPlace field{Field}, beyond{{6418, 1200}}, town{Town};
  auto& trips = app_->Get<automation::TownLoop>();
  // Each question about the way begins with a new start, so the second doesn't go on from where
  // the first left off. Towards the field the next place is a point of the path; towards another
  // place it is that place itself.
  trips.SetOut();
  EXPECT_NE(trips.NextPlace(town, field).At, Field);
  trips.SetOut();
  EXPECT_EQ(trips.NextPlace(town, beyond).At, beyond.At);
}

// Nobody mends at Long Sands, which is nearer.
TEST_F(TownTripsRoad, GoesToAnotherTownForWhatNobodyDoesHere) {
  PlayAsBeginner();
  Say("!people");
  SetTown([](TownLoopSettings& town) { town.On = true; });
  constexpr engine::Vec2 Beach(6210, 745);
  Say("!go 6210 745");
  ASSERT_TRUE(Soon([&] { return IsAt(Beach, 5); }));
  const int free = Free();
  for (int i = 0; i < 20; ++i) Say("!give 3632");
  ASSERT_TRUE(Soon([&] { return Free() == free - 20; }));
  // All slots go into one command. It starts with the first slot of the bag, so a sword of the
  // same kind in his hand isn't sold.
  std::string sale = "!sell";
  for (const net::InventoryItem& item : Own().Inventory)
    if (item.Slot >= net::FirstBagSlot && item.RefId == 3632) sale += fmt::format(" {}", item.Slot);
  Say(sale);
  ASSERT_TRUE(Soon([&] { return Own().Gold > 120; })) << Own().Gold;
  Say("!wear 2");
  const auto worn = [&] { return net::ItemIn(Own().Inventory, net::WeaponSlot)->Durability; };
  ASSERT_TRUE(Soon([&] { return worn() == 2; }));
  ASSERT_TRUE(Hunt().StartAutoHunt());
  EXPECT_TRUE(Soon([&] { return worn() > 2; })) << Hunt().StateText() << Told();
  // Looked at as soon as the weapon is mended, while he still stands where it was done.
  EXPECT_TRUE(IsAt(Town, 150));
  // He hunts at the beach, and the longer way must end there again.
  EXPECT_TRUE(Soon([&] { return IsAt(Beach, 20); })) << Hunt().StateText();
}

// And he wants only a few of them. Another trip is called off while he is on his way.
TEST_F(TownTripsRoad, WhatABeginnerHasFoundPaysForHisDraughts) {
  constexpr std::uint32_t Red = 61401;
  constexpr int Wished = 12;
  PlayAsBeginner();
  Say("!people");
  SetTown([](TownLoopSettings& town) {
    town.On = true;
    town.Sells = Weapons;
    town.Stores = 0;
    town.Buys = {{1, 0, Wished}};
  });
  GoToField();
  Say("!sell 13");  // fifty draughts, for less than the price of twelve
  ASSERT_TRUE(Soon([&] { return Count(Red) == 0; }));
  // Twelve draughts at 60 are 720 gold, and he has less. He can reach the wished number only if he
  // sells before he buys.
  ASSERT_LT(Own().Gold, 60u * Wished);
  for (int i = 0; i < 3; ++i) Say("!give 80");  // of these swords he keeps one
  ASSERT_TRUE(Soon([&] { return Count(80) == 3; }));
  ASSERT_TRUE(Hunt().StartAutoHunt());
  EXPECT_TRUE(Soon([&] { return Count(Red) == Wished; })) << Hunt().StateText() << Told();
  EXPECT_EQ(Count(80), 1);
  EXPECT_TRUE(Soon([&] { return IsBack(); })) << Hunt().StateText();

  FillBag();
  ASSERT_TRUE(Soon([&] { return IsOnErrand("sells"); })) << Hunt().StateText();
  // Switched off in the middle of the errands. He has to return without finishing them, and the
  // few free slots show that the swords are still with him.
  SetTown([](TownLoopSettings& town) { town.On = false; });
  EXPECT_TRUE(Soon([&] { return IsBack(); })) << Hunt().StateText();
  EXPECT_LT(Free(), 10);
}

// Each part of it brings something, and nothing dear is gone. All night, for whoever has the time:
// TORNVALE_NIGHT=8.
class LongRoad : public TownTripsRoad, public testing::WithParamInterface<const char*> {};

TEST_P(LongRoad, BringsSomethingAsLongAsItLasts) {
  const std::string_view who = GetParam();
  const gamedata::ReferenceData& data = sample::GameTables::Get().Data();
  Play();
  Say("!people");
  Say("!gates");
  Say("!gold 300000");
  SetTown([](TownLoopSettings& town) { town.On = true; });
  if (who == "hare") Say("!hare");
  if (who == "bow") {
    const std::uint32_t bow = data.ObjectByCodeName("ITEM_CH_BOW_01_A")->Id;
    Say(fmt::format("!give {}", bow));
    ASSERT_TRUE(Soon([&] { return Count(bow) == 1; }));
    const auto given = std::ranges::find(Own().Inventory, bow, &net::InventoryItem::RefId);
    app_->Get<features::Bag>().WearItem(net::InventoryItem(*given));
    ASSERT_TRUE(Soon([&] { return net::ItemIn(Own().Inventory, net::WeaponSlot)->RefId == bow; }));
  }
  if (who == "barrow") {
    // Takes the first area that lies in a dungeon, whichever the tables name.
    const auto areas = data.QuestWalks->Areas();
    const auto hall =
        std::ranges::find_if(areas, [](const auto& area) { return area.Dungeon != 0; });
    ASSERT_NE(hall, areas.end());
    Say(fmt::format("!go {} {:.0f} 0 {:.0f}", hall->Dungeon, hall->X, hall->Y));
    // Entering a dungeon loads another world, so both are awaited: that the world is open and that
    // it is a dungeon.
    ASSERT_TRUE(Soon([&] {
      return app_->Get<app::WorldEntry>().WorldOpen() && Hud().World().World->DungeonId() != 0;
    }));
  } else {
    GoToField();
  }
  std::map<std::uint32_t, int> dear;
  // Counts what must not get lost, by kind: things from the mall, things with a plus and pets. Bag
  // and storage are added together, so putting something away is no loss. The storage may be
  // unknown, and then the bag counts alone.
  const auto count = [&] {
    std::map<std::uint32_t, int> now;
    std::vector<net::InventoryItem> all = Own().Inventory;
    if (const auto* stored = net::FindItems(Own(), {net::BagKind::Storage}))
      all.insert(all.end(), stored->begin(), stored->end());
    for (const net::InventoryItem& item : all)
      if (const auto* row = data.ObjectById(item.RefId);
          row && (row->MallItem || item.PlusLevel > 0 || item.Class == net::ItemClass::Pet))
        now[item.RefId] += item.Count;
    return now;
  };
  dear = count();
  auto& ledger = server_->Realm().Use<realm::Ledger>();
  ledger.Close(*server_->Realm().FindPlayer(Own().Name));
  ASSERT_TRUE(Hunt().StartAutoHunt());
  const char* hours = std::getenv("TORNVALE_NIGHT");
  // Without the variable it is one part of 600 seconds. With 8 it is eight parts of 3600 seconds,
  // each of them checked for itself.
  const int parts = hours ? std::atoi(hours) : 1, seconds = hours ? 3600 : 600;
  for (int part = 0; part < parts; ++part) {
    for (int second = 0; second < seconds; ++second) app_->Pocket(1);
    // Closing the books after each part gives the finds of that part alone, so a barren hour can't
    // hide behind a rich one.
    const auto pages = ledger.Close(*server_->Realm().FindPlayer(Own().Name));
    const realm::Ledger::Change& found = pages.Changes[realm::Ledger::Found];
    EXPECT_GT(found.Gold, 0) << "hour " << part << ", " << Hunt().StateText() << Told();
    if (hours)
      fmt::print("{} hour {}: {} gold, {} kinds of things, level {}, {}\n", who, part, found.Gold,
                 found.Things.size(), Own().Level, Hunt().StateText());
  }
  const auto now = count();
  // More of a thing is fine, fewer is not. contains comes first because at() would throw for a
  // kind that is gone altogether.
  for (const auto& [thing, pieces] : dear)
    EXPECT_TRUE(now.contains(thing) && now.at(thing) >= pieces) << data.ObjectById(thing)->CodeName;
}

INSTANTIATE_TEST_SUITE_P(, LongRoad, testing::Values("hare", "bow", "barrow"));

// The same.
TEST_F(TownTripsRoad, ABeginnerIsRicherAfterwards) {
  PlayAsBeginner();
  Say("!people");
  SetTown([](TownLoopSettings& town) {
    town.On = true;
    town.Sells = Weapons | Jewels;
  });
  GoToField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  const char* hours = std::getenv("TORNVALE_NIGHT");
  // With 8 in the variable these are 480 minutes, and 20 without it.
  const int minutes = hours ? std::atoi(hours) * 60 : 20;
  int trips = 0;
  bool inTown = false;
  // Whether he still hunts is asked once a minute, so a hunt that has ended stops the long run
  // early.
  for (int minute = 0; minute < minutes && Hunt().IsHunting(); ++minute)
    for (int second = 0; second < 60; ++second) {
      app_->Pocket(1);
      // Counts the moment when buying begins and not each second of it. inTown still holds the
      // second before, so it has to be updated after this line.
      trips += IsOnErrand("buys") && !inTown;
      inTown = IsOnErrand("buys");
      if (hours && second == 0 && minute % 10 == 0)
        fmt::print("{:3} min: level {}, gold {}, draughts {} {}, free {}, trips {}, {}\n", minute,
                   Own().Level, Own().Gold, Count(61401), Count(61411), Free(), trips,
                   Hunt().StateText());
    }
  EXPECT_TRUE(Hunt().IsHunting()) << Told();
  EXPECT_GT(Own().Gold, 0u);
}

}  // namespace
}  // namespace tests
