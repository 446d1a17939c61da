/*
 * Leads the corners of one garment in steps of 50 ms, a corner's speed being the difference
 * between its place now and one step ago. `Begin` has to come first, since it sizes and fills the
 * places that the steps read. `TakeDueSteps` sets the pinned corners by the pose, lets the loose
 * ones fall and blow, pulls long edges tight in each step and at last pushes the cloth out of the
 * body. `WriteWays` blends the last two results.
 */
#include "world/body/cloth/cloth_mesh_state.h"

#include <algorithm>
#include <cmath>

#include "world/body/cloth/cloth_tuning.h"

namespace world {

namespace {

// A corner with 1 in its last lane is also shifted by the bones; a way with 0 there is only turned
// and scaled.
struct Rows {
  Lanes X, Y, Z;
  Lanes Place(Lanes corner) const { return SumsOf(X * corner, Y * corner, Z * corner, {}); }
  // A way back into the space of the mesh.
  Lanes Back(Lanes way) const { return X * way[0] + Y * way[1] + Z * way[2]; }
};

Rows RowsOf(const ClothPattern::Skin& skin, const ClothMeshState::Pose& pose) {
  const engine::Vec4* bone = &pose.Bones[skin.Bones[0] * std::size_t{3}];
  const float first = skin.Weights[0];
  Rows rows{ToLanes(bone[0]) * first, ToLanes(bone[1]) * first, ToLanes(bone[2]) * first};
  // The pattern puts the strongest bones first, so the first weight of 0 ends the sum.
  for (std::size_t i = 1; i < skin.Weights.size() && skin.Weights[i] > 0; ++i) {
    bone = &pose.Bones[skin.Bones[i] * std::size_t{3}];
    const float part = skin.Weights[i];
    rows.X += ToLanes(bone[0]) * part;
    rows.Y += ToLanes(bone[1]) * part;
    rows.Z += ToLanes(bone[2]) * part;
  }
  return rows;
}

float Squared(Lanes way) {
  const Lanes square = way * way;
  return square[0] + square[1] + square[2];
}

}  // namespace

float ClothMeshState::ClothWindStrength(float speed) {
  if (speed <= 0) return 0;
  // At 0.2 both branches give 180, so the wind doesn't jump there; 0.5 gives 450, and from 1 on it
  // stays at 900.
  return speed < cloth::SlowStep ? cloth::Draught : cloth::Storm * std::min(speed, 1.0f);
}

std::uint32_t ClothMeshState::LcgRandom() {
  random_ = random_ * 214013 + 2531011;
  return random_ >> 16 & 0x7FFF;
}

void ClothMeshState::Begin(const Pose& pose) {
  const std::size_t count = pattern_->Corners.size();
  now_.resize(count);
  for (std::size_t i = 0; i < count; ++i) {
    const ClothPattern::Corner& corner = pattern_->Corners[i];
    now_[i] = RowsOf(corner.Skin, pose).Place(corner.Rest);
  }
  before_ = now_;
  away_.assign(count, Lanes{});
  awayBefore_ = away_;
  clock_ = 0;
}

void ClothMeshState::Wait(float elapsedMs) {
  // A long frame is made up for by four steps at most; the time beyond that is lost.
  clock_ = std::clamp(clock_ + elapsedMs, 0.0f, cloth::MostBehindMs);
}

bool ClothMeshState::IsDue() const {
  return clock_ >= cloth::StepMs;
}

int ClothMeshState::UpdateCloth(const Pose& pose, float elapsedMs, float speed) {
  Wait(elapsedMs);
  return IsDue() ? TakeDueSteps(pose, speed) : 0;
}

int ClothMeshState::TakeDueSteps(const Pose& pose, float speed) {
  const int steps = static_cast<int>(clock_ / cloth::StepMs);
  if (steps == 0) return 0;
  // What is left stays on the clock: of 130 ms two steps take 100, and 30 remain.
  clock_ -= static_cast<float>(steps) * cloth::StepMs;
  for (const std::uint16_t i : pattern_->Pinned) {
    const ClothPattern::Corner& corner = pattern_->Corners[i];
    now_[i] = before_[i] = RowsOf(corner.Skin, pose).Place(corner.Rest);
  }
  for (int i = 0; i < steps; ++i) ClothSubStep(ClothWindStrength(speed));
  Settle(pose);
  return steps;
}

void ClothMeshState::ClothSubStep(float strength) {
  const float kept = pattern_->Kept;
  const Lanes push = pattern_->Wind * (strength + cloth::Breeze);
  // One in so many numbers can be divided by that, which a multiplication tells as well.
  const auto gusts = static_cast<std::uint32_t>(std::max(pattern_->Gusts, 0));
  // For 3 this is 0x55555556: 3 times that wraps to 2 and passes, 4 times wraps to 0x55555558 and
  // is above the bound. For 1 it wraps to 0, the bound becomes the greatest number and each corner
  // is blown at.
  const std::uint32_t share = gusts > 0 ? ~std::uint32_t{0} / gusts + 1 : 0;
  for (const ClothPattern::Free& free : pattern_->Loose) {
    Lanes& now = now_[free.Corner];
    Lanes& before = before_[free.Corner];
    Lanes next = now + (now - before) * kept - Lanes{0, free.Fall, 0, 0};
    if (gusts > 0 && LcgRandom() * share <= share - 1) next += push * free.Catch;
    before = now;
    now = next;
  }
  PullTight();
}

void ClothMeshState::PullTight() {
  Lanes* const now = now_.data();
  for (int i = 0; i < cloth::Pulls; ++i) {
    bool pulled = false;
    for (const ClothPattern::Edges& four : pattern_->Threads) {
      const Lanes way0 = now[four.A[0]] - now[four.B[0]], way1 = now[four.A[1]] - now[four.B[1]],
                  way2 = now[four.A[2]] - now[four.B[2]], way3 = now[four.A[3]] - now[four.B[3]];
      const Lanes squared = SumsOf(way0 * way0, way1 * way1, way2 * way2, way3 * way3);
      const auto longer = squared >= four.Limit;
      if (!AnyOf(longer)) continue;
      const Lanes length{std::sqrt(squared[0]), std::sqrt(squared[1]), std::sqrt(squared[2]),
                         std::sqrt(squared[3])};
      // An edge of 10 stretched to 12 gives 1 - 10/12, so its ends share a way of 2. Lanes that
      // are short enough or unused get 0, which also drops a division by a length of 0.
      const Lanes part = longer ? 1 - four.Length / length : Lanes{};
      const Lanes partA = part * four.PartA, partB = part * four.PartB;
      now[four.A[0]] -= way0 * Spread<0>(partA);
      now[four.B[0]] += way0 * Spread<0>(partB);
      now[four.A[1]] -= way1 * Spread<1>(partA);
      now[four.B[1]] += way1 * Spread<1>(partB);
      now[four.A[2]] -= way2 * Spread<2>(partA);
      now[four.B[2]] += way2 * Spread<2>(partB);
      now[four.A[3]] -= way3 * Spread<3>(partA);
      now[four.B[3]] += way3 * Spread<3>(partB);
      pulled = true;
    }
    if (!pulled) return;
  }
}

// Nothing hangs through the body: the stiff garment lies on it, and the cloth stays outside of
// that.
void ClothMeshState::Settle(const Pose& pose) {
  // Only loose corners are written below; pinned ones keep the 0 from `Begin` in both lists.
  std::swap(away_, awayBefore_);
  const float unscaled = 1 / (pose.Scale * pose.Scale);
  for (const ClothPattern::Free& free : pattern_->Loose) {
    const ClothPattern::Corner& corner = pattern_->Corners[free.Corner];
    const Rows rows = RowsOf(corner.Skin, pose);
    const Lanes posed = rows.Place(corner.Rest);
    Lanes& now = now_[free.Corner];
    // The way back leaves the scale in twice: at scale 2, a way of 1 in the mesh returns as 4 and
    // is divided by 4.
    Lanes away = rows.Back(now - posed) * unscaled;
    away[3] = 0;
    const Lanes along = away * corner.Outside;
    const float out = along[0] + along[1] + along[2];
    // Only the part that points inwards goes: with Outside (0, 0, 1), a way of (1, 0, -2) becomes
    // (1, 0, 0). Where Outside is 0, nothing is pushed.
    if (out < 0) {
      away -= corner.Outside * out;
      now = posed + rows.Place(away);
    }
    away_[free.Corner] = away;
  }
}

void ClothMeshState::WriteWays(std::span<engine::Vec4> to) const {
  // 30 ms after a step, 0.6 of the way to its result shows. The cap holds that result while a due
  // step still waits to be taken.
  const float part = std::min(clock_ / cloth::StepMs, 1.0f);
  for (std::size_t i = 0; i < to.size(); ++i) {
    const Lanes way = awayBefore_[i] + (away_[i] - awayBefore_[i]) * part;
    to[i] = {way[0], way[1], way[2], 0};
  }
}

float ClothMeshState::FarthestFromPose() const {
  float farthest = 0;
  for (const Lanes away : away_) farthest = std::max(farthest, Squared(away));
  return std::sqrt(farthest);
}

}  // namespace world
