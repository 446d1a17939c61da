/*
 * Measures what an engine step costs while bodies strike or shoot at each other, and what the same
 * bodies cost when nobody acts. A Brawl builds the setting from sample files: ground, stores,
 * registry and the services that play an action. Frame plays actions at the rate a Fight asks for
 * and then steps the engine; Stand only steps. Measure runs either through a warm-up before it
 * counts time and allocations. Looks times only two step methods of the registry, with or without
 * buffs and states on the bodies.
 */
#include <benchmark/benchmark.h>
#include <filesystem>

#include "combat/actions/action_playback.h"
#include "combat/effects/skill_effect_player.h"
#include "combat/looks/body_changes.h"
#include "combat/looks/hawks.h"
#include "combat/looks/lasting_looks.h"
#include "combat/looks/stall_watch.h"
#include "combat/sounds/body_sounds.h"
#include "engine/core/allocations.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/format_keys.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/table_files.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_store.h"
#include "render/sound/sound_player.h"
#include "sample/files/game_files.h"
#include "world/entities/entity_manager.h"

// Frames of the registry with what fights start in them, without the drawing; beside them, as many
// bodies that only stand.
namespace {

using engine::Vec3;

constexpr int WarmUp = 1200;

struct Fight {
  int Bodies;
  double ActionsASecond;
  std::uint32_t Weapon, Skill;
  float Apart = 15;
  // Rows hold ten bodies, so the 30 of Arrows is three rows on, 3 * 60 = 180 away, except where
  // the numbers wrap.
  int Away = 1;  // the target, by its number
  int Rate = 60;
};
// Three blows with each action.
constexpr Fight Close{60, 200, 71, 77};
// Always ten swings that are seen; so slow that three poses are taken of each.
constexpr Fight Swings{10, 20, 71, 77, 15, 1, 20};
// About a hundred arrows in the air. So many archers that each has the time to let go of his.
constexpr Fight Arrows{200, 170, 4182, 70, 60, 30};

// The registry gets a pointer to it, so it has to outlive the registry; Brawl declares it before
// the engine for that.
struct Plain final : world::EntityGround {
  bool IsDungeon() const override { return false; }
  Vec3 RegionOrigin(int column, int row) const override {
    return {column * 1920.0f, 0, row * 1920.0f};
  }
  float FloorAt(Vec3) const override { return 0; }
  Vec3 GroundNormal(Vec3) const override { return {0, 1, 0}; }
};

// Each call writes the sample files anew and removes the folder before it returns, so nothing
// later can open one of them by its path.
std::shared_ptr<const gamedata::GameSnapshot> Files() {
  constexpr std::string_view Subjects[] = {"people",    "weapons", "texts",
                                           "creatures", "items",   "places",
                                           "skills",    "effects", "effect pictures"};
  const auto folder = std::filesystem::temp_directory_path() / "tornvale-fights-bench";
  sample::WriteSampleGame(folder, sample::GameSize::Sample, Subjects);
  const auto open = [&](const char* name) {
    return std::make_shared<gamedata::Pk2Archive>(folder / name, gamedata::FormatKeys());
  };
  auto snapshot = std::make_shared<gamedata::GameSnapshot>();
  snapshot->Data = open("Data.pk2");
  snapshot->Particles = open("Particles.pk2");
  // One archive serves as both, and it must be set before the next statement, which reads the
  // tables through Texts.
  snapshot->Media = snapshot->Texts = open("Media.pk2");
  snapshot->Reference = gamedata::LoadReferenceData(gamedata::TableFiles(*snapshot->Texts), {},
                                                    gamedata::TextLanguage::English);
  std::filesystem::remove_all(folder);
  return snapshot;
}

class Brawl {
 public:
  // The stores get their data and the registry its ground before the first spawn. At the end
  // frames are stepped until no entity is without a Body, so a fight starts with everybody in
  // place; a body that never came would keep that loop going.
  explicit Brawl(const Fight& fight) : fight_(fight) {
    const auto data = Files();
    textures_.Use(data);
    models_.Use(data);
    store_.Use(data);
    registry_.World = &ground_;
    engine_.Time().SetCaptureRate(fight.Rate);
    for (int id = 1; id <= fight.Bodies; ++id) {
      net::SpawnRecord spawn;
      spawn.Kind = net::EntityKind::Character;
      spawn.UniqueId = static_cast<std::uint32_t>(id);
      spawn.RefId = 1907;
      spawn.WornItems = {net::WornItem{fight.Weapon, 0}};
      // The three hits of an action carry 51 damage together, so a billion lasts for over 19
      // million actions on one body.
      spawn.Hp = spawn.MaxHp = 1'000'000'000;
      // Number 1 stands in column 1 of row 0, number 10 in column 0 of row 1.
      spawn.Position.X = static_cast<float>(id % 10) * fight.Apart;
      spawn.Position.Z = static_cast<float>(id / 10) * fight.Apart;
      registry_.SpawnOrQueue(spawn);
    }
    while (registry_.Entities.First([](const auto& one) { return !one.Body; })) engine_.StepFrame();
    blow_.SkillId = fight.Skill;
    blow_.HitsPerTarget = 3;
    blow_.Hits.resize(3);
  }

  // The fraction left in due_ goes over to the next frame. Close adds 200 / 60, about 3.33, so a
  // frame plays three actions and now and then four; Swings adds exactly one.
  void Frame() {
    for (due_ += fight_.ActionsASecond / fight_.Rate; due_ >= 1; --due_) {
      const auto bodies = static_cast<std::uint32_t>(fight_.Bodies);
      const std::uint32_t caster = next_++ % bodies + 1;
      blow_.CasterId = caster;
      // Numbers start at 1, so the sum is done from 0: caster 200 of 200 with Away 30 gives (199 +
      // 30) % 200 + 1 = 30.
      blow_.TargetId = (caster - 1 + static_cast<std::uint32_t>(fight_.Away)) % bodies + 1;
      blow_.CastId = next_;
      for (net::HitRecord& hit : blow_.Hits) hit = {.TargetId = blow_.TargetId, .Damage = 17};
      playback_.PlaySkillAction(blow_);
    }
    engine_.StepFrame();
  }
  void Stand() { engine_.StepFrame(); }
  bool IsSomethingInTheAir() const { return objects_.Find("flight") != nullptr; }

  // Three skills and two states on everybody.
  void Bless() {
    constexpr std::uint32_t Burning = 0x8, Poisoned = 0x10;
    registry_.AddService<combat::BodyChanges>(registry_, effects_.Traits);
    auto& watch = registry_.AddService<combat::StallWatch>(registry_, engine_);
    registry_.AddService<combat::LastingLooks>(registry_, effects_, engine_.Time(), watch);
    registry_.AddService<combat::Hawks>(registry_, effects_.Traits, effects_.Rows);
    // Runs on across the bodies, so no two buffs share a token: 1 to 3 on the first body, 4 to 6
    // on the second.
    std::uint32_t token = 0;
    registry_.Entities.Each([&](world::EntityRecord& one) {
      for (const std::uint32_t skill : {134u, 140u, 183u})
        one.Spawn.Buffs.push_back({skill, ++token, 0});
      registry_.States.PutStates(one.UniqueId(), {Burning | Poisoned, {}});
    });
  }
  // The registry's own part of a frame, in seconds.
  double Registry() {
    // The engine's step comes before the watch starts, so its cost isn't in the result.
    engine_.StepFrame();
    const engine::Stopwatch time;
    registry_.OnFrame();
    registry_.OnLateStep();
    return time.Seconds();
  }

 private:
  // Members are made in this order and several take references to those above them, so moving one
  // can hand out something that isn't made yet. Destruction runs the other way.
  const Fight fight_;
  engine::Display screen_{{.width = 64, .height = 64, .Window = false}};
  Plain ground_;
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  engine::Scene& objects_ = engine_.Objects();
  gamedata::GameTextures textures_;
  world::ModelStore models_{objects_, textures_};
  const world::EntitySettings settings_;
  gamedata::GameDataContext data_{{}, engine_.Texts()};
  render::EffectStore store_{textures_};
  render::SoundPlayer sounds_{data_, engine_.Sounds(), engine_.Dice()};
  world::EntityManager& registry_ =
      engine_.Objects().Create("Entities").Add<world::EntityManager>(engine_, models_, settings_);
  combat::SkillEffectPlayer& effects_ = registry_.AddService<combat::SkillEffectPlayer>(
      combat::EffectServices{registry_, models_, store_, engine_.Time(), engine_.Dice()});
  combat::BodySounds& bodySounds_ =
      registry_.AddService<combat::BodySounds>(registry_, models_, sounds_);
  combat::ActionPlayback& playback_ = registry_.AddService<combat::ActionPlayback>(
      combat::ActionPlayback::Services{.Registry = registry_,
                                       .Models = models_,
                                       .Effects = effects_,
                                       .Sounds = bodySounds_,
                                       .Time = engine_.Time(),
                                       .Dice = engine_.Dice()});
  net::ActionRecord blow_;
  double due_ = 0;
  std::uint32_t next_ = 0;
};

// The count of allocations starts after the warm-up, so setting up isn't in it, and kAvgIterations
// turns the difference into allocations for one frame.
template <class Frame>
void Measure(benchmark::State& state, const Frame& frame) {
  for (int i = 0; i < WarmUp; ++i) frame();
  const std::int64_t before = engine::Allocations::SoFar().Count;
  for (auto _ : state) frame();
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(engine::Allocations::SoFar().Count - before),
                         benchmark::Counter::kAvgIterations);
}

void Fights(benchmark::State& state, const Fight& fight) {
  Brawl brawl(fight);
  Measure(state, [&] { brawl.Frame(); });
  state.counters["flies"] = brawl.IsSomethingInTheAir();
}
// The base line for Fights with the same Fight: what the two differ by is the cost of the actions.
void Stands(benchmark::State& state, const Fight& fight) {
  Brawl brawl(fight);
  Measure(state, [&] { brawl.Stand(); });
}

constexpr Fight Crowd{100, 0, 71, 77};
void Looks(benchmark::State& state) {
  constexpr int Settles = 200;
  Brawl brawl(Crowd);
  if (state.range(0) != 0) brawl.Bless();
  for (int i = 0; i < Settles; ++i) brawl.Stand();
  for (auto _ : state) state.SetIterationTime(brawl.Registry());
}
// UseManualTime takes the seconds from SetIterationTime; without it the untimed step in Registry
// would count too.
BENCHMARK(Looks)->Arg(0)->Arg(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

BENCHMARK_CAPTURE(Fights, Close, Close)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Stands, Close, Close)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Fights, Swings, Swings)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Stands, Swings, Swings)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Fights, Arrows, Arrows)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Stands, Arrows, Arrows)->Unit(benchmark::kMicrosecond);

}  // namespace
