#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "world/body/cloth/cloth_pattern.h"

namespace world {

// How one garment hangs now: a corner is where gravity, gusts and its edges have led it, in the
// space of whoever wears it. Moves in steps of equal length, however long a frame takes. Any one
// thread.
class ClothMeshState {
 public:
  ClothMeshState(std::shared_ptr<const ClothPattern> pattern, std::uint32_t seed)
      : pattern_(std::move(pattern)), random_(seed) {}

  struct Pose {
    std::span<const engine::Vec4>
        Bones;        // three rows for each, from the mesh to the wearer's space
    float Scale = 1;  // of the mesh in that space
  };
  // `Wait`, and the steps that are due then; how many it took. `speed`: the wearer's way in a
  // sixtieth of a second.
  int UpdateCloth(const Pose& pose, float elapsedMs, float speed);
  // The same in two parts. Between them the garment shows where its last step has led it.
  void Wait(float elapsedMs);
  bool IsDue() const;
  int TakeDueSteps(const Pose& pose, float speed);
  void Begin(const Pose& pose);  // hangs as stiffly as it is posed
  // How far each corner of the mesh is to move so that its bones bring it to where the cloth is.
  void WriteWays(std::span<engine::Vec4> to) const;
  float FarthestFromPose() const;

  static float ClothWindStrength(float speed);

 private:
  void ClothSubStep(float strength);
  void PullTight();
  void Settle(const Pose& pose);
  std::uint32_t LcgRandom();

  std::shared_ptr<const ClothPattern> pattern_;
  std::vector<Lanes> now_, before_;  // one step ago
  // From where the pose has a corner to where it hangs, in the space of the mesh: after the last
  // step, and as it showed before that.
  std::vector<Lanes> away_, awayBefore_;
  float clock_ = 0;  // milliseconds since the last step
  std::uint32_t random_;
};

}  // namespace world
