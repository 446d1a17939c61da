#include <benchmark/benchmark.h>
#include <cmath>

#include "engine/bodies/body.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"

// 300 bodies of 60 bones, a third of them between two clips, beside the bare arithmetic of their
// bones as matrices.
namespace {

using namespace engine;

constexpr int Bodies = 300, Bones = 60, Keys = 8;

std::shared_ptr<Skeleton> Tree() {
  auto skeleton = std::make_shared<Skeleton>();
  for (int bone = 0; bone < Bones; ++bone)
    skeleton->Add("bone", (bone - 1) / 2 - (bone == 0), {.Position = {0, 1, 0}});
  return skeleton;
}

std::shared_ptr<AnimationClip> Motion(float far) {
  auto clip = std::make_shared<AnimationClip>("motion", 1.0f, true);
  for (int bone = 0; bone < Bones; ++bone) {
    std::vector<AnimationClip::Key> keys;
    for (int key = 0; key <= Keys; ++key) {
      const float at = static_cast<float>(key) / Keys;
      keys.push_back({at, {Quat(Vec3(std::sin(at * 6) * far, at * far, 0)), {0, 1, 0}}});
    }
    clip->SetTrack(bone, keys);
  }
  return clip;
}

void PoseBodies(benchmark::State& state) {
  Engine engine({.Screen = ScreenKind::None});
  const auto skeleton = Tree();
  const auto walk = Motion(1), run = Motion(-0.5f);
  std::vector<int> nodes;
  for (int bone = 0; bone < Bones; ++bone) nodes.push_back(bone);
  std::vector<Body*> bodies;
  for (int i = 0; i < Bodies; ++i) {
    Object& object = engine.Objects().Create("Body");
    Body& body = object.Add<Body>(skeleton);
    body.Bind(object.Add<Renderer>(), nodes);
    body.Clips.Play(walk).Time = i / 300.0;
    if (i % 3 == 0) body.Clips.Play(run, 1e6f);
    bodies.push_back(&body);
  }
  for (auto _ : state)
    for (Body* body : bodies) {
      body->Clips.Advance(0.016, {});
      body->SampleNow();
    }
}
BENCHMARK(PoseBodies)->Unit(benchmark::kMillisecond);

// What any way to pose them does at least: between two keys, to a matrix, times the parent, times
// the bind matrix.
void PoseBodiesYardstick(benchmark::State& state) {
  const Mat4 bind = glm::mat4_cast(Quat(Vec3(0.1f, 0.2f, 0.3f)));
  const Quat from(Vec3(0.5f, 0, 0)), to(Vec3(0, 0.5f, 0));
  std::vector<Mat4> placed(Bones), bones(Bones);
  float part = 0;
  for (auto _ : state)
    for (int body = 0; body < Bodies; ++body) {
      for (std::size_t bone = 0; bone < Bones; ++bone) {
        part = part > 1 ? 0 : part + 0.001f;
        Mat4 local = glm::mat4_cast(glm::slerp(from, to, part));
        local[3] = Vec4(0, 1, 0, 1);
        placed[bone] = bone == 0 ? local : placed[(bone - 1) / 2] * local;
        bones[bone] = placed[bone] * bind;
      }
      benchmark::DoNotOptimize(bones.data());
    }
}
BENCHMARK(PoseBodiesYardstick)->Unit(benchmark::kMillisecond);

}  // namespace
