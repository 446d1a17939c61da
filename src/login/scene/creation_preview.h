#pragma once

#include <memory>

#include "engine/graphics/camera.h"
#include "engine/graphics/render_target.h"
#include "login/scene/figure.h"

namespace login {

// The character that is being made: it stands far below the world, where a camera of its own draws
// it into a picture. Owned by the `LoginScene` while somebody makes one.
class CreationPreview {
 public:
  CreationPreview(world::ModelStore& models, float addedYaw);
  ~CreationPreview();

  bool Zoomed = false;  // on the head
  int Rotating = 0;     // -1, 0 or 1

  void ShowCreationModel(const FigureLook& look);
  void Step(engine::Camera& main, float seconds);
  engine::Handle<engine::Texture> Picture() const;  // as large as the screen; none before a step
  engine::Object* Figure() const { return body_ ? &body_->Root() : nullptr; }
  const engine::Camera& View() const { return *camera_; }

 private:
  void FollowScreen(engine::Vec2 size);
  void PlaceBody();

  world::ModelStore& models_;
  const float addedYaw_;
  std::unique_ptr<world::BodyModel> body_;
  std::unique_ptr<engine::RenderTarget> picture_;
  engine::Handle<engine::Camera> camera_;
  float angle_ = 0;  // degrees
  float headHeight_ = 15;
  engine::Vec3 focus_;
  float distance_;
};

}  // namespace login
