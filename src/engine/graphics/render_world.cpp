#include "engine/graphics/render_world.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <set>

#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/device.h"
#include "engine/graphics/display.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/image_chain.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/point_light.h"
#include "engine/graphics/renderer.h"
#include "engine/log/log.h"

namespace engine {

RenderWorld renderWorld;

namespace {

constexpr std::size_t kDeepest = 8;  // cameras told to draw while others do

// How much of something so far away has faded: 0 all of it is there, always below 1.
float GoneAt(float distance, float range) {
  constexpr float kFading = 0.1f, kMost = 0.99f;  // the first is a part of the range
  return std::clamp((distance / range - 1 + kFading) / kFading, 0.0f, kMost);
}

}  // namespace

// A mesh drawn without an object.
struct RenderWorld::Extra {
  Handle<Mesh> mesh;
  Handle<Material> material;
  int part;
  int layer;
  const Camera* only;
  std::size_t first, count;  // of its places
  Bounds bounds;
  RendererValues values;
};

// What one rendering needs; kept, with its memory, for the next.
struct RenderWorld::Pass {
  struct Light {
    Vec3 place;
    float range;
    float slot;
  };
  DrawList list;
  ImageChain image;
  SceneBlock scene;
  Mat4 view{1};
  Frustum frustum;
  std::vector<Light> lights;
  struct Visible {
    Renderer* renderer;
    Bounds box;
  };
  std::vector<Visible> visible;

  float DepthOf(Vec3 point) const {
    return -(view[0].z * point.x + view[1].z * point.y + view[2].z * point.z + view[3].z);
  }
  // The four whose light reaches the box and that stand nearest to its centre.
  Vec4 LightsFor(const Bounds& box) const;
};

RenderWorld::RenderWorld() = default;
RenderWorld::~RenderWorld() = default;

const std::vector<Camera*>& RenderWorld::InDrawingOrder() {
  inOrder_.clear();
  for (Camera* camera : cameras_)
    if (!camera->Gone())
      inOrder_.insert(std::ranges::upper_bound(inOrder_, camera->Depth, {}, &Camera::Depth),
                      camera);
  return inOrder_;
}

void RenderWorld::Draw(Mesh& mesh, const Material& material, const Mat4& place, const MeshDraw& how,
                       int part) {
  Draw(mesh, material, std::span(&place, 1), how, part);
}

void RenderWorld::Draw(Mesh& mesh, const Material& material, std::span<const Mat4> places,
                       const MeshDraw& how, int part) {
  if (places.empty()) return;
  Extra extra{mesh,
              const_cast<Material&>(material),
              part,
              how.Layer,
              how.Only,
              extraPlaces_.size(),
              places.size(),
              {},
              {}};
  for (const Mat4& place : places) extra.bounds.Add(mesh.LocalBounds().Moved(place));
  if (how.Values) extra.values = *how.Values;
  extraPlaces_.insert(extraPlaces_.end(), places.begin(), places.end());
  extras_.push_back(std::move(extra));
}

void RenderWorld::RenderCameras() {
  drawing_ = InDrawingOrder();  // cameras may come and go meanwhile
  const bool cleared = std::ranges::any_of(drawing_, [](const Camera* camera) {
    return camera->Target.Id() == 0 && camera->Clearing != Camera::ClearMode::Nothing;
  });
  if (!cleared) Display::Current()->Clear({0, 0, 0, 1});
  for (Camera* camera : drawing_)
    if (!camera->Gone() && camera->Enabled()) Guarded([&] { Render(*camera); });
  device.BindTarget(nullptr);
}

void RenderWorld::EndFrame() {
  extras_.clear();
  extraPlaces_.clear();
  ++frame_;
}

void RenderWorld::Render(Camera& camera) {
  const bool targetGone = camera.Target.Id() != 0 && !camera.Target;
  if (camera.Gone() || targetGone || under_ >= kDeepest) return;
  const std::size_t extras = extras_.size(), places = extraPlaces_.size();
  Guarded([&] { BeforeCull.Raise(&camera); });
  camera.Owner().Tell([&](Component& component) { component.OnBeforeCull(camera); });

  if (passes_.size() <= under_) passes_.push_back(std::make_unique<Pass>());
  Pass& pass = *passes_[under_];
  {
    struct Deeper {
      std::size_t& count;
      explicit Deeper(std::size_t& under) : count(under) { ++count; }
      ~Deeper() { --count; }
    } const deeper(under_);
    const TargetScope before(device.Target());
    Prepare(camera, pass);
    Gather(camera, pass);
    device.ScissorOff();
    pass.image.Begin(camera);
    device.InvertCulling(InvertCulling);
    pass.list.Submit(pass.scene);
    device.InvertCulling(false);
    camera.Owner().Tell([&](Component& component) { component.OnAfterRender(camera); });
    pass.image.Finish(camera);
  }
  extras_.erase(extras_.begin() + static_cast<std::ptrdiff_t>(extras), extras_.end());
  extraPlaces_.resize(places);
  ++device.Counters.cameraRenders;
}

void RenderWorld::Prepare(const Camera& camera, Pass& pass) {
  pass.view = camera.WorldToCamera();
  pass.frustum = Frustum::Of(camera.Culling());
  SceneBlock& scene = pass.scene;
  scene.view = pass.view;
  scene.viewProjection = camera.Projection() * pass.view;
  const Vec3 place = glm::inverse(pass.view)[3];
  scene.camera = Vec4(place, 1);
  scene.time = Vec4(std::fmod(Time, 3600.0), 0, 0, 0);
  const float depth = std::max(Fog.End - Fog.Start, 1e-3f);
  scene.fog = Fog.On ? Vec4(1 / depth, -Fog.Start / depth, 0, 0) : Vec4(0);
  scene.fogColor = {Fog.Color.r, Fog.Color.g, Fog.Color.b, 1};
  std::ranges::copy(globals.Slots(), scene.globals);

  pass.lights.clear();
  for (const PointLight* light : lights_) {
    if (light->Gone() || light->Range <= 0 || light->Intensity <= 0) continue;
    const Vec3 at = light->Owner().Position();
    if (!pass.frustum.Sees(at, light->Range)) continue;
    if (pass.lights.size() + 1 == kLightSlots) break;
    const auto slot = pass.lights.size() + 1;
    pass.lights.push_back({at, light->Range, static_cast<float>(slot)});
    scene.lightPlaces[slot] = Vec4(at, 1 / light->Range);
    scene.lightColors[slot] =
        Vec4(light->Color.r, light->Color.g, light->Color.b, 0) * light->Intensity;
  }
  scene.lightCount = Vec4(pass.lights.size(), 0, 0, 0);
}

Vec4 RenderWorld::Pass::LightsFor(const Bounds& box) const {
  Vec4 slots(0), distances(std::numeric_limits<float>::max());
  const Vec3 center = box.Center();
  for (const Light& light : lights) {
    const Vec3 nearest = glm::clamp(light.place, box.least, box.greatest) - light.place;
    if (glm::dot(nearest, nearest) >= light.range * light.range) continue;
    const float distance = glm::distance(light.place, center);
    for (int i = 0; i < 4; ++i) {
      if (distance >= distances[i]) continue;
      for (int j = 3; j > i; --j) distances[j] = distances[j - 1], slots[j] = slots[j - 1];
      distances[i] = distance;
      slots[i] = light.slot;
      break;
    }
  }
  return slots;
}

void RenderWorld::Gather(Camera& camera, Pass& pass) {
  pass.list.Clear();
  pass.visible.clear();
  const Vec3 eye = pass.scene.camera;
  const auto look = [&](const std::vector<Renderer*>& renderers) {
    for (Renderer* renderer : renderers) {
      if (renderer->Gone() || renderer->Hidden) continue;
      if ((camera.Layers >> renderer->Owner().Layer() & 1) == 0) continue;
      const Bounds box = renderer->WorldBounds();
      if (box.Empty() || !pass.frustum.Sees(box)) continue;
      if (renderer->Range > 0 && glm::distance(box.Center(), eye) > renderer->Range) continue;
      pass.visible.push_back({renderer, box});
    }
  };
  look(ungrouped_);
  for (const RendererGroup* group : groups_)
    if (group->Box.Empty() || pass.frustum.Sees(group->Box)) look(group->members_);

  // These may move, change or end whatever they like, so the list refers to nothing before they are
  // through.
  for (Pass::Visible& each : pass.visible) {
    if (each.renderer->Gone() || !each.renderer->Owner().HearsDrawing()) continue;
    each.renderer->Owner().Tell([&](Component& component) { component.OnBeforeDrawn(camera); });
    each.box = each.renderer->WorldBounds();
  }
  for (const Pass::Visible& each : pass.visible)
    if (!each.renderer->Gone()) Add(*each.renderer, each.box, pass);
  for (const Extra& extra : extras_) Add(extra, camera, pass);
}

void RenderWorld::Add(Renderer& renderer, const Bounds& box, Pass& pass) {
  Mesh* mesh = renderer.ShownMesh();
  if (!mesh) return;
  renderer.seenInFrame_ = frame_;
  const Mat4& place = renderer.Owner().LocalToWorld();
  PlacedMesh placed{.mesh = mesh,
                    .places = {&place, 1},
                    .boneRows = renderer.BoneRows(),
                    .values = &renderer.Values,
                    .depth = pass.DepthOf(box.Center())};
  if (!pass.lights.empty()) placed.lights = pass.LightsFor(box);
  if (renderer.Range > 0)
    placed.lights.x += GoneAt(glm::distance(box.Center(), Vec3(pass.scene.camera)), renderer.Range);
  if (!renderer.BoneRows().empty()) ++device.Counters.skinnedMeshes;
  const std::uint32_t number = pass.list.Place(placed);
  const int last = mesh->PartCount() - 1;
  int part = 0;
  for (const Handle<Material>& material : renderer.Materials()) {
    if (material) pass.list.Add(number, *material, std::min(part, last));
    ++part;
  }
}

void RenderWorld::Add(const Extra& extra, const Camera& camera, Pass& pass) {
  Mesh* mesh = extra.mesh.Get();
  if (!mesh || !extra.material || (extra.only && extra.only != &camera)) return;
  if ((camera.Layers >> extra.layer & 1) == 0 || !pass.frustum.Sees(extra.bounds)) return;
  PlacedMesh placed{.mesh = mesh,
                    .places = {&extraPlaces_[extra.first], extra.count},
                    .values = &extra.values,
                    .depth = pass.DepthOf(extra.bounds.Center())};
  if (!pass.lights.empty()) placed.lights = pass.LightsFor(extra.bounds);
  pass.list.Add(pass.list.Place(placed), *extra.material, extra.part);
}

RenderCounts RenderWorld::Counts() const {
  RenderCounts counts;
  std::set<const Material*> instanced;
  const auto count = [&](const std::vector<Renderer*>& renderers) {
    counts.On += static_cast<int>(renderers.size());
    for (const Renderer* renderer : renderers) {
      if (!renderer->SeenLastFrame()) continue;
      ++counts.Visible;
      counts.SkinnedVisible += !renderer->BoneRows().empty();
      for (const Handle<Material>& material : renderer->Materials())
        if (material && material->Instancing()) instanced.insert(material.Get());
    }
  };
  count(ungrouped_);
  for (const RendererGroup* group : groups_) count(group->members_);
  counts.InstancedMaterials = static_cast<int>(instanced.size());
  return counts;
}

}  // namespace engine
