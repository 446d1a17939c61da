/*
 * Lends a camera a smaller target while it draws, then copies the result to the target of the
 * presenter's camera. ApplyRenderScale stores the wishes and switches the component on or off. In
 * a frame, RenderScale::OnBeforeCull makes the picture if needed and attaches it; the presenter's
 * camera, half a depth later, first takes that target off again and, after its own render, has
 * CreatePresenter do the copy. Both components work on picture_, which RenderScale owns, so the
 * attaching has to come before the detaching and the copy.
 */
#include "render/scene/render_scale.h"

#include <algorithm>
#include <cmath>

#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/image_effect.h"
#include "engine/graphics/material.h"
#include "engine/graphics/target_painter.h"
#include "engine/platform/numbers.h"

namespace render {

namespace {

constexpr float FullSize = 0.999f, Least = 0.1f;
constexpr float AfterIt = 0.5f;  // in depth: the presenter comes right after its source

struct BrightnessCurve {
  float Multiplier, Exponent;
};
// The row is the brightness level. The middle one, 1 and 1, belongs to UsualBrightness, for which
// CreatePresenter copies without a material.
constexpr BrightnessCurve Curves[RenderScale::Brightnesses] = {
    {0.7f, 1.2f}, {0.85f, 1.1f}, {1, 1}, {1.15f, 0.9f}, {1.3f, 0.8f}};

}  // namespace

int RenderScale::ForcedPercent = 0;

int RenderScale::ParseRenderPercent(std::string_view text) {
  // Text that is no number becomes 0 and fails the range too: "50" gives 50, "5" and "abc" give 0,
  // which ApplyRenderScale takes as nothing forced.
  const int percent = engine::ParseInteger<int>(text).value_or(0);
  return percent < 10 || percent > 100 ? 0 : percent;
}

void RenderScale::ApplyRenderScale(engine::Camera& camera, float scale, int brightnessLevel) {
  if (ForcedPercent > 0) scale = static_cast<float>(ForcedPercent) / 100;
  brightnessLevel = std::clamp(brightnessLevel, 0, Brightnesses - 1);
  auto* there = camera.Owner().Find<RenderScale>();
  // A full-size picture still goes through the component when its brightness differs, since the
  // curve is applied in the copy.
  if (scale >= FullSize && brightnessLevel == UsualBrightness) {
    if (there) there->SetEnabled(false);
    return;
  }
  if (!there) there = &camera.Owner().Add<RenderScale>();
  there->scale_ = std::clamp(scale, Least, 1.0f);
  there->brightness_ = brightnessLevel;
  there->SetEnabled(true);
}

void RenderScale::OnEnabled() {
  if (!presenter_) {
    engine::Object& object = OwnScene().Create("RenderScalePresenter", &Owner());
    presenter_ = object;
    auto& camera = object.Add<engine::Camera>();
    camera.Layers = 0;
    camera.Clearing = engine::Camera::ClearMode::Nothing;
    object.Add<RenderScalePresenter>().Source = *this;
  }
  presenter_->SetActive(true);
}

void RenderScale::OnDisabled() {
  // Before the release: without picture_ the detaching can't tell whose target the camera has, and
  // would leave it there.
  DetachScaledTarget();
  if (presenter_) presenter_->SetActive(false);
  ReleaseScaledTexture();
}

void RenderScale::OnDestroyed() {
  ReleaseScaledTexture();
  if (presenter_) presenter_->Destroy();
}

void RenderScale::MakePicture(const engine::Camera& camera) {
  // OnBeforeCull comes here while the camera has no target, so this size isn't one already scaled.
  // 1921 pixels at 0.75 become 1441.
  const engine::Vec2 screen = camera.TargetSize();
  const auto scaled = [this](float pixels) {
    return std::max(1, static_cast<int>(std::lround(pixels * scale_)));
  };
  const int width = scaled(screen.x), height = scaled(screen.y);
  // What image effects work on has its own samples; all that comes here then is their result.
  bool finished = false;
  camera.Owner().Tell([&](engine::Component& component) {
    finished = finished || dynamic_cast<engine::ImageEffect*>(&component) != nullptr;
  });
  const int samples = finished ? 1 : std::max(1, camera.Samples);
  // The samples asked for are compared, not those granted, or a smaller grant would remake the
  // picture each frame.
  if (picture_ && picture_->StillValid() && picture_->Width() == width &&
      picture_->Height() == height && samples_ == samples)
    return;
  ReleaseScaledTexture();
  samples_ = samples;
  picture_ = engine::RenderTarget::Make(
      width, height, {.Hdr = camera.Hdr, .Samples = samples, .Name = "RenderScale"});
}

void RenderScale::OnBeforeCull(engine::Camera& camera) {
  if (camera.Target || !camera.ShowsAnything()) return;
  MakePicture(camera);
  camera.Target = *picture_;
  if (presenter_) presenter_->Find<engine::Camera>()->Depth = camera.Depth + AfterIt;
}

void RenderScale::DetachScaledTarget() {
  auto* camera = Owner().Find<engine::Camera>();
  if (camera && picture_ && camera->Target == engine::Handle<engine::RenderTarget>(*picture_))
    camera->Target = nullptr;
}

void RenderScale::CreatePresenter(engine::RenderTarget* destination) {
  DetachScaledTarget();
  if (!picture_) return;
  static const auto material = engine::Material::Make("Hidden/Tornvale/Present", "Present");
  if (!material || brightness_ == UsualBrightness)
    return engine::CopyPicture(*picture_, destination);
  const BrightnessCurve& curve = Curves[brightness_];
  material->Set("_Multiplier", curve.Multiplier);
  material->Set("_Exponent", curve.Exponent);
  engine::CopyPicture(*picture_, destination, material.get());
}

void RenderScalePresenter::OnBeforeCull(engine::Camera&) {
  if (Source) Source->DetachScaledTarget();
}

void RenderScalePresenter::OnAfterRender(engine::Camera& camera) {
  if (Source) Source->CreatePresenter(camera.Target.Get());
}

}  // namespace render
