/*
 * Measures drawing a crowd with the graphics calls going to empty functions, and again with the
 * real driver. Crowd builds the scene once, and its Frame changes poses and places, renders the
 * cameras and ends the frame. The render world, the device's counters and the table of graphics
 * functions are globals that both benchmarks share.
 */
#include <array>
#include <atomic>
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <glm/ext/matrix_transform.hpp>
#include <new>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/render_world.h"
#include "engine/graphics/renderer.h"

// A crowd: 300 skinned bodies of 60 bones and 3,000 objects, all in view. Measured with the real
// driver and with an empty one, which leaves this layer's own share.
namespace {

using namespace engine;

constexpr int Bodies = 300, Bones = 60, Objects = 3000, Materials = 40, Meshes = 30;

// Each corner from the third on makes a triangle with the two before it, so 24 corners give 22.
// Each corner hangs wholly on one bone, in turn; with 60 bones, corners 0, 60, 120 and 180 share
// bone 0. Without bones the mesh gets no skin, and max keeps the remainder from dividing by zero.
std::unique_ptr<Mesh> Lump(int corners, int bones) {
  auto mesh = std::make_unique<Mesh>();
  std::vector<Vec3> positions;
  std::vector<std::uint32_t> indices;
  std::vector<Vec4> weights;
  std::vector<Mesh::BoneNumbers> numbers;
  for (int i = 0; i < corners; ++i) {
    positions.push_back({std::sin(i * 1.3f), std::cos(i * 0.7f), std::sin(i * 0.4f)});
    weights.push_back({1, 0, 0, 0});
    numbers.push_back({static_cast<std::uint8_t>(i % std::max(1, bones)), 0, 0, 0});
    if (i >= 2)
      for (int back = 0; back < 3; ++back) indices.push_back(static_cast<std::uint32_t>(i - back));
  }
  mesh->SetPositions(positions);
  if (bones > 0) mesh->SetSkin(weights, numbers);
  mesh->SetIndices(indices);
  mesh->RecomputeNormals();
  return mesh;
}

class Crowd {
 public:
  Crowd() {
    for (int i = 0; i < Materials; ++i) materials_.push_back(Material::Make("Tornvale/Lit"));
    for (int i = 0; i < Meshes; ++i) meshes_.push_back(Lump(24, 0));
    body_ = Lump(200, Bones);
    Object& eye = scene_.Create("Camera");
    eye.SetPosition({0, 0, -200});
    camera_ = &eye.Add<Camera>();
    const auto place = [&](int i) {
      Object& object = scene_.Create("Thing");
      // Rows of 60: object 125 stands at x = -25, y = -28, z = 6. The 3,000 objects fill 50 rows.
      object.SetPosition({i % 60 - 30, i / 60 % 60 - 30, i % 7});
      return &object;
    };
    for (int i = 0; i < Objects; ++i) things_.push_back(place(i));
    // 30 meshes against 40 materials give 120 different pairs, each used 25 times.
    for (int i = 0; i < Objects; ++i)
      things_[static_cast<std::size_t>(i)]->Add<Renderer>(
          *meshes_[static_cast<std::size_t>(i % Meshes)],
          *materials_[static_cast<std::size_t>(i % Materials)]);
    for (int i = 0; i < Bodies; ++i)
      bodies_.push_back(&place(i * 10)->Add<Renderer>(*body_, *materials_[0]));
    bones_.fill(Mat4(1));
  }
  // Every body has a new pose, every tenth object has moved.
  void Frame() {
    for (Renderer* body : bodies_) body->SetBones(bones_);
    // Writes back the position the object has, so the picture stays the same from frame to frame.
    for (std::size_t i = 0; i < things_.size(); i += 10)
      things_[i]->SetPosition(things_[i]->Position());
    renderWorld.RenderCameras();
    renderWorld.EndFrame();
  }

 private:
  // Declared first, so it is there before the meshes and materials are made and goes after them.
  Display display_{{.Window = false}};
  Engine engine_{{.Screen = ScreenKind::None}};
  Scene& scene_ = engine_.Objects();
  std::vector<std::unique_ptr<Material>> materials_;
  std::vector<std::unique_ptr<Mesh>> meshes_;
  std::unique_ptr<Mesh> body_;
  std::vector<Object*> things_;
  std::vector<Renderer*> bodies_;
  std::array<Mat4, Bones> bones_;
  Camera* camera_;
};

void CrowdOutsideTheDriver(benchmark::State& state) {
  Crowd crowd;
  // The first frame does what is only done once, so the difference over the second one is what a
  // usual frame draws.
  crowd.Frame();
  const GraphicsCounters before = device.Counters;
  crowd.Frame();
  state.counters["draws"] = static_cast<double>(device.Counters.DrawCalls - before.DrawCalls);
  state.counters["materials"] = static_cast<double>(device.Counters.Batches - before.Batches);
  const GlFunctions real = gl;
  gl = EmptyGlFunctions();
  for (auto _ : state) crowd.Frame();
  // Put back before crowd goes, so that its clean-up and later benchmarks reach the driver.
  gl = real;
}
BENCHMARK(CrowdOutsideTheDriver)->Unit(benchmark::kMillisecond);

void CrowdWithTheDriver(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) {
    crowd.Frame();
    // Waits until the driver has carried out the frame; otherwise the time would cover little more
    // than handing it over.
    gl.Finish();
  }
}
BENCHMARK(CrowdWithTheDriver)->Unit(benchmark::kMillisecond);

}  // namespace
