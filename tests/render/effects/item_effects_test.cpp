/*
 * Puts a sword on a body, looks for the glow object below the body's root, which is missing at
 * plus 4 and there at plus 5, and then checks that the glow follows the body's visibility and the
 * player's wish.
 */
#include "render/effects/item_effects.h"

#include "../../world/entities/game_tester.h"
#include "engine/graphics/renderer.h"
#include "render/effects/effect_store.h"

namespace render {
namespace {

class ItemEffectsTest : public tests::GameTester {};

TEST_F(ItemEffectsTest, ABladeShinesFromItsPlusOnUnlessThePlayerWantsNone) {
  ReadGame({"features", "effects", "people", "weapons"});
  EffectStore store(textures_);
  auto snapshot = std::make_shared<gamedata::GameSnapshot>(*models_.Data());
  // The effects are read here from among the media, so a copy of the snapshot is given them as its
  // particles; the models' own snapshot stays as it is.
  snapshot->Particles = snapshot->Media;
  store.Use(snapshot);
  bool wanted = true;
  ItemEffects effects(models_, store, [&] { return wanted; });

  std::string error;
  const auto body = world::BodyModel::LoadBody(models_, "res/char/man_02.bsr", error);
  ASSERT_NE(body, nullptr) << error;
  const gamedata::ObjectRow* sword = snapshot->Reference->ObjectByCodeName("ITEM_CH_SWORD_DEF");
  ASSERT_NE(sword, nullptr);
  const auto light = [&] { return body->Root().FindBelow("effect item/weapon_glow_1.efp"); };
  body->WearItem(*sword, world::WeaponSlot, 4);
  EXPECT_FALSE(light());
  body->WearItem(*sword, world::WeaponSlot, 5);
  ASSERT_TRUE(light());

  engine_.StepFrame();
  const auto* shown = light()->Find<engine::Renderer>();
  EXPECT_FALSE(shown->Hidden);
  body->SetSight(world::BodyModel::Sight::State, 0);
  engine_.StepFrame();
  EXPECT_TRUE(shown->Hidden) << "it would tell where somebody invisible stands";

  // Tick asks for the wish again; the glow object stays below the body and is merely switched off.
  wanted = false;
  effects.Tick();
  EXPECT_FALSE(light()->Active());
}

}  // namespace
}  // namespace render
