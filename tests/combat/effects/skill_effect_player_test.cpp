/*
 * Plays effects on a single creature and looks for them by name among the objects below its body.
 * Named effects are asked for by entity id, so they may come before there is a body; lasting ones
 * are put on again whenever the body is rebuilt, until they are ended or the creature leaves.
 * Other tests cover which way a hit effect faces and how many hit lights burn at once.
 */
#include "combat/effects/skill_effect_player.h"

#include "../../world/entities/game_tester.h"
#include "render/effects/effect_player.h"
#include "render/effects/world_turn.h"
#include "sample/files/models/model_files.h"

namespace combat {
namespace {

constexpr std::uint32_t Ram = 5;

class SkillEffectPlayerTest : public tests::GameTester {
 protected:
  SkillEffectPlayerTest() {
    // A plain box is all the creature needs as a model, since only what hangs on its body is
    // looked at.
    sample::Shape box("box");
    box.Box({"wood"}, {-1, 0, -1}, {1, 9, 1});
    ReadGame({"effects"}, sample::ModelFiles("mob/china/mangnyang", {}, {box}));
    auto snapshot = std::make_shared<gamedata::GameSnapshot>(*models_.Data());
    snapshot->Particles = snapshot->Media;
    store_.Use(snapshot);
    registry_.World = &ground_;
    // This fixture has no sound player, so the sounds of effect rows go nowhere.
    effects_.Rows.SoundAtHook = [](std::string_view, engine::Vec3) {};
  }
  // The entity is there at once, its body may come later; tests that need the body wait with
  // AllHaveBodies.
  world::EntityRecord& Spawn() {
    net::SpawnRecord spawn = tests::Somebody(Ram);
    spawn.RefId = 1933;
    registry_.SpawnOrQueue(spawn);
    return *registry_.Entities.Find(Ram);
  }
  // Counts 20 frames to the second, so Play(0.1) steps two frames and Play(6) 120.
  void Play(double seconds) {
    for (int frame = 0; frame < seconds * 20; ++frame) engine_.StepFrame();
  }
  // False as long as there is no body, not only when the effect is missing.
  bool Shows(std::string_view file) {
    const auto* body = registry_.Entities.Find(Ram)->Body.get();
    return body && body->Root().FindBelow("effect " + std::string(file));
  }

  tests::MadeGround ground_;
  render::EffectStore store_{textures_};
  SkillEffectPlayer& effects_ = registry_.AddService<SkillEffectPlayer>(
      SkillEffectPlayer::Services{registry_, models_, store_, engine_.Time(), engine_.Dice()});
};

TEST_F(SkillEffectPlayerTest, ASingleEffectWaitsForTheBodyAndEndsByItself) {
  Spawn();
  EXPECT_FALSE(effects_.PlayNamedEffect(Ram, "SYSTEM_NOTHING"));
  EXPECT_TRUE(effects_.PlayNamedEffect(Ram, "SYSTEM_LEVELUP"));
  ASSERT_TRUE(AllHaveBodies());
  Play(0.1);
  EXPECT_TRUE(Shows("system/levelup.efp"));
  Play(6);
  EXPECT_FALSE(Shows("system/levelup.efp"));
}

TEST_F(SkillEffectPlayerTest, WhatLastsIsPutOnEveryNewBodyUntilItIsEnded) {
  constexpr std::string_view Aura = "SYSTEM_CH_HWANMODE", File = "battle/hwan_1.efp";
  world::EntityRecord& ram = Spawn();
  ASSERT_TRUE(AllHaveBodies());
  effects_.PlayNamedEffect(Ram, Aura, true);
  // Asked for twice but ended once below: a single call to EndNamedEffect must suffice.
  effects_.PlayNamedEffect(Ram, Aura, true);
  Play(5);
  EXPECT_TRUE(Shows(File));
  registry_.Bodies.Rebuild(ram);
  ASSERT_TRUE(AllHaveBodies());
  Play(0.1);
  EXPECT_TRUE(Shows(File));
  effects_.EndNamedEffect(Ram, Aura);
  Play(0.1);
  EXPECT_FALSE(Shows(File));
}

TEST_F(SkillEffectPlayerTest, ADraughtShowsItsOwnEffectAndBreadNone) {
  Spawn();
  ASSERT_TRUE(AllHaveBodies());
  effects_.ShowItemEffect(Ram, 61401);
  EXPECT_TRUE(Shows("item/hp_potion.efp"));
  effects_.ShowItemEffect(Ram, 61453);
  EXPECT_FALSE(Shows("item/mp_potion.efp"));
}

TEST_F(SkillEffectPlayerTest, NothingIsLeftOfOneWhoGoes) {
  Spawn();
  ASSERT_TRUE(AllHaveBodies());
  effects_.PlayNamedEffect(Ram, "SYSTEM_CH_HWANMODE", true);
  registry_.DespawnEntity(Ram, true);
  EXPECT_FALSE(effects_.IsNamedEffectOn(Ram, "SYSTEM_CH_HWANMODE"));
  // The newcomer has the same id, so anything still kept under it would appear on the new body.
  Spawn();
  ASSERT_TRUE(AllHaveBodies());
  Play(0.1);
  EXPECT_FALSE(Shows("battle/hwan_1.efp"));
}

TEST_F(SkillEffectPlayerTest, ABlowShowsFromWhereItCameHoweverTheStruckOneTurns) {
  world::EntityRecord& ram = Spawn();
  ASSERT_TRUE(AllHaveBodies());
  const auto striker = world::BodyModel::NewEmptyBody(models_, "striker");
  // Ten to the left of the ram, which makes the way of the blow (1, 0, 0). That is what the effect
  // must face at both angles.
  striker->Root().SetPosition(ram.Position + engine::Vec3(-10, 0, 0));
  const engine::Object* shown = effects_.Rows.Play(
      {.Attach = EffectPlace::TargetFacing, .Kind = 2, .Effect = "system/levelup.efp"},
      {*striker, &ram});
  ASSERT_TRUE(shown);
  for (const float yaw : {40.0f, 200.0f}) {
    ram.FaceYaw({yaw});
    engine_.StepFrame();
    EXPECT_LT(glm::distance(shown->Forward(), engine::Vec3(1, 0, 0)), 1e-3f) << yaw;
  }
  // It rests when it is over. Whoever shows it next turns it as he likes.
  Play(6);
  ASSERT_TRUE(effects_.PlayNamedEffect(Ram, "SYSTEM_LEVELUP"));
  // The same pointer shows that the resting object was taken again; with a new one, the check for
  // a leftover WorldTurn would prove nothing.
  ASSERT_EQ(ram.Body->Root().FindBelow(shown->Name()), shown);
  EXPECT_FALSE(shown->Find<render::WorldTurn>());
}

// Else a storm on one of them would turn all around him white.
TEST_F(SkillEffectPlayerTest, EachHasOneLightAndFewBurnAtOnce) {
  engine_.Time().SetCaptureRate(20);
  HitLights& lights = effects_.Lights;
  // The light is kept by whom it falls on: five strikes on one body leave one light, ten more
  // bodies only fill up the limit. Each lasts 0.4 s, so after 0.6 s none burns.
  const auto strike = [&](std::uint32_t whom) {
    lights.SpawnHitLight(engine_.Objects(), whom, {0, 5, 0}, {.Red = 255, .Seconds = 0.4f},
                         engine_.Time().Time());
  };
  for (int blow = 0; blow < 5; ++blow) strike(Ram);
  EXPECT_EQ(lights.Burning(), 1u);
  for (std::uint32_t other = 10; other < 20; ++other) strike(other);
  EXPECT_EQ(lights.Burning(), lights.MaxHitLights);
  Play(0.6);
  EXPECT_EQ(lights.Burning(), 0u);
}

}  // namespace
}  // namespace combat
