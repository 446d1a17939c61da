#pragma once

#include <memory>
#include <string_view>

#include "engine/core/component.h"
#include "engine/core/handle.h"
#include "engine/graphics/render_target.h"

namespace render {

class RenderScalePresenter;

// On an object with a camera: that draws a smaller picture, which is laid over the screen with more
// or less light. The interface stays sharp, and points on the screen stay where they are: the
// camera has the small target only while it draws. Main thread only.
class RenderScale : public engine::Component {
 public:
  static constexpr int UsualBrightness = 2, Brightnesses = 5;

  // Makes the component when it's needed, and switches it off when it isn't.
  static void ApplyRenderScale(engine::Camera& camera, float scale, int brightnessLevel);
  // Of the launch, whatever the options say; 0: none.
  static int ForcedPercent;
  static int ParseRenderPercent(std::string_view text);  // 10 to 100, else 0

  // What the smaller picture becomes on the way to the screen (none) or to another target.
  void CreatePresenter(engine::RenderTarget* destination);
  void DetachScaledTarget();
  void ReleaseScaledTexture() { picture_.reset(); }

  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void OnBeforeCull(engine::Camera& camera) override;

 private:
  void MakePicture(const engine::Camera& camera);

  float scale_ = 1;
  int brightness_ = UsualBrightness;
  int samples_ = 1;  // asked for; the device may grant fewer
  std::unique_ptr<engine::RenderTarget> picture_;
  engine::Handle<engine::Object> presenter_;
};

// On a camera of its own, which draws nothing else: brings the picture of `Source` to the screen
// once that is complete.
class RenderScalePresenter : public engine::Component {
 public:
  engine::Handle<RenderScale> Source;

  void OnBeforeCull(engine::Camera& camera) override;
  void OnAfterRender(engine::Camera& camera) override;
};

}  // namespace render
