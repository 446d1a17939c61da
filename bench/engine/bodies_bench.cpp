/*
 * Measures advancing and sampling the clips of many bodies that share one skeleton, and next to it
 * the yardstick that does only the matrix work. The skeleton and both clips are made in code, so
 * no files are needed.
 */
#include <benchmark/benchmark.h>
#include <cmath>

#include "engine/bodies/body.h"
#include "engine/bones_arithmetic.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"

// 300 bodies of 60 bones, a third of them between two clips, beside the bare arithmetic of their
// bones as matrices.
namespace {

using namespace engine;

constexpr int Bodies = BonesArithmetic::Bodies, Bones = BonesArithmetic::Bones, Keys = 8;

std::shared_ptr<Skeleton> Tree() {
  auto skeleton = std::make_shared<Skeleton>();
  // The parent is (bone - 1) / 2, a binary tree: bone 5 hangs on bone 2. For bone 0 the division
  // gives 0, and the comparison makes that -1, the root.
  for (int bone = 0; bone < Bones; ++bone)
    skeleton->Add("bone", (bone - 1) / 2 - (bone == 0), {.Position = {0, 1, 0}});
  return skeleton;
}

std::shared_ptr<AnimationClip> Motion(float far) {
  auto clip = std::make_shared<AnimationClip>("motion", 1.0f, true);
  for (int bone = 0; bone < Bones; ++bone) {
    std::vector<AnimationClip::Key> keys;
    // Nine keys for eight spans, so that the last one falls on the clip's end at 1.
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
    // Starts are spread over the one second of the clip, so the bodies don't all sample the same
    // moment.
    body.Clips.Play(walk).Time = i / 300.0;
    // The huge second argument keeps these bodies between both clips for the whole run.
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

void PoseBodiesYardstick(benchmark::State& state) {
  BonesArithmetic bones;
  for (auto _ : state) bones.PoseAll();
}
BENCHMARK(PoseBodiesYardstick)->Unit(benchmark::kMillisecond);

}  // namespace
