/*
 * Poses a skeleton from its clips and passes the result on to hooked objects and skins. Each late
 * step adds up time, lets GoOn advance the clips and tell events, and calls SampleNow unless
 * PoseWaits is content with the last pose. SampleNow blends the clips into local poses, chains
 * them from parent to child into placed_, and places hooks and skins by those. The working vectors
 * are shared, so two bodies must not be posed on different threads at once. BakePose does on the
 * processor what a skin's bones do to its mesh.
 */
#include "engine/bodies/body.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"

namespace engine {

namespace {

// Poses are worked out one body after the other, so they can share their working memory.
std::vector<NodePose> localPoses, otherPoses;
std::vector<Mat4> boneMatrices;

constexpr float LongestWait = 0.2f;  // seconds: who stands still may begin to move

// Those who have come into view together don't go on together.
float NextWait() {
  // Goes from 0.2 down to 0.13 over eight bodies, then begins again.
  static unsigned bodies = 0;
  return LongestWait - 0.01f * static_cast<float>(bodies++ % 8);
}

}  // namespace

Body::Body(std::shared_ptr<const Skeleton> skeleton)
    : skeleton_(std::move(skeleton)), placed_(skeleton_->Nodes().size()), mostWait_(NextWait()) {
  // The inverse of Unbind is the node's place at rest, so Pose has an answer before the first
  // sample.
  for (std::size_t i = 0; i < placed_.size(); ++i)
    placed_[i] = skeleton_->Nodes()[i].Unbind.Inverse();
}

Object& Body::ObjectOf(int node) {
  // A hook whose object is gone doesn't count: the node gets a new one, and SampleNow clears the
  // old away.
  for (const Hook& hook : hooks_)
    if (hook.Node == node && hook.Object) return *hook.Object;
  Object& object =
      OwnScene().Create(skeleton_->Nodes()[static_cast<std::size_t>(node)].Name, &Owner());
  object.SetLayer(Owner().Layer());
  hooks_.push_back({node, object});
  Place(hooks_.back());
  return object;
}

void Body::SetTurn(int node, Quat turn) {
  const auto known = std::ranges::find(turns_, node, &Turn::Node);
  if (known == turns_.end())
    turns_.push_back({node, turn});
  else
    known->Turn = turn;
}

void Body::Bind(Renderer& skin, std::vector<int> nodes) {
  skin.DrawnAs = Renderer::Kind::Skinned;
  skins_.push_back({skin, std::move(nodes)});
  Place(skins_.back());
}

// `hear` may play other clips.
void Body::GoOn(const ClipPlayer::Hear& hear) {
  // Emptied before the clips advance: a listener that calls SampleNow would otherwise let the same
  // time pass twice.
  Clips.Advance(std::exchange(owed_, 0), hear);
  const auto playing = std::as_const(Clips).All();
  // Asked after the listeners, who may have started something else.
  alone_ = playing.size() == 1 ? Clips.Starts() : -1;
  endless_ = alone_ >= 0 && playing.front().Loops;
}

void Body::SampleNow() {
  // The pose has to be of this moment, so time held back passes first. If another clip has begun
  // since, that time isn't its own and is left out.
  if (owed_ > 0 && alone_ == Clips.Starts()) GoOn(nullptr);
  const std::size_t count = placed_.size();
  localPoses.resize(std::max(localPoses.size(), count));
  otherPoses.resize(localPoses.size());
  const auto local = std::span(localPoses).first(count);
  Clips.Sample(*skeleton_, local, std::span(otherPoses).first(count));
  const Skeleton::Node* nodes = skeleton_->Nodes().data();
  // Gives the speed after the loop: 0.05 units in 0.1 seconds are 0.5 a second, but after a speed
  // of 2 it falls only to 1.
  float farthest = 0;  // squared
  for (std::size_t i = 0; i < count; ++i) {
    const int parent = nodes[i].Parent;
    const Vec3 before = placed_[i].Position;
    // Parents have lower numbers, so theirs is already the new place, with its turn; that is how a
    // turn reaches everything below.
    placed_[i] = parent < 0 ? local[i] : placed_[static_cast<std::size_t>(parent)] * local[i];
    const Vec3 way = placed_[i].Position - before;
    farthest = std::max(farthest, glm::dot(way, way));
    for (const Turn& turn : turns_)
      if (turn.Node == static_cast<int>(i)) placed_[i].Rotation = turn.Turn * placed_[i].Rotation;
  }
  // A moment of rest within a fast motion is none.
  speed_ = std::max(speed_ / 2, std::sqrt(farthest) / std::clamp(since_, 0.001f, LongestWait));
  since_ = 0;
  posed_ = Clips.Starts();
  // Place follows the handles, so those that are gone must go first.
  std::erase_if(hooks_, [](const Hook& hook) { return !hook.Object; });
  std::erase_if(skins_, [](const Skin& skin) { return !skin.Renderer; });
  for (const Hook& hook : hooks_) Place(hook);
  for (const Skin& skin : skins_)
    if (skin.Renderer->Enabled()) Place(skin);
}

void Body::Place(const Hook& hook) {
  const NodePose& pose = Pose(hook.Node);
  hook.Object->SetLocalPosition(pose.Position);
  hook.Object->SetLocalRotation(pose.Rotation);
}

// Unbind leads from the body at rest into the node, the pose from there to where the node is now.
// At rest the two cancel out, and the mesh stays as it was made.
void Body::Place(const Skin& skin) {
  boneMatrices.clear();
  for (const int node : skin.Nodes)
    boneMatrices.push_back(
        (Pose(node) * skeleton_->Nodes()[static_cast<std::size_t>(node)].Unbind).Matrix());
  skin.Renderer->SetBones(boneMatrices);
}

bool Body::PoseWaits() const {
  if (Culled) return true;
  // Only a clip that was alone at the last pose and still is may wait. ClearTurns sets posed_ to
  // -1, which fails here and so forces a new pose.
  if (posed_ != alone_ || alone_ != Clips.Starts() || !turns_.empty()) return false;
  return since_ < LeastWait || (since_ < mostWait_ && since_ * speed_ < LeastMove);
}

void Body::OnCreated() {
  time_ = &OwnEngine().Time();
}

void Body::OnLateStep() {
  const double seconds = time_->FrameTime();
  const bool goesOn = alone_ == Clips.Starts() && endless_;
  owed_ = goesOn ? owed_ + seconds : seconds;  // a new clip owes nothing
  since_ += static_cast<float>(seconds);
  // A lone looping clip can save up its time while its pose waits, but for less than mostWait_, so
  // that its events aren't told much later.
  if (goesOn && owed_ < mostWait_ && PoseWaits()) return;
  GoOn(OnClipEvent);
  // Asked again, since GoOn may have changed which clips play.
  if (!PoseWaits()) SampleNow();
}

void BakePose(const Renderer& skin, Mesh& into) {
  const Mesh* mesh = skin.ShownMesh();
  into.Clear();
  if (!mesh) return;
  const std::vector<Vec4>& rows = skin.BoneRows();
  const Vec3 scale = skin.Owner().Scale();
  const bool bent = !rows.empty() && mesh->Weights().size() == mesh->Positions().size();
  std::vector<Vec3> positions = mesh->Positions(), normals = mesh->Normals();
  for (std::size_t i = 0; i < positions.size(); ++i) {
    if (bent) {
      Vec4 bone[3] = {};
      for (int j = 0; j < 4; ++j) {
        const std::size_t number = mesh->Bones()[i][static_cast<std::size_t>(j)];
        // Bones take three rows each: with 6 rows, number 2 would need 9 and is left out.
        if ((number + 1) * 3 > rows.size()) continue;
        for (std::size_t row = 0; row < 3; ++row)
          bone[row] += rows[number * 3 + row] * mesh->Weights()[i][j];
      }
      const Vec4 at(positions[i], 1);
      positions[i] = {glm::dot(bone[0], at), glm::dot(bone[1], at), glm::dot(bone[2], at)};
      if (!normals.empty()) {
        const Vec3 to = normals[i];
        normals[i] = {glm::dot(Vec3(bone[0]), to), glm::dot(Vec3(bone[1]), to),
                      glm::dot(Vec3(bone[2]), to)};
      }
    }
    positions[i] *= scale;
    // Normals go by the inverse of the scale, or they would lean away from a surface stretched
    // unevenly.
    if (!normals.empty()) normals[i] = glm::normalize(normals[i] / scale);
  }
  into.SetPositions(positions);
  into.SetNormals(normals);
  into.SetUvs(mesh->Uvs());
  into.SetPartCount(mesh->PartCount());
  for (int part = 0; part < mesh->PartCount(); ++part) into.SetIndices(mesh->Indices(part), part);
}

}  // namespace engine
