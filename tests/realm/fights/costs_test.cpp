/*
 * Measures what fights cost and what rest gives back, with one beginner and one ram in a practice
 * realm. Beginner collects what the client is told, such as stats, damage, refusals and sounds,
 * while Player and Worn reach the realm's own state to set up a case. A test calls Meet before
 * Fight, which needs the ram's id. Damage varies from blow to blow, so blows are compared by their
 * bounds or by their mean.
 */
#include <cmath>
#include <gmock/gmock.h>

#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/item_use.h"
#include "net/records/movement.h"
#include "net/records/outward_changes.h"
#include "net/records/revival.h"
#include "net/records/world.h"
#include "rules/skill_use.h"
#include "rules/strength.h"
#include "rules/things.h"
#include "sample/server/entry/accounts.h"
#include "support/lone_session.h"

namespace realm {
namespace {

using namespace std::chrono_literals;
using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;

constexpr std::uint32_t FirstSword = 3632, FordSword = 71, FirstBow = 3636, Arrows = 61452;

// A beginner with little on, and with a ram beside him.
struct Beginner {
  explicit Beginner(std::uint32_t weapon, const std::vector<std::uint32_t>& clothes = {})
      : Realm(Session, Made(weapon, clothes)) {
    heard_.push_back(
        Session.On<net::OwnStats>([this](const net::OwnStats& stats) { Stats = stats; }));
    heard_.push_back(Session.On<net::EntitiesSpawned>([this](const auto& spawned) {
      for (const auto& one : spawned.Entities)
        if (one.Kind == net::EntityKind::Monster) Monster = one;
    }));
    // Critical hits and hits of other kinds are left out, because they would fall outside the
    // bounds that the stats promise. Whatever the character didn't cast counts as taken.
    heard_.push_back(Session.On<net::ActionStarted>([this](const net::ActionStarted& action) {
      for (const net::HitRecord& hit : action.Hits)
        if (hit.Kind == net::HitRecord::Way::Plain && !hit.IsCritical())
          (action.CasterId == Own().UniqueId ? Given : Taken).push_back(hit.Damage);
    }));
    heard_.push_back(Session.On<net::RequestRefused>(
        [this](const net::RequestRefused& refused) { Refused.push_back(refused.Code); }));
    heard_.push_back(Session.On<net::StateSound>(
        [this](const net::StateSound& sound) { Sounds.push_back(static_cast<int>(sound.Value)); }));
    // The listeners above weren't there yet while `Realm` was built, so the stats are sent once
    // more to fill `Stats`.
    Player().Send(StatsOf(*Player().Character, Realm.Realm.World.Tables));
    Realm.Answer();
  }

  static net::OwnCharacterState Made(std::uint32_t weapon,
                                     const std::vector<std::uint32_t>& clothes) {
    std::vector<net::WornItem> worn{{weapon, 0}};
    for (const std::uint32_t piece : clothes) worn.push_back({piece, 0});
    return sample::MakeCharacter("Newt", 1907, 0x22, worn).State;
  }
  const net::OwnCharacterState& Own() { return Session.OwnCharacter(); }
  Client& Player() { return *Realm.Realm.Player(); }
  // The realm's own item, not the client's copy, so a change here counts in the next blow. The
  // slot has to hold something, as the pointer is dereferenced.
  net::InventoryItem& Worn(int slot) {
    return *net::ItemIn(Player().Character->State.Inventory, slot);
  }
  void Say(const std::string& text) {
    Session.Send(net::SendChat{net::ChatKind::All, "", text, {}});
    Realm.Answer();
  }
  void Meet(const std::string& rank = "") {
    Say("!monster 1933 15 0 " + rank);
    // Waits up to 10 times 250 ms for the ram to appear. Once one is known the loop ends at once,
    // so this suits one meeting for each Beginner.
    for (int i = 0; i < 10 && Monster.UniqueId == 0; ++i) Realm.Pass(250ms);
  }
  void Pass(std::chrono::milliseconds time) {
    // Goes in whole steps of 100 ms, so 250 ms would become 300.
    for (auto passed = 0ms; passed < time; passed += 100ms) Realm.Pass(100ms);
  }
  // Both stay whole, so that all blows can be counted.
  void Fight(std::chrono::milliseconds time) {
    // One request keeps the attack going. After each second both get their full health back, so
    // that neither dies, however long the fight is.
    Session.Send(net::Attack{Monster.UniqueId});
    for (auto passed = 0ms; passed < time; passed += 1s) {
      Pass(1s);
      Entity* foe = Realm.Realm.World.Entities.Find(Monster.UniqueId);
      if (foe) foe->SetHp(foe->MaxHp());
      Player().Character->State.Hp = Player().Character->State.MaxHp;
    }
  }

  // Comes before `Realm`, which is built on it and is destroyed first.
  net::GameSession Session;
  tests::LoneSession Realm;
  net::OwnStats Stats;
  net::SpawnRecord Monster;
  std::vector<std::uint32_t> Given, Taken;
  std::vector<std::uint16_t> Refused;
  std::vector<int> Sounds;

 private:
  std::vector<engine::Subscription> heard_;
};

// Needs at least one blow: an empty list gives 0 / 0, which is not a number and fails every
// comparison made with it here.
double Mean(const std::vector<std::uint32_t>& blows) {
  double sum = 0;
  for (const std::uint32_t blow : blows) sum += blow;
  return sum / static_cast<double>(blows.size());
}

TEST(StrengthTest, BlowsAreAsHardAsTheCharacterWindowPromises) {
  constexpr int Level = 3;  // of a ram
  const auto strike = [](Beginner& one) {
    one.Meet();
    one.Fight(40s);
    // The damage that an attack from the character window should do against the defence of a ram
    // of this level.
    const auto promised = [](std::uint32_t attack) {
      return static_cast<std::uint32_t>(
          rules::DamageOf(static_cast<int>(attack), rules::DefenceOfLevel(Level)));
    };
    // With few blows the bounds below would prove little. A failure here leaves the lambda only,
    // and the test goes on.
    ASSERT_GT(one.Given.size(), 10u);
    EXPECT_THAT(one.Given, Each(AllOf(Ge(promised(one.Stats.PhysicalAttackMin)),
                                      Le(promised(one.Stats.PhysicalAttackMax)))));
  };
  Beginner plain(FirstSword), better(FordSword), strong(FordSword);
  strike(plain);
  strike(better);
  // The points are given straight to the realm's state, and the six requests below then spend them
  // as a player would.
  strong.Player().Character->State.StatPoints = 6;
  for (int i = 0; i < 6; ++i) strong.Session.Send(net::RaiseStat{net::RaisedStat::Strength});
  strong.Realm.Answer();
  strike(strong);
  // Rounded up, so that a better sword has to save a whole blow to pass: a mean of 30 needs 7
  // blows for 200, a mean of 41 needs 5.
  const auto blowsFor = [](const Beginner& one) {
    constexpr double Health = 200;
    return std::ceil(Health / Mean(one.Given));
  };
  EXPECT_GT(blowsFor(plain), blowsFor(better));
  EXPECT_GT(blowsFor(better), blowsFor(strong));

  // A coat alone shows, and keeps off what the window says.
  Beginner coated(FirstSword, {395});
  strike(coated);
  const rules::Attack horns = rules::AttackOfLevel(Level, false);
  // The other way round: what an attack of the ram does against the defence shown in the window.
  const auto lets = [](const Beginner& one, int attack) {
    return static_cast<std::uint32_t>(rules::DamageOf(attack, one.Stats.PhysicalDefence));
  };
  for (const Beginner* one : {&plain, &coated})
    EXPECT_THAT(one->Taken, Each(AllOf(Ge(lets(*one, horns.Least)), Le(lets(*one, horns.Most)))));
  // The coat has to keep off more than a fifth of the damage.
  EXPECT_LT(Mean(coated.Taken), 0.8 * Mean(plain.Taken));

  // Caps, coats, trousers and boots of the first degree.
  Beginner dressed(FirstSword, {287, 395, 431, 503});
  strike(dressed);
  EXPECT_GT(dressed.Stats.PhysicalDefence, plain.Stats.PhysicalDefence);
  EXPECT_LT(Mean(dressed.Taken), Mean(plain.Taken));
  // Breaks the four pieces in the realm's state. `Taken` is emptied so that the mean covers only
  // blows on broken clothes, which has to come within 2 of the one without clothes.
  for (const int slot : {0, 1, 4, 5}) dressed.Worn(slot).Durability = 0;
  dressed.Taken.clear();
  dressed.Fight(40s);
  EXPECT_NEAR(Mean(dressed.Taken), Mean(plain.Taken), 2) << "broken clothes protect nobody";
}

TEST(StrengthTest, WhatIsPutIntoWornThingsCounts) {
  constexpr std::uint32_t Strength = 1, Wit = 2;
  Beginner one(FirstSword, {395});
  // A copy from before the changes, to count the differences from.
  const net::OwnStats plain = one.Stats;
  // The bonus sits in MagicOptions on the sword and in Blues on the coat, and both lists have to
  // count. `stats` works them out anew at each call, so no request is needed in between.
  one.Worn(net::WeaponSlot).MagicOptions = {{Strength, 4}};
  one.Worn(1).Blues = {{Wit, 3}};
  const auto stats = [&] { return StatsOf(*one.Player().Character, one.Realm.Realm.World.Tables); };
  EXPECT_EQ(stats().Strength, plain.Strength + 4);
  EXPECT_EQ(stats().PhysicalAttackMin, plain.PhysicalAttackMin + 4);
  EXPECT_EQ(stats().MagicalAttackMax, plain.MagicalAttackMax + 3);
  // A broken coat takes its bonus with it: the 3 points of magical attack are gone again.
  one.Worn(1).Durability = 0;
  EXPECT_EQ(stats().MagicalAttackMax, plain.MagicalAttackMax) << "broken";
}

TEST(WearTest, ASwordGrowsBluntBreaksAndIsMended) {
  Beginner one(FirstSword, {395});
  one.Meet();
  // Low enough to come near breaking within 200 s. The warning has to sound once, though the sword
  // goes on wearing down after it.
  one.Worn(net::WeaponSlot).Durability = 7;
  const std::uint32_t coat = one.Worn(1).Durability;
  one.Fight(200s);
  EXPECT_THAT(one.Sounds, ElementsAre(6)) << "nearly broken";
  // The client has to know the same wear that the realm keeps.
  EXPECT_EQ(net::ItemIn(one.Own().Inventory, net::WeaponSlot)->Durability,
            one.Worn(net::WeaponSlot).Durability);
  EXPECT_LT(one.Worn(1).Durability, coat);
  // One last point, so the sword breaks during the next fight. That brings a second sound and the
  // first refusal.
  one.Worn(net::WeaponSlot).Durability = 1;
  one.Fight(120s);
  EXPECT_THAT(one.Sounds, ElementsAre(6, 0));
  EXPECT_THAT(one.Refused, ElementsAre(rules::WeaponBroken));
  one.Given.clear();
  // With the sword broken, a new attack is refused at once, so the cleared list has to stay empty.
  one.Fight(5s);
  EXPECT_THAT(one.Refused, ElementsAre(rules::WeaponBroken, rules::WeaponBroken));
  EXPECT_TRUE(one.Given.empty());
  one.Say("!wear 30");
  one.Fight(5s);
  EXPECT_FALSE(one.Given.empty());
}

TEST(WearTest, EachShotTakesAnArrow) {
  Beginner one(FirstBow);
  // Leaves three arrows, fewer than 20 s of shooting need, so the fight runs into the refusal. As
  // few as one blow in `Given` is enough, because critical hits aren't counted there.
  for (net::InventoryItem& item : one.Player().Character->State.Inventory)
    if (item.RefId == Arrows) item.Count = 3;
  one.Meet();
  one.Fight(20s);
  EXPECT_GE(one.Given.size(), 1u);
  EXPECT_EQ(net::CountBagItems(one.Player().Character->State, Arrows), 0);
  EXPECT_THAT(one.Refused, ElementsAre(rules::NoArrows));
}

TEST(RestTest, WhoeverSitsInPeaceRisesWhole) {
  Beginner one(FirstSword);
  net::OwnCharacterState& state = one.Player().Character->State;
  // Starts from half health and gives the gain over that time. The values are made signed first,
  // because a loss would wrap around in unsigned numbers.
  const auto gainedIn = [&](std::chrono::milliseconds time) {
    state.Hp = state.MaxHp / 2;
    one.Pass(time);
    return static_cast<int>(state.Hp) - static_cast<int>(state.MaxHp / 2);
  };
  one.Pass(1s);
  // The gain while standing is the measure for the next one: sitting has to give about three times
  // as much.
  const int standing = gainedIn(10s);
  EXPECT_GT(standing, 0);
  one.Session.Send(net::SitOrStand{});
  one.Realm.Answer();
  EXPECT_NEAR(gainedIn(10s), 3 * standing, 5);
  one.Say("!state burn 12");
  EXPECT_LE(gainedIn(10s), 0) << "not while he burns";
}

TEST(RestTest, ALevelRaisesNobodyFromTheDead) {
  Beginner one(FirstSword);
  const std::uint32_t most = one.Own().MaxHp;
  one.Say("!die");
  // The level comes after the death: the maximum grows, but the health must stay at 0.
  one.Say("!level");
  EXPECT_GT(one.Own().MaxHp, most);
  EXPECT_EQ(one.Own().Hp, 0u);
}

TEST(RanksTest, AGiantIsLargerTakesLongerAndStrikesHarder) {
  Beginner plain(FirstSword), brave(FirstSword);
  std::vector<float> sizes;
  // Subscribed before the giant is met, since its size is told when it appears.
  const auto heard = brave.Session.On<net::EntityResized>(
      [&](const net::EntityResized& told) { sizes.push_back(told.Scale); });
  plain.Meet();
  brave.Meet("giant");
  constexpr int Giant = 4;
  EXPECT_EQ(brave.Monster.Rarity, Giant);
  EXPECT_THAT(sizes, ElementsAre(testing::Gt(1.3f)));
  // Makes the realm forget what this player has seen, so that Look shows the giant to him as to a
  // newcomer. The size has to come a second time, with the same value.
  brave.Player().Sees.clear();
  brave.Realm.Realm.World.Entities.Look();
  brave.Realm.Answer();
  EXPECT_THAT(sizes, ElementsAre(testing::Gt(1.3f), sizes.front())) << "whoever comes later";
  const auto healthOf = [](Beginner& one) {
    return one.Realm.Realm.World.Entities.Find(one.Monster.UniqueId)->MaxHp();
  };
  // Exact, because both monsters are of the same kind and differ in rank alone.
  EXPECT_EQ(healthOf(brave), 5 * healthOf(plain));
  plain.Fight(20s);
  brave.Fight(20s);
  // Compares means, since single blows vary; the giant's have to be more than a fifth harder.
  EXPECT_GT(Mean(brave.Taken), 1.2 * Mean(plain.Taken));
}

}  // namespace
}  // namespace realm
