/*
 * Lets a character hunt for a simulated hour with each of three weapons and checks that the
 * ledger's sums match what he owns. Hunt calls Do every half second, which fights, then gathers,
 * then calls the next monster. GoShopping comes between two hunts, so that buying and repairing
 * appear in the ledger too. The ledger is closed in the constructor and again at the end, and the
 * pages cover just what lies between.
 */
#include <algorithm>
#include <gmock/gmock.h>

#include "adventurer.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/merchants.h"
#include "net/records/movement.h"
#include "realm/things/ledger.h"

namespace realm {
namespace {

using namespace std::chrono_literals;

constexpr std::uint32_t RedDraught = Adventurer::RedDraught, Sword = 3632, Spear = 3634, Bow = 3636;
constexpr std::uint32_t SeekingEmber = 150;

struct Craft {
  // Zero means that he fights with the weapon alone.
  std::uint32_t Weapon, Spell = 0;
};

// Whoever hunts without a rest: he drinks when he has to, and takes what falls.
class Hunter : public Adventurer {
 public:
  explicit Hunter(const Craft& craft)
      : Adventurer({{3637, 0}, {3638, 0}, {3639, 0}, {craft.Weapon, 0}}), spell_(craft.Spell) {
    if (spell_ != 0) Own().Skills.push_back(spell_);
    // The gift comes before Close, so that it isn't counted as earned.
    Own().Gold = 200;
    World().Use<Ledger>().Close(Player());
  }

  void Hunt(std::chrono::minutes time) {
    for (auto passed = 0ms; passed < time; passed += Step) {
      Do();
      lone_.Pass(Step);
    }
  }
  void GoShopping(int draughts) {
    Say("!people");
    Ask(Smith, net::TalkOption::CloseWithStore);
    // RepairAll and the purchases name partner_, so the right merchant has to be asked before each
    // of them.
    session_.Send(net::RepairAll{partner_});
    // His weapon has to be in its slot here, as the result is used unchecked.
    if (net::ItemIn(Own().Inventory, net::WeaponSlot)->RefId == Bow) {
      constexpr std::uint8_t Place = 7;  // in his shop
      Ask(Smith, net::TalkOption::Shop);
      for (int stack = 0; stack < 2; ++stack)
        session_.Send(net::ItemMove{
            .Kind = net::MoveKind::Buy, .Count = 1'000, .NpcId = partner_, .ShopSlot = Place});
    }
    Ask(Weaver, net::TalkOption::Shop);
    session_.Send(net::ItemMove{.Kind = net::MoveKind::Buy,
                                .Count = static_cast<std::uint16_t>(draughts),
                                .NpcId = partner_});
    lone_.Answer();
  }

  int Deaths = 0;

 private:
  static constexpr auto Step = 500ms;

  // Compares no distances: the last living one of this kind that Each comes to is returned, or
  // nullptr.
  Entity* Nearest(net::EntityKind kind) {
    Entity* found = nullptr;
    World().Entities.Each([&](Entity& one) {
      if (one.Kind() == kind && one.Alive()) found = &one;
    });
    return found;
  }
  void Do() {
    if (!Player().Body->Alive()) {
      ++Deaths;
      return Say("!rise");
    }
    if (Own().Hp * 2 < Own().MaxHp) Drink();
    // Monsters go before things, and a new one is called only when neither is left. So everything
    // is picked up before the next fight.
    if (Entity* ram = Nearest(net::EntityKind::Monster)) {
      // The attack is sent once for each new monster, the spell in every step.
      if (std::exchange(target_, ram->Id()) != ram->Id()) session_.Send(net::Attack{ram->Id()});
      if (spell_ != 0) session_.Send(net::CastSkill{spell_, ram->Id()});  // whenever it is ready
      return;
    }
    if (const Entity* thing = Nearest(net::EntityKind::Item))
      session_.Send(net::PickUp{thing->Id()});
    else
      Say("!monster 1933 60 0");
  }

  std::uint32_t spell_, target_ = 0;
};

class HourTest : public testing::TestWithParam<Craft> {};

TEST_P(HourTest, ABeginnerGrowsRicherAndTheLedgerAgrees) {
  Hunter one(GetParam());
  // Read after the constructor has closed the ledger, so these values and the pages start from the
  // same moment.
  const auto gold = static_cast<std::int64_t>(one.Own().Gold);
  const int draughts = one.Count(RedDraught), level = one.Own().Level;
  one.Hunt(20min);
  one.GoShopping(5);
  one.Hunt(40min);
  const Ledger::Pages pages = one.World().Use<Ledger>().Close(one.Player());
  std::int64_t earned = 0;
  int drunk = 0;
  // Changes are signed: five draughts bought and seven drunk add up to -2, the same as the
  // difference in his bag.
  for (const Ledger::Change& change : pages.Changes) {
    earned += change.Gold;
    const auto found = change.Things.find(RedDraught);
    drunk += found == change.Things.end() ? 0 : found->second;
  }
  const std::string told = one.World().Use<Ledger>().Describe(pages);
  RecordProperty("ledger", told);
  const auto now = static_cast<std::int64_t>(one.Own().Gold);
  EXPECT_EQ(earned, now - gold) << told;
  EXPECT_EQ(drunk, one.Count(RedDraught) - draughts) << told;
  EXPECT_EQ(pages.Levels, one.Own().Level - level) << told;
  EXPECT_EQ(pages.Changes[Ledger::Otherwise].Gold, 0) << told;
  EXPECT_EQ(pages.Changes[Ledger::Bought].Things.at(RedDraught), 5) << told;
  EXPECT_LT(pages.Changes[Ledger::Used].Gold, 0) << "the smith takes his share: " << told;
  constexpr int Price = 60;
  // The hour has to pay for its draughts: with ten fewer than at the start, he must have gained
  // more than 600 gold. With more than before, any gain will do.
  EXPECT_GT(now - gold, Price * std::max(0, draughts - one.Count(RedDraught))) << told;
  EXPECT_EQ(one.Deaths, 0) << told;
}

INSTANTIATE_TEST_SUITE_P(WithEachCraft, HourTest,
                         testing::Values(Craft{Sword}, Craft{Bow}, Craft{Spear, SeekingEmber}));

}  // namespace
}  // namespace realm
