#pragma once

#include <memory>
#include <optional>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/graphics/render_target.h"

namespace options {
class OptionsStore;
}
namespace world {
struct ViewState;
class WorldTerrain;
struct WorldSettings;
}  // namespace world

namespace render {

struct SceneryServices;

// Shows the world upside down in the water before the main camera: a second camera draws it into a
// picture, which the water's shader reads.
class WaterReflection : public engine::Component {
 public:
  static constexpr int LateOrder = 500;  // everything stands where it belongs

  WaterReflection(const world::WorldSettings& settings, const world::ViewState& view,
                  options::OptionsStore& options)
      : settings_(settings), view_(view), options_(options) {}

  // The one of this camera, made when first wanted.
  static WaterReflection& Of(engine::Camera& camera, const SceneryServices& services);

  engine::Handle<world::WorldTerrain> World;

  void OnLateStep() override;
  void OnDestroyed() override;

  std::optional<float> FindWaterHeight(const engine::Camera& camera) const;
  // Turns the slopes of waves into shifts of the mirrored picture.
  static engine::Vec4 WaterBumpMatrix(float time);

  // Turns the world upside down at that height.
  static engine::Mat4 Mirror(float height);
  // Where the last mirror lay, and when: bodies seen only there must be kept alive.
  static float LastHeight;
  static std::int64_t LastFrame;

 private:
  void LogFrameRate();
  void Render(const engine::Camera& main, float height);
  engine::Camera& MakeCamera(const engine::Camera& main);

  const world::WorldSettings& settings_;
  const world::ViewState& view_;
  options::OptionsStore& options_;
  engine::Handle<engine::Camera> camera_;
  std::unique_ptr<engine::RenderTarget> picture_;
  int turn_ = 0;
  int frames_ = 0;
  double seconds_ = 0;
};

}  // namespace render
