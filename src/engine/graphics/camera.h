#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <optional>
#include <span>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/core/shapes.h"
#include "engine/graphics/render_target.h"

namespace engine {

// What a camera is set to. Changes count from the next rendering on, also within the same frame.
struct CameraSettings {
  enum class ClearMode : std::uint8_t { Nothing = 0, SolidColor = 2 };

  float FieldOfView = 60;  // degrees, from bottom to top
  float Near = 0.3f;
  float Far = 1000;
  float Aspect = 0;            // 0: that of the target
  float Depth = 0;             // lower ones are drawn first
  std::uint32_t Layers = ~0u;  // one bit for each layer shown; 0 still clears
  bool Idle = false;           // nobody is to see its picture: as without layers
  ClearMode Clearing = ClearMode::SolidColor;
  Color Background{0, 0, 0, 1};
  Handle<RenderTarget> Target;  // none: the screen
  bool Hdr = false;
  int Samples = 1;
  // Seconds in which programs are compiled for one picture; what lacks its own then comes with the
  // next. Only for pictures that are drawn anew in each frame.
  double CompilingTime = std::numeric_limits<double>::infinity();

  bool ShowsAnything() const { return Layers != 0 && !Idle; }
};

// Draws what its object looks at, along the object's +z. Enabled ones draw by themselves once a
// frame, in step 6; any may be told to, at any time and any number of times.
class Camera : public Component, public CameraSettings {
 public:
  // Those enabled, in drawing order; answers how many there are.
  static int All(std::span<Camera*> into);
  static int Count();

  bool IsMain = false;
  bool Incomplete = false;  // its last picture lacks something, see `CompilingTime`

  void CopyFrom(const Camera& other);  // settings and matrices set by hand, not the place
  void CopyFields(const Camera& from) { CopyFrom(from); }

  // Shows the world as it is now.
  void Render();

  // Camera space looks along -z. Each follows the camera until set by hand, and after a reset.
  Mat4 WorldToCamera() const;
  Mat4 Projection() const;
  Mat4 Culling() const;  // from the world to clip space; only what lies inside is drawn
  void SetWorldToCamera(const Mat4& matrix) { worldToCamera_ = matrix; }
  void SetProjection(const Mat4& matrix) { projection_ = matrix; }
  void SetCulling(const Mat4& matrix) { culling_ = matrix; }
  void ResetWorldToCamera() { worldToCamera_.reset(); }
  void ResetProjection() { projection_.reset(); }
  void ResetCulling() { culling_.reset(); }
  // The projection with its near plane laid into `plane`, which is given in camera space and faces
  // away from the camera: what lies behind it is cut off.
  Mat4 ObliqueProjection(const Plane& plane) const;

  // Pixels of the target from its lower left corner; z is the depth, 0 or less behind the camera.
  Vec3 WorldToScreen(Vec3 point) const;
  Ray ScreenToRay(Vec2 point) const;
  Vec2 TargetSize() const;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  std::optional<Mat4> worldToCamera_, projection_, culling_;
};

// The first enabled one that is marked as main, or none: every caller copes with none.
Camera* MainCamera();

}  // namespace engine
