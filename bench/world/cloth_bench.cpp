/*
 * Compares the cost of simulating cloaks with that of posing the bodies that wear them. Each
 * iteration is one frame: the engine steps, the wearers move on, the bodies are posed, and then
 * the cloth is started and waited for. Thread time gives the share of this thread, process time
 * that of all threads, and their difference is the work done beside. The sums go into counters as
 * averages per frame for all bodies; the benchmark's own time also holds the engine step.
 */
#include <benchmark/benchmark.h>
#include <ctime>
#include <numeric>

#include "engine/bodies/body.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/display.h"
#include "world/body/cloth/cloth_steps.h"
#include "world/body/cloth/tornvale_cloth.h"

// 30 garments of 500 corners on 30 bodies of 60 bones, whose wearers run: what a frame costs, 60 of
// them a second, beside the posing of those bodies. "beside" is what another thread does meanwhile.
namespace {

using namespace engine;

constexpr int Bodies = 30, Bones = 60, Columns = 20, Rows = 25;

double Seconds(clockid_t clock) {
  timespec now{};
  clock_gettime(clock, &now);
  return static_cast<double>(now.tv_sec) + 1e-9 * static_cast<double>(now.tv_nsec);
}

// Builds a grid of 20 by 25 corners hanging down from a straight top row, with edges along, down
// and across each cell: 475 + 480 + 456 = 1,411.
gamedata::MeshFile Cloak() {
  gamedata::MeshFile mesh;
  gamedata::MeshFile::Cloth& cloth = mesh.ClothPart;
  const auto at = [](int row, int column) {
    return static_cast<std::uint32_t>(row * Columns + column);
  };
  // Takes the present distance as the length of the edge, so both positions must be in the mesh
  // already.
  const auto thread = [&](std::uint32_t a, std::uint32_t b) {
    cloth.EdgeOrder.push_back(static_cast<std::uint32_t>(cloth.Edges.size()));
    cloth.Edges.push_back({a, b, glm::distance(mesh.Positions[a], mesh.Positions[b])});
  };
  for (int row = 0; row < Rows; ++row)
    for (int column = 0; column < Columns; ++column) {
      // The weight moves from the first bone to the second on the way down, always 255 together:
      // row 24 has 15 and 240. More than 26 rows would overflow the byte.
      const auto down = static_cast<std::uint8_t>(row * 10);
      mesh.Positions.emplace_back(0.25f * static_cast<float>(column - Columns / 2),
                                  14 - 0.45f * static_cast<float>(row), 1.5f);
      mesh.Normals.emplace_back(0, 0, 1);
      mesh.Uvs.emplace_back(0, 0);
      mesh.Skins.push_back({{{1, static_cast<std::uint8_t>(255 - down)}, {2, down}}});
      cloth.Corners.push_back({row == 0 ? 0.0f : 1.0f, row == 0});
    }
  for (int row = 0; row < Rows; ++row)
    for (int column = 0; column < Columns; ++column) {
      if (column > 0) thread(at(row, column - 1), at(row, column));
      if (row > 0) thread(at(row - 1, column), at(row, column));
      if (row > 0 && column > 0) thread(at(row - 1, column - 1), at(row, column));
    }
  cloth.C = 0.9f;
  cloth.G = 90;
  cloth.Kw = 0.6f;
  cloth.N = 3;
  return mesh;
}

void GarmentsBesidePosing(benchmark::State& state) {
  Display display{{.Window = false}};
  Engine engine({.Screen = ScreenKind::None});
  // Matches the 1 / 60 s by which the clips are advanced below.
  engine.Time().SetCaptureRate(60);
  auto skeleton = std::make_shared<Skeleton>();
  auto run = std::make_shared<AnimationClip>("run", 0.7f, true);
  for (int bone = 0; bone < Bones; ++bone) {
    // The parent in a binary tree: bones 1 and 2 hang on 0, bone 59 on 29. For bone 0 the division
    // gives 0 and the subtraction makes it -1, no parent. A parent always has the lower index, so
    // it has been added before.
    skeleton->Add("bone", (bone - 1) / 2 - (bone == 0), {.Position = {0, 0.1f, 0}});
    std::vector<AnimationClip::Key> keys;
    for (int key = 0; key <= 8; ++key) {
      const auto part = static_cast<float>(key) / 8;
      // Nine keys over 0.7 s follow one full sine wave, so the end meets the beginning when the
      // clip repeats.
      keys.push_back(
          {0.7f * part, {Quat(Vec3(0.1f * std::sin(part * 6.28f), 0, 0)), {0, 0.1f, 0}}});
    }
    run->SetTrack(bone, keys);
  }
  const gamedata::MeshFile file = Cloak();
  const auto pattern = std::make_shared<const world::ClothPattern>(file);
  Mesh mesh("cloak");
  mesh.SetPositions(file.Positions);
  mesh.SetNormals(file.Normals);
  mesh.SetUvs(file.Uvs);
  std::vector<int> nodes(Bones);
  // Each bone number of the mesh stands for the same number in the skeleton.
  std::iota(nodes.begin(), nodes.end(), 0);
  const world::ClothSettings settings;
  Camera& camera = engine.Objects().Create("Camera").Add<Camera>();
  std::vector<Body*> bodies;
  std::vector<world::TornvaleCloth*> garments;
  for (int i = 0; i < Bodies; ++i) {
    Object& object = engine.Objects().Create("Body");
    Body& body = object.Add<Body>(skeleton);
    body.Bind(object.Add<Renderer>(), nodes);  // the skin, and what is worn with it
    body.Bind(object.Add<Renderer>(), nodes);
    auto& garment = object.Add<Renderer>(mesh);
    body.Bind(garment, nodes);
    // Spreads the wearers over the clip, so that they do not run in step: body 15 begins at 0.35
    // s.
    body.Clips.Play(run).Time = 0.7 * i / Bodies;
    bodies.push_back(&body);
    garments.push_back(&object.Add<world::TornvaleCloth>(garment, pattern, settings));
  }
  world::ClothSteps& steps = world::ClothSteps::Of(engine.Objects());
  double posing = 0, cloth = 0, all = 0, frames = 0;
  for (auto _ : state) {
    engine.StepFrame();
    // Ends whatever cloth work the engine step has set going; otherwise it would run on into the
    // measurement below.
    steps.Finish();
    for (std::size_t i = 0; i < bodies.size(); ++i)
      bodies[i]->Owner().SetPosition(bodies[i]->Owner().Position() + Vec3(0, 0, 0.8f));
    // Follows the first wearer, so that the distance to the crowd stays the same however far it
    // runs.
    camera.Owner().SetPosition(bodies[0]->Owner().Position());
    const double start = Seconds(CLOCK_THREAD_CPUTIME_ID);
    for (Body* body : bodies) {
      body->Clips.Advance(1 / 60.0, {});
      body->SampleNow();
    }
    // Read after the posing, as the cloth hangs on the posed bones and its cost begins here.
    const double posed = Seconds(CLOCK_THREAD_CPUTIME_ID),
                 before = Seconds(CLOCK_PROCESS_CPUTIME_ID);
    // Called by hand for each garment, as there is no screen to draw on; it has to come before the
    // steps of this frame.
    for (world::TornvaleCloth* garment : garments) garment->OnBeforeDrawn(camera);
    steps.OnFrame();
    // Waits for the other threads, so that their work falls within the process time read next.
    steps.Finish();
    posing += posed - start;
    cloth += Seconds(CLOCK_THREAD_CPUTIME_ID) - posed;
    all += Seconds(CLOCK_PROCESS_CPUTIME_ID) - before;
    ++frames;
  }
  state.counters["posing us"] = posing / frames * 1e6;
  state.counters["cloth us"] = cloth / frames * 1e6;
  // If all threads used 5 ms and this one 2 ms of it, 3 ms were done beside.
  state.counters["beside us"] = (all - cloth) / frames * 1e6;
  state.counters["cloth to posing"] = cloth / posing;
}
BENCHMARK(GarmentsBesidePosing)->Unit(benchmark::kMicrosecond);

}  // namespace
