#include "login/scene/creation_preview.h"

#include <cmath>

#include "engine/core/scene.h"
#include "engine/platform/maths.h"
#include "login/scene/stage_layout.h"

namespace login {
namespace {

using engine::Vec3;

constexpr Vec3 kHidden{0, -15000, 0};  // far below any land
constexpr Vec3 kStand{3, 0.5f, 0};
constexpr int kLayer = 29;
constexpr float kFieldOfView = 45;
constexpr float kTurning = 150;  // degrees a second
constexpr float kPitch = 0.2f;
constexpr float kHaste = 6;  // of the camera, a second
constexpr float kWomansHead = 14, kMansHead = 15;
constexpr int kSamples = 4;

struct Framing {
  Vec3 Focus;
  float Distance;
};
constexpr Framing kWhole{kHidden + Vec3(0.5f, 9.8f, 0), 28.5f};

}  // namespace

CreationPreview::CreationPreview(world::ModelStore& models, float addedYaw)
    : models_(models), addedYaw_(addedYaw), focus_(kWhole.Focus), distance_(kWhole.Distance) {
  camera_ = models.Objects().Create("Customize character camera").Add<engine::Camera>();
}

CreationPreview::~CreationPreview() {
  if (camera_) camera_->Owner().Destroy();
  if (engine::Camera* main = engine::MainCamera()) main->Layers |= 1u << kLayer;
}

void CreationPreview::ShowCreationModel(const FigureLook& look) {
  body_ = MakeFigure(models_, look);
  if (!body_) return;
  const float height = body_->Root().LocalScale().y;
  headHeight_ = (IsWoman(models_, look.ModelId) ? kWomansHead : kMansHead) * height;
  body_->Root().SetLayer(kLayer, true);
  PlaceBody();
}

void CreationPreview::PlaceBody() {
  body_->Root().SetPosition(kHidden + kStand);
  body_->Root().SetRotation(ViewRotation(0, glm::radians(addedYaw_ + angle_)));
}

void CreationPreview::FollowScreen(engine::Vec2 size) {
  const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
  if (picture_ && picture_->StillValid() && picture_->Width() == width &&
      picture_->Height() == height)
    return;
  picture_.reset();
  picture_ = engine::RenderTarget::Make(
      width, height, {.depthBits = 16, .samples = kSamples, .name = "customize character"});
}

void CreationPreview::Step(engine::Camera& main, float seconds) {
  angle_ = engine::WrapAngle(angle_ + static_cast<float>(Rotating) * kTurning * seconds);
  if (body_) PlaceBody();

  const Framing goal = Zoomed ? Framing{kHidden + Vec3(2, headHeight_, 0), 11} : kWhole;
  const float part = 1 - std::exp(-kHaste * seconds);
  focus_ = glm::mix(focus_, goal.Focus, part);
  distance_ = std::lerp(distance_, goal.Distance, part);

  FollowScreen(main.TargetSize());
  main.Layers &= ~(1u << kLayer);
  camera_->CopyFrom(main);
  camera_->IsMain = false;
  camera_->Layers = 1u << kLayer;
  camera_->Background = {0, 0, 0, 0};
  camera_->Target = *picture_;
  camera_->Depth = main.Depth + 1;
  camera_->FieldOfView = kFieldOfView;
  const CameraPose pose = OrbitPose(focus_, kPitch, 0, distance_);
  camera_->Owner().SetPosition(pose.Position);
  camera_->Owner().SetRotation(pose.Rotation);
}

engine::Handle<engine::Texture> CreationPreview::Picture() const {
  return picture_ ? engine::Handle<engine::Texture>(*picture_) : nullptr;
}

}  // namespace login
