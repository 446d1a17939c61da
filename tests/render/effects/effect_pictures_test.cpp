/*
 * Draws the effects of the sample game and measures the light they add. The fixture writes the
 * sample files into a temporary folder, feeds them to the stores and lays out a grid of places,
 * which PlaceOf maps to the world and LightAt to pixels. Brightness is measured against a dark
 * picture taken before the effect starts, so the camera must not move in between. Further tests
 * cover waiting out of sight, the reuse of ended players and a lamp hidden by a house.
 */
#include <algorithm>
#include <cmath>
#include <fstream>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/device.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/renderer.h"
#include "engine/platform/files.h"
#include "engine/space/collider.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"
#include "options/options_store.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_tuning.h"
#include "render/effects/glow_fade.h"
#include "sample/files/game_files.h"
#include "support/screen_test.h"
#include "support/temporary_folder.h"
#include "world/body/body_model.h"
#include "world/terrain/world_settings.h"

namespace render {
namespace {

using engine::Vec3;

// Every effect of the sample game, each around somebody of a large company. The pictures are there
// to be looked at; the checks catch what must not happen.
class EffectPictures : public tests::ScreenTest {
 protected:
  static constexpr int Columns = 12, Rows = 12, Width = 240, Height = 270;  // a place, in pixels
  static constexpr float Unit = 0.26f;                                      // of the world, a pixel
  static constexpr float Tilt = 25;                                         // degrees, from above

  EffectPictures() : ScreenTest(Columns * Width, Rows * Height) {
    // The global values outlive a single engine, so they are cleared here and again in the
    // destructor; otherwise one test could change the pictures of the next.
    engine::globals = {};
    constexpr std::string_view Subjects[] = {"people", "effect pictures", "effects"};
    auto snapshot = std::make_shared<gamedata::GameSnapshot>();
    for (const sample::GameFile& file : sample::MakeGameFiles(Subjects)) {
      const auto path = folder_ / (file.In == sample::Place::Particles ? "p" : "d") / file.Path;
      engine::MakeFolders(path.parent_path());
      std::ofstream(path) << engine::AsText(file.Bytes);
      if (file.Path.ends_with(".efp")) names_.push_back(file.Path);
    }
    snapshot->Data = std::make_shared<gamedata::FolderArchive>(folder_ / "d");
    snapshot->Particles = std::make_shared<gamedata::FolderArchive>(folder_ / "p");
    textures_.Use(snapshot);
    models_.Use(snapshot);
    store_.Use(snapshot);
    // One frame is one effect tick, however long it really takes, so the tests can count time in
    // calls of StepFrame.
    engine_.Time().SetCaptureRate(EffectTicksPerSecond);

    ground_ = engine::Material::Make("Unlit/Texture");
    ground_->Set("_Color", engine::Color::Rgb(0x3A4430));
    engine::Object& meadow = engine_.Objects().Create("Meadow");
    meadow.SetLocalScale(Vec3(4000));
    meadow.SetRotation(engine::Quat(Vec3(glm::radians(90.0f), 0, 0)));
    meadow.Add<engine::Renderer>(engine::Mesh::Square(), *ground_);
  }
  ~EffectPictures() override { engine::globals = {}; }

  // Numbers run from the back left, row by row. Place 0 is 5.5 places left and 5.5 back: x = -5.5
  // * 240 * 0.26 = -343.2 and z = 5.5 * 270 * 0.26 / sin(25 degrees), about 914. The division
  // makes up for the slanting view, which shortens depth on the ground, so that a row is still 270
  // pixels high.
  Vec3 PlaceOf(int number) const {
    const float across = static_cast<float>(number % Columns) - (Columns - 1) / 2.0f;
    const float back = (Rows - 1) / 2.0f - static_cast<float>(number / Columns);
    return {across * Width * Unit, 0, back * Height * Unit / std::sin(glm::radians(Tilt))};
  }
  // Without perspective, so that a pixel is Unit wide at any depth and the places stay on their
  // pixels. The eye aims at a point 14 above the ground, which puts feet about 49 pixels below the
  // middle of a place and leaves room for what hangs over a head.
  engine::Camera& LookAtAll() {
    constexpr float Away = 1500;
    engine::Object& eye = engine_.Objects().Create("Eye");
    auto& camera = eye.Add<engine::Camera>();
    const engine::Vec2 half = engine::Vec2(Columns * Width, Rows * Height) * (Unit / 2);
    camera.SetProjection(glm::ortho(-half.x, half.x, -half.y, half.y, 1.0f, 2 * Away));
    const float tilt = glm::radians(Tilt);
    const Vec3 middle(0, 14, 0);
    eye.SetPosition(middle + Vec3(0, std::sin(tilt), -std::cos(tilt)) * Away);
    eye.LookAt(middle);
    return camera;
  }
  // How much of one place is lit, from 0 to 1.
  static double LightAt(int number, const engine::Picture& picture) {
    // Row 0 of the picture is its top, where PlaceOf puts the first places. Place 13 is column 1
    // of row 1 and begins at pixel 240, 270. A white pixel sums to 3 * 255 = 765, hence the
    // divisor.
    double sum = 0;
    for (int y = 0; y < Height; ++y)
      for (int x = 0; x < Width; ++x) {
        const std::uint8_t* pixel =
            picture.At(number % Columns * Width + x, number / Columns * Height + y);
        sum += pixel[0] + pixel[1] + pixel[2];
      }
    return sum / (765.0 * Width * Height);
  }

  tests::TemporaryFolder folder_;
  // The order of these members matters: the stores below are built from the engine's objects and
  // the textures, so they are made after them and destroyed before them.
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  gamedata::GameTextures textures_;
  world::ModelStore models_{engine_.Objects(), textures_};
  EffectStore store_{textures_};
  std::vector<std::string> names_;
  std::unique_ptr<engine::Material> ground_;
};

TEST_F(EffectPictures, EveryEffectShows) {
  ASSERT_LE(names_.size(), static_cast<std::size_t>(Columns * Rows));
  store_.DefaultSeed = 1;  // the same pictures each time
  std::vector<std::unique_ptr<world::BodyModel>> bodies;
  for (std::size_t i = 0; i < names_.size(); ++i) {
    std::string error;
    bodies.push_back(world::BodyModel::LoadBody(models_, "res/char/man_02.bsr", error));
    ASSERT_NE(bodies.back(), nullptr) << error;
    bodies.back()->Root().SetPosition(PlaceOf(static_cast<int>(i)));
  }
  engine::Camera& camera = LookAtAll();
  const auto drawsOf = [&camera] {
    const std::int64_t before = engine::device.Counters.DrawCalls;
    camera.Render();
    return engine::device.Counters.DrawCalls - before;
  };
  const std::int64_t draws = drawsOf();
  const engine::Picture dark = screen_.Read();

  EffectPlayer* player = nullptr;
  for (std::size_t i = 0; i < names_.size(); ++i) {
    const Vec3 chest(0, 12, -4), head(0, 24, 0);
    const bool hangs =
        names_[i].starts_with("system/freebattle") || names_[i].starts_with("map/") ||
        (names_[i].starts_with("system/system_") && names_[i].ends_with("mark.efp")) ||
        names_[i].starts_with("system/system_questmark");
    player = EffectPlayer::PlayEffect(store_, names_[i], bodies[i]->Root(), 1,
                                      hangs                          ? head
                                      : names_[i].starts_with("hit") ? chest
                                                                     : Vec3(0));
    ASSERT_NE(player, nullptr) << names_[i];
  }
  std::vector<double> light(names_.size());
  // The ages must rise, as the loop can only step forwards. The player started last serves as the
  // clock for the others, which began in the same frame.
  for (const int age : {4, 10, 18, 30}) {
    while (player->TicksDone() < age) engine_.StepFrame();
    camera.Render();
    const engine::Picture lit = screen_.Read();
    // Keeps the brightest of the four ages, since an effect may be dark at some of them.
    for (int i = 0; i < static_cast<int>(light.size()); ++i)
      light[i] = std::max(light[i], LightAt(i, lit) - LightAt(i, dark));
    tests::SavePicture("effects-" + std::to_string(age), lit);
  }
  EXPECT_LT(drawsOf(), draws + 25) << "most of their pictures lie on one sheet";
  for (std::size_t i = 0; i < light.size(); ++i) {
    // The lower bound is worth about 6.5 white pixels of the 64800 in a place, enough to tell that
    // something shows; the upper one catches an effect that floods its place.
    EXPECT_GT(light[i], 0.0001) << names_[i];
    EXPECT_LT(light[i], 0.5) << names_[i];
  }
}

TEST_F(EffectPictures, ATorchWaitsWhileNobodySeesItsBearer) {
  std::string error;
  const auto bearer = world::BodyModel::LoadBody(models_, "res/char/man_02.bsr", error);
  ASSERT_NE(bearer, nullptr) << error;
  bearer->Root().SetPosition(PlaceOf(0));
  engine::Camera& camera = LookAtAll();
  camera.Render();
  const engine::Picture dark = screen_.Read();
  constexpr float Sight = 4000;
  EffectPlayer* const torch =
      EffectPlayer::PlayEffect(store_, "item/torch.efp", bearer->Root(), 1, Vec3(0, 12, -4), Sight);
  ASSERT_NE(torch, nullptr);
  torch->Of = *bearer;
  torch->OnlyWithBody = true;
  const auto look = [&] {
    bearer->SetCulled(false);
    engine_.StepFrame();
    camera.Render();
    EXPECT_GT(LightAt(0, screen_.Read()) - LightAt(0, dark), 0.0001);
    return torch->TicksWorked();
  };
  const auto lookAway = [&](int frames) {
    bearer->SetCulled(true);
    for (int frame = 0; frame < frames; ++frame) engine_.StepFrame();
  };
  lookAway(100);
  EXPECT_EQ(torch->TicksWorked(), 0);
  // One visible frame brings more than 30 ticks: the torch works ahead until it burns in full,
  // though it has just begun.
  const int flaring = look();
  EXPECT_GT(flaring, 30) << "it burns as if it had never waited";
  lookAway(100);
  // The 100 missed frames are not caught up; two ticks leave room for the frame in which it is
  // seen again.
  EXPECT_LE(look(), flaring + 2) << "and makes up for nothing";

  const engine::Handle spark(
      EffectPlayer::PlayEffectOneShot(store_, "hiteffect/hit.efp", bearer->Root()));
  spark->Of = *bearer;
  spark->OnlyWithBody = true;
  // A one-shot effect lets its time run even unseen, so it ends, but it does no work for it.
  lookAway(100);
  EXPECT_TRUE(spark->Finished()) << "in its time, though nobody saw it";
  EXPECT_EQ(spark->TicksWorked(), 0);
}

TEST_F(EffectPictures, WhatWasEndedPlaysAgainAsIfItWereNew) {
  store_.DefaultSeed = 1;
  engine::Camera& camera = LookAtAll();
  camera.Render();
  const engine::Picture dark = screen_.Read();
  constexpr float Fade = 0.5f;
  const EffectPlayer* first = nullptr;
  double light[2];
  // Both rounds use the same seed and the same number of frames, each at its own post; the second
  // must be handed the player that the first one ended.
  for (const int place : {0, 1}) {
    engine::Object& post = engine_.Objects().Create("Post");
    post.SetPosition(PlaceOf(place) + Vec3(0, 12, 0));
    EffectPlayer* const torch = EffectPlayer::PlayEffect(store_, "item/torch.efp", post);
    ASSERT_NE(torch, nullptr);
    if (first) EXPECT_EQ(torch, first);
    first = torch;
    for (int frame = 0; frame < 30; ++frame) engine_.StepFrame();
    camera.Render();
    light[place] = LightAt(place, screen_.Read()) - LightAt(place, dark);
    torch->SetEffectFades(0, Fade);
    // The second call comes while the fade is under way and must not cut it short.
    for (int time = 0; time < 2; ++time) EffectPlayer::EndEffect(&torch->Owner());
    EXPECT_TRUE(torch->Owner().Active()) << "it fades";
    for (int frame = 0; frame < 12; ++frame) engine_.StepFrame();
    EXPECT_FALSE(torch->Owner().Active());
    EffectPlayer::EndEffect(&torch->Owner());  // and rests only once
  }
  EXPECT_GT(light[0], 0.0001);
  EXPECT_NEAR(light[1] / light[0], 1, 0.05) << "nothing is left of how it faded";
  engine::Object& post = engine_.Objects().Create("Post");
  // Had the extra call above put the player to rest twice, both of these would get the same one.
  EXPECT_NE(EffectPlayer::PlayEffect(store_, "item/torch.efp", post),
            EffectPlayer::PlayEffect(store_, "item/torch.efp", post));
}

// A lamp burns at night, and fades while a house stands before it.
TEST_F(EffectPictures, ALampFadesBehindAHouse) {
  options::OptionsStore options(engine_.Stored(), engine_.Pacing(), engine_.Phone());
  world::WorldSettings settings;
  // The lamp's world is const but follows settings, as the later change of the hour shows, so
  // settings has to outlive the lamp.
  const auto world = std::make_shared<const GlowWorld>(GlowWorld{settings, options, {}});
  engine::Object& post = engine_.Objects().Create("Post");
  post.SetPosition({0, 20, 0});
  auto* lamp = EffectPlayer::PlayEffect(store_, "map/lantern.efp", post);
  ASSERT_NE(lamp, nullptr);
  GlowFade::AttachGlowFade(*lamp, {.GlowLevel = 4, .Timed = true}, world);
  const auto& glow = *lamp->Owner().Find<GlowFade>();
  engine::Camera& camera = LookAtAll();
  camera.IsMain = true;
  const auto after = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      engine_.StepFrame();
      camera.Render();
    }
    return glow.Alpha();
  };
  EXPECT_EQ(after(20), 0) << "it is noon";
  settings.TimeOfDay = 0.9f;
  EXPECT_EQ(after(30), 1);
  engine::Object& house = engine_.Objects().Create("House");
  // Halfway between lamp and eye. The house has a collider and no renderer, so it is the collider
  // that hides the lamp, not anything drawn.
  house.SetPosition((post.Position() + camera.Owner().Position()) / 2.0f);
  house.SetLocalScale(Vec3(60));
  house.Add<engine::BoxCollider>();
  EXPECT_EQ(after(30), 0);
  house.Destroy();
  EXPECT_EQ(after(30), 1);
}

}  // namespace
}  // namespace render
