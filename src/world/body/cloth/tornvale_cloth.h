#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/handle.h"
#include "engine/graphics/renderer.h"
#include "world/body/body_settings.h"
#include "world/body/cloth/cloth_mesh_state.h"

namespace engine {
class Body;
}

namespace world {

// Lets one garment, or a banner, hang and swing: it tells the garment's own renderer how far each
// corner has moved. So whatever becomes of the garment becomes of its cloth. Beside the renderer;
// steps when a camera is about to draw it. Main thread only.
class TornvaleCloth final : public engine::Component {
 public:
  TornvaleCloth(engine::Renderer& garment, std::shared_ptr<const ClothPattern> pattern,
                const ClothSettings& settings);

  // So many steps at once, whatever the settings say: for pictures that are to be equal.
  void WarmUpCloth(int steps);
  const ClothMeshState* State() const { return state_.get(); }  // none: it has never moved

  void OnCreated() override;
  void OnBeforeDrawn(engine::Camera& camera) override;
  void OnDestroyed() override;

 private:
  bool IsNearCamera(const engine::Camera& camera) const;
  bool IsFrozen() const;  // stands still with its wearer
  void SetClothShown(bool shown);
  void StepCloth(float elapsedMs);
  void ShowCorners();
  float SpeedOfRoot(float seconds);
  ClothMeshState::Pose PoseNow() const;
  void Log() const;

  engine::Handle<engine::Renderer> garment_;
  std::shared_ptr<const ClothPattern> pattern_;
  const ClothSettings& settings_;
  engine::Handle<engine::Object> root_;  // of whoever wears it, or the thing itself
  engine::Handle<engine::Body> wearer_;
  std::shared_ptr<ClothMeshState> state_;
  std::optional<double> steppedAt_;  // game time
  std::int64_t frame_ = -1;          // of the last step
  engine::Vec3 rootWas_{0};
  float speed_ = 0;
};

}  // namespace world
