#pragma once

#include <benchmark/benchmark.h>
#include <vector>

#include "engine/core/geometry.h"

// What any way to pose bodies does at least: between two keys, to a matrix, times the parent, times
// the bind matrix. A yardstick for whatever a crowd costs.
class BonesArithmetic {
 public:
  static constexpr int Bodies = 300, Bones = 60;

  void PoseAll() {
    for (int body = 0; body < Bodies; ++body) {
      for (std::size_t bone = 0; bone < Bones; ++bone) {
        part_ = part_ > 1 ? 0 : part_ + 0.001f;
        engine::Mat4 local = glm::mat4_cast(glm::slerp(from_, to_, part_));
        local[3] = engine::Vec4(0, 1, 0, 1);
        placed_[bone] = bone == 0 ? local : placed_[(bone - 1) / 2] * local;
        bones_[bone] = placed_[bone] * bind_;
      }
      benchmark::DoNotOptimize(bones_.data());
    }
  }

 private:
  const engine::Mat4 bind_ = glm::mat4_cast(engine::Quat(engine::Vec3(0.1f, 0.2f, 0.3f)));
  const engine::Quat from_{engine::Vec3(0.5f, 0, 0)}, to_{engine::Vec3(0, 0.5f, 0)};
  std::vector<engine::Mat4> placed_ = std::vector<engine::Mat4>(Bones), bones_ = placed_;
  float part_ = 0;
};
