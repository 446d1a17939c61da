/*
 * Draws what the cameras see, one camera after another. Render calls the hooks before culling,
 * then Prepare fills the scene block and picks lights, Gather collects visible renderers and extra
 * meshes into the pass's draw list, and that list is submitted between the beginning and the
 * finish of the image chain. A camera may be rendered from within another's rendering; each depth
 * has a Pass of its own, so the outer one's lists stay as they are. Meshes queued by Draw last
 * until EndFrame or, when queued during a camera's rendering, until that one ends.
 */
#include "engine/graphics/render_world.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <set>
#include <utility>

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

constexpr std::size_t Deepest = 8;  // cameras told to draw while others do

// Kept below 1 so that this fraction doesn't carry over into the light's number it is added to.
constexpr float MostGone = 0.99f;  // of what still shows

// How strongly each of the four lights shines, and how far a body is gone, travel as the fractions
// of the lights' numbers; the first one has both. `PointLights` and `GoneOf` read them.
constexpr float GoneSteps = 64;

// The line of memory in which an object says whether cameras show it.
void FetchOwner(const Renderer& renderer) {
  // Only a hint: prefetching a wrong address costs time, but neither fails nor changes a result.
  constexpr std::ptrdiff_t AfterItsName = 48;
  __builtin_prefetch(reinterpret_cast<const char*>(&renderer.Owner()) + AfterItsName);
}

void FetchDrawn(const Renderer& renderer) {
  constexpr std::size_t Line = 64;
  for (std::size_t at = 0; at < sizeof(Renderer); at += Line)
    __builtin_prefetch(reinterpret_cast<const char*>(&renderer) + at);
}

// How much of something so far away has faded: 0 all of it is there.
float GoneAt(float distance, float range) {
  constexpr float Fading = 0.1f;  // of the range
  // With a range of 100 this gives 0 up to 90, 0.5 at 95 and 0.99 from 100 on.
  return std::clamp((distance / range - 1 + Fading) / Fading, 0.0f, MostGone);
}

}  // namespace

// A mesh drawn without an object.
struct RenderWorld::Extra {
  Handle<engine::Mesh> Mesh;
  Handle<engine::Material> Material;
  int Part;
  int Layer;
  const Camera* Only;
  // Indices rather than pointers, since extraPlaces_ may move its memory when more is queued.
  std::size_t First, Count;  // of its places
  engine::Bounds Bounds;
  RendererValues Values;
};

// What one rendering needs; kept, with its memory, for the next.
struct RenderWorld::Pass {
  struct Light {
    const PointLight* Lamp;
    Vec3 Place;
    float Range;
    float Away;  // from the camera
    float Slot;
  };
  DrawList List;
  ImageChain Image;
  SceneBlock Scene;
  Mat4 View{1};
  engine::Frustum Frustum;
  std::vector<Light> Lights;
  struct VisibleRenderer {
    engine::Renderer* Renderer;
    Bounds Box;
    const RendererGroup* Body;  // all whose parts share their lights; none: it has its own
    bool Hears;                 // it is told before it is drawn
    std::optional<LooseShapes::Shape> Shape = {};
  };
  std::vector<VisibleRenderer> Visible;
  std::vector<std::pair<engine::Renderer*, Bounds>> Standing;  // within sight, if they show at all
  const RendererGroup* Body = nullptr;                         // whose part comes next
  const RendererGroup* LitBody = nullptr;  // the last one that had lights chosen for it,
  Vec4 BodyLights{0};                      // and which

  float DepthOf(Vec3 point) const {
    // The third row of the view matrix times the point, negated: with a view along negative z,
    // what lies in front has a positive depth.
    return -(View[0].z * point.x + View[1].z * point.y + View[2].z * point.z + View[3].z);
  }
  // The four whose light reaches the box and that stand nearest to its centre. Where it moves, a
  // fifth one takes the place of the last without a step.
  Vec4 LightsFor(const Bounds& box, bool moves, bool ground = false) const;
};

RenderWorld::RenderWorld() = default;
RenderWorld::~RenderWorld() = default;

const std::vector<Camera*>& RenderWorld::InDrawingOrder() {
  inOrder_.clear();
  // Inserting after equal depths keeps cameras of the same depth in the order of cameras_.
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
  // One box round all places: the batch is culled and lit as a whole.
  for (const Mat4& place : places) extra.Bounds.Add(mesh.LocalBounds().Moved(place));
  if (how.Values) extra.Values = *how.Values;
  // Copied, so the caller's places need to last only for this call.
  extraPlaces_.insert(extraPlaces_.end(), places.begin(), places.end());
  extras_.push_back(std::move(extra));
}

void RenderWorld::RenderCameras() {
  drawing_ = InDrawingOrder();  // cameras may come and go meanwhile
  // Only cameras without a target count here. If none of them clears, the screen is made black
  // first, so that a camera with ClearMode::Nothing doesn't draw over what was left there.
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

LooseShapes& RenderWorld::Shapes() {
  // Needs a rendering under way: under_ is then one past the pass in use, and 0 outside.
  return passes_[under_ - 1]->List.Shapes();
}

void RenderWorld::Render(Camera& camera) {
  // An id without an object means that a target was set and is gone, which differs from id 0, the
  // screen.
  const bool targetGone = camera.Target.Id() != 0 && !camera.Target;
  if (camera.Gone() || targetGone || under_ >= Deepest || Display::Current()->IsBlind()) return;
  // Taken before the hooks run, so that what they queue is dropped at the end and later cameras
  // don't draw it.
  const std::size_t extras = extras_.size(), places = extraPlaces_.size();
  if (camera.ShowsAnything()) Guarded([&] { BeforeCull.Raise(&camera); });
  camera.Owner().Tell([&](Component& component) { component.OnBeforeCull(camera); });

  // Passes are held by pointer, so a deeper rendering that adds one here leaves the references of
  // the outer ones valid.
  if (passes_.size() <= under_) passes_.push_back(std::make_unique<Pass>());
  Pass& pass = *passes_[under_];
  {
    struct Deeper {
      std::size_t& Count;
      explicit Deeper(std::size_t& under) : Count(under) { ++Count; }
      ~Deeper() { --Count; }
    } const deeper(under_);
    const TargetScope before(device.Target());
    Prepare(camera, pass);
    Gather(camera, pass);
    device.ScissorOff();
    pass.Image.Begin(camera);
    device.InvertCulling(InvertCulling);
    {
      const Shader::Allowance allowance(camera.CompilingTime);
      pass.List.Submit(pass.Scene);
      camera.Incomplete = allowance.Exceeded();
    }
    device.InvertCulling(false);
    camera.Owner().Tell([&](Component& component) { component.OnAfterRender(camera); });
    pass.Image.Finish(camera);
  }
  extras_.erase(extras_.begin() + static_cast<std::ptrdiff_t>(extras), extras_.end());
  extraPlaces_.resize(places);
  ++device.Counters.CameraRenders;
}

void RenderWorld::Prepare(const Camera& camera, Pass& pass) {
  pass.View = camera.WorldToCamera();
  pass.Frustum = Frustum::Of(camera.Culling());
  SceneBlock& scene = pass.Scene;
  scene.View = pass.View;
  scene.ViewProjection = camera.Projection() * pass.View;
  const Vec3 place = glm::inverse(pass.View)[3];
  scene.Camera = Vec4(place, 1);
  // Starts again from 0 every hour, because a large float would lose the fine steps of time:
  // 3601.5 gives 1.5.
  scene.Time = Vec4(std::fmod(Time, 3600.0), 0, 0, 0);
  // A distance times the first number plus the second gives 0 at Start and 1 at End: 10 and 60
  // make 0.02 and -0.2, so 35 gives 0.5. The lower bound prevents a division by 0 when both are
  // equal.
  const float depth = std::max(Fog.End - Fog.Start, 1e-3f);
  scene.Fog = Fog.On ? Vec4(1 / depth, -Fog.Start / depth, 0, 0) : Vec4(0);
  scene.FogColor = {Fog.Color.r, Fog.Color.g, Fog.Color.b, 1};
  std::ranges::copy(globals.Slots(), scene.Globals);

  ChooseLights(pass, place);
}

// The nearest to the camera. When there are more, the last ones shine less, so that none appears at
// once.
void RenderWorld::ChooseLights(Pass& pass, Vec3 eye) const {
  // Slot 0 stays free, as a light number of 0 means none.
  constexpr std::size_t Most = LightSlots - 1;
  constexpr float Fading = 0.3f;  // of the way to the first that is left out
  pass.Lights.clear();
  for (const PointLight* light : lights_) {
    if (light->Gone() || light->Range <= 0 || light->Intensity <= 0) continue;
    const Vec3 at = light->Owner().Position();
    if (pass.Frustum.Sees(at, light->Range))
      pass.Lights.push_back({light, at, light->Range, glm::distance(at, eye), 0});
  }
  float end = std::numeric_limits<float>::max();
  if (pass.Lights.size() > Most) {
    std::ranges::nth_element(pass.Lights, pass.Lights.begin() + Most, {}, &Pass::Light::Away);
    end = pass.Lights[Most].Away;
    pass.Lights.resize(Most);
  }
  std::size_t slot = 0;
  for (Pass::Light& light : pass.Lights) {
    light.Slot = static_cast<float>(++slot);
    // If the first one left out is 100 away, a light at 70 or nearer shines fully, one at 85 half
    // and one at 100 not at all. If none is left out, end is so great that all shine fully.
    const float strength =
        light.Lamp->Intensity * std::clamp((1 - light.Away / end) / Fading, 0.0f, 1.0f);
    pass.Scene.LightPlaces[slot] = Vec4(light.Place, 1 / light.Lamp->Range);
    pass.Scene.LightColors[slot] =
        Vec4(light.Lamp->Color.r, light.Lamp->Color.g, light.Lamp->Color.b, 0) * strength;
  }
  pass.Scene.LightCount = Vec4(slot, 0, 0, 0);
}

Vec4 RenderWorld::Pass::LightsFor(const Bounds& box, bool moves, bool ground) const {
  constexpr float Fading = 0.25f;  // of the way to the fifth
  constexpr std::size_t Most = 4;
  // One more than is handed on: the fifth only tells how near the others are to being replaced.
  std::array<float, Most + 1> slots{}, distances;
  distances.fill(std::numeric_limits<float>::max());
  const Vec3 center = box.Center();
  const float radius = glm::length(box.Greatest - center);
  for (const Light& light : Lights) {
    // Most are far away.
    const Vec3 way = light.Place - center;
    const float reach = light.Range + radius;
    if (glm::dot(way, way) >= reach * reach) continue;
    if (ground && light.Lamp->SparesGround) continue;
    const Vec3 nearest = glm::clamp(light.Place, box.Least, box.Greatest) - light.Place;
    // A standing box is measured exactly, from its point nearest to the light. A moving one keeps
    // to the spheres, whose edge is where the distance below becomes 1.
    if (!moves && glm::dot(nearest, nearest) >= light.Range * light.Range) continue;
    // Divided by the reach, the distance runs from 0 to 1 whatever the range: with a range of 8
    // and a radius of 2, a light 5 away gets 0.5. So one that just comes into reach enters near 1,
    // at the end of the ranking.
    const float distance = glm::length(way) / (moves ? reach : 1);
    for (std::size_t i = 0; i <= Most; ++i) {
      if (distance >= distances[i]) continue;
      for (std::size_t j = Most; j > i; --j)
        distances[j] = distances[j - 1], slots[j] = slots[j - 1];
      distances[i] = distance;
      slots[i] = light.Slot;
      break;
    }
  }
  Vec4 numbers(slots[0], slots[1], slots[2], slots[3]);
  // With fewer than five nothing can be replaced, so no light is weakened.
  if (!moves || slots[Most] == 0) return numbers;
  for (int i = 0; i < static_cast<int>(Most); ++i) {
    // With the fifth at 0.8, a light at 0.6 or nearer loses nothing, one at 0.7 loses 0.495 and
    // one at 0.8 loses 0.99.
    const float near = 1 - distances[static_cast<std::size_t>(i)] / distances[Most];
    const float lost = (1 - std::clamp(near / Fading, 0.0f, 1.0f)) * MostGone;
    // The first number's fraction is shared: whole sixty-fourths are left to the dissolving that
    // Add puts in, and the loss takes the space below one of them. Together they reach at most
    // 63/64 + 0.99/64, which is under 1 and leaves the light's number intact.
    numbers[i] += i == 0 ? lost / GoneSteps : lost;
  }
  return numbers;
}

// A crowd lies all over the memory, and the way there takes longer than the look at it: so what
// comes next is on its way meanwhile, one step of that way after the other.
void RenderWorld::FetchGroupsAfter(std::size_t place) const {
  const auto group = [&](std::size_t ahead) {
    return place + ahead < groups_.size() ? groups_[place + ahead] : nullptr;
  };
  // Group 20 is met here at places 8, 11, 14 and 17, before its turn. Each step reads only what
  // earlier ones have fetched: first comes its box, then the list of members, then the members,
  // then their owners. Groups with a box of their own need only the first step.
  if (const RendererGroup* far = group(12)) __builtin_prefetch(&far->Box);
  if (const RendererGroup* nearer = group(9); nearer && nearer->Box.Empty())
    __builtin_prefetch(nearer->members_.data());
  if (const RendererGroup* near = group(6); near && near->Box.Empty())
    for (const Renderer* member : near->members_) {
      __builtin_prefetch(member);
      __builtin_prefetch(&member->bounds_);
    }
  if (const RendererGroup* next = group(3); next && next->Box.Empty())
    for (const Renderer* member : next->members_) __builtin_prefetch(&member->Owner());
}

void RenderWorld::Gather(Camera& camera, Pass& pass) {
  pass.List.Clear();
  pass.Visible.clear();
  pass.Standing.clear();
  pass.LitBody = nullptr;
  if (!camera.ShowsAnything()) return;
  const Vec3 eye = pass.Scene.Camera;
  const auto shows = [&](const Renderer& renderer) {
    return !renderer.Hidden && renderer.Dissolved < 1 &&
           (camera.Layers >> renderer.Owner().Layer() & 1) != 0;
  };
  const auto see = [&](Renderer& renderer, const Bounds& box, const RendererGroup* body) {
    if (renderer.Range > 0 && glm::distance(box.Center(), eye) > renderer.Range) return;
    if (!renderer.Gone())
      pass.Visible.push_back({&renderer, box, body, renderer.Owner().HearsDrawing()});
  };
  const auto lookAtMoving = [&](const std::vector<Renderer*>& renderers,
                                const RendererGroup* body) {
    constexpr std::size_t Ahead = 8;
    for (std::size_t i = 0; i < renderers.size(); ++i) {
      if (i + Ahead < renderers.size()) __builtin_prefetch(&renderers[i + Ahead]->Hidden);
      Renderer* const renderer = renderers[i];
      if (!shows(*renderer)) continue;
      const Bounds box = body ? renderer->ReachInWorld() : renderer->WorldBounds();
      if (!box.Empty() && pass.Frustum.Sees(box)) see(*renderer, box, body);
    }
  };
  lookAtMoving(ungrouped_, nullptr);
  for (std::size_t place = 0; place < groups_.size(); ++place) {
    FetchGroupsAfter(place);
    RendererGroup* const group = groups_[place];
    // An empty box marks a group whose members are looked at one by one, each with a box asked for
    // now. Other groups have boxes in the order of members_, and are passed over at once when
    // their common box is out of sight.
    if (group->Box.Empty()) {
      lookAtMoving(group->members_, group);
      continue;
    }
    if (!pass.Frustum.Sees(group->Box)) continue;
    const std::vector<Bounds>& boxes = group->Boxes();
    for (std::size_t i = 0; i < boxes.size(); ++i) {
      if (boxes[i].Empty() || !pass.Frustum.Sees(boxes[i])) continue;
      Renderer* const renderer = group->members_[i];
      __builtin_prefetch(renderer);
      __builtin_prefetch(&renderer->Hidden);
      pass.Standing.emplace_back(renderer, boxes[i]);
    }
  }
  for (std::size_t i = 0; i < pass.Standing.size(); ++i) {
    constexpr std::size_t Ahead = 6;
    if (i + Ahead < pass.Standing.size()) FetchOwner(*pass.Standing[i + Ahead].first);
    const auto& [renderer, box] = pass.Standing[i];
    if (shows(*renderer)) see(*renderer, box, nullptr);
  }

  // These may move, change or end whatever they like, so the list refers to nothing before they are
  // through.
  for (Pass::VisibleRenderer& each : pass.Visible) {
    if (!each.Hears || each.Renderer->Gone()) continue;
    each.Renderer->Owner().Tell([&](Component& component) { component.OnBeforeDrawn(camera); });
    // The hook may have moved the object, so its box is asked for again. The shapes it drew are
    // taken at once, before the next renderer's hook adds its own.
    each.Box = each.Renderer->WorldBounds();
    each.Shape = pass.List.Shapes().TakeShape();
  }
  for (std::size_t i = 0; i < pass.Visible.size(); ++i) {
    constexpr std::size_t Ahead = 3;
    if (i + Ahead < pass.Visible.size()) FetchDrawn(*pass.Visible[i + Ahead].Renderer);
    const Pass::VisibleRenderer& each = pass.Visible[i];
    pass.Body = each.Body;
    if (each.Renderer->Gone()) continue;
    if (each.Shape)
      AddShape(*each.Renderer, *each.Shape, each.Box, pass);
    else
      Add(*each.Renderer, each.Box, pass);
  }
  for (const Extra& extra : extras_) Add(extra, camera, pass);
}

void RenderWorld::AddShape(Renderer& renderer, const LooseShapes::Shape& shape, const Bounds& box,
                           Pass& pass) {
  renderer.seenInFrame_ = frame_;
  if (shape.Parts == 0) return;
  const std::uint32_t number = pass.List.Place({.Shape = &shape,
                                                .Values = &renderer.Values,
                                                .Box = &box,
                                                .Depth = pass.DepthOf(box.Center())});
  int part = 0;
  // Parts without a material are passed over but still counted, so the others keep their numbers.
  for (const LooseShapes::Part& each : pass.List.Shapes().PartsOf(shape)) {
    if (each.Material) pass.List.Add(number, *each.Material, part);
    ++part;
  }
}

void RenderWorld::Add(Renderer& renderer, const Bounds& box, Pass& pass) {
  renderer.seenInFrame_ = frame_;
  Mesh* mesh = renderer.ShownMesh();
  if (!mesh) return;
  const Mat4& place = renderer.Owner().LocalToWorld();
  PlacedMesh placed{.Mesh = mesh,
                    .Places = {&place, 1},
                    .BoneRows = renderer.BoneRows(),
                    .Ways = renderer.Ways,
                    .Values = &renderer.Values,
                    .Box = &box,
                    .Depth = pass.DepthOf(box.Center())};
  if (!pass.Lights.empty() && !mesh->Normals().empty()) {
    // Parts of one body follow each other in Visible, so remembering the last body is enough. They
    // take the lights chosen for its first lit part; chosen for each part alone, they could differ
    // from one part to the next.
    const bool lit = pass.Body && pass.Body == pass.LitBody;
    placed.Lights = lit ? pass.BodyLights : pass.LightsFor(box, pass.Body != nullptr);
    pass.LitBody = pass.Body;
    // Kept before the dissolving is added, which may differ from part to part.
    pass.BodyLights = placed.Lights;
  }
  float gone = std::min(renderer.Dissolved, MostGone);
  if (renderer.Range > 0)
    gone = std::max(gone,
                    GoneAt(glm::distance(box.Center(), Vec3(pass.Scene.Camera)), renderer.Range));
  // Whole sixty-fourths only, leaving what is below them to the loss of the first light: light 3
  // and half gone make 3.5.
  placed.Lights.x += std::floor(gone * GoneSteps) / GoneSteps;
  if (!renderer.BoneRows().empty()) ++device.Counters.SkinnedMeshes;
  const std::uint32_t number = pass.List.Place(placed);
  const int last = mesh->PartCount() - 1;
  int part = 0;
  for (const Handle<Material>& material : renderer.Materials()) {
    // When there are more materials than parts, the surplus ones are drawn on the last part.
    if (material) pass.List.Add(number, *material, std::min(part, last));
    ++part;
  }
}

void RenderWorld::Add(const Extra& extra, const Camera& camera, Pass& pass) {
  Mesh* mesh = extra.Mesh.Get();
  if (!mesh || !extra.Material || (extra.Only && extra.Only != &camera)) return;
  if ((camera.Layers >> extra.Layer & 1) == 0 || !pass.Frustum.Sees(extra.Bounds)) return;
  PlacedMesh placed{.Mesh = mesh,
                    .Places = {&extraPlaces_[extra.First], extra.Count},
                    .Values = &extra.Values,
                    .Box = &extra.Bounds,
                    .Depth = pass.DepthOf(extra.Bounds.Center())};
  // One choice of lights for the whole batch, which counts as ground: lamps that spare the ground
  // are left out.
  if (!pass.Lights.empty()) placed.Lights = pass.LightsFor(extra.Bounds, false, true);
  pass.List.Add(pass.List.Place(placed), *extra.Material, extra.Part);
}

RenderCounts RenderWorld::Counts() const {
  RenderCounts counts;
  // A set, so that a material shared by many renderers counts once.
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
  for (const auto* groups : {&groups_, &hiddenGroups_})
    for (const RendererGroup* group : *groups) count(group->members_);
  counts.InstancedMaterials = static_cast<int>(instanced.size());
  return counts;
}

}  // namespace engine
