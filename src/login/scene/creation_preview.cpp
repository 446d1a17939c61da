/*
 * Shows the character being made through a camera of its own that draws into a picture.
 * `ShowCreationModel` replaces the body, and `Step` turns it, eases the camera towards the whole
 * figure or the head, and keeps the picture as large as the screen. A layer of its own separates
 * the body from the main camera's view. `Zoomed` and `Rotating` are set from outside and take
 * effect at the next step.
 */
#include "login/scene/creation_preview.h"

#include <cmath>

#include "engine/core/scene.h"
#include "engine/platform/maths.h"
#include "login/scene/stage_layout.h"

namespace login {
namespace {

using engine::Vec3;

constexpr Vec3 Hidden{0, -15000, 0};  // far below any land
constexpr Vec3 Stand{3, 0.5f, 0};
constexpr int Layer = 29;
constexpr float FieldOfView = 45;
constexpr float Turning = 150;  // degrees a second
constexpr float Pitch = 0.2f;
constexpr float Haste = 6;  // of the camera, a second
constexpr float WomansHead = 14, MansHead = 15;
constexpr int Samples = 4;

struct Framing {
  Vec3 Focus;
  float Distance;
};
constexpr Framing Whole{Hidden + Vec3(0.5f, 9.8f, 0), 28.5f};

}  // namespace

CreationPreview::CreationPreview(world::ModelStore& models, float addedYaw)
    : models_(models), addedYaw_(addedYaw), focus_(Whole.Focus), distance_(Whole.Distance) {
  camera_ = models.Objects().Create("Customize character camera").Add<engine::Camera>();
}

CreationPreview::~CreationPreview() {
  if (camera_) camera_->Owner().Destroy();
  // Gives back the layer that `Step` takes from the main camera.
  if (engine::Camera* main = engine::MainCamera()) main->Layers |= 1u << Layer;
}

void CreationPreview::ShowCreationModel(const FigureLook& look) {
  body_ = MakeFigure(models_, look);
  if (!body_) return;
  const float height = body_->Root().LocalScale().y;
  // The head's height grows with the figure: a woman's scale of 1.1 moves it from 14 to 15.4.
  headHeight_ = (IsWoman(models_, look.ModelId) ? WomansHead : MansHead) * height;
  body_->Root().SetLayer(Layer, true);
  PlaceBody();
}

void CreationPreview::PlaceBody() {
  body_->Root().SetPosition(Hidden + Stand);
  // The angle turned so far is kept apart from the body, so a new body faces the same way as the
  // last.
  body_->Root().SetRotation(ViewRotation(0, glm::radians(addedYaw_ + angle_)));
}

void CreationPreview::FollowScreen(engine::Vec2 size) {
  const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
  if (picture_ && picture_->StillValid() && picture_->Width() == width &&
      picture_->Height() == height)
    return;
  // The old picture goes first, so that two of the screen's size needn't exist at once.
  picture_.reset();
  picture_ = engine::RenderTarget::Make(
      width, height, {.DepthBits = 16, .Samples = Samples, .Name = "customize character"});
}

void CreationPreview::Step(engine::Camera& main, float seconds) {
  angle_ = engine::WrapAngle(angle_ + static_cast<float>(Rotating) * Turning * seconds);
  if (body_) PlaceBody();

  const Framing goal = Zoomed ? Framing{Hidden + Vec3(2, headHeight_, 0), 11} : Whole;
  // Covers a share of the remaining way that depends on the time passed: about 45% in 0.1 seconds.
  // Two short steps lead to the same place as one long step.
  const float part = 1 - std::exp(-Haste * seconds);
  focus_ = glm::mix(focus_, goal.Focus, part);
  distance_ = std::lerp(distance_, goal.Distance, part);

  FollowScreen(main.TargetSize());
  // Repeated in each step, so the main camera given here never draws the body, even if it isn't
  // the same one as before.
  main.Layers &= ~(1u << Layer);
  // The copy comes first, since it would undo the settings below. They make this camera a separate
  // one that sees a single layer, with a fully transparent background.
  camera_->CopyFrom(main);
  camera_->IsMain = false;
  camera_->Layers = 1u << Layer;
  camera_->Background = {0, 0, 0, 0};
  camera_->Target = *picture_;
  camera_->Depth = main.Depth + 1;
  camera_->FieldOfView = FieldOfView;
  const CameraPose pose = OrbitPose(focus_, Pitch, 0, distance_);
  camera_->Owner().SetPosition(pose.Position);
  camera_->Owner().SetRotation(pose.Rotation);
}

engine::Handle<engine::Texture> CreationPreview::Picture() const {
  return picture_ ? engine::Handle<engine::Texture>(*picture_) : nullptr;
}

}  // namespace login
