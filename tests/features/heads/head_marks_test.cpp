/*
 * Checks the signs over heads: quest marks, capes, stalls, capture marks and the choice among
 * several. The fixture makes a small game with box models and effect files, and links registry and
 * marks to one session. Tests raise server messages there, let frames pass and look for the effect
 * below the entity's body, or count live objects to see that nothing stays behind.
 */
#include "features/heads/head_marks.h"

#include "../../world/entities/game_tester.h"
#include "net/records/capes.h"
#include "net/records/outward_changes.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "render/effects/effect_store.h"
#include "sample/files/models/model_files.h"

namespace features {
namespace {

using net::EntityKind;

constexpr std::uint32_t Anwen = 5, Corwin = 6;

class HeadMarksTest : public tests::GameTester {
 protected:
  HeadMarksTest() {
    sample::Shape box("box");
    box.Box({"wood"}, {-1, 0, -1}, {1, 9, 1});
    sample::GameFiles files = sample::ModelFiles("mob/china/mangnyang", {}, {box});
    for (auto& file : sample::ModelFiles("item/china/item/cj_store", {}, {box}))
      files.push_back(std::move(file));
    ReadGame({"effects"}, files);
    auto snapshot = std::make_shared<gamedata::GameSnapshot>(*models_.Data());
    // The effect files were written among the media, so particles are looked up there too.
    snapshot->Particles = snapshot->Media;
    store_.Use(snapshot);
    registry_.World = &ground_;
    // The registry listens before the marks do, so an entity is up to date when a mark for it is
    // handled.
    registry_.OnSession(session_);
    marks_.OnSession(session_);
    marks_.OnRegistry(registry_);
  }
  // Brings somebody in and waits for the body, since signs hang on it. The reference is to the
  // registry's own record and is of no use after a despawn.
  world::EntityRecord& Come(std::uint32_t id, EntityKind kind) {
    net::SpawnRecord spawn = tests::Somebody(id, kind);
    spawn.RefId = 1933;
    registry_.SpawnOrQueue(spawn);
    EXPECT_TRUE(AllHaveBodies());
    return *registry_.Entities.Find(id);
  }
  // At 20 frames a second: half a second is 10 frames.
  void Play(double seconds) {
    for (int frame = 0; frame < seconds * 20; ++frame) engine_.StepFrame();
  }
  // Lets half a second pass first, so that an effect can load or an old one can go. The entity
  // must have a body.
  bool Shows(std::uint32_t id, std::string_view file) {
    Play(0.5);
    return registry_.Entities.Find(id)->Body->Root().FindBelow("effect " + std::string(file));
  }

  tests::MadeGround ground_;
  net::GameSession session_;
  render::EffectStore store_{textures_};
  HeadMarks marks_{store_, models_};
};

TEST_F(HeadMarksTest, AQuestsSignChangesAndComesBackWithANewBody) {
  constexpr std::string_view Start = "system/system_questmark_start.efp",
                             End = "system/system_questmark_end.efp";
  // Raised before she is there, so the marks have to be remembered. Key 1 is lowest but has no
  // flags and is not shown, which leaves key 2 before key 5.
  session_.Raise(net::QuestMarksReceived{{{.Key = 5, .EntityId = Anwen, .Flags = 2, .Kind = 3},
                                          {.Key = 2, .EntityId = Anwen, .Flags = 2, .Kind = 1},
                                          {.Key = 1, .EntityId = Anwen, .Flags = 0, .Kind = 2}}});
  world::EntityRecord& anwen = Come(Anwen, EntityKind::Npc);
  EXPECT_TRUE(Shows(Anwen, Start)) << "she came after the list, and its lowest shown key counts";
  // The old body goes with all that hung on it, so the sign must be put on the new one.
  registry_.Bodies.Rebuild(anwen);
  ASSERT_TRUE(AllHaveBodies());
  EXPECT_TRUE(Shows(Anwen, Start));
  // A new list replaces the old one as a whole; the marks are not added to those before.
  session_.Raise(net::QuestMarksReceived{{{.EntityId = Anwen, .Flags = 2, .Kind = 3}}});
  EXPECT_TRUE(Shows(Anwen, End));
  EXPECT_FALSE(Shows(Anwen, Start));
  session_.Raise(net::QuestMarksReceived{});
  EXPECT_FALSE(Shows(Anwen, End));
  EXPECT_EQ(registry_.Attached.CountOn(Anwen), 0u);
}

TEST_F(HeadMarksTest, CapesAndStallsFollowWhatTheServerSays) {
  const world::EntityRecord& corwin = Come(Corwin, EntityKind::Character);
  session_.Raise(net::ChangeStarted{.UniqueId = Corwin, .Seconds = 10});
  EXPECT_EQ(registry_.Countdowns.SecondsLeft(Corwin), 10);
  // The cape has arrived, which ends the countdown of 10 seconds at once.
  session_.Raise(net::CapeChanged{Corwin, 1});
  EXPECT_EQ(registry_.Countdowns.SecondsLeft(Corwin), 0);
  EXPECT_TRUE(Shows(Corwin, "system/freebattle_red_keep.efp"));
  // No message follows this change: the marks must notice by themselves that the side now forbids
  // the cape.
  registry_.Side.OwnFortressSide = [] { return world::FortressSide{true, true}; };
  EXPECT_FALSE(Shows(Corwin, "system/freebattle_red_keep.efp"));
  session_.Raise(net::CapeChanged{Corwin, 6});

  // Counted with the last cape already set, so that only the stall can add to it.
  const std::size_t objects = engine_.Objects().LiveObjects();
  session_.Raise(net::StallSign{Corwin, "Wool", 0});
  EXPECT_TRUE(Plays([&] { return engine_.Objects().LiveObjects() > objects; }));
  EXPECT_EQ(registry_.Attached.CountOn(Corwin), 1u);
  EXPECT_EQ(corwin.Spawn.StallTitle, "Wool");
  // An empty title closes the stall.
  session_.Raise(net::StallSign{Corwin, "", 0});
  Play(0.2);
  EXPECT_EQ(engine_.Objects().LiveObjects(), objects);
}

TEST_F(HeadMarksTest, WhoeverTheServerMarksIsMarked) {
  Come(Corwin, EntityKind::Monster);
  session_.Raise(net::HeadMark{Corwin, net::HeadMark::What::Captured, true});
  EXPECT_TRUE(Shows(Corwin, "system/system_capture_mark.efp"));
  session_.Raise(net::HeadMark{Corwin, net::HeadMark::What::Captured, false});
  EXPECT_FALSE(Shows(Corwin, "system/system_capture_mark.efp"));
}

TEST_F(HeadMarksTest, NothingIsLeftOfOneWhoLeaves) {
  // Counted before he comes, so his body has to be gone at the end as well as his signs.
  const std::size_t before = engine_.Objects().LiveObjects();
  const float natural = Come(Corwin, EntityKind::Character).Body->Root().LocalScale().y;
  session_.Raise(net::CapeChanged{Corwin, 3});
  session_.Raise(net::StallSign{Corwin, "Wool", 0});
  session_.Raise(net::EntityResized{Corwin, 2});
  Play(2);
  // The height compared with the one he came with, looked up afresh on each call.
  const auto size = [&] {
    return registry_.Entities.Find(Corwin)->Body->Root().LocalScale().y / natural;
  };
  EXPECT_FLOAT_EQ(size(), 2);
  registry_.Resizes.StartBodyResize(Corwin, 0.5f, 0);
  Play(0.1);
  // The skill's size takes the place of the server's: 0.5 and not 2 * 0.5 = 1.
  EXPECT_FLOAT_EQ(size(), 0.5f);
  registry_.Resizes.EndBodyResize(Corwin, 0);
  Play(0.1);
  EXPECT_FLOAT_EQ(size(), 2) << "as before the skill";
  registry_.DespawnEntity(Corwin, true);
  Play(3);
  EXPECT_EQ(engine_.Objects().LiveObjects(), before);
  // The size is forgotten too, so somebody who later gets this id starts at 1.
  EXPECT_EQ(registry_.Resizes.SizeOf(Corwin), 1);
}

// Flags 6 holds both 2 and 4, and guild war wins over helper. A job suit or a fortress war hides
// the sign that GuildAtWar alone would give. With StateFlag set, flag 2 no longer shows a helper,
// while flag 1 means captured.
TEST(HeadSign, IsTheOneThatMattersMost) {
  const struct {
    HeadSignFacts Facts;
    HeadSign Shown;
  } cases[] = {{{}, HeadSign::None},
               {{.Flags = 2}, HeadSign::Helper},
               {{.Flags = 4}, HeadSign::GuildWar},
               {{.Flags = 6}, HeadSign::GuildWar},
               {{.GuildAtWar = true}, HeadSign::GuildWar},
               {{.GuildAtWar = true, .JobSuit = true}, HeadSign::None},
               {{.GuildAtWar = true, .FortressWar = true}, HeadSign::None},
               {{.Flags = 2, .StateFlag = true}, HeadSign::None},
               {{.Flags = 1, .StateFlag = true}, HeadSign::Captured},
               {{.CapturedKind = true}, HeadSign::Captured}};
  for (const auto& one : cases) EXPECT_EQ(HeadSignOf(one.Facts), one.Shown);
}

}  // namespace
}  // namespace features
