/*
 * Plays fights and parties of several people in one practice realm: who may be struck, whose kill
 * it is, and how made-up people join and leave. Call puts somebody beside the player. Tests then
 * send requests over the session or use parts of the realm directly, and let time pass, since
 * blows land later than they are dealt. Results are read from the characters' health, from the
 * Died signal or from the party the client knows.
 */
#include <gtest/gtest.h>

#include "gamedata/tables/skill_row.h"
#include "net/records/actions.h"
#include "net/records/party.h"
#include "realm/fights/blows.h"
#include "realm/fights/fights.h"
#include "realm/groups/parties.h"
#include "realm/life/health.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/enmity.h"
#include "sample/server/entry/accounts.h"
#include "support/lone_session.h"

namespace realm {
namespace {

using namespace std::chrono_literals;

// Somebody who plays, and made-up people around him.
class CompanyTest : public testing::Test {
 protected:
  PracticeCharacter& Own() { return *Realm.Realm.Player()->Character; }
  Fights& Rules() { return World().Use<Fights>(); }
  // The member `Realm` hides the type of that name within this class, so the type needs its
  // namespace.
  realm::Realm& World() { return Realm.Realm.World; }
  PracticeCharacter& Call(std::string_view name, float east) {
    net::SpawnRecord shown = MadeUpPlayer(name);
    // So much health that ordinary blows show as a loss without killing anybody.
    shown.Hp = shown.MaxHp = 100'000;
    shown.Position = Aside(Own().Body->Walk.At(World().Now()), east, 0);
    return World().Use<StandIns>().Come(shown);
  }

  // Comes before `Realm`, which is built on it.
  net::GameSession Session;
  tests::LoneSession Realm{Session, sample::SampleAccounts()[0].Characters[0].State};
};

TEST_F(CompanyTest, ASkillAgainstOneEnemyLeavesEverybodyElseAlone) {
  PracticeCharacter &enemy = Call("Piers", 20), &caped = Call("Joss", 21),
                    &mate = Call("Isolde", 22), &stranger = Call("Edda", 23);
  ASSERT_EQ(World().Use<Parties>().Join(Own(), mate, 0), 0);
  // Capes of different kinds make enemies. The mate wears the enemies' cape too, so nothing but
  // the party can spare him, and the stranger wears none.
  Own().State.CapeKind = 1;
  for (PracticeCharacter* one : {&enemy, &caped, &mate}) one->State.CapeKind = 2;
  const auto& skills = World().Tables.Data();
  const gamedata::SkillRow* wide = nullptr;
  // Looks among the character's own skills for one that is aimed at somebody and still strikes
  // around him. The assertion below ends the test if he knows none.
  for (const std::uint32_t id : Own().State.Skills) {
    const gamedata::SkillRow* skill = skills.SkillById(id);
    if (skill && skill->NeedsTarget && skill->Strikes() && skill->GroundRadius > 0) wide = skill;
  }
  ASSERT_TRUE(wide);
  Session.Send(net::CastSkill{.Skill = wide->Id, .TargetId = enemy.State.UniqueId});
  // Waits for the first harm, at most 200 steps of 50 ms or 10 s. The two seconds after it leave
  // time for blows on the others.
  for (int i = 0; i < 200 && enemy.State.Hp == enemy.State.MaxHp; ++i) Realm.Pass(50ms);
  Realm.Pass(2s);
  EXPECT_LT(enemy.State.Hp, enemy.State.MaxHp);
  EXPECT_LT(caped.State.Hp, caped.State.MaxHp) << "another one whom he may strike";
  EXPECT_EQ(mate.State.Hp, mate.State.MaxHp) << "whatever cape he wears";
  EXPECT_EQ(stranger.State.Hp, stranger.State.MaxHp) << "who only stands by";

  EXPECT_EQ(Rules().RefusalOfBlow(*Own().Body, *mate.Body), Fights::OfTheParty);
  // Striking the stranger is allowed when he is the chosen target, but the check below refuses him
  // as a bystander. That difference is what spares him from the wide skill.
  EXPECT_EQ(Rules().RefusalOfBlow(*Own().Body, *stranger.Body), 0) << "chosen himself";
  EXPECT_FALSE(Rules().MayStrike(*Own().Body, *stranger.Body, false));
  Own().State.CapeKind = 0;
  // Without a cape the level counts, and at 19 even a chosen target is refused.
  Own().State.Level = 19;
  EXPECT_EQ(Rules().RefusalOfBlow(*Own().Body, *stranger.Body), rules::TooYoungToFight);
}

TEST_F(CompanyTest, WhoeverIsToldFirstToEndItHasDoneSo) {
  PracticeCharacter &enemy = Call("Piers", 20), &mate = Call("Isolde", 22);
  const Entity* killer = nullptr;
  const auto died = World().Use<Health>().Died.Subscribe([&](Entity*, Entity* by) { killer = by; });
  // He drinks meanwhile, and is stronger than both.
  const net::HitRecord end{.TargetId = enemy.State.UniqueId, .Ends = true, .Damage = 20};
  Realm.Pass(1s);
  auto& blows = World().Use<Blows>();
  // Both blows say that they end it. The player's is dealt first but lands after 1,000 ms, the
  // mate's after 100 ms. The kill still has to be the player's, as he was told so first.
  blows.ApplyOnArrival(*Own().Body, *enemy.Body, {.ActionTime = 1'000}, {end});
  blows.ApplyOnArrival(*mate.Body, *enemy.Body, {.ActionTime = 100}, {end});
  // Two seconds in all, long enough for the slower blow to land as well.
  for (int i = 0; i < 20; ++i) Realm.Pass(100ms);
  EXPECT_EQ(killer, Own().Body);
}

// Neither blow would do it alone, and the one that does it by what was told lands first.
TEST_F(CompanyTest, TwoWhoEndItTogetherAreToldWhoseItIs) {
  PracticeCharacter& mate = Call("Isolde", 22);
  net::SpawnRecord shown;
  shown.Kind = net::EntityKind::Monster;
  shown.RefId = 1933;
  shown.Position = Own().Body->Walk.At(World().Now());
  shown.Hp = shown.MaxHp = 1'000'000;
  Entity& monster = World().Entities.Add(std::move(shown));
  auto& blows = World().Use<Blows>();
  const Entity* killer = nullptr;
  const auto died = World().Use<Health>().Died.Subscribe([&](Entity*, Entity* by) { killer = by; });
  const gamedata::SkillRow slow{.ActionTime = 1'000, .Hits = 1},
      quick{.ActionTime = 100, .Hits = 1};
  const auto plan = [&](Entity& by, const gamedata::SkillRow& skill) {
    blows.Laid = net::HitRecord{};
    return blows.Plan(by, monster, skill);
  };
  const Blows::Hits first = plan(*Own().Body, slow);
  EXPECT_FALSE(first[0].Ends);
  // If the first blow does 30, the health becomes 31, so that blow leaves 1. The second is planned
  // while the first is still on its way and has to count it in, which makes the second the one
  // that ends it.
  monster.SetHp(first[0].Damage + 1);
  blows.ApplyOnArrival(*Own().Body, monster, slow, first);
  const Blows::Hits second = plan(*mate.Body, quick);
  EXPECT_TRUE(second[0].Ends);
  blows.ApplyOnArrival(*mate.Body, monster, quick, second);
  // The end has been promised to the mate by now, so a further blow planned before either lands
  // must not claim it again.
  EXPECT_FALSE(plan(*Own().Body, slow)[0].Ends) << "it is the other's";
  // Only the quick blow is due by now. It kills although the slow one it counted on hasn't landed
  // yet.
  Realm.Pass(100ms);
  EXPECT_EQ(killer, mate.Body);
  EXPECT_FALSE(monster.Alive()) << "as all were told";
}

// Made-up people are asked, answer by their manner, and are expelled like others.
TEST_F(CompanyTest, WhoIsMadeUpComesAlongAndGoes) {
  PracticeCharacter &isolde = Call("Isolde", 20), &piers = Call("Piers", 20);
  // Isolde's manner is set to accept, while Piers keeps his and lets the question go by.
  isolde.Kept.Of<Manner>().Accepts = true;
  const auto& party = *Session.OwnCharacter().Party;
  for (const PracticeCharacter* one : {&isolde, &piers}) {
    Session.Send(net::FormParty{one->State.UniqueId, net::SharesExperience});
    // Five seconds for each, because made-up people take some time to answer.
    for (int i = 0; i < 5; ++i) Realm.Pass(1s);
  }
  ASSERT_TRUE(party.InParty);
  EXPECT_EQ(party.Members.size(), 2u) << "one of them stays silent";
  Session.Send(net::ExpelFromParty{isolde.Number});
  Realm.Answer();
  // Isolde was the only other member, so expelling her ends the party itself.
  EXPECT_FALSE(party.InParty);
  // Copied before Go, after which the realm no longer has this character.
  const std::uint32_t number = isolde.Number;
  World().Use<StandIns>().Go(isolde);
  EXPECT_EQ(World().Characters.Find(number), nullptr);
  EXPECT_NE(Call("Isolde", 20).Number, number) << "a number is nobody else's, ever";
}

}  // namespace
}  // namespace realm
