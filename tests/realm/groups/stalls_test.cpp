/*
 * Tries out stalls from opening to closing: what may be laid out, who may buy and when, what locks
 * the keeper's goods and what frees them again. Mostly Aldis keeps the stall and Mirelle buys,
 * both over their sessions; further people act on Stalls directly. Whatever is sold must leave the
 * sum of things and gold over everybody as it was, and what lies in a stall stays marked in its
 * keeper's LaidOut until it is sold, taken back or the stall ends. The last test holds both rules
 * against thousands of random deeds.
 */
#include "realm/groups/stalls.h"

#include <functional>
#include <gmock/gmock.h>
#include <random>

#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/movement.h"
#include "net/records/party.h"
#include "realm/groups/exchanges.h"
#include "realm/groups/invitations.h"
#include "realm/groups/offline_stalls.h"
#include "realm/life/buffs.h"
#include "realm/life/health.h"
#include "realm/pets/servants.h"
#include "realm/world/movement.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/laid_out.h"
#include "rules/stalls.h"
#include "table_for_two.h"

namespace realm {
namespace {

using net::StallChange;
using net::UpdateStall;
using std::chrono::seconds;

constexpr std::uint8_t Potions = net::FirstBagSlot;  // a whole stack of them

// What there is of each thing, and of gold, over everybody.
struct Sum {
  std::map<std::uint32_t, int> Things;
  std::uint64_t Gold = 0;
  // Things and gold are compared together. A kind of thing that nobody has is missing from the map
  // rather than there with 0, so two equal sums have the same entries.
  bool operator==(const Sum&) const = default;
};
// Goes over the characters the realm knows, whether they are in the world or not. Moving things
// between two of them changes nothing here; a thing lost or doubled does.
Sum CountAll(const Realm& world) {
  Sum sum;
  world.Characters.Each([&sum](const PracticeCharacter& one) {
    // An item with a Count of 0 is still one thing, so it is taken for at least 1.
    for (const net::InventoryItem& item : one.State.Inventory)
      sum.Things[item.RefId] += std::max<int>(1, item.Count);
    sum.Gold += one.State.Gold;
  });
  return sum;
}

class StallsTest : public testing::Test {
 protected:
  PracticeCharacter& Aldis() { return table_.Aldis.One; }
  PracticeCharacter& Mirelle() { return table_.Mirelle.One; }
  // Null when he has no stall, which the tests use to see that it has closed.
  const net::StallInfo* Stall() { return stalls_.Of(Aldis()); }
  // Goes over Aldis's line as his client would send it, and reports nothing back: whether the
  // offer was taken shows in the Slots of the stall. The price is for one piece, not for the
  // stack.
  void Offer(std::uint8_t place, std::uint8_t slot, std::uint16_t count, std::uint64_t price) {
    table_.Send(table_.Aldis, UpdateStall{.What = StallChange::Added,
                                          .Slot = place,
                                          .BagSlot = slot,
                                          .Count = count,
                                          .Price = price,
                                          .Text = {}});
  }
  void Trade(bool trades) {
    table_.Send(table_.Aldis, UpdateStall{.Operating = trades, .Text = {}});
  }
  // Aldis sells potions, and Mirelle is inside.
  void Open(std::uint16_t count = 20, std::uint64_t price = 180) {
    // The goods are laid out while the stall still rests, and trade begins after that. The three
    // seconds at the end take the visitor past the time in which a purchase is refused as
    // JustChanged.
    table_.Send(table_.Aldis, net::OpenStall{"물약 Potions"});
    Offer(0, Potions, count, price);
    Trade(true);
    table_.Send(table_.Mirelle, net::RequestEnterStall{Aldis().State.UniqueId});
    table_.Pass(seconds(3));
  }
  // 99 stands for no answer at all, so silence is never mistaken for a purchase or for one of the
  // refusals tested here.
  std::uint16_t Buy(std::uint8_t place) {
    std::uint16_t code = 99;
    const auto hears = table_.Mirelle.Session.On<net::StallBought>(
        [&code](const net::StallBought& bought) { code = bought.Result.Code; });
    table_.Send(table_.Mirelle, net::BuyFromStall{place});
    return code;
  }

  TableForTwo table_;
  Stalls& stalls_ = table_.World.Use<Stalls>();
};

TEST_F(StallsTest, ThingAndGoldChangeHandsInOneStep) {
  std::string title, greeting;
  std::uint64_t earned = 0;
  const auto enters = table_.Mirelle.Session.On<net::StallEntered>(
      [&](const net::StallEntered& entered) { title = entered.Stall.Title; });
  const auto reads = table_.Mirelle.Session.On<net::StallUpdated>(
      [&](const net::StallUpdated& updated) { greeting = updated.Text; });
  const auto hears = table_.Aldis.Session.On<net::StallSaleMade>(
      [&](const net::StallSaleMade& sale) { earned = sale.Gold; });
  Open();
  EXPECT_EQ(title, "물약 Potions");
  table_.Send(table_.Aldis,
              UpdateStall{.What = StallChange::Greeting, .Text = "Fresh from the still"});
  EXPECT_EQ(greeting, "Fresh from the still");
  // As long as it is on offer the whole stack is marked, though just part of it may be for sale.
  EXPECT_TRUE(rules::IsLaidOut(Aldis().State, Potions));

  // Taken once the stall is open, so that nothing but the purchase lies between the two counts. 20
  // potions at 180 make 3'600 gold, which Aldis earns in full: a sale inside the stall bears no
  // fee here.
  const Sum before = CountAll(table_.World);
  const int had = net::ItemIn(Aldis().State.Inventory, Potions)->Count;
  const std::uint64_t gold = Mirelle().State.Gold;
  EXPECT_EQ(Buy(0), rules::May);
  EXPECT_EQ(earned, 3'600u);
  EXPECT_EQ(CountAll(table_.World), before);
  EXPECT_EQ(net::ItemIn(Aldis().State.Inventory, Potions)->Count, had - 20);
  EXPECT_TRUE(Aldis().State.LaidOut.none()) << "the rest of the stack is free again";
  EXPECT_EQ(Mirelle().State.Gold, gold - 3'600);
  for (const Guest* one : {&table_.Aldis, &table_.Mirelle})
    EXPECT_EQ(one->Session.OwnCharacter().Gold, one->One.State.Gold);
  // The place in the stall was emptied by the sale, though potions are left in his bag.
  EXPECT_EQ(Buy(0), rules::GoodsGone);
}

TEST_F(StallsTest, NobodyPaysForWhatHeHasntSeen) {
  Open();
  Trade(false);
  // While the keeper changes something nobody can buy, not even what has stayed the same.
  EXPECT_EQ(Buy(0), rules::StallRests);
  table_.Send(
      table_.Aldis,
      UpdateStall{.What = StallChange::Goods, .Slot = 0, .Count = 20, .Price = 9'000, .Text = {}});
  Trade(true);
  // The stall trades again, but the new price has stood for no time at all; a click meant for the
  // old one must not pay 9'000 a piece.
  EXPECT_EQ(Buy(0), rules::JustChanged);
  table_.Pass(seconds(3));
  // 20 at 9'000 make 180'000. One gold less is too little, and exactly that much is enough, so
  // that the next refusal can come from the bag.
  Mirelle().State.Gold = 179'999;
  EXPECT_EQ(Buy(0), rules::TooLittleGold);
  Mirelle().State.Gold = 180'000;
  const auto bag = Mirelle().State.Inventory;
  // With the size cut down to where the bag begins, and everything from there on removed, no slot
  // is left for the goods.
  Mirelle().State.BagSize = net::FirstBagSlot;
  std::erase_if(Mirelle().State.Inventory,
                [](const auto& item) { return item.Slot >= net::FirstBagSlot; });
  EXPECT_EQ(Buy(0), rules::NoRoom);
  EXPECT_EQ(Mirelle().State.Gold, 180'000u);
}

TEST_F(StallsTest, APromiseOfSilkIsForOnePurchase) {
  Open();
  Trade(false);
  // A promise of 7 silk is made while the stall rests, so the purchase after it is refused. That
  // attempt must use the promise up; if it lingered, the next purchase would be taken for one in
  // silk.
  table_.Send(table_.Mirelle, net::BuyWithCurrency{Aldis().State.UniqueId, 0, 7});
  EXPECT_EQ(Buy(0), rules::StallRests);
  Trade(true);
  table_.Pass(seconds(3));
  EXPECT_EQ(Buy(0), rules::May) << "for gold, as it is offered";
}

TEST_F(StallsTest, OfTwoBuyersOneGetsIt) {
  StandIns& people = table_.World.Use<StandIns>();
  net::SpawnRecord shown = MadeUpPlayer("Isolde");
  shown.Position = Aldis().Body->Walk.At(table_.World.Now());
  PracticeCharacter& isolde = people.Come(shown);
  isolde.State.Gold = 10'000;
  Open();
  stalls_.Enter(isolde, Aldis().State.UniqueId);
  const Sum before = CountAll(table_.World);
  const std::uint64_t gold = Aldis().State.Gold;
  // Sent without an Answer, so it waits in the line while Isolde buys at once. Answer then
  // delivers a purchase that was made in good faith and comes too late.
  table_.Mirelle.Session.Send(net::BuyFromStall{0});
  stalls_.Buy(isolde, 0);
  table_.Answer();
  // His gold has grown by one sale and not by two.
  EXPECT_EQ(Aldis().State.Gold, gold + 3'600);
  EXPECT_EQ(isolde.State.Gold, 6'400u);
  EXPECT_EQ(CountAll(table_.World), before);
}

TEST_F(StallsTest, OnlyWhatMayBeSoldLiesThere) {
  table_.Send(table_.Aldis, net::OpenStall{"Potions"});
  // The greatest total that fits in 64 bits with a sign. Two pieces at half of it, rounded down,
  // stay 1 below; at one gold more each they come to 1 above and must be refused.
  const std::uint64_t most = std::numeric_limits<std::int64_t>::max();
  // Each of these breaks one rule: a weapon that is worn, a count of 0, more than the stack holds,
  // no price, a total that is too great, and a place beyond the last one.
  Offer(0, net::WeaponSlot, 1, 5);
  Offer(0, Potions, 0, 5);
  Offer(0, Potions, 9'999, 5);
  Offer(0, Potions, 2, 0);
  Offer(0, Potions, 2, most / 2 + 1);
  Offer(10, Potions, 2, 5);
  EXPECT_TRUE(Stall()->Slots.empty());
  Offer(3, Potions, 2, most / 2);
  Offer(4, Potions, 2, 5);  // the same stack again
  ASSERT_EQ(Stall()->Slots.size(), 1u);
  const std::uint16_t had = net::ItemIn(Aldis().State.Inventory, Potions)->Count;
  // Splitting would take a piece from a stack that is promised to buyers, so the move must leave
  // the count alone.
  table_.Send(table_.Aldis, net::ItemMove{.Source = Potions, .Target = 50, .Count = 1});
  EXPECT_EQ(net::ItemIn(Aldis().State.Inventory, Potions)->Count, had) << "it was split";
}

TEST_F(StallsTest, ItsKeeperStaysAndNobodyDrawsHimAway) {
  Open();
  const net::Place at = Aldis().Body->Walk.At(table_.World.Now());
  net::Walk walk;
  // Without the stall two seconds would take him some way towards a place 200 aside; he may not
  // have moved by even 1.
  walk.Destination = Aside(at, 200, 0);
  table_.Send(table_.Aldis, walk);
  table_.Pass(seconds(2));
  EXPECT_LT(Distance(Aldis().Body->Walk.At(table_.World.Now()), at), 1);
  table_.Open();  // an exchange
  EXPECT_FALSE(table_.Aldis.Exchange().Active);
  EXPECT_TRUE(Stall());

  std::string heard;
  // The lines are strung together, so one that came twice would show as well as one that never
  // came.
  const auto hears = table_.Aldis.Session.On<net::ChatLineReceived>(
      [&heard](const net::ChatLineReceived& line) { heard += line.Sender + ":" + line.Text; });
  table_.Send(table_.Mirelle, net::SendChat{net::ChatKind::Stall, "", "Any blades?", {}});
  EXPECT_EQ(heard, "Mirelle:Any blades?");
  // A visitor who is gone must not stay on the list of those inside.
  table_.Mirelle.One.Player->Cut();
  table_.Pass(seconds(1));
  EXPECT_TRUE(Stall()->Visitors.empty());
}

// Each ending gets a table of its own, so none of them profits from what an earlier one has
// cleaned up. Afterwards the visitor has been told, nothing is marked as laid out, and the stall
// is gone.
TEST(StallEndTest, WhateverTakesHimAwayClosesItAndLeavesNothingLocked) {
  const struct {
    const char* What;
    std::function<void(TableForTwo&)> Deed;
  } ends[] = {
      {"he closes it", [](auto& at) { at.Send(at.Aldis, net::CloseStall{}); }},
      {"he falls", [](auto& at) { at.World.template Use<Health>().Kill(*at.Aldis.One.Body); }},
      {"he goes through a gate",
       [](auto& at) {
         // The parameter is generic, so the word template is needed for the compiler to read
         // Use<Movement> as a call.
         at.World.template Use<Movement>().Travel(*at.Aldis.One.Player, at.World.Settings.Square);
       }},
      {"his line is cut", [](auto& at) { at.Aldis.One.Player->Cut(); }},
  };
  for (const auto& end : ends) {
    SCOPED_TRACE(end.What);
    TableForTwo table;
    bool closed = false;
    const auto hears = table.Mirelle.Session.On<net::StallClosed>(
        [&closed](const net::StallClosed&) { closed = true; });
    table.Send(table.Aldis, net::OpenStall{"Potions"});
    table.Send(
        table.Aldis,
        UpdateStall{
            .What = StallChange::Added, .BagSlot = Potions, .Count = 1, .Price = 5, .Text = {}});
    table.Send(table.Mirelle, net::RequestEnterStall{table.Aldis.One.State.UniqueId});
    // Makes sure that something is locked to begin with, or finding nothing locked at the end
    // would prove nothing.
    ASSERT_TRUE(table.Aldis.One.State.LaidOut.any());
    end.Deed(table);
    table.Pass(seconds(1));
    EXPECT_TRUE(closed);
    EXPECT_TRUE(table.Aldis.One.State.LaidOut.none());
    EXPECT_FALSE(table.World.Use<Stalls>().Of(table.Aldis.One));
  }
}

TEST_F(StallsTest, ItGoesOnWithoutItsKeeper) {
  auto& alone = table_.World.Use<OfflineStalls>();
  using enum net::OfflineStallAnswer::Outcome;
  // There must be a stall to leave behind, so he can't start without one.
  EXPECT_EQ(alone.Start(Aldis()), NotOpen);
  Open();
  const std::uint32_t id = Aldis().State.UniqueId;
  int gone = 0;
  // Mirelle stands for whoever looks on: if the keeper or his pet vanished from her sight, or his
  // buff ended, when his line is cut, gone would no longer be 0.
  const auto hears = table_.Mirelle.Session.On<net::EntitiesDespawned>(
      [&gone](const net::EntitiesDespawned&) { ++gone; });
  const auto looks =
      table_.Mirelle.Session.On<net::BuffEnded>([&gone](const net::BuffEnded&) { ++gone; });
  // An effect of an hour and a pet are given to him first, to see that both stay while nobody
  // plays him.
  table_.World.Use<Buffs>().Begin(*Aldis().Body, 134, std::chrono::hours(1), Aldis().Body);
  constexpr std::uint32_t YoungRam = 6106;
  const std::uint32_t ram =
      table_.World.Use<Servants>()
          .Call(*Aldis().Player, *table_.World.Tables.Items().Find(YoungRam), nullptr)
          .Id();
  // Start comes before Cut, for the cut alone would close the stall and take him out of the world.
  EXPECT_EQ(alone.Start(Aldis()), Started);
  Aldis().Player->Cut();
  table_.Pass(seconds(1));
  Account& account = table_.World.Accounts.front();
  ASSERT_EQ(alone.KeeperOf(account), &Aldis());
  EXPECT_EQ(gone, 0);
  ASSERT_TRUE(table_.World.Entities.Find(id) && table_.World.Entities.Find(ram));
  // Whatever others want of him, nobody answers.
  std::uint16_t told = 0;
  const auto asks = table_.Mirelle.Session.On<net::PartyInviteFailed>(
      [&told](const net::PartyInviteFailed& failed) { told = failed.Code; });
  // An invitation, an attack and three kinds of chat all reach a character who has no line. The
  // invitation has to run out by itself after Patience and be reported to her as failed, and the
  // stall must outlast the lot.
  table_.Send(table_.Mirelle, net::FormParty{id, 0});
  table_.Send(table_.Mirelle, net::Attack{id});
  for (const auto channel : {net::ChatKind::All, net::ChatKind::Global, net::ChatKind::Stall})
    table_.Send(table_.Mirelle, net::SendChat{channel, "", "Are you awake?", {}});
  table_.Pass(Invitations::Patience);
  EXPECT_NE(told, 0);
  EXPECT_TRUE(Stall());

  const std::uint64_t gold = Aldis().State.Gold;
  EXPECT_EQ(Buy(0), rules::May);
  EXPECT_EQ(Aldis().State.Gold, gold + 3'600);
  alone.End(Aldis());
  // Any other answer will do, and so will none, which leaves 99.
  EXPECT_NE(Buy(0), rules::May) << "he is on his way home";
  EXPECT_FALSE(table_.World.Entities.Find(id) || table_.World.Entities.Find(ram));
  EXPECT_FALSE(alone.KeeperOf(account));
  EXPECT_TRUE(Aldis().State.LaidOut.none());
  // A new line for the same character. What was earned while he was away must be in the state his
  // client is given, and the buff from before must still be there.
  table_.Aldis.Join();
  table_.Answer();
  EXPECT_EQ(table_.Aldis.Session.OwnCharacter().Gold, gold + 3'600);
  EXPECT_EQ(table_.Aldis.Session.OwnCharacter().Buffs.size(), 1u);
}

TEST_F(StallsTest, ADayAloneIsTheLongest) {
  Open();
  table_.World.Use<OfflineStalls>().Start(Aldis());
  Aldis().Player->Cut();
  // 23 hours are within the limit, and two more make 25, which is past it. He then leaves the
  // world and his stall goes with him.
  table_.Pass(std::chrono::hours(23));
  EXPECT_TRUE(Aldis().Body);
  table_.Pass(std::chrono::hours(2));
  EXPECT_FALSE(Aldis().Body);
  EXPECT_FALSE(Stall());
}

// Four keepers and whoever comes by, for a day, at random and out of turn.
TEST_F(StallsTest, NothingIsLostAndNothingDoubled) {
  constexpr int Steps = 12'000;
  // The seed is fixed, and the standard lays down this generator exactly, so a step number from a
  // failure leads to the same step in the next run.
  std::minstd_rand random(1);
  // Gives a number from 0 up to, but not including, count.
  const auto below = [&random](int count) {
    return static_cast<int>(random() % static_cast<unsigned>(count));
  };
  std::vector<PracticeCharacter*> people{&Aldis(), &Mirelle()};
  for (const char* name : {"Isolde", "Rowan", "Maren", "Oswin"}) {
    net::SpawnRecord shown = MadeUpPlayer(name);
    shown.Position = Aldis().Body->Walk.At(table_.World.Now());
    PracticeCharacter& one = table_.World.Use<StandIns>().Come(shown);
    one.State.Gold = 50'000;
    // The newcomers get gold and goods out of nothing, which is why the sum is first taken after
    // this loop.
    one.State.Inventory = Mirelle().State.Inventory;
    people.push_back(&one);
  }
  const Sum before = CountAll(table_.World);
  int sold = 0;
  const auto act = [&](PracticeCharacter& one) {
    // This may be the same person, so people also try to enter their own stall. With just four
    // places in play, offers and purchases often meet.
    PracticeCharacter& other = *people[static_cast<std::size_t>(below(6))];
    const auto place = static_cast<std::uint8_t>(below(4));
    const std::uint64_t gold = one.State.Gold;
    switch (below(12)) {
      case 0:
        if (&one == &Aldis() || &one == &Mirelle()) return;  // they only buy
        return stalls_.Open(one, "Odds and ends");
      case 1:
        // Closing is made rare, one time in twenty, so that stalls last long enough to sell
        // something.
        return below(20) == 0 ? stalls_.Close(one) : stalls_.Leave(one);
      case 2:
      case 3:
        return stalls_.Update(one, {.Operating = below(2) == 0, .Text = {}});
      case 4:
      case 5:
      case 6:
        // A quarter are removals, a third of the rest, again a quarter, change the goods, and the
        // remaining half add some. The fields are filled from left to right, so the numbers are
        // drawn in the same order in each run. Counts from 0 to 8 and prices from 0 to 299 take in
        // values that must be refused.
        return stalls_.Update(one, {.What = below(4) == 0   ? StallChange::Removed
                                            : below(3) == 0 ? StallChange::Goods
                                                            : StallChange::Added,
                                    .Slot = place,
                                    .BagSlot = static_cast<std::uint8_t>(13 + below(30)),
                                    .Count = static_cast<std::uint16_t>(below(9)),
                                    .Price = static_cast<std::uint64_t>(below(300)),
                                    .Text = {}});
      case 7:
      case 8:
        return stalls_.Enter(one, other.State.UniqueId);
      default:
        stalls_.Buy(one, place);
        // Less gold than before means that the purchase went through. Refusals leave it alone and
        // count for nothing.
        sold += one.State.Gold < gold;
    }
  };
  for (int step = 0; step < Steps; ++step) {
    act(*people[static_cast<std::size_t>(below(6))]);
    // Between 0 and 3 seconds pass, so some purchases come too soon after a change and others late
    // enough.
    table_.Pass(std::chrono::milliseconds(below(4) * 1'000));
    // Looked at after each step, so a failure names the deed that caused it and not some later
    // one.
    ASSERT_EQ(CountAll(table_.World), before) << "step " << step;
    for (const PracticeCharacter* one : people) {
      const net::StallInfo* stall = stalls_.Of(*one);
      // One marked bag slot for each offer, and none without a stall. A mark left over would lock
      // a thing for good, and one missing would let it be moved while it is for sale.
      ASSERT_EQ(one->State.LaidOut.count(), stall ? stall->Slots.size() : 0) << "step " << step;
    }
  }
  // If nearly everything were refused, the checks above would hold without having tested a sale.
  EXPECT_GT(sold, 20);
}

}  // namespace
}  // namespace realm
