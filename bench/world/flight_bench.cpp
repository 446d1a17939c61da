/*
 * Builds a windowless scene of terrain, scenery, sky and camera, and times single frames of it
 * with a stopwatch. The constructor runs frames on the real driver until nothing is left to build,
 * then swaps the global table of GL functions, which the destructor puts back. Both benchmarks go
 * through the same frame step and report the longest frame themselves instead of having the
 * library time their loops.
 */
#include <algorithm>
#include <benchmark/benchmark.h>
#include <cmath>
#include <thread>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/render_world.h"
#include "engine/graphics/shader.h"
#include "gamedata/store/game_textures.h"
#include "options/options_store.h"
#include "render/scene/scenery_looks.h"
#include "render/scene/sky_renderer.h"
#include "vale_files.h"
#include "world/body/body_settings.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

// The first flight of a run, over ten regions of the sample game with all that stands there, up one
// column of the map and down another, a region a second. The driver is an empty one once it has
// compiled the shaders. The time is that of the longest frame; its yardstick is the longest while
// the camera hovers and nothing loads.
namespace {

using engine::Vec3;

class Flight {
 public:
  Flight() {
    camera_.IsMain = true;
    textures_.Use(ValeFiles());
    models_.Use(ValeFiles());
    world_.LoadRegionsAround(1);
    engine::Shader::Find("Tornvale/Lit")->Supported();  // no model stands near the start
    while (world_.IsBuilding() || looks_.IsBuilding(At(0))) Frame(At(0), At(1));
    Frame(At(0), At(1));
    // The swap has to follow the frames above, as shaders compiled after it would reach no driver.
    engine::gl = engine::EmptyGlFunctions();
  }
  // The table is global, so a later Flight would otherwise save the empty functions as its driver.
  // This body runs before the members are destroyed, so they too find the real functions again.
  ~Flight() { engine::gl = driver_; }

  static constexpr int Region = 60, Frames = 10 * Region;  // frames
  // Place on the route, in regions until the last line scales it. Frame 240 is at row 4, column 0;
  // frame 270 at row 4.5, halfway across at column 1; frame 300 at row 4, column 2. From frame 540
  // on the row stays 0, so asking beyond the last frame is fine.
  static Vec3 At(int frame) {
    const float way = static_cast<float>(frame) / Region;
    const float row = way < 4.5f ? way : std::max(0.0f, 9 - way);
    const float column = 2 * std::clamp(way - 4, 0.0f, 1.0f);
    return Vec3(column + 0.5f, 0.08f, row + 0.5f) * world::RegionPlace::Size;
  }
  // Milliseconds.
  double Frame(Vec3 place, Vec3 towards) {
    const engine::Stopwatch watch;
    camera_.Owner().SetPosition(place);
    // Near the end of the route both points are the same, and the 1 along z then keeps the camera
    // from looking straight down.
    camera_.Owner().LookAt(towards + Vec3(0, -60, 1));
    sky_.FollowPoint(place, true);
    engine_.StepFrame();
    engine::renderWorld.RenderCameras();
    engine::renderWorld.EndFrame();
    const double took = watch.Seconds() * 1000;
    // Sleeps for the rest of a sixtieth of a second, so that 60 frames take about a second and
    // background loading gets the time it would have in play. A frame of 4 ms sleeps about 12.7
    // ms; one that ran over gives a negative time, which returns at once. The time was taken
    // before, so the sleep isn't counted.
    std::this_thread::sleep_for(std::chrono::duration<double, std::milli>(1000.0 / 60 - took));
    return took;
  }
  std::string Report() const { return world_.LoaderReport(); }

 private:
  // Members are built in this order and destroyed in reverse, and later ones hold references to
  // earlier ones, so the order matters. The driver's table is copied after the display and the
  // engine are made.
  engine::Display display_{{.Window = false}};
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  engine::Camera& camera_ = engine_.Objects().Create("Camera").Add<engine::Camera>();
  const engine::GlFunctions driver_ = engine::gl;
  world::WorldSettings settings_;
  world::ViewState view_;
  gamedata::GameTextures textures_;
  world::ModelStore models_{engine_.Objects(), textures_};
  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  world::WorldTerrain world_{engine_.Objects(), ValeFiles(), settings_, 167, 95};
  render::SceneryLooks& looks_ =
      render::SceneryLooks::Show(world_, {settings_, view_, models_, options_});
  render::SkyRenderer sky_{world_, looks_, view_};
};

void FlyOverTenRegions(benchmark::State& state) {
  for (auto _ : state) {
    // A new flight for each round, because a flown one has already loaded regions on the way.
    Flight flight;
    double longest = 0, sum = 0;
    for (int frame = 0; frame < Flight::Frames; ++frame) {
      const double took = flight.Frame(Flight::At(frame), Flight::At(frame + Flight::Region / 2));
      longest = std::max(longest, took);
      sum += took;
    }
    // The library wants seconds, and Frame gives milliseconds.
    state.SetIterationTime(longest / 1000);
    state.counters["mean ms"] = sum / Flight::Frames;
    state.SetLabel(flight.Report());
  }
}
void FlyOverTenRegionsYardstickHover(benchmark::State& state) {
  Flight flight;
  const auto hover = [&](int frames) {
    double longest = 0;
    while (frames-- > 0)
      longest = std::max(longest, flight.Frame(Flight::At(0), Flight::At(Flight::Region / 2)));
    return longest;
  };
  hover(5 * Flight::Region);  // until all stands
  for (auto _ : state) state.SetIterationTime(hover(Flight::Region) / 1000);
}
// With manual time the library counts what SetIterationTime was given. One iteration is fixed, as
// it would otherwise repeat a flight of ten seconds to fill its minimum time.
BENCHMARK(FlyOverTenRegions)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);
BENCHMARK(FlyOverTenRegionsYardstickHover)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(1);

}  // namespace
