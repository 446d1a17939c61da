#pragma once

#include "engine/core/geometry.h"

namespace engine {

class Camera;

// How a camera sees points at this moment, for whoever asks about many: the camera itself works
// its matrices out for each question.
struct Lens {
  explicit Lens(const Camera& camera);

  // As `Camera::WorldToScreen`.
  Vec3 ToScreen(Vec3 point) const;

  Mat4 View, Projection;
  Vec2 Size;  // of the target
};

}  // namespace engine
