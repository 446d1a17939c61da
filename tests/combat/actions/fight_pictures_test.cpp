/*
 * Plays whole skills between a fighter and a ram in a rendered scene and follows each from the
 * message that starts it to the last effect that fades. Messages go into the playback, frames are
 * stepped at a fixed rate, and the tests watch the floating numbers to learn when a blow lands.
 * Afterwards they step on until everything should be over and compare the counts of casts, flying
 * things and effects with what was there before. The fixture's services share one registry, so
 * whatever one fight leaves behind would show up in the next.
 */
#include <gmock/gmock.h>

#include "../../world/entities/game_tester.h"
#include "combat/actions/action_playback.h"
#include "combat/effects/skill_effect_player.h"
#include "combat/hits/death_show.h"
#include "combat/sounds/body_sounds.h"
#include "engine/core/allocations.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/renderer.h"
#include "gamedata/store/game_data_context.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_store.h"
#include "render/sound/sound_player.h"

namespace combat {
namespace {

using engine::Vec3;

// Width and Height are the size of the screen and of one tile. A strip holds 6 * 3 = 18 tiles and
// measures 1800 by 690 pixels.
constexpr std::uint32_t Fighter = 2, Ram = 5;
constexpr int Width = 300, Height = 230, Across = 6, Down = 3;

// Close skills of the sample game, moment after moment. The pictures are there to be looked at; the
// checks catch blows that come at the wrong time, and what stays behind.
class FightPictures : public tests::GameTester {
 protected:
  FightPictures() : GameTester(Width, Height) {
    // These values are shared by the whole process, so they are reset here and again in the
    // destructor; else one test would hand its state to the next.
    engine::globals = {};
    ReadGame({"skills", "effects", "effect pictures", "people", "weapons", "clothes", "beasts"});
    // A copy is changed, not the snapshot that models_ holds. The sample game keeps its effect
    // files in Media, so Particles has to point there before the stores take the snapshot.
    auto snapshot = std::make_shared<gamedata::GameSnapshot>(*models_.Data());
    snapshot->Particles = snapshot->Media;
    store_.Use(snapshot);
    textures_.Use(snapshot);
    registry_.World = &ground_;
    auto& scene = engine_.Objects();
    camera_ = &scene.Create("Camera").Add<engine::Camera>();
    camera_->FieldOfView = 34;
    camera_->Background = {0.5f, 0.62f, 0.72f, 1};
    camera_->Owner().SetPosition({44, 26, -34});
    camera_->Owner().LookAt({0, 8, 9});
    meadow_ = engine::Material::Make("Unlit/Texture");
    meadow_->Set("_Color", engine::Color::Rgb(0x6C7A42));
    engine::Object& ground = scene.Create("Ground");
    ground.SetLocalScale(Vec3(400));
    // The square stands upright by itself; a quarter turn about x lays it flat as the ground.
    ground.SetRotation(engine::Quat(Vec3(glm::radians(90.0f), 0, 0)));
    ground.Add<engine::Renderer>(engine::Mesh::Square(), *meadow_);
  }
  ~FightPictures() override { engine::globals = {}; }

  // Puts the fighter at his place and the ram the given distance away; a weapon of 0 leaves his
  // hands empty. The ids are the same on each call, so tests can call it once per fight. A failed
  // ASSERT_TRUE leaves only this function, not the test that called it.
  void Meet(std::uint32_t weapon, float apart = 17) {
    net::SpawnRecord fighter = tests::Somebody(Fighter, net::EntityKind::Character);
    fighter.RefId = 1907;
    if (weapon != 0) fighter.WornItems = {{weapon, 0}};
    fighter.Angle = 0x4000;  // towards the ram
    registry_.SpawnOrQueue(fighter);
    net::SpawnRecord ram = tests::Somebody(Ram);
    ram.RefId = 1933;
    // Far more than the blows here add up to, so that the ram doesn't die of them.
    ram.Hp = ram.MaxHp = 100'000;
    ram.Position = tests::At(0, apart);
    ram.Angle = 0xC000;
    registry_.SpawnOrQueue(ram);
    ASSERT_TRUE(AllHaveBodies());
    for (int frame = 0; frame < 40; ++frame) engine_.StepFrame();  // until they are seen
  }
  // Counts the effects in the whole scene, whoever they belong to. Tests that start with some
  // already there compare with a count taken earlier.
  std::size_t Effects() { return engine_.Objects().FindAll<render::EffectPlayer>().size(); }

  // Renders one frame and copies it row by row, four bytes a pixel, into its tile. Place 7 is
  // column 1 of row 1, so it starts at x 300, y 230. The strip must have been sized beforehand, as
  // nothing here checks the place.
  void Take(engine::Picture& into, int place) {
    camera_->Render();
    const engine::Picture one = screen_.Read();
    for (int y = 0; y < Height; ++y)
      std::copy_n(one.At(0, y), Width * 4,
                  into.At(place % Across * Width, place / Across * Height + y));
  }

  // The order of these members matters, since they are built from top to bottom: the effect player
  // needs store_, the body sounds need sounds_, and the playback takes references to both
  // services.
  tests::MadeGround ground_;
  gamedata::GameDataContext data_{{}, engine_.Texts()};
  render::EffectStore store_{textures_};
  render::SoundPlayer sounds_{data_, engine_.Sounds(), engine_.Dice()};
  SkillEffectPlayer& effects_ =
      registry_.AddService<SkillEffectPlayer>(SkillEffectPlayer::Services{.Scope = registry_,
                                                                          .Models = models_,
                                                                          .Effects = store_,
                                                                          .Time = engine_.Time(),
                                                                          .Dice = engine_.Dice()});
  BodySounds& bodySounds_ = registry_.AddService<BodySounds>(registry_, models_, sounds_);
  ActionPlayback& playback_ =
      registry_.AddService<ActionPlayback>(ActionPlayback::Services{.Registry = registry_,
                                                                    .Models = models_,
                                                                    .Effects = effects_,
                                                                    .Sounds = bodySounds_,
                                                                    .Time = engine_.Time(),
                                                                    .Dice = engine_.Dice()});
  engine::Camera* camera_;
  std::unique_ptr<engine::Material> meadow_;
};

TEST_F(FightPictures, CloseSkills) {
  const struct {
    const char* Name;
    std::uint32_t Weapon, Skill;
    int Hits;
  } fights[] = {{"strike", 71, 2, 1}, {"crescent", 71, 77, 1},  {"millstone", 71, 95, 1},
                {"chain", 71, 90, 4}, {"thrust", 4110, 100, 1}, {"windmill", 4110, 104, 4},
                {"frost", 0, 130, 1}};
  // Fixes each frame at 0.05 s of game time however long it takes to draw, so that frame numbers
  // can be read as times.
  engine_.Time().SetCaptureRate(20);
  for (const auto& fight : fights) {
    Meet(fight.Weapon);
    const std::size_t before = Effects();
    net::ActionRecord started;
    started.SkillId = fight.Skill;
    started.CasterId = Fighter;
    started.TargetId = Ram;
    // The result below names neither skill nor caster; this id alone ties it to the cast.
    started.CastId = 7;
    playback_.PlaySkillAction(started);
    engine::Picture strip{.width = Width * Across, .height = Height * Down};
    // Starting with a size_t keeps the whole product in that type: 4 * 1800 * 690 = 4,968,000
    // bytes.
    strip.Rgba.resize(std::size_t{4} * strip.width * strip.height);
    std::size_t numbers = 0;
    for (int frame = 0; frame < 60; ++frame) {
      if (frame == 4) {  // the server has thought about it
        net::ActionRecord result;
        result.CastId = 7;
        for (int i = 0; i < fight.Hits; ++i)
          result.Hits.push_back({.TargetId = Ram, .Damage = 100u + static_cast<std::uint32_t>(i)});
        if (fight.Skill == 95) result.Hits.front().Kind = net::HitRecord::Way::KnockedDown;
        playback_.PlayActionResult(result);
      }
      engine_.StepFrame();
      // Numbers fade again, so the most seen at one time is kept rather than the count at the end.
      numbers = std::max(numbers, playback_.Show.Numbers.All().size());
      // Every second frame goes into the strip until its 18 tiles are full: frames 0 to 34, ten
      // pictures a second.
      if (frame % 2 == 0 && frame / 2 < Across * Down) Take(strip, frame / 2);
    }
    tests::SavePicture(std::string("fight-") + fight.Name, strip);
    EXPECT_GE(numbers, fight.Hits > 1 ? 3u : 1u) << fight.Name;
    // Ten more seconds, in which motions and effects have to run out before the counts are
    // compared.
    for (int frame = 0; frame < 200; ++frame) engine_.StepFrame();
    EXPECT_EQ(playback_.Casts(), 0u) << fight.Name;
    EXPECT_EQ(effects_.Casts.Count(), 0u) << fight.Name;
    EXPECT_EQ(Effects(), before) << fight.Name;
  }
}

// The blow comes with what flies, though the ram runs.
TEST_F(FightPictures, WhatFlies) {
  const struct {
    const char* Name;
    std::uint32_t Weapon, Skill;
  } fights[] = {{"arrow", 4182, 70},
                {"rain", 4182, 114},
                {"bolt", 0, 130},
                {"ember", 0, 150},
                {"wave", 4110, 107}};
  engine_.Time().SetCaptureRate(20);
  camera_->Owner().SetPosition({130, 60, 30});
  camera_->Owner().LookAt({8, 12, 44});
  for (const auto& fight : fights) {
    Meet(fight.Weapon, 80);
    const std::size_t before = Effects();
    net::ActionRecord started;
    started.SkillId = fight.Skill;
    started.CasterId = Fighter;
    started.TargetId = Ram;
    started.CastId = 7;
    // The result comes along with the start here, so nothing holds up the shot and the time
    // measured is that of the cast and the flight.
    started.Hits = {{.TargetId = Ram, .Damage = 100}};
    playback_.PlaySkillAction(started);
    // Sent aside only after the shot has begun, so the place aimed at and the place struck differ.
    registry_.Entities.Find(Ram)->SlideTo({35, 0, 80}, 3);
    engine::Picture strip{.width = Width * Across, .height = Height * Down};
    strip.Rgba.resize(std::size_t{4} * strip.width * strip.height);
    // Stays 0 until the first number shows. A blow that never lands therefore fails the check
    // below as well, and one that does must come in frame 16 (0.8 s) or later.
    double landed = 0;
    for (int frame = 0; frame < 50; ++frame) {
      engine_.StepFrame();
      if (landed == 0 && !playback_.Show.Numbers.All().empty()) landed = frame * 0.05;
      // The first half second is left out, which gives the 18 tiles to frames 10 to 27.
      if (frame >= 10 && (frame - 10) < Across * Down) Take(strip, frame - 10);
    }
    tests::SavePicture(std::string("flight-") + fight.Name, strip);
    EXPECT_GT(landed, 0.75) << fight.Name;
    for (int frame = 0; frame < 240; ++frame) engine_.StepFrame();
    EXPECT_EQ(playback_.BlowsComing(), 0u) << fight.Name;
    EXPECT_EQ(effects_.Air.Count(), 0u) << fight.Name;
    EXPECT_EQ(Effects(), before) << fight.Name;
  }
}

// Its blow comes once, as long as there is anybody whom it can strike.
TEST_F(FightPictures, WhateverHappensWhileItFlies) {
  engine_.Time().SetCaptureRate(20);
  const auto arrow = [] {
    net::ActionRecord shot;
    shot.SkillId = 70;
    shot.CasterId = Fighter;
    shot.TargetId = Ram;
    shot.CastId = 7;
    shot.Hits = {{.TargetId = Ram, .Damage = 100}};
    return shot;
  };
  // Each case changes something while the arrow is in the air and says how many numbers may be
  // seen at once: none if the one aimed at is gone, one otherwise. A newcomer with the same id
  // counts as somebody else and isn't struck.
  const struct {
    const char* What;
    std::function<void()> Happens;
    std::size_t Numbers;
  } cases[] = {{"the target leaves", [this] { registry_.DespawnEntity(Ram, true); }, 0},
               {"it comes again under its id",
                [this] {
                  // Copied rather than referred to, because the entity it belongs to is removed in
                  // the next step.
                  const net::SpawnRecord again = registry_.Entities.Find(Ram)->Spawn;
                  registry_.DespawnEntity(Ram, true);
                  registry_.SpawnOrQueue(again);
                },
                0},
               {"the target dies", [this] { registry_.Entities.Find(Ram)->Die(); }, 1},
               {"the archer takes a sword",
                [this] {
                  registry_.Looks.Apply(net::WornItemChanged{Fighter, {71, 0}, true});
                },
                1},
               {"the archer leaves", [this] { registry_.DespawnEntity(Fighter, true); }, 1}};
  for (const auto& [what, happens, numbers] : cases) {
    Meet(4182, 150);
    playback_.PlaySkillAction(arrow());
    std::size_t most = 0;
    for (int frame = 0; frame < 60; ++frame) {
      // At 0.8 s, before the frame is stepped. The distance of 150 keeps the arrow in the air
      // until then, which the check on shown confirms for all frames so far.
      if (frame == 16) happens();
      engine_.StepFrame();
      const auto& shown = playback_.Show.Numbers.All();
      EXPECT_TRUE(frame > 16 || shown.empty()) << "it has landed already";
      most = std::max(most, shown.size());
    }
    EXPECT_EQ(most, numbers) << what;
    for (int frame = 0; frame < 240; ++frame) engine_.StepFrame();
    EXPECT_EQ(playback_.BlowsComing(), 0u) << what;
    EXPECT_EQ(effects_.Air.Count(), 0u) << what;
    EXPECT_EQ(Effects(), 0u) << what;
  }
}

// Nobody who stands in the picture has anything to do with these, and yet they are seen.
TEST_F(FightPictures, WhatReachesIntoThePictureFromOutside) {
  engine_.Time().SetCaptureRate(60);
  Meet(4182, 150);
  // Both refer to bodies that belong to their entities, so neither may be used once its entity has
  // been despawned further down.
  world::BodyModel &archer = *registry_.Entities.Find(Fighter)->Body,
                   &ram = *registry_.Entities.Find(Ram)->Body;
  // Gives the picture to compare with: the camera is moved, three frames pass so that the scene
  // settles, and only then is it read.
  const auto look = [this](Vec3 from, Vec3 to) {
    camera_->Owner().SetPosition(from);
    camera_->Owner().LookAt(to);
    for (int frame = 0; frame < 3; ++frame) engine_.StepFrame();
    camera_->Render();
    return screen_.Read();
  };
  // The most pixels that changed in one of so many frames.
  const auto lit = [this](const engine::Picture& before, int frames, const std::string& name) {
    // Compares the first colour byte of each pixel and ignores differences up to 8. The picture is
    // saved at each new maximum, so the file that remains shows the moment with the most change.
    int most = 0;
    for (int frame = 0; frame < frames; ++frame) {
      engine_.StepFrame();
      camera_->Render();
      const engine::Picture now = screen_.Read();
      int changed = 0;
      for (std::size_t at = 0; at < now.Rgba.size(); at += 4)
        changed += std::abs(now.Rgba[at] - before.Rgba[at]) > 8;
      if (changed > most) tests::SavePicture("edge-" + name, now);
      most = std::max(most, changed);
    }
    return most;
  };
  const auto ends = [this] {
    for (int frame = 0; frame < 600 && Effects() > 0; ++frame) engine_.StepFrame();
    return Effects() == 0;
  };

  engine::Picture before = look({25, 12, -60}, {25, 12, 0});
  // Marks the body as out of sight, though its effect reaches into the picture. An effect that
  // were hidden along with its body would leave nothing lit.
  archer.SetCulled(true);
  effects_.Rows.Play({.Kind = 2, .Effect = "system/levelup.efp"}, {.Acting = archer});
  EXPECT_GT(lit(before, 60, "pillar"), 500) << "its caster stands left of the picture";
  archer.SetCulled(false);
  EXPECT_TRUE(ends());

  before = look({20, 8, 30}, {-20, 8, 70});
  net::ActionRecord shot;
  shot.SkillId = 70;
  shot.CasterId = Fighter;
  shot.TargetId = Ram;
  shot.CastId = 7;
  shot.Hits = {{.TargetId = Ram, .Damage = 100}};
  playback_.PlaySkillAction(shot);
  // An arrow covers few pixels, hence a much lower bound than the 500 for the pillar.
  EXPECT_GT(lit(before, 100, "arrow"), 10) << "it comes from behind the camera";
  EXPECT_TRUE(ends());

  before = look({60, 30, 150}, {30, 0, 150});
  engine::Object* const trap =
      effects_.Rows.Play({.Attach = EffectPlace::Ground,
                          .SubKey = {EffectSubKeys::OnGround},
                          .Kind = 2,
                          .Effect = "system/levelup.efp"},
                         {.Acting = archer, .Target = registry_.Entities.Find(Ram), .Loops = true});
  ASSERT_TRUE(trap);
  // Moved to the spot the camera looks at. The effect loops, so it is still there for both checks,
  // and each must find it although one more of the two has gone.
  trap->SetPosition({30, 0, 150});
  ram.SetCulled(true);
  registry_.DespawnEntity(Fighter, true);
  EXPECT_GT(lit(before, 60, "trap"), 500) << "whoever laid it has left";
  registry_.DespawnEntity(Ram, true);
  EXPECT_GT(lit(before, 60, "trap"), 500) << "and whoever it was meant for";
}

// He waits for what comes of it, and then strikes; and each message counts once.
TEST_F(FightPictures, ALateResultStillStrikes) {
  engine_.Time().SetCaptureRate(20);
  Meet(71);
  net::ActionRecord started;
  started.SkillId = 77;
  started.CasterId = Fighter;
  started.TargetId = Ram;
  started.CastId = 7;
  net::ActionRecord result;
  result.CastId = 7;
  result.Hits = {{.TargetId = Ram, .Damage = 100}};
  const world::EntityRecord& fighter = *registry_.Entities.Find(Fighter);
  const auto play = [this](int frames) {
    std::size_t numbers = 0;
    for (int frame = 0; frame < frames; ++frame) {
      engine_.StepFrame();
      numbers = std::max(numbers, playback_.Show.Numbers.All().size());
    }
    return numbers;
  };
  // The same message twice, with the same CastId, makes one cast.
  for (int time = 0; time < 2; ++time) playback_.PlaySkillAction(started);
  EXPECT_EQ(playback_.Casts(), 1u);
  // 50 frames are 2.5 s without a result: no blow lands and he is still acting. This stays below
  // the three seconds after which a cast goes on by itself.
  EXPECT_EQ(play(50), 0u);
  EXPECT_TRUE(fighter.Posture.Acts());
  const auto waits = fighter.Body->LastPlayed();
  for (int time = 0; time < 2; ++time) playback_.PlayActionResult(result);
  // Three frames after the result the motion of the blow has begun, but the blow itself hasn't
  // landed yet. Only the longer run that follows shows its number, and just one, though the result
  // came twice.
  EXPECT_EQ(play(3), 0u);
  EXPECT_NE(fighter.Body->LastPlayed(), waits) << "the blow has a motion";
  EXPECT_EQ(play(40), 1u);
}

// What he gathers stays with him, whatever he puts on meanwhile; and what is sent back flies.
TEST_F(FightPictures, ANewBodyGoesOnWithTheCast) {
  constexpr std::uint32_t FrostLeaf = 130;
  engine_.Time().SetCaptureRate(20);
  Meet(0, 90);
  const std::size_t before = Effects();
  net::ActionRecord started;
  started.SkillId = FrostLeaf;
  started.CasterId = Fighter;
  started.TargetId = Ram;
  started.CastId = 7;
  playback_.PlaySkillAction(started);
  engine_.StepFrame();
  // Taken once the cast has begun. After the rebuild the count must be the same: fewer would mean
  // that the old body took its effects along, more that they were put on twice.
  const std::size_t gathers = Effects();
  EXPECT_GT(gathers, before);
  registry_.Bodies.Rebuild(*registry_.Entities.Find(Fighter));
  ASSERT_TRUE(AllHaveBodies());
  engine_.StepFrame();
  EXPECT_EQ(Effects(), gathers);
  // Ends the cast without a blow; within three seconds all he had gathered must be gone.
  playback_.BreakOff(Fighter);
  for (int frame = 0; frame < 60; ++frame) engine_.StepFrame();
  EXPECT_EQ(Effects(), before);

  // What is sent back needs no cast, as that was broken off above: it names the skill, the body it
  // starts from and whom it hits.
  net::SkillImpactRecord back;
  back.Kind = net::SkillImpactRecord::Way::Returns;
  back.BodyId = Ram;
  back.SkillId = FrostLeaf;
  back.Hits = {{.TargetId = Fighter, .Damage = 100}};
  playback_.ApplyImpact(back);
  int flies = 0;
  // Steps until the first number shows, at most 60 frames so that the loop ends in any case.
  // Between 5 and 19 frames, about 0.25 to 0.95 s, show a flight rather than a blow at once.
  for (; playback_.Show.Numbers.All().empty() && flies < 60; ++flies) engine_.StepFrame();
  EXPECT_GT(flies, 4);
  EXPECT_LT(flies, 20);
}

// Some creatures fall apart; whoever comes as a body has done so long ago.
TEST_F(FightPictures, AStrawManFallsApartOnce) {
  constexpr std::uint32_t Straw = 8;
  // Only this test adds the service, and before the creature is spawned.
  registry_.AddService<DeathShow>(
      EffectServices{registry_, models_, store_, engine_.Time(), engine_.Dice()}, effects_);
  const auto effects = [this](int frames) {
    std::size_t most = 0;
    for (int frame = 0; frame < frames; ++frame) {
      engine_.StepFrame();
      most = std::max(most, Effects());
    }
    return most;
  };
  engine_.Time().SetCaptureRate(20);
  net::SpawnRecord straw = tests::Somebody(Straw);
  straw.RefId = 1947;
  registry_.SpawnOrQueue(straw);
  ASSERT_TRUE(AllHaveBodies());
  EXPECT_EQ(effects(20), 0u);
  registry_.Entities.Find(Straw)->Die();
  // One effect at most within four seconds of the death, and none in the four after that.
  EXPECT_EQ(effects(80), 1u);
  EXPECT_EQ(effects(80), 0u);
  registry_.DespawnEntity(Straw, false);
  // The same creature comes once more, now dead from the start, so no death happens that could be
  // shown.
  straw.LifeState = world::Figure::DeadState;
  registry_.SpawnOrQueue(straw);
  EXPECT_EQ(effects(80), 0u);
}

// Whoever fights for long asks for no more memory, and leaves nothing behind.
TEST_F(FightPictures, ALongFight) {
  Meet(71);
  engine_.Time().SetCaptureRate(60);
  net::ActionRecord blow;
  blow.CasterId = Fighter;
  blow.TargetId = Ram;
  blow.HitsPerTarget = 3;
  std::int64_t before = 0;
  constexpr int Frames = 2400, Settled = 1500;
  for (int frame = 0; frame < Frames; ++frame) {
    // Lists and stores grow during the first 25 s; allocations are counted only for the 15 s after
    // that.
    if (frame == Settled) before = engine::Allocations::SoFar().Count;
    if (frame % 15 == 0) {
      blow.SkillId = frame % 60 == 0 ? 77 : 2;
      // Filling the list anew uses the memory it already has, so the test adds no allocations of
      // its own to the count.
      blow.Hits.assign(3, {.TargetId = Ram, .Damage = 10});
      // With the id of the blow before, the message would pass for a repeated one and start
      // nothing.
      ++blow.CastId;
      playback_.PlaySkillAction(blow);
    }
    engine_.StepFrame();
  }
  constexpr int ListsThatGrow = 5;  // once, at the busiest moment so far
  EXPECT_LE(engine::Allocations::SoFar().Count - before, ListsThatGrow);
  for (int frame = 0; frame < 600; ++frame) engine_.StepFrame();
  EXPECT_EQ(playback_.Casts(), 0u);
  EXPECT_EQ(playback_.BlowsComing(), 0u);
  EXPECT_EQ(Effects(), 0u);
  EXPECT_TRUE(playback_.Show.Numbers.All().empty());
}

}  // namespace
}  // namespace combat
