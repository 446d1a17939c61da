/*
 * Draws a fading ribbon behind a swung blade. SetUpAfterImage finds or makes the trail on the
 * body's root and starts a swing; each late step then ages the samples of the blade's two ends,
 * takes new ones while the swing lasts, and rebuilds the mesh from them. StopOn merely ends the
 * sampling, and what is left runs out by age. Samples and mesh are both in the space of the root,
 * so the ribbon moves along with the body.
 */
#include "render/body/weapon_trail.h"

#include <algorithm>
#include <cmath>

#include "engine/bodies/body.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "world/body/body_model.h"

namespace render {

using engine::Vec3;

namespace {

// Seconds of game time, after which a swing ends even if StopOn isn't called.
constexpr double LongestSwing = 30;
constexpr float StepMs = 20;  // of the body's time, between two samples
constexpr int MostSamples = 20, RowsBetween = 5;

Vec3 TrailCatmullRom(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t) {
  return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * (t * t) +
                 (-a + 3.0f * b - 3.0f * c + d) * (t * t * t));
}

// As it stood so many seconds ago.
void PoseBack(engine::Body& body, float seconds) {
  // The clips get their times back, but the bones stay in the earlier pose until the body is
  // sampled again.
  for (auto& clip : body.Clips.All()) clip.Time -= seconds * clip.Speed * body.Clips.Speed;
  body.SampleNow();
  for (auto& clip : body.Clips.All()) clip.Time += seconds * clip.Speed * body.Clips.Speed;
}

}  // namespace

WeaponTrail* WeaponTrail::SetUpAfterImage(world::BodyModel& body, const Look& look, bool fine) {
  engine::Object* const start = body.FindBone("ai_start");
  engine::Object* const end = body.FindBone("ai_end");
  if (!start || !end || !body.Poser() || !look.Picture) return nullptr;
  auto* trail = body.Root().Find<WeaponTrail>();
  // A trail is bound to the bones it was made with, so another start bone means another weapon and
  // needs a new trail.
  if (!trail || trail->startBone_.Get() != start) {
    if (trail) trail->Destroy();
    trail = &body.Root().Add<WeaponTrail>(*body.Poser(), *start, *end);
  }
  // For a frame of 100 ms this means samples 20 ms apart when fine, and about 33 ms apart
  // otherwise.
  trail->mostSteps_ = fine ? 5 : 3;
  trail->StartSwing(look);
  return trail;
}

void WeaponTrail::StopOn(world::BodyModel& body) {
  // The smaller of the two, so that a swing already over isn't prolonged.
  if (auto* trail = body.Root().Find<WeaponTrail>())
    trail->emitUntil_ = std::min(trail->emitUntil_, trail->OwnEngine().Time().Time());
}

WeaponTrail::WeaponTrail(engine::Body& body, engine::Object& start, engine::Object& end)
    : body_(body), startBone_(start), endBone_(end) {}

void WeaponTrail::OnCreated() {
  engine::Object& shown = OwnScene().Create("weapon after image", &Owner());
  shown.SetLayer(Owner().Layer());
  shown_ = shown;
  mesh_.SetOftenChanging(true);
  renderer_ = shown.Add<engine::Renderer>(mesh_);
  renderer_->DrawnAs = engine::Renderer::Kind::Effect;
  renderer_->Hidden = true;
}

void WeaponTrail::OnDestroyed() {
  if (shown_) shown_->Destroy();
}

void WeaponTrail::StartSwing(const Look& look) {
  constexpr float Added = 1, Blended = 10;
  ink_ = look.Ink;
  tint_ = look.Tint;
  // Shared ink draws with the sheet's material; otherwise the trail makes one of its own, once,
  // and sets its picture and blending for each swing.
  if (ink_.Shared) {
    renderer_->SetMaterial(look.Sheet);
  } else {
    if (!material_) material_ = engine::Material::Make("Tornvale/Trail");
    material_->SetMainTexture(look.Picture);
    material_->Set("_DstBlend", look.Added ? Added : Blended);
    renderer_->SetMaterial(*material_);
  }
  lifeMs_ = look.LifeMs;
  emitUntil_ = OwnEngine().Time().Time() + LongestSwing;
  samples_.clear();
  // Keeps the first step from posing the body back to a time before the swing.
  fresh_ = true;
}

void WeaponTrail::AddSample() {
  const engine::Mat4 toRoot = Owner().WorldToLocal();
  samples_.push_back({Vec3(toRoot * engine::Vec4(startBone_->Position(), 1)),
                      Vec3(toRoot * engine::Vec4(endBone_->Position(), 1)), lifeMs_});
}

void WeaponTrail::Age(float ms) {
  for (Sample& sample : samples_) sample.LeftMs -= ms;
  std::erase_if(samples_, [](const Sample& sample) { return sample.LeftMs <= 0; });
}

void WeaponTrail::OnLateStep() {
  if (!startBone_ || !endBone_ || !body_) return Destroy();  // another weapon, or none
  const engine::Clocks& time = OwnEngine().Time();
  const bool emits = time.Time() < emitUntil_ && !body_->Culled;
  if (!emits && samples_.empty()) return;
  const float speed = body_->Clips.Speed;
  // In the body's time: at double speed the samples also age twice as fast.
  const float frameMs = static_cast<float>(time.FrameTime()) * 1000 * speed;
  int steps = 1;
  // A frame of 50 ms gives 3 steps, with poses 33, 17 and 0 ms back. Without them a quick swing at
  // a low frame rate would show corners.
  if (emits && !fresh_ && !samples_.empty() && frameMs > StepMs)
    steps = std::clamp(static_cast<int>(std::ceil(frameMs / StepMs)), 1, mostSteps_);
  for (int left = steps - 1; left >= 0; --left) {
    // Aging by a share in each step leaves the earlier samples older: the one from 33 ms back goes
    // through two more shares of 17 ms.
    Age(frameMs / static_cast<float>(steps));
    if (!emits) continue;
    const float backMs = frameMs * static_cast<float>(left) / static_cast<float>(steps);
    // PoseBack multiplies by the speed again, hence the division. The last step, 0 ms back, is
    // needed too: it returns the bones to the pose of this frame.
    if (steps > 1) PoseBack(*body_, backMs / 1000 / std::max(speed, 0.01f));
    AddSample();
  }
  fresh_ = false;
  BuildMesh();
}

Vec3 WeaponTrail::SplinePoint(Vec3 Sample::*side, int index, float part) const {
  const auto at = [&](int i) {
    const int last = static_cast<int>(samples_.size()) - 1;
    // Beyond either end the outermost sample is repeated, so the curve has its four points even
    // with two samples.
    return samples_[static_cast<std::size_t>(std::clamp(i, 0, last))].*side;
  };
  return TrailCatmullRom(at(index - 1), at(index), at(index + 1), at(index + 2), part);
}

void WeaponTrail::AddRow(Vec3 start, Vec3 end, float gone) {
  const auto byte = [](float part) { return static_cast<std::uint8_t>(part * 255 + 0.5f); };
  // The newest edge has the full alpha of the tint, the oldest none.
  const ColorBytes color =
      ink_.Color({byte(tint_.r), byte(tint_.g), byte(tint_.b), byte(tint_.a * (1 - gone))});
  for (const auto& [corner, v] : {std::pair(start, 0.96f), std::pair(end, 0.04f)}) {
    corners_.push_back(corner);
    uvs_.push_back(ink_.At({gone, v}));
    colors_.push_back(color);
  }
}

// From the newest sample back.
void WeaponTrail::BuildMesh() {
  const int count = std::min(static_cast<int>(samples_.size()), MostSamples);
  // One sample is a mere line and spans no area.
  renderer_->Hidden = count < 2;
  if (count < 2) return;
  corners_.clear();
  uvs_.clear();
  colors_.clear();
  indices_.clear();
  // Five rows for each gap and one to close: 3 samples make 11 rows.
  const int newest = static_cast<int>(samples_.size()) - 1, rows = RowsBetween * (count - 1) + 1;
  for (int row = 0; row < rows; ++row) {
    const int before = newest - row / RowsBetween - 1;
    // Runs from 1 down, as rows go back in time. Row 0 is exactly the newest sample, row 1 lies at
    // 0.8 between the two newest, and row 5 is exactly the second newest.
    const float part = 1 - static_cast<float>(row % RowsBetween) / RowsBetween;
    const float gone = static_cast<float>(row) / static_cast<float>(rows - 1);
    AddRow(SplinePoint(&Sample::Start, before, part), SplinePoint(&Sample::End, before, part),
           gone);
    if (row == 0) continue;
    // Each row has two corners, start then end. Row 1 joins corners 0 and 1 to 2 and 3, with the
    // triangles 0 1 2 and 1 3 2.
    const auto at = static_cast<std::uint32_t>(2 * (row - 1));
    indices_.insert(indices_.end(), {at, at + 1, at + 2, at + 1, at + 3, at + 2});
  }
  mesh_.Clear();
  mesh_.SetPositions(corners_);
  mesh_.SetUvs(uvs_);
  mesh_.SetColors(std::span<const ColorBytes>(colors_));
  mesh_.SetIndices(indices_);
}

}  // namespace render
