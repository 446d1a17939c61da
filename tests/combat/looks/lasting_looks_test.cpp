#include "combat/looks/lasting_looks.h"

#include "../../world/entities/game_tester.h"
#include "combat/effects/skill_effect_player.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/session/game_session.h"
#include "render/effects/effect_store.h"
#include "sample/files/models/model_files.h"

namespace combat {
namespace {

constexpr std::uint32_t Corwin = 5, Frozen = 0x1, Burning = 0x8;

class LastingLooksTest : public tests::GameTester {
 protected:
  LastingLooksTest() {
    sample::Shape box("box");
    box.Box({"wood"}, {-1, 0, -1}, {1, 9, 1});
    ReadGame({"effects", "skills"}, sample::ModelFiles("mob/china/mangnyang", {}, {box}));
    auto snapshot = std::make_shared<gamedata::GameSnapshot>(*models_.Data());
    snapshot->Particles = snapshot->Media;
    store_.Use(snapshot);
    registry_.World = &ground_;
    registry_.OnSession(session_);
    auto& player = registry_.AddService<SkillEffectPlayer>(
        EffectServices{registry_, models_, store_, engine_.Time(), engine_.Dice()});
    registry_.AddService<LastingLooks>(registry_, player, engine_.Time());
    net::SpawnRecord spawn = tests::Somebody(Corwin, net::EntityKind::Character);
    spawn.RefId = 1933;
    registry_.SpawnOrQueue(spawn);
    EXPECT_TRUE(AllHaveBodies());
  }
  void Put(std::uint32_t bits) {
    registry_.States.PutStates(Corwin, {bits, {}});
    Play();
  }
  void Play() {
    for (int frame = 0; frame < 40; ++frame) engine_.StepFrame();
  }
  world::EntityRecord& Him() { return *registry_.Entities.Find(Corwin); }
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
  registry_.Bodies.Rebuild(Him());
  ASSERT_TRUE(AllHaveBodies());
  Play();
  EXPECT_TRUE(Shows("state/freeze.efp") && Shows("state/burn.efp"));
  Put(Burning);
  EXPECT_FALSE(Shows("state/freeze.efp"));
  EXPECT_TRUE(Shows("state/burn.efp"));
  Put(0);
  EXPECT_FALSE(Shows("state/burn.efp"));
  EXPECT_EQ(registry_.Attached.CountOn(Corwin), before);
}

TEST_F(LastingLooksTest, ASkillAndBerserkShowUntilTheyEnd) {
  const auto* shield = models_.Data()->Reference->SkillByCodeName("SKILL_CH_COLD_SHIELD_A_01");
  ASSERT_TRUE(shield);
  net::BuffBegan buff;
  buff.TargetId = Corwin;
  buff.SkillId = shield->Id;
  buff.Token = 9;
  session_.Raise(buff);
  using Change = net::EntityStateChanged::Change;
  session_.Raise(net::EntityStateChanged{Corwin, Change::Visibility, 1});
  Play();
  EXPECT_TRUE(Shows("buff/sea.efp") && Shows("battle/hwan_1.efp"));
  session_.Raise(net::BuffEnded{{9}});
  session_.Raise(net::EntityStateChanged{Corwin, Change::Visibility, 0});
  Play();
  EXPECT_FALSE(Shows("buff/sea.efp") || Shows("battle/hwan_1.efp"));
}

TEST(PulsingTint, GoesThereAndBack) {
  const auto tint = TintOfControl("SCT_MAT,255,0,0,0,0,255,1000");
  ASSERT_TRUE(tint);
  EXPECT_FLOAT_EQ(tint->At(1).b, 1);
  EXPECT_FLOAT_EQ(tint->At(1.5).r, 0.5f);
  EXPECT_FALSE(TintOfControl("SCT_MAT,255,0,0,0,0,255"));
  EXPECT_FALSE(TintOfControl("SCT_SHAKECAM0"));
}

}  // namespace
}  // namespace combat
