/*
 * Checks that an exchange between two players moves things and gold completely or not at all. The
 * first tests go through single rules: full bags, what is laid out, the order of confirming and
 * approving. Then one test ends an exchange in seven ways at each of four stages. At last Bustle
 * plays thousands of random steps and counts everything after each one. Throughout, the realm's
 * state is compared with what the client has been told, so a message left out fails as surely as a
 * wrong move.
 */
#include "realm/groups/exchanges.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "realm/life/health.h"
#include "realm/things/storages.h"
#include "realm/town/counter.h"
#include "realm/world/movement.h"
#include "rules/bag_moves.h"
#include "rules/laid_out.h"
#include "rules/things.h"
#include "rules/trade.h"
#include "table_for_two.h"

namespace realm {
namespace {

using net::InventoryItem;
using net::MoveKind;

const gamedata::ObjectRow& Row(std::string_view code) {
  // The code has to exist in the sample tables, as the result is used unchecked.
  return *sample::GameTables::Get().Data().ObjectByCodeName(code);
}

InventoryItem Thing(std::string_view code, int slot, std::uint16_t count = 1) {
  return rules::NewItem(Row(code), static_cast<std::uint8_t>(slot), count);
}

// "13: 61401 x3"; what time makes of things is left out.
std::string ListOf(std::vector<InventoryItem> things) {
  // Works on its own copy, so sorting doesn't disturb the bag. Two bags that differ only in the
  // order of their entries give the same text.
  std::ranges::sort(things, {}, &InventoryItem::Slot);
  std::string list;
  for (const InventoryItem& item : things)
    list += fmt::format("{}: {} x{} +{}\n", item.Slot, item.RefId, item.Count, item.PlusLevel);
  return list;
}

// What the client knows is what the realm has.
void ExpectSameBag(const Guest& one) {
  // Needs a client that is in step with the realm: call it only after the answers have been
  // handled.
  const net::OwnCharacterState &told = one.Session.OwnCharacter(), &real = one.One.State;
  EXPECT_EQ(ListOf(told.Inventory), ListOf(real.Inventory));
  EXPECT_EQ(told.Gold, real.Gold);
  EXPECT_EQ(told.LaidOut, real.LaidOut);
  EXPECT_EQ(told.Exchange->Active, real.Exchange->Active);
  EXPECT_EQ(told.Exchange->OwnItemSlots, real.Exchange->OwnItemSlots);
}

class ExchangesTest : public testing::Test {
 protected:
  // Their bags are full but for nothing, and hold nothing else.
  void FillBags() {
    for (Guest* one : {&table_.Aldis, &table_.Mirelle}) {
      auto& things = one->One.State.Inventory;
      // Whatever lies in slots below FirstBagSlot stays, then each slot of the bag gets a stack of
      // three.
      std::erase_if(things, [](const auto& item) { return item.Slot >= net::FirstBagSlot; });
      for (int slot = net::FirstBagSlot; slot < one->One.State.BagSize; ++slot)
        things.push_back(Thing("ITEM_ETC_HP_POTION_01", slot, 3));
    }
  }
  void Agree() {
    // Both confirm before either approves, since an approval doesn't count until the other side
    // has confirmed too.
    for (Guest* one : {&table_.Aldis, &table_.Mirelle}) table_.Send(*one, net::ConfirmExchange{});
    for (Guest* one : {&table_.Aldis, &table_.Mirelle}) table_.Send(*one, net::ApproveExchange{});
  }

  TableForTwo table_;
};

TEST_F(ExchangesTest, ThingsChangeHandsAsTheyAreAlsoBetweenFullBags) {
  FillBags();
  // These two carry what a plain thing doesn't have, so anything lost on the way shows in the
  // comparison at the end.
  InventoryItem sword = Thing("ITEM_CH_SWORD_01_A", 13);
  sword.PlusLevel = 7;
  sword.Sockets = {{1, 4, 2}};
  sword.Blues = {{3, 9}};
  InventoryItem ram = Thing("ITEM_COS_P_RAM_SCROLL", 14);
  ram.PetState = 2;
  ram.PetName = "Woolly";
  ram.Variance = 4711;  // by which his master's realm knows it, and nobody is told
  auto& his = table_.Aldis.One.State;
  auto& hers = table_.Mirelle.One.State;
  *net::ItemIn(his.Inventory, 13) = sword;
  *net::ItemIn(his.Inventory, 14) = ram;
  const std::uint64_t gold = his.Gold + hers.Gold, before = his.Gold;
  table_.Tell();
  table_.Open();
  // Two things go each way between full bags. There is room only because what a player gives away
  // frees its slots: hers are 20 and 21, and there his things have to land.
  for (const int slot : {13, 14}) table_.LayOut(table_.Aldis, slot);
  for (const int slot : {20, 21}) table_.LayOut(table_.Mirelle, slot);
  table_.Send(table_.Aldis, net::ItemMove{.Kind = MoveKind::ExchangeGold, .Gold = 500});
  EXPECT_EQ(table_.Mirelle.Exchange().PartnerItems[0].PlusLevel, 7);
  EXPECT_EQ(table_.Mirelle.Exchange().PartnerGold, 500u);
  EXPECT_EQ(his.Gold, before) << "it stays in the purse until the end";
  Agree();

  EXPECT_FALSE(his.Exchange->Active);
  EXPECT_EQ(his.Gold, before - 500);
  EXPECT_EQ(his.Gold + hers.Gold, gold);
  // The copies get the slots where the things should lie now, so that whole records can be
  // compared, sockets, name and Variance included.
  sword.Slot = 20;
  ram.Slot = 21;
  EXPECT_TRUE(*net::ItemIn(hers.Inventory, 20) == sword);
  EXPECT_TRUE(*net::ItemIn(hers.Inventory, 21) == ram);
  EXPECT_EQ(net::ItemIn(his.Inventory, 13)->RefId, Row("ITEM_ETC_HP_POTION_01").Id);
  for (const Guest* one : {&table_.Aldis, &table_.Mirelle}) {
    ExpectSameBag(*one);
    EXPECT_TRUE(one->One.State.LaidOut.none());
  }
}

TEST_F(ExchangesTest, WhoeverHasNoRoomKeepsWhatHeHas) {
  FillBags();
  // Only Aldis gives something, so no slot of Mirelle's becomes free. Each of them is told the
  // same failure from his own side.
  std::uint16_t codes[2] = {};
  const auto hear = [](Guest& one, std::uint16_t& code) {
    return one.Session.On<net::ExchangeEnded>([&code](const auto& end) { code = end.Code; });
  };
  const auto aldis = hear(table_.Aldis, codes[0]), mirelle = hear(table_.Mirelle, codes[1]);
  table_.Tell();
  table_.Open();
  table_.LayOut(table_.Aldis, 13);
  Agree();
  EXPECT_THAT(codes, testing::ElementsAre(rules::PartnersBagFull, rules::BagFull));
  EXPECT_TRUE(net::ItemIn(table_.Aldis.One.State.Inventory, 13));
  EXPECT_TRUE(table_.Aldis.One.State.LaidOut.none());
}

TEST_F(ExchangesTest, OnlyWhatIsAnotherThingNowCountsAsChanged) {
  table_.Open();
  net::OwnCharacterState& own = table_.Aldis.One.State;
  // Applies offers without sending anything. Less time left on a service and 600 gold after 500
  // raise no warning, but a new PlusLevel and 599 after 600 do.
  net::PartnerOffer offer{.Gold = 500, .Things = {{0, Thing("ITEM_COS_P_RAM_SCROLL", 14)}}};
  InventoryItem& ram = offer.Things.front().Thing;
  ram.Services = {{.Milliseconds = 9'000}};
  net::ApplyExchange(own, offer);
  ram.Services.front().Milliseconds = 4'000;  // told again, later
  offer.Gold = 600;
  net::ApplyExchange(own, offer);
  EXPECT_TRUE(own.Exchange->TakenBack.none());
  EXPECT_FALSE(own.Exchange->LessGold);
  ram.PlusLevel = 1;
  offer.Gold = 599;
  net::ApplyExchange(own, offer);
  EXPECT_TRUE(own.Exchange->TakenBack[0]);
  EXPECT_TRUE(own.Exchange->LessGold);
}

TEST_F(ExchangesTest, WhatIsLaidOutStaysAsItIs) {
  auto& own = table_.Aldis.One.State;
  // Leaves three stacks of ten, so that there is one to lay out and others to join or split.
  std::erase_if(own.Inventory, [](const auto& item) { return item.Slot >= net::FirstBagSlot; });
  for (const int slot : {13, 14, 15})
    own.Inventory.push_back(Thing("ITEM_ETC_HP_POTION_01", slot, 10));
  own.Gold = 1'000;
  // With the storage served, a refused deposit is due to the exchange and not to a missing keeper.
  ServeAnywhere(*table_.Aldis.One.Player, net::TalkOption::Storage);
  table_.Tell();
  table_.Open();
  table_.LayOut(table_.Aldis, 13);
  table_.LayOut(table_.Aldis, 13);  // only once
  table_.LayOut(table_.Aldis, net::WeaponSlot);
  // One more than he owns, so it is refused and the 900 after it count.
  table_.Send(table_.Aldis, net::ItemMove{.Kind = MoveKind::ExchangeGold, .Gold = 1'001});
  table_.Send(table_.Aldis, net::ItemMove{.Kind = MoveKind::ExchangeGold, .Gold = 900});
  EXPECT_EQ(table_.Mirelle.Exchange().PartnerItems.size(), 1u);
  EXPECT_EQ(table_.Mirelle.Exchange().PartnerGold, 900u);

  const std::string before = ListOf(own.Inventory);
  // Each wish would touch the stack in slot 13 or the gold on offer: moving, splitting, joining,
  // storing, dropping. Of 1,000 gold 900 are offered, which leaves 100, so 101 is the least that
  // must fail.
  const net::ItemMove wishes[] = {
      {.Kind = MoveKind::Inside, .Source = 13, .Target = 30, .Count = 10},
      {.Kind = MoveKind::Inside, .Source = 13, .Target = 30, .Count = 3},
      {.Kind = MoveKind::Inside, .Source = 14, .Target = 13, .Count = 10},
      {.Kind = MoveKind::Deposit, .Source = 13, .Target = 2},
      {.Kind = MoveKind::Drop, .Source = 13},
      {.Kind = MoveKind::DropGold, .Gold = 101},
      {.Kind = MoveKind::StoreGold, .Gold = 101},
  };
  for (const net::ItemMove& wish : wishes) {
    table_.Send(table_.Aldis, wish);
    EXPECT_EQ(ListOf(own.Inventory), before) << static_cast<int>(wish.Kind);
    EXPECT_EQ(own.Gold, 1'000u);
  }
  table_.Send(table_.Aldis,
              net::UseItem{.Slot = 13, .TypeWord = Row("ITEM_ETC_HP_POTION_01").TypeWord()});
  EXPECT_EQ(ListOf(own.Inventory), before);
  // Asks the rules directly, as no shop is open here.
  EXPECT_EQ(rules::PlanSale(own, sample::GameTables::Get(), {.Kind = MoveKind::Sell, .Source = 13})
                .Moves[0]
                .Result.Code,
            rules::CannotLieThere);
  // What comes joins another stack, and what is looked for comes out of one.
  const auto gained =
      rules::PlanGain(own, sample::GameTables::Get(), Thing("ITEM_ETC_HP_POTION_01", 0, 5));
  // Slot 13 would be the first stack to join, but it is laid out, so the five go to 14.
  EXPECT_EQ(gained->Target, 14);
  ExpectSameBag(table_.Aldis);
}

TEST_F(ExchangesTest, NobodyAgreesToWhatHeHasntSeen) {
  auto& own = table_.Aldis.One.State;
  table_.Tell();
  table_.Open();
  table_.LayOut(table_.Aldis, 13);
  // Approving before she has confirmed does nothing, and neither does approving before he has.
  table_.Send(table_.Mirelle, net::ApproveExchange{});
  table_.Send(table_.Mirelle, net::ConfirmExchange{});
  table_.Send(table_.Mirelle, net::ApproveExchange{});
  EXPECT_FALSE(table_.Mirelle.One.State.Exchange->Approved) << "the other one hasn't confirmed";
  EXPECT_FALSE(table_.Mirelle.Exchange().TakenBack.any());
  // He swaps one thing for another in the same place. The number of things is the same as before,
  // so she needs the mark to notice it.
  table_.Send(table_.Aldis, net::ItemMove{.Kind = MoveKind::OutOfExchange, .Source = 0});
  table_.LayOut(table_.Aldis, 14);
  EXPECT_TRUE(table_.Mirelle.Exchange().TakenBack[0]) << "another thing lies there";
  table_.Send(table_.Aldis, net::ConfirmExchange{});
  // After confirming he can neither take back, add nor offer gold, so what she sees can't change
  // under her.
  const auto laid = own.LaidOut;
  table_.Send(table_.Aldis, net::ItemMove{.Kind = MoveKind::OutOfExchange, .Source = 0});
  table_.LayOut(table_.Aldis, 15);
  table_.Send(table_.Aldis, net::ItemMove{.Kind = MoveKind::ExchangeGold, .Gold = 1});
  EXPECT_EQ(own.LaidOut, laid) << "he has confirmed";
  EXPECT_EQ(own.Exchange->OwnGold, 0u);
}

TEST(ExchangeEndTest, WhateverComesBetweenLeavesBothWithWhatTheyHad) {
  // The deeds take the table as a parameter, since each round builds a new one.
  const struct {
    const char* What;
    std::function<void(TableForTwo&)> Deed;
  } ends[] = {
      {"he calls it off", [](auto& at) { at.Send(at.Aldis, net::CancelExchange{}); }},
      {"she calls it off", [](auto& at) { at.Send(at.Mirelle, net::CancelExchange{}); }},
      {"she falls", [](auto& at) { at.World.template Use<Health>().Kill(*at.Mirelle.One.Body); }},
      {"she is far away",
       [](auto& at) {
         // Far enough for the exchange to be called off, though both stay in the game.
         const net::Place there = Aside(at.Mirelle.One.State.Position, 1'700, 0);
         at.World.template Use<Movement>().Put(*at.Mirelle.One.Body, there);
       }},
      {"she goes through a gate",
       [](auto& at) {
         at.World.template Use<Movement>().Travel(*at.Mirelle.One.Player, at.World.Settings.Square);
       }},
      {"her line is cut", [](auto& at) { at.Mirelle.One.Player->Cut(); }},
      {"she leaves the game", [](auto& at) { at.World.EndGame(*at.Mirelle.One.Player); }},
  };
  for (const auto& end : ends)
    for (int step = 0; step < 4; ++step) {
      SCOPED_TRACE(testing::Message() << end.What << ", step " << step);
      TableForTwo table;
      std::uint16_t why = 0;
      const auto hears = table.Aldis.Session.On<net::ExchangeEnded>(
          [&why](const net::ExchangeEnded& ended) { why = ended.Success ? 1 : ended.Code; });
      const std::string his = ListOf(table.Aldis.One.State.Inventory),
                        hers = ListOf(table.Mirelle.One.State.Inventory);
      table.Open();
      ASSERT_TRUE(table.Aldis.Exchange().Active);
      for (Guest* one : {&table.Aldis, &table.Mirelle}) {
        if (step > 0) table.LayOut(*one, 13);
        if (step > 1) table.Send(*one, net::ConfirmExchange{});
      }
      if (step > 2) table.Send(table.Aldis, net::ApproveExchange{});
      end.Deed(table);
      // Distance and a cut line needn't be noticed at once, so the world gets a second.
      table.Pass(std::chrono::seconds(1));
      table.Send(table.Mirelle, net::ApproveExchange{});  // too late
      EXPECT_EQ(why, rules::ExchangeCalledOff);
      EXPECT_EQ(ListOf(table.Aldis.One.State.Inventory), his);
      EXPECT_EQ(ListOf(table.Mirelle.One.State.Inventory), hers);
      for (const Guest* one : {&table.Aldis, &table.Mirelle}) {
        EXPECT_FALSE(one->One.State.Exchange->Active);
        EXPECT_TRUE(one->One.State.LaidOut.none());
      }
      EXPECT_FALSE(table.Aldis.Exchange().Active);
      EXPECT_TRUE(table.Aldis.Session.OwnCharacter().LaidOut.none());
    }
}

// Everything that players and their clients can do to an exchange, at random and out of turn.
class Bustle {
 public:
  // The same seed gives the same steps, so a failure can be repeated by its seed and step. Both
  // storages are opened first, as Count looks into them.
  explicit Bustle(std::uint32_t seed) : random_(seed) {
    for (Guest* one : {&table_.Aldis, &table_.Mirelle}) OpenStorage(*one);
  }

  void Step() {
    Guest& one = Below(2) == 0 ? table_.Aldis : table_.Mirelle;
    // He may have left or been cut off in an earlier step, and the rest needs a Player.
    if (!one.One.Player) Return(one);
    if (Below(3) == 0)
      Disturb(one);
    else
      GoOn(one);
    // Raised at once, or a fallen one would hardly get into another exchange.
    if (one.One.Body && !one.One.Body->Alive()) table_.World.Use<Health>().Raise(*one.One.Body);
    // Waits 0, 300 or 600 ms, so that steps also fall together.
    table_.Pass(std::chrono::milliseconds(Below(3) * 300));
  }

  struct Sum {
    std::map<std::uint32_t, int> Things;
    std::uint64_t Gold = 0;
    bool operator==(const Sum&) const = default;
  };
  // Goes through the characters of the account and not through the sessions, so it also holds
  // while one of them is out of the game. It sees bags, storages and purses only: a deed that
  // drops, sells or uses something would break the sum.
  Sum Count() const {
    Sum sum;
    for (const PracticeCharacter& one : table_.World.Accounts.front().Characters) {
      const net::Bag& store = one.State.Bags.at({net::BagKind::Storage});
      for (const auto* things : {&one.State.Inventory, &store.Items})
        for (const InventoryItem& item : *things)
          sum.Things[item.RefId] += std::max<int>(1, item.Count);
      sum.Gold += one.State.Gold + store.Gold;
    }
    return sum;
  }
  TableForTwo& Table() { return table_; }

 private:
  // Gives 0 to count - 1, so count has to be greater than zero.
  int Below(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }
  std::uint8_t AnySlot() { return static_cast<std::uint8_t>(Below(60)); }

  void Return(Guest& one) {
    one.Join();
    table_.Answer();
    // Serving the storage is tied to the Player, so it is done again after each return.
    OpenStorage(one);
  }
  void OpenStorage(Guest& one) {
    ServeAnywhere(*one.One.Player, net::TalkOption::Storage);
    table_.World.Use<Storages>().Open(*one.One.Player);
    table_.Answer();
  }

  // As whoever wants to exchange something.
  void GoOn(Guest& one) {
    const net::ExchangeState& exchange = one.Exchange();
    Guest& other = &one == &table_.Aldis ? table_.Mirelle : table_.Aldis;
    // Decides by what the client knows, as a real one would. Half of the time he says yes, even if
    // nobody has asked.
    if (!exchange.Active) {
      if (Below(2) == 0) return table_.Send(one, net::AnswerInvitation{true});
      return table_.Send(one, net::AskExchange{other.One.State.UniqueId});
    }
    if (exchange.OwnConfirmed) return table_.Send(one, net::ApproveExchange{});
    // A quarter of the steps confirm. A third of the rest, another quarter, change the gold, and
    // the remaining half lay something out.
    if (Below(4) == 0) return table_.Send(one, net::ConfirmExchange{});
    // Up to eight more than he owns, so offers that are too high occur as well. The 9 also keeps
    // the divisor from being zero when the purse is empty.
    if (Below(3) == 0)
      return table_.Send(one, net::ItemMove{.Kind = MoveKind::ExchangeGold,
                                            .Gold = random_() % (one.One.State.Gold + 9)});
    table_.LayOut(one, AnySlot());
  }

  void Disturb(Guest& one) {
    using enum MoveKind;
    // Inside stands here twice and so comes up twice as often. Each kind only moves things between
    // places that Count sees.
    constexpr MoveKind Moves[] = {Inside,       Inside,        Deposit,   Withdraw,
                                  IntoExchange, OutOfExchange, StoreGold, TakeGold};
    // 0 to 5 are special deeds, and the other 34 of 40 are moves. Without a Body, 2 and 3 fall
    // through to the approval.
    const int what = Below(40);
    if (what == 0) return table_.Send(one, net::CancelExchange{});
    if (what == 1) return one.One.Player->Cut();
    if (what == 2 && one.One.Body) return table_.World.Use<Health>().Kill(*one.One.Body);
    if (what == 3 && one.One.Body)
      return table_.World.Use<Movement>().Travel(*one.One.Player, table_.World.Settings.Square);
    if (what < 6) return table_.Send(one, net::ApproveExchange{});
    table_.Send(one, net::ItemMove{.Kind = Moves[Below(std::size(Moves))],
                                   .Source = AnySlot(),
                                   .Target = AnySlot(),
                                   .Count = static_cast<std::uint16_t>(Below(9)),
                                   .Gold = static_cast<std::uint64_t>(Below(5'000))});
  }

  std::minstd_rand random_;
  TableForTwo table_;
};

TEST(ExchangeRunTest, NothingIsLostAndNothingDoubled) {
  constexpr int Steps = 4'000;
  for (const std::uint32_t seed : {1u, 2u, 3u}) {
    SCOPED_TRACE(seed);
    Bustle bustle(seed);
    // Counts how exchanges ended for Aldis, as each end is told to both.
    int done = 0, ended = 0;
    const auto counts = bustle.Table().Aldis.Session.On<net::ExchangeEnded>(
        [&](const net::ExchangeEnded& end) { ++(end.Success ? done : ended); });
    const Bustle::Sum before = bustle.Count();
    for (int step = 0; step < Steps; ++step) {
      bustle.Step();
      // Compared after every step and not only at the end, so a failure names the step that lost
      // or doubled something.
      ASSERT_EQ(bustle.Count(), before) << "step " << step;
      // Whoever is out of the game gets no news, so his client may lag behind until he returns.
      for (const Guest* one : {&bustle.Table().Aldis, &bustle.Table().Mirelle})
        if (one->One.Body) ExpectSameBag(*one);
      // ExpectSameBag only notes a failure, and without this stop it would be repeated for
      // thousands of steps.
      if (HasFailure()) FAIL() << "step " << step;
    }
    // Guards the test itself: a run in which hardly any exchange went through or was broken off
    // would prove little.
    EXPECT_GT(done, 20);
    EXPECT_GT(ended, 20);
  }
}

}  // namespace
}  // namespace realm
