/*
 * Ties one garment's cloth to its renderer and to the body that wears it. Before the first drawing
 * of a frame by a near camera, it waits for steps under way, begins at the pose if the cloth has
 * rested too long, and adds the time that has passed. Steps that are due are asked of `ClothSteps`
 * for the next frame, while the corners show what is reckoned so far. The state must not be
 * touched before that wait, as the worker may be writing to it.
 */
#include "world/body/cloth/tornvale_cloth.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "engine/bodies/body.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/log/app_log.h"
#include "world/body/cloth/cloth_steps.h"
#include "world/body/cloth/cloth_tuning.h"

namespace world {

using engine::Mat4;
using engine::Vec3;
using engine::Vec4;

namespace {

std::vector<Vec4> boneRows;  // garments move one after the other, so they can share this

std::uint32_t NextSeed() {
  static std::uint32_t garments = 0;
  return ++garments;
}

std::string_view NameOf(const engine::Renderer& garment) {
  return garment.ShownMesh() ? std::string_view(garment.ShownMesh()->Name()) : "";
}

std::string TextOf(Vec3 place) {
  return fmt::format("({:.0f}, {:.0f}, {:.0f})", place.x, place.y, place.z);
}

}  // namespace

TornvaleCloth::TornvaleCloth(engine::Renderer& garment, std::shared_ptr<const ClothPattern> pattern,
                             const ClothSettings& settings)
    : garment_(garment), pattern_(std::move(pattern)), settings_(settings) {}

void TornvaleCloth::OnCreated() {
  root_ = Owner();
  // Goes on to the top, so that of several bodies above the garment the outermost is its wearer.
  for (engine::Object* above = &Owner(); above; above = above->Parent())
    if (auto* body = above->Find<engine::Body>()) {
      root_ = *above;
      wearer_ = *body;
    }
  if (wearer_ || !garment_ || !garment_->ShownMesh()) return;
  // It flies no farther than it is long. What is worn has the reach of its body.
  const engine::Bounds& made = garment_->ShownMesh()->LocalBounds();
  const Vec3 reach(glm::length(made.Greatest - made.Least) / 2);
  // A box of 6 by 8 by 0 has a diagonal of 10 and so grows by 5 on each side.
  garment_->SetLocalBounds({made.Least - reach, made.Greatest + reach});
}

void TornvaleCloth::OnDestroyed() {
  SetClothShown(false);
}

void TornvaleCloth::SetClothShown(bool shown) {
  engine::Renderer* garment = garment_.Get();
  // Filled `Ways` are the sign that the cloth shows, so a call that changes nothing ends here.
  if (!garment || shown == !garment->Ways.empty()) return;
  if (!shown) {
    garment->Ways.clear();
    // Without a time the next showing begins at the pose again; the state itself and its seed are
    // kept.
    steppedAt_.reset();
    return;
  }
  garment->Ways.resize(pattern_->Corners.size());
  if (state_) return;
  state_ = std::make_shared<ClothMeshState>(
      pattern_, settings_.FixedSeed != 0 ? settings_.FixedSeed : NextSeed());
  if (settings_.Log)
    engine::LogGame(fmt::format("Cloth placed {} ({}) at {}", NameOf(*garment),
                                garment->BoneRows().empty() ? "static" : "skinned",
                                TextOf(Owner().Position())));
}

bool TornvaleCloth::IsNearCamera(const engine::Camera& camera) const {
  const Vec3 way = camera.Owner().Position() - Owner().Position();
  return glm::dot(way, way) <= cloth::Reach * cloth::Reach;
}

bool TornvaleCloth::IsFrozen() const {
  return settings_.Frozen || (wearer_ && wearer_->Clips.Speed <= 0);
}

void TornvaleCloth::OnBeforeDrawn(engine::Camera& camera) {
  const engine::Clocks& time = OwnEngine().Time();
  const engine::Renderer* garment = garment_.Get();
  if (!garment || !root_ || !garment->Enabled() || garment->Hidden || frame_ == time.Frame())
    return;
  if (!settings_.Moves) return SetClothShown(false);
  if (!IsNearCamera(camera)) return;  // rests as it is
  // Marked only after the check of the distance: a far camera that draws first doesn't use up the
  // frame for a near one.
  frame_ = time.Frame();
  ClothSteps::Of(OwnScene()).Finish();  // a picture that is drawn before its time
  SetClothShown(true);
  const double now = time.Time();
  // After such a rest the old places may lie far from the body, and the edges would drag the cloth
  // across. `steppedAt_` becomes now, so no time passes in this frame.
  if (!steppedAt_ || now - *steppedAt_ > cloth::RestsAfter) {
    state_->Begin(PoseNow());
    rootWas_ = root_->Position();
    speed_ = 0;
    steppedAt_ = now;
  }
  const auto seconds = static_cast<float>(now - *steppedAt_);
  // Moves on even while the cloth is frozen, so that the time it stood still isn't made up for
  // later.
  steppedAt_ = now;
  if (!IsFrozen()) StepCloth(seconds * 1000);
}

void TornvaleCloth::WarmUpCloth(int steps) {
  if (steps < 1 || !settings_.Moves || !garment_ || !root_) return;
  ClothSteps::Of(OwnScene()).Finish();
  SetClothShown(true);
  if (!state_) return;
  if (!steppedAt_) state_->Begin(PoseNow());
  steppedAt_ = OwnEngine().Time().Time();
  // Steps are taken here and now, frozen or not, each with the time of one step. A speed of 0
  // leaves only the breeze in the gusts.
  for (int i = 0; i < steps; ++i) state_->UpdateCloth(PoseNow(), cloth::StepMs, 0);
  ShowCorners();
}

// Places are set in turns, and not in each frame: so a way counts for a while.
float TornvaleCloth::SpeedOfRoot(float seconds) {
  constexpr float Frame = 1 / 60.0f, Memory = 0.1f, Standing = 0.02f;
  // No time has passed, so there is nothing to divide by; `rootWas_` stays, and the way counts
  // next time.
  if (seconds <= 0) return speed_;
  const Vec3 place = root_->Position();
  const float way = glm::distance(place, rootWas_) / std::max(0.01f, root_->LocalScale().x);
  rootWas_ = place;
  // In units of the root's own size for each sixtieth of a second: a way of 0.1 in a thirtieth
  // gives 0.05.
  const float now = std::min(way * Frame / seconds, 1.0f);
  // A frame of a sixtieth closes a sixth of the gap: from 0 towards 0.6 the speed rises to 0.1.
  // What is below `Standing` is told as 0 but kept here, so that it can still grow.
  speed_ += (now - speed_) * std::min(seconds / Memory, 1.0f);
  return speed_ < Standing ? 0 : speed_;
}

// A thing that no bones bend goes with its object.
ClothMeshState::Pose TornvaleCloth::PoseNow() const {
  const std::vector<Vec4>& bones = garment_->BoneRows();
  const engine::Object& own = garment_->Owner();
  const Mat4 toRoot = &own == root_.Get() ? Mat4(1) : root_->WorldToLocal() * own.LocalToWorld();
  const std::size_t rows = pattern_->Bones * 3;
  // The renderer's own rows will do if they are enough and already in the root's space. Otherwise
  // the result views `boneRows` and holds only until the next call.
  if (bones.size() >= rows && toRoot == Mat4(1)) return {bones};
  boneRows.clear();
  for (std::size_t i = 0; i < rows; i += 3)
    for (int row = 0; row < 3; ++row) {
      // A row of `toRoot`, whose first index is the column. A bone has three rows and an unwritten
      // fourth of (0, 0, 0, 1), which is why `to.w` is added to the shift alone. Where bones are
      // missing, the object's own matrix stands in for them.
      const Vec4 to(toRoot[0][row], toRoot[1][row], toRoot[2][row], toRoot[3][row]);
      boneRows.push_back(i + 2 < bones.size() ? bones[i] * to.x + bones[i + 1] * to.y +
                                                    bones[i + 2] * to.z + Vec4(0, 0, 0, to.w)
                                              : to);
    }
  // The length of one axis serves as the scale of all three.
  return {boneRows, glm::length(Vec3(toRoot[0]))};
}

void TornvaleCloth::StepCloth(float elapsedMs) {
  const float speed = SpeedOfRoot(elapsedMs / 1000);
  state_->Wait(elapsedMs);
  // The clock has to be moved on first, as it decides both whether to ask and how many steps the
  // next frame takes.
  if (state_->IsDue()) ClothSteps::Of(OwnScene()).Ask(state_, PoseNow(), speed);
  ShowCorners();
  if (settings_.Log) Log();
}

void TornvaleCloth::ShowCorners() {
  // `Ways` has one entry for each corner since `SetClothShown`, which therefore has to come before
  // this.
  state_->WriteWays(garment_->Ways);
}

void TornvaleCloth::Log() const {
  constexpr int Every = 150;  // frames
  if (frame_ % Every != 0) return;
  engine::LogGame(
      fmt::format("Cloth step {} at {}: the farthest particle {:.1f} from its rest place",
                  NameOf(*garment_), TextOf(Owner().Position()), state_->FarthestFromPose()));
}

}  // namespace world
