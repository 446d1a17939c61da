/*
 * Takes one character, and once a second, through buffs and state bits and checks what shows on
 * the body: effects, size, pose, falling leaves and a hawk. The fixture puts the services on one
 * registry, feeds them through the session or the state list, and steps frames before it looks.
 * Some tests also rebuild the body or repeat the skills, to see that looks come back once and
 * leave nothing behind. The plain tests at the end check which look someone hiding gets and how a
 * tint pulses.
 */
#include "combat/looks/lasting_looks.h"

#include "../../world/entities/game_tester.h"
#include "combat/effects/skill_effect_player.h"
#include "combat/looks/body_changes.h"
#include "combat/looks/hawks.h"
#include "combat/looks/stall_watch.h"
#include "engine/core/counters.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/session/game_session.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_store.h"

namespace combat {
namespace {

constexpr std::uint32_t Corwin = 5, Frozen = 0x1, Burning = 0x8;

class LastingLooksTest : public tests::GameTester {
 protected:
  // The snapshot is a copy, so pointing Particles at Media leaves the data held by models_ as it
  // was. The effect player is added first because three of the other services are given it or its
  // Traits and Rows, and the watch must exist before LastingLooks takes it.
  LastingLooksTest() {
    ReadGame({"effects", "skills", "beasts"});
    auto snapshot = std::make_shared<gamedata::GameSnapshot>(*models_.Data());
    snapshot->Particles = snapshot->Media;
    store_.Use(snapshot);
    registry_.World = &ground_;
    registry_.OnSession(session_);
    auto& player = registry_.AddService<SkillEffectPlayer>(
        EffectServices{registry_, models_, store_, engine_.Time(), engine_.Dice()});
    registry_.AddService<BodyChanges>(registry_, player.Traits);
    auto& watch = registry_.AddService<StallWatch>(registry_, engine_);
    registry_.AddService<LastingLooks>(registry_, player, engine_.Time(), watch);
    registry_.AddService<Hawks>(registry_, player.Traits, player.Rows);
    Come(Corwin);
  }
  void Come(std::uint32_t id) {
    net::SpawnRecord spawn = tests::Somebody(id, net::EntityKind::Character);
    spawn.RefId = 1933;
    registry_.SpawnOrQueue(spawn);
    EXPECT_TRUE(AllHaveBodies());
  }
  // An unknown skill ends only this helper, since ASSERT returns from the function it stands in;
  // the test itself goes on without the buff. End must later name the token, not the skill.
  void Begin(std::string_view skill, std::uint32_t token) {
    const auto* row = models_.Data()->Reference->SkillByCodeName(skill);
    ASSERT_TRUE(row);
    net::BuffBegan buff;
    buff.TargetId = Corwin;
    buff.SkillId = row->Id;
    buff.Token = token;
    session_.Raise(buff);
    Play();
  }
  void End(std::uint32_t token) {
    session_.Raise(net::BuffEnded{{token}});
    Play();
  }
  // The bits are the whole state, not an addition: Put(Burning) after Put(Frozen | Burning) ends
  // the freezing.
  void Put(std::uint32_t bits) {
    registry_.States.PutStates(Corwin, {bits, {}});
    Play();
  }
  void Play() {
    for (int frame = 0; frame < 40; ++frame) engine_.StepFrame();
  }
  world::EntityRecord& Him() { return *registry_.Entities.Find(Corwin); }
  // Dereferences what it finds, so the effect must be on the body; Shows is the one to ask when it
  // may be missing.
  render::EffectPlayer* EffectOn(std::string_view file) {
    return Him()
        .Body->Root()
        .FindBelow("effect " + std::string(file))
        ->Find<render::EffectPlayer>();
  }
  bool Shows(std::string_view file) {
    return Him().Body->Root().FindBelow("effect " + std::string(file));
  }

  tests::MadeGround ground_;
  net::GameSession session_;
  render::EffectStore store_{textures_};
};

TEST_F(LastingLooksTest, EachStateShowsUntilItEndsAlsoOnANewBody) {
  const std::size_t before = registry_.Attached.CountOn(Corwin);
  Put(Frozen | Burning);
  EXPECT_TRUE(Shows("state/freeze.efp") && Shows("state/burn.efp"));
  const std::size_t all = registry_.Attached.CountOn(Corwin);
  registry_.Bodies.Rebuild(Him());
  ASSERT_TRUE(AllHaveBodies());
  Play();
  EXPECT_TRUE(Shows("state/freeze.efp") && Shows("state/burn.efp"));
  EXPECT_EQ(registry_.Attached.CountOn(Corwin), all) << "each once";
  Put(Burning);
  EXPECT_FALSE(Shows("state/freeze.efp"));
  EXPECT_TRUE(Shows("state/burn.efp"));
  Put(0);
  EXPECT_FALSE(Shows("state/burn.efp"));
  EXPECT_EQ(registry_.Attached.CountOn(Corwin), before);
}

TEST_F(LastingLooksTest, ASkillAndBerserkShowUntilTheyEnd) {
  Begin("SKILL_CH_COLD_SHIELD_A_01", 9);
  using Change = net::EntityStateChanged::Change;
  session_.Raise(net::EntityStateChanged{Corwin, Change::Visibility, 1});
  Play();
  EXPECT_TRUE(Shows("buff/sea.efp") && Shows("battle/hwan_1.efp"));
  session_.Raise(net::BuffEnded{{9}});
  session_.Raise(net::EntityStateChanged{Corwin, Change::Visibility, 0});
  Play();
  EXPECT_FALSE(Shows("buff/sea.efp") || Shows("battle/hwan_1.efp"));
}

TEST_F(LastingLooksTest, WhoeverIsFrozenStaysAsHeIsUntilItThaws) {
  const world::Yaw before = Him().Facing;
  Put(Frozen);
  const std::string pose = Him().Body->CurrentClipName();
  Him().Destination = Him().Position + engine::Vec3(0, 0, 100);
  Him().PendingYaw = world::Yaw{before.Degrees + 90};
  Him().Act({.Seconds = 1});
  Play();
  EXPECT_EQ(Him().Body->CurrentClipName(), pose);
  EXPECT_EQ(Him().Facing.Degrees, before.Degrees);
  // He counts as walking though pose and facing are held. Had he arrived by now, the thaw could
  // leave him in a standing clip, and the check for another clip below might fail.
  EXPECT_TRUE(Him().Walking()) << "he got there";
  Put(0);
  EXPECT_NE(Him().Body->CurrentClipName(), pose);
  EXPECT_NE(Him().Facing.Degrees, before.Degrees);
}

TEST_F(LastingLooksTest, SomeGrowForAsLongAsTheirSkillLastsAlsoOnANewBody) {
  const float natural = Him().Body->Root().LocalScale().y;
  Begin("SKILL_CH_FIRE_GIANT_A_01", 9);
  EXPECT_FLOAT_EQ(Him().Body->Root().LocalScale().y, 1.5f * natural);
  registry_.Bodies.Rebuild(Him());
  ASSERT_TRUE(AllHaveBodies());
  Play();
  EXPECT_FLOAT_EQ(Him().Body->Root().LocalScale().y, 1.5f * natural);
  End(9);
  EXPECT_FLOAT_EQ(Him().Body->Root().LocalScale().y, natural);
}

TEST_F(LastingLooksTest, LeavesFallOnlyBehindWhoeverWalks) {
  Begin("SKILL_MALL_TRAIL_01", 9);
  const auto leaves = [this] { return EffectOn("buff/leaves.efp")->CountLive().Pieces; };
  EXPECT_EQ(leaves(), 0u);
  const auto walk = [this] {
    Him().Ordered({.Destination = Him().Position + engine::Vec3(0, 0, 60)});
    Play();
  };
  walk();
  EXPECT_GT(leaves(), 0u);
  ASSERT_TRUE(Plays([this] { return !Him().Walking(); }));
  // Without this wait, leaves left over from the first walk could pass for those of the second.
  ASSERT_TRUE(Plays([&] { return leaves() == 0; })) << "they go on falling";
  walk();
  EXPECT_GT(leaves(), 0u) << "he walks again";
}

TEST_F(LastingLooksTest, WhatStandsStillIsMadeAnewButNotForEver) {
  Begin("SKILL_CH_COLD_SHIELD_A_01", 9);
  // Takes a handle, not a pointer, since the effect may be destroyed meanwhile; the handle is then
  // empty and the answer false. A Play is counted as two seconds, and the loop goes on past
  // StallWatch::Longest so that a stall has time to be noticed.
  const auto holds = [this](const engine::Handle<engine::Object>& effect) {
    for (double seconds = 0; seconds < StallWatch::Longest + 2; seconds += 2) Play();
    return static_cast<bool>(effect);
  };
  const auto shown = [this] {
    return engine::Handle<engine::Object>(EffectOn("buff/sea.efp")->Owner());
  };
  EXPECT_TRUE(holds(shown())) << "it was sound";
  const auto stop = [this] { EffectOn("buff/sea.efp")->Driven = true; };  // and nobody drives it
  // The effect made anew runs by itself again, so it must be stopped again. Three times the old
  // one is replaced; the fourth time it stays, which the last check wants.
  for (int time = 0; time < 3; ++time) {
    stop();
    EXPECT_FALSE(holds(shown())) << time;
    EXPECT_TRUE(Shows("buff/sea.efp"));
  }
  stop();
  EXPECT_TRUE(holds(shown())) << "its fault would never be seen";
}

TEST_F(LastingLooksTest, AHawkStrikesOnceAndOneSentAgainStrikesAtOnce) {
  constexpr std::uint32_t Robber = 6;
  Come(Robber);
  registry_.Entities.Find(Robber)->Position = Him().Position + engine::Vec3(60, 0, 0);
  auto& hawks = *registry_.FindService<Hawks>();
  std::vector<std::uint32_t> blows;
  hawks.Strikes = [&](std::uint32_t owner, std::uint32_t, const net::HitRecord& hit) {
    EXPECT_EQ(owner, Corwin);
    EXPECT_EQ(hit.TargetId, Robber);
    blows.push_back(hit.Damage);
  };
  Begin("SKILL_CH_BOW_CALL_A_01", 9);
  ASSERT_EQ(hawks.Count(), 1u);
  hawks.SendBuffHawk(9, Robber, 11);
  EXPECT_TRUE(blows.empty()) << "it has to get there first";
  // The first blow is still under way. Sending the hawk again settles it at once with its own
  // damage, 11, while 22 has yet to fly.
  hawks.SendBuffHawk(9, Robber, 22);
  EXPECT_EQ(blows, std::vector<std::uint32_t>{11});
  Play();
  Play();
  EXPECT_EQ(blows, (std::vector<std::uint32_t>{11, 22}));
  hawks.SendBuffHawk(9, Robber, 33);
  registry_.Entities.Find(Robber)->Die();
  Play();
  EXPECT_EQ(blows.size(), 2u) << "nobody is left whom it could strike";
  End(9);
  EXPECT_EQ(hawks.Count(), 0u);
}

TEST_F(LastingLooksTest, AThousandSkillsLeaveNothingBehind) {
  constexpr std::string_view Counted[] = {"objects", "materials", "meshes", "textures"};
  // A counter that doesn't exist reads as -1, which the check before the long rounds refuses;
  // otherwise -1 would equal -1 and prove nothing.
  const auto counts = [&] {
    std::vector<std::int64_t> all;
    for (const std::string_view name : Counted)
      all.push_back(engine::Counters::Read(name).value_or(-1));
    return all;
  };
  const auto* data = models_.Data()->Reference.get();
  const auto round = [&](std::uint32_t first, int skills) {
    net::BuffEnded ended;
    for (int i = 0; i < skills; ++i) {
      constexpr std::string_view Kinds[] = {"SKILL_CH_COLD_SHIELD_A_01", "SKILL_CH_FIRE_GIANT_A_01",
                                            "SKILL_CH_BOW_CALL_A_01"};
      net::BuffBegan buff;
      buff.TargetId = Corwin;
      buff.SkillId = data->SkillByCodeName(Kinds[i % 3])->Id;
      buff.Token = first + static_cast<std::uint32_t>(i);
      session_.Raise(buff);
      ended.Tokens.push_back(buff.Token);
      // Only some skills get a frame before the next begins. In the first round of 12 these are i
      // = 0, 4 and 8, which are kinds 0, 1 and 2, so one of each kind is the newest when a frame
      // runs.
      if (i % 4 == 0) engine_.StepFrame();
    }
    session_.Raise(ended);
    for (int i = 0; i < 5; ++i) Play();
  };
  round(100, 12);  // what is kept for good is there afterwards
  const auto before = counts();
  ASSERT_THAT(before, testing::Each(testing::Ge(0)));
  for (std::uint32_t i = 1; i <= 10; ++i) round(i * 1000, 100);
  EXPECT_EQ(counts(), before);
}

TEST(LookModeFor, HidesFromStrangersAlone) {
  using enum LookMode;
  using enum net::EntityKind;
  // Reveals works on a monster at 50 but not at 5000, while RevealsPlayers does nothing for a
  // monster and shows a character. A structure looks normal even when it hides.
  const std::pair<LookFacts, LookMode> cases[] = {
      {{.Kind = Character}, Normal},
      {{.Kind = Character, .Hides = true}, Hidden},
      {{.Kind = Character, .Hides = true, .IsFriend = true}, SeenThrough},
      {{.Kind = Monster, .Hides = true, .Reveals = true, .Distance = 50}, SeenThrough},
      {{.Kind = Monster, .Hides = true, .Reveals = true, .Distance = 5000}, Hidden},
      {{.Kind = Monster, .Hides = true, .RevealsPlayers = true}, Hidden},
      {{.Kind = Character, .Hides = true, .RevealsPlayers = true}, SeenThrough},
      {{.Kind = Structure, .Hides = true}, Normal}};
  int number = 0;
  for (const auto& [facts, mode] : cases)
    EXPECT_EQ(LookModeFor(facts), mode) << "case " << number++;
}

TEST(PulsingTint, GoesThereAndBack) {
  // Red to blue in 1000 milliseconds: after 1 s it is all blue, and at 1.5 s it is halfway back,
  // so red is 0.5. Without the last number there is no tint.
  const auto tint = TintOfControl("SCT_MAT,255,0,0,0,0,255,1000");
  ASSERT_TRUE(tint);
  EXPECT_FLOAT_EQ(tint->At(1).b, 1);
  EXPECT_FLOAT_EQ(tint->At(1.5).r, 0.5f);
  EXPECT_FALSE(TintOfControl("SCT_MAT,255,0,0,0,0,255"));
  EXPECT_FALSE(TintOfControl("SCT_SHAKECAM0"));
}

}  // namespace
}  // namespace combat
