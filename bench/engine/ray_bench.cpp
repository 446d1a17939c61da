/*
 * Measures rays against a large triangle mesh, in the engine's tree and in Bullet's, then rays
 * against many box colliders, and last the building of the tree. Hills makes the ground and the
 * rays for all four. The rays are used in turn, and the two mesh benchmarks report the share that
 * hit, so that it can be seen whether they find the same.
 */
#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>
#include <benchmark/benchmark.h>
#include <cmath>
#include <random>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/space/collider.h"
#include "engine/space/ray_casts.h"
#include "engine/space/triangle_tree.h"

namespace {

using engine::Ray;
using engine::Vec3;

// Hilly ground of 100,352 triangles, and rays as a camera above it casts them.
struct Hills {
  // 224 * 224 squares of two triangles make the 100,352. A row has one point more than squares,
  // 225.
  static constexpr int Side = 224;
  static constexpr float Step = 4, Length = 2000;

  Hills() {
    for (int z = 0; z <= Side; ++z)
      for (int x = 0; x <= Side; ++x)
        points.emplace_back(x * Step, 20 * std::sin(x * 0.21f) * std::cos(z * 0.17f), z * Step);
    for (std::uint32_t z = 0; z < Side; ++z)
      for (std::uint32_t x = 0; x < Side; ++x) {
        const std::uint32_t at = z * (Side + 1) + x, below = at + Side + 1;
        // Two triangles share the diagonal from at to below + 1, and both wind so that their
        // normals point up. For x = 0, z = 1 they are 225, 450, 451 and 225, 451, 226.
        for (const std::uint32_t index : {at, below, below + 1, at, below + 1, at + 1})
          indices.push_back(index);
      }
    // The fixed seed gives each benchmark the same rays.
    std::mt19937 random(5);
    std::uniform_real_distribution<float> place(0, Side * Step);
    for (int i = 0; i < 1024; ++i) {
      // The hills reach 20 at most, so each ray starts above them and aims at a point of the plane
      // y = 0.
      const Vec3 from(place(random), 120, place(random));
      rays.push_back({from, glm::normalize(Vec3(place(random), 0, place(random)) - from)});
    }
  }

  std::vector<Vec3> points;
  std::vector<std::uint32_t> indices;
  std::vector<Ray> rays;
};

void RayOver100000Triangles(benchmark::State& state) {
  const Hills hills;
  const engine::TriangleTree tree(hills.points, hills.indices);
  std::size_t next = 0, hits = 0;
  for (auto _ : state)
    hits += tree.Nearest(hills.rays[++next % hills.rays.size()], Hills::Length).has_value();
  // next has gone up by one for each cast, so it is also the number of casts.
  state.counters["hit share"] = static_cast<double>(hits) / static_cast<double>(next);
}
BENCHMARK(RayOver100000Triangles);

void RayOver100000TrianglesYardstickBullet(benchmark::State& state) {
  Hills hills;
  // Bullet reads the points and indices in place, so hills must stay alive and unchanged as long
  // as the shape is used.
  btTriangleIndexVertexArray triangles(
      static_cast<int>(hills.indices.size() / 3), reinterpret_cast<int*>(hills.indices.data()),
      3 * sizeof(int), static_cast<int>(hills.points.size()), &hills.points[0].x, sizeof(Vec3));
  btBvhTriangleMeshShape shape(&triangles, true);
  struct Nearest final : btTriangleRaycastCallback {
    using btTriangleRaycastCallback::btTriangleRaycastCallback;
    // What is returned becomes the new limit of the ray, so from then on only nearer triangles are
    // reported. It starts at 1, which is why less than 1 means a hit below.
    btScalar reportHit(const btVector3&, btScalar part, int, int) override { return part; }
  };
  std::size_t next = 0, hits = 0;
  for (auto _ : state) {
    const Ray& ray = hills.rays[++next % hills.rays.size()];
    const Vec3 end = ray.At(Hills::Length);
    const btVector3 from(ray.Origin.x, ray.Origin.y, ray.Origin.z), to(end.x, end.y, end.z);
    Nearest nearest(from, to);
    shape.performRaycast(&nearest, from, to);
    hits += nearest.m_hitFraction < 1;
  }
  state.counters["hit share"] = static_cast<double>(hits) / static_cast<double>(next);
}
BENCHMARK(RayOver100000TrianglesYardstickBullet);

// As many as stand around a player in a full town.
void RayOver500Colliders(benchmark::State& state) {
  const Hills hills;
  engine::Engine engine({.Screen = engine::ScreenKind::None});
  for (int i = 0; i < 500; ++i) {
    engine::Object& object = engine.Objects().Create("house");
    // Sets the height to 0 and keeps the place, so the boxes stand below the starts of the first
    // 500 rays.
    object.SetPosition(hills.rays[i].Origin * Vec3(1, 0, 1));
    object.SetLocalScale(Vec3(12));
    object.Add<engine::BoxCollider>();
  }
  std::size_t next = 0;
  for (auto _ : state)
    benchmark::DoNotOptimize(
        engine::CastRay(hills.rays[++next % hills.rays.size()], Hills::Length));
}
BENCHMARK(RayOver500Colliders);

void BuildTreeOf100000Triangles(benchmark::State& state) {
  const Hills hills;
  for (auto _ : state)
    benchmark::DoNotOptimize(engine::TriangleTree(hills.points, hills.indices).Triangles());
}
BENCHMARK(BuildTreeOf100000Triangles)->Unit(benchmark::kMillisecond);

}  // namespace
