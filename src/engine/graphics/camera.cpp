/*
 * Turns a camera's place and settings into matrices, and points into pixels and back. Each matrix
 * is worked out anew on request unless one was set by hand, so nothing needs refreshing when the
 * object moves. Enabled cameras stand in a list of `renderWorld`, in which the main camera is
 * looked up.
 */
#include "engine/graphics/camera.h"

#include <algorithm>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/trigonometric.hpp>
#include <vector>

#include "engine/core/object.h"
#include "engine/graphics/display.h"
#include "engine/graphics/lens.h"
#include "engine/graphics/render_world.h"

namespace engine {

Camera* MainCamera() {
  for (Camera* camera : renderWorld.cameras_)
    if (camera->IsMain && !camera->Gone()) return camera;
  return nullptr;
}

// Stops when `into` is full and returns how many were written, which `Count` may exceed.
int Camera::All(std::span<Camera*> into) {
  std::size_t count = 0;
  for (Camera* camera : renderWorld.InDrawingOrder())
    if (count < into.size()) into[count++] = camera;
  return static_cast<int>(count);
}

int Camera::Count() {
  return static_cast<int>(renderWorld.InDrawingOrder().size());
}

void Camera::CopyFrom(const Camera& other) {
  // Only the settings part is assigned: `IsMain` and `Incomplete` stay as they are here.
  static_cast<CameraSettings&>(*this) = other;
  worldToCamera_ = other.worldToCamera_;
  projection_ = other.projection_;
  culling_ = other.culling_;
}

void Camera::OnEnabled() {
  renderWorld.cameras_.push_back(this);
}
void Camera::OnDisabled() {
  std::erase(renderWorld.cameras_, this);
}

void Camera::Render() {
  renderWorld.Render(*this);
}

Vec2 Camera::TargetSize() const {
  if (const RenderTarget* target = Target.Get()) return {target->Width(), target->Height()};
  const Display* display = Display::Current();
  return display ? Vec2(display->Width(), display->Height()) : Vec2(1);
}

Mat4 Camera::WorldToCamera() const {
  if (worldToCamera_) return *worldToCamera_;
  const glm::mat3 turn = glm::transpose(glm::mat3_cast(Owner().Rotation()));
  // A camera without rotation at z = -10 gives a move of +10; flipping the z row below then puts
  // the world's origin at -10, ten units in front.
  const Vec3 move = -(turn * Owner().Position());
  Mat4 matrix(turn);
  matrix[3] = Vec4(move, 1);
  // The world lies in front along +z, camera space along -z.
  for (int column = 0; column < 4; ++column) matrix[column].z = -matrix[column].z;
  return matrix;
}

Mat4 Camera::Projection() const {
  if (projection_) return *projection_;
  const Vec2 size = TargetSize();
  return glm::perspectiveRH_NO(glm::radians(std::clamp(FieldOfView, 0.01f, 179.0f)),
                               Aspect > 0 ? Aspect : size.x / size.y, Near, Far);
}

Mat4 Camera::Culling() const {
  return culling_ ? *culling_ : Projection() * WorldToCamera();
}

Mat4 Camera::ObliqueProjection(const Plane& plane) const {
  Mat4 projection = Projection();
  const Vec4 side(plane.Normal, plane.Distance);
  const auto sign = [](float value) { return value > 0 ? 1.0f : value < 0 ? -1.0f : 0.0f; };
  // The far corner opposite to the plane decides how much depth is left.
  const Vec4 corner = glm::inverse(projection) * Vec4(sign(side.x), sign(side.y), 1, 1);
  // Scaled so that the corner keeps depth 1: its product with the plane becomes 2, less its w of
  // 1. With the fourth row taken off, z = -w, the near side of clip space, falls on the plane.
  const Vec4 depth = side * (2 / glm::dot(side, corner));
  for (int column = 0; column < 4; ++column)
    projection[column][2] = depth[column] - projection[column][3];
  return projection;
}

Lens::Lens(const Camera& camera)
    : View(camera.WorldToCamera()), Projection(camera.Projection()), Size(camera.TargetSize()) {}

Vec3 Lens::ToScreen(Vec3 point) const {
  const Vec4 inCamera = View * Vec4(point, 1);
  const Vec4 clip = Projection * inCamera;
  const float w = clip.w != 0 ? clip.w : 1e-6f;
  return {(clip.x / w * 0.5f + 0.5f) * Size.x, (clip.y / w * 0.5f + 0.5f) * Size.y, -inCamera.z};
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
  return Lens(*this).ToScreen(point);
}

Ray Camera::ScreenToRay(Vec2 point) const {
  const Mat4 back = glm::inverse(Projection() * WorldToCamera());
  const Vec2 flat = point / TargetSize() * 2.0f - 1.0f;
  // Depths -1 and 1 are the near and far plane, so the ray starts on the near plane, not at the
  // camera.
  const Vec4 near = back * Vec4(flat, -1, 1), far = back * Vec4(flat, 1, 1);
  const Vec3 from = Vec3(near) / near.w;
  return {from, glm::normalize(Vec3(far) / far.w - from)};
}

}  // namespace engine
