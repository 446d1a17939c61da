/*
 * Lets clients fight monsters, cast skills, fall, rise and talk on a PracticeServer, and checks
 * what they are told and in which order. Fighter gathers the messages in lists, through handlers
 * set in its constructor; a test sends a request, waits with Until for the lists to show the
 * answer and then compares them. The lists grow until a test clears them and also hold what others
 * do, so the tests filter by caster or cast. Commands with an exclamation mark set the scene and
 * move time on.
 */
#include <algorithm>
#include <functional>
#include <gmock/gmock.h>
#include <map>

#include "net/records/actions.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/movement.h"
#include "net/records/own_character.h"
#include "net/records/selection.h"
#include "support/player.h"

namespace sample {
namespace {

using net::HitRecord;
using testing::ElementsAre;

struct Fighter : Player {
  // The monster that was announced last; 0 means none yet, so a test that waits for another one
  // sets it back first.
  std::uint32_t Monster = 0;
  std::vector<net::ActionRecord> Started, Results;
  std::vector<net::SkillImpactRecord> Impacts;
  std::vector<std::uint32_t> Fallen;
  std::vector<int> States;  // tens: the kind of action, ones: begun or ended
  int Walked = 0;

  Fighter() {
    Hear<net::EntitiesSpawned>([this](const net::EntitiesSpawned& spawned) {
      for (const auto& one : spawned.Entities)
        if (one.Kind == net::EntityKind::Monster) Monster = one.UniqueId;
    });
    Hear<net::ActionStarted>([this](const auto& action) { Started.push_back(action); });
    Hear<net::ActionResult>([this](const auto& action) { Results.push_back(action); });
    Hear<net::SkillImpact>([this](const auto& impact) { Impacts.push_back(impact); });
    Hear<net::EntityStateChanged>([this](const net::EntityStateChanged& change) {
      // Takes in whoever's life changes, without looking at the new value.
      if (change.Kind == net::EntityStateChanged::Change::Life) Fallen.push_back(change.UniqueId);
    });
    Hear<net::ActionState>([this](const net::ActionState& state) {
      // Kind 2 with State 1 gives 21, and with State 2 it gives 22.
      States.push_back(static_cast<int>(state.Kind) * 10 + state.State);
    });
    Hear<net::EntityMoved>([this](const net::EntityMoved& moved) {
      // The own id is read when the message comes, as it is not yet known when the handler is set.
      Walked += moved.UniqueId == Session.OwnCharacter().UniqueId;
    });
  }
};

TEST(FightsTest, WhoeverAttacksWalksUpAndIsStruckBack) {
  PracticeServer server(Quiet());
  Fighter ben;
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  const std::uint32_t own = ben.Session.OwnCharacter().UniqueId;
  // Sent before the monster is called, this must leave no trace: the states at the end allow for
  // just one attack, begun and ended.
  ben.Session.Send(net::Attack{1});
  ben.Say("!monster 1933 130 0");
  ASSERT_TRUE(ben.Until([&] { return ben.Monster != 0; }));
  // Said before the attack, so that it applies to the first blow of the fight.
  ben.Say("!blow blocked");
  ben.Session.Send(net::Attack{ben.Monster});
  ASSERT_TRUE(ben.Until([&] { return !ben.Fallen.empty(); }));
  EXPECT_THAT(ben.Fallen, ElementsAre(ben.Monster));
  EXPECT_GT(ben.Walked, 0);
  bool struckBack = false;
  std::vector<HitRecord> blows;
  for (const net::ActionRecord& action : ben.Started) {
    ASSERT_EQ(action.Hits.size(), 1u);
    if (action.CasterId == own)
      blows.push_back(action.Hits[0]);
    else
      struckBack |= action.CasterId == ben.Monster && action.Hits[0].TargetId == own;
  }
  EXPECT_TRUE(struckBack);
  ASSERT_GT(blows.size(), 1u);
  const HitRecord& first = ben.Started.front().Hits[0];  // whoever was faster
  EXPECT_EQ(first.Kind, HitRecord::Way::Blocked);
  EXPECT_GT(first.Damage, 0u) << "what it would have done";
  // The blow that fells the monster is marked, and Ben strikes none after it.
  EXPECT_TRUE(blows.back().Ends);
  ASSERT_TRUE(ben.Until([&] { return ben.States.size() == 2; }));
  EXPECT_THAT(ben.States, ElementsAre(11, 12));
}

TEST(FightsTest, AChainIsCastStepByStepAndThenHasToWait) {
  PracticeServer server(Quiet());
  Fighter anna;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  const std::uint32_t mana = anna.Session.OwnCharacter().Mp;
  anna.Say("!monster 1982 20 0");
  ASSERT_TRUE(anna.Until([&] { return anna.Monster != 0; }));
  constexpr std::uint32_t TwoSteps = 90;
  // Of these three casts only the first is carried out, as a chain of two steps. The others follow
  // before it is over, and the test expects two refusals, 0x3005 and then 0x3011.
  anna.Session.Send(net::CastSkill{TwoSteps, anna.Monster});
  anna.Session.Send(net::CastSkill{TwoSteps, anna.Monster});
  anna.Session.Send(net::CastSkill{2, 0});
  // A result counts as Anna's if a start with the same CastId has her as its caster; the result's
  // own caster is not asked.
  const auto isOwn = [&](const net::ActionRecord& result) {
    return std::ranges::any_of(anna.Started, [&](const net::ActionRecord& action) {
      return action.CastId == result.CastId &&
             action.CasterId == anna.Session.OwnCharacter().UniqueId;
    });
  };
  ASSERT_TRUE(anna.Until([&] { return std::ranges::count_if(anna.Results, isOwn) == 2; }));
  // From here on Results[0] and Results[1] are the two steps of the chain.
  std::erase_if(anna.Results, std::not_fn(isOwn));  // the monster casts as well
  std::vector<std::uint32_t> casts;
  std::vector<std::uint16_t> refusals;
  for (const net::ActionRecord& action : anna.Started) {
    if (!action.Success)
      refusals.push_back(action.ErrorCode);
    else if (action.CasterId == anna.Session.OwnCharacter().UniqueId)
      casts.push_back(action.CastId);
  }
  EXPECT_THAT(refusals, ElementsAre(0x3005, 0x3011));
  // Each step has a CastId of its own, and the results come in the order of the starts.
  EXPECT_THAT(casts, ElementsAre(anna.Results[0].CastId, anna.Results[1].CastId));
  EXPECT_EQ(anna.Results[1].Hits.size(), 2u);
  EXPECT_LT(anna.Session.OwnCharacter().Mp, mana);
}

TEST(FightsTest, AHealReachesTheFriendAndWhoeverCastsStandsUp) {
  PracticeServer server(Quiet());
  Fighter anna, ben;
  int seen = 0;
  for (Fighter* one : {&anna, &ben})
    one->Hear<net::EntitiesSpawned>([&seen](const net::EntitiesSpawned& spawned) {
      for (const auto& other : spawned.Entities) seen += other.Kind == net::EntityKind::Character;
    });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  // Until serves Anna's session only, so Ben's is pumped inside the condition; otherwise he would
  // not take in his messages while she waits.
  ASSERT_TRUE(anna.Until([&] {
    ben.Session.Pump();
    return seen >= 2;
  })) << "they see each other";
  std::vector<std::uint32_t> healed;
  anna.Hear<net::SkillEffect>([&](const auto& effect) { healed.push_back(effect.UniqueId); });
  std::vector<int> motions;
  // Ben listens for Anna's motions, which shows that bystanders are told of them too.
  ben.Hear<net::EntityStateChanged>([&](const net::EntityStateChanged& change) {
    if (change.Kind == net::EntityStateChanged::Change::Motion &&
        change.UniqueId == anna.Session.OwnCharacter().UniqueId)
      motions.push_back(change.Value);
  });
  for (Fighter* one : {&anna, &ben}) one->Say("!exp 900000000 0");  // both may fight each other
  ben.Say("!hurt 50");
  // Anna sits down first, so that the cast has to bring her to her feet: Ben sees motion 4 and
  // then 0.
  anna.Session.Send(net::SitOrStand{});
  constexpr std::uint32_t ClearWater = 164;
  const std::uint32_t friendly = ben.Session.OwnCharacter().UniqueId;
  anna.Session.Send(net::CastSkill{ClearWater, friendly});
  ASSERT_TRUE(anna.Until([&] {
    ben.Session.Pump();
    return !healed.empty() && motions.size() == 2;
  }));
  EXPECT_THAT(healed, ElementsAre(friendly));
  EXPECT_THAT(motions, ElementsAre(4, 0));
}

// Nothing comes of it any more, though he is back under his old id.
TEST(FightsTest, ACastEndsWithItsCastersWishAndWithHisPlace) {
  PracticeServer server(Quiet());
  Fighter anna;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  anna.Say("!monster 1982 60 0");
  ASSERT_TRUE(anna.Until([&] { return anna.Monster != 0; }));
  constexpr std::uint32_t FrostLeaf = 130;
  // Started is emptied so that a cast from an earlier round cannot fulfil the wait, and so that
  // castId finds the new one. Time moves on first, to let the wait after the previous cast run
  // out.
  const auto begins = [&] {
    anna.Started.clear();
    anna.Say("!later 10");
    anna.Session.Send(net::CastSkill{FrostLeaf, anna.Monster});
    return anna.Until([&] {
      return std::ranges::any_of(anna.Started,
                                 [](const auto& one) { return one.SkillId == FrostLeaf; });
    });
  };
  // Gives end() as long as no result has come for this cast. Results is not emptied between the
  // rounds, so the id is what tells them apart.
  const auto resultOf = [&](std::uint32_t cast) {
    return std::ranges::find(anna.Results, cast, &net::ActionRecord::CastId);
  };
  const auto castId = [&] {
    return std::ranges::find(anna.Started, FrostLeaf, &net::ActionRecord::SkillId)->CastId;
  };
  ASSERT_TRUE(begins());
  anna.Session.Send(net::CancelAction{});
  // A cancelled cast still gets its result, but one without hits, and its state is ended like any
  // other.
  ASSERT_TRUE(anna.Until([&] { return resultOf(castId()) != anna.Results.end(); }));
  EXPECT_TRUE(resultOf(castId())->Hits.empty());
  EXPECT_THAT(anna.States, ElementsAre(21, 22));

  anna.Say("!blow returned");
  ASSERT_TRUE(begins());
  ASSERT_TRUE(anna.Until([&] { return !anna.Impacts.empty(); }));
  const net::SkillImpactRecord& back = anna.Impacts.front();
  EXPECT_EQ(back.Kind, net::SkillImpactRecord::Way::Returns);
  EXPECT_EQ(back.BodyId, anna.Monster);
  ASSERT_EQ(back.Hits.size(), 1u);
  EXPECT_EQ(back.Hits[0].TargetId, anna.Session.OwnCharacter().UniqueId);
  // The monster's part is in the result, marked as resisted; the blow that flies back to Anna
  // comes apart from it, as an impact that starts from the monster's body.
  EXPECT_TRUE(resultOf(castId())->Hits[0].Flags & HitRecord::Resisted);

  ASSERT_TRUE(begins());
  const std::uint32_t last = castId();
  // She leaves in the middle of the cast, and then the time passes in which it would have struck.
  anna.Say("!go 6460 1040");
  anna.Say("!later 2");
  // The new monster is the sign that the server has got past the commands before it, so a result
  // missing by then is not merely late. Without the 0 the wait would end at once on the old
  // monster.
  anna.Monster = 0;
  anna.Say("!monster 1982 60 0");
  ASSERT_TRUE(anna.Until([&] { return anna.Monster != 0; }));
  EXPECT_EQ(resultOf(last), anna.Results.end());
}

TEST(FightsTest, WhoStrikesJustAsHisSkillEndsIsToldThatItHas) {
  PracticeServer server(Quiet());
  Fighter anna;
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  anna.Say("!monster 1982 20 0");
  ASSERT_TRUE(anna.Until([&] { return anna.Monster != 0; }));
  constexpr std::uint32_t FrostLeaf = 130;
  anna.Session.Send(net::CastSkill{FrostLeaf, anna.Monster});
  ASSERT_TRUE(anna.Until([&] { return !anna.States.empty(); }));
  // The time jumps past the end of the skill and the attack follows directly, so the server deals
  // with both at nearly the same moment.
  anna.Say("!later 10");
  anna.Session.Send(net::Attack{anna.Monster});
  ASSERT_TRUE(anna.Until([&] { return anna.States.size() >= 3; }));
  // The end of the skill may come before or after the beginning of the attack, so the order is
  // left open, and the end of the attack may be there as well.
  EXPECT_THAT(anna.States, testing::IsSupersetOf({21, 11, 22}));
}

// Nor does the last blow count that lands after his fall.
TEST(FightsTest, WhoHasRisenIsLeftInPeaceUntilHeActs) {
  Scenario scenario = Quiet();
  scenario.Monsters = 10;
  PracticeServer server(scenario);
  Fighter ben;
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  const std::uint32_t own = ben.Session.OwnCharacter().UniqueId;
  int learned = 0;
  ben.Hear<net::ExpChanged>([&learned](const auto&) { ++learned; });
  // Lets time pass second by second and asks for a point of experience after each. The answer
  // shows that the server has worked through that second; if one does not come, the result is
  // false.
  const auto pass = [&](int seconds) {
    for (int i = 0; i < seconds; ++i) {
      const int before = learned;
      ben.Say("!later 1");
      ben.Say("!exp 1 0");
      if (!ben.Until([&] { return learned > before; })) return false;
    }
    return true;
  };
  // With true it asks whether Ben has begun any action, with false whether somebody else has, in
  // both cases since Started was last emptied.
  const auto strikes = [&](bool himself) {
    return std::ranges::any_of(
        ben.Started, [&](const auto& action) { return (action.CasterId == own) == himself; });
  };
  ASSERT_TRUE(pass(1));
  ben.Monster = 0;               // that was one by the bridge
  ben.Say("!go 32786,0,0,500");  // so many stand there that one is always near
  ASSERT_TRUE(ben.Until([&] { return ben.Session.IsInWorld() && ben.Monster != 0; }));
  ben.Session.Send(net::Attack{ben.Monster});
  ASSERT_TRUE(ben.Until([&] { return strikes(true); }));
  ben.Say("!die");
  ASSERT_TRUE(pass(8));
  ben.Say("!rise");
  // The eight seconds before have let the old fight run out, so only what begins after the rising
  // is left to be seen.
  ben.Started.clear();
  ASSERT_TRUE(pass(8));
  EXPECT_FALSE(strikes(false));
  // This is the first thing he does himself after rising. That he is struck now also shows that
  // the monsters were near enough during the quiet seconds.
  ben.Say("!put 3 0");
  EXPECT_TRUE(ben.Until([&] { return strikes(false); }));
}

TEST(PeopleTest, StandAtTheirPlacesAndFaceWhoTalksToThem) {
  Scenario scenario = Quiet();
  scenario.People = true;
  PracticeServer server(scenario);
  Player anna;
  std::map<std::uint32_t, net::SpawnRecord> people;
  std::vector<int> turns;
  anna.Hear<net::EntitiesSpawned>([&](const net::EntitiesSpawned& spawned) {
    // Kept by RefId, so the size counts different kinds, and the smith and the ferry can be looked
    // up directly.
    for (const auto& one : spawned.Entities) people[one.RefId] = one;
  });
  anna.Hear<net::EntityTurned>([&](const auto& turned) { turns.push_back(turned.Angle); });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(anna.Until([&] { return !people.empty(); }));
  constexpr std::uint32_t Smith = 2000, Ferry = 2096;
  EXPECT_EQ(people.size(), 11u) << "ten people and the ferry";
  EXPECT_EQ(people[Ferry].Kind, net::EntityKind::Gate);
  const net::SpawnRecord smith = people[Smith];
  EXPECT_EQ(smith.Position.X, 1020);
  anna.Session.Send(net::SelectEntity{smith.UniqueId});
  ASSERT_TRUE(anna.Until([&] { return turns.size() == 1; }));
  // A full turn is 0x10000, so these bounds enclose the third quarter of the circle.
  EXPECT_GT(turns[0], 0x8000);
  EXPECT_LT(turns[0], 0xC000) << "to the south-west, where she stands";
  anna.Session.Send(net::EndTalk{smith.UniqueId});
  // The smith turns back some time after the talk has ended, to the angle of the first
  // announcement, so time has to move on here.
  anna.Say("!later 4");
  ASSERT_TRUE(anna.Until([&] { return turns.size() == 2; }));
  EXPECT_EQ(turns[1], smith.Angle);
}

}  // namespace
}  // namespace sample
