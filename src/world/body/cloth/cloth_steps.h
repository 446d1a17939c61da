#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <semaphore>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/handle.h"
#include "engine/platform/worker.h"
#include "world/body/cloth/cloth_mesh_state.h"

namespace world {

// Lets all garments take the steps that were due in the last frame, beside the first half of this
// one. A garment and its state are its own again before anybody draws. On an object of the scene;
// main thread only.
class ClothSteps final : public engine::Component {
 public:
  static constexpr int FrameOrder = -1000;
  static constexpr int LateOrder = 97;  // everybody stands where he will be drawn

  static ClothSteps& Of(engine::Scene& scene);

  ClothSteps();
  ~ClothSteps() override;

  // In the next frame; until then nobody may ask for it again.
  void Ask(std::shared_ptr<ClothMeshState> garment, const ClothMeshState::Pose& pose, float speed);
  void Finish();  // what is under way

  void OnFrame() override;
  void OnLateStep() override { Finish(); }
  void OnDestroyed() override { Finish(); }

 private:
  struct Step {
    std::shared_ptr<ClothMeshState> Garment;
    std::vector<engine::Vec4> Bones;
    float Scale, Speed;
  };
  void TakeAll();
  void Forget();

  std::vector<Step> steps_;  // with the memory of earlier ones behind them
  std::size_t count_ = 0;
  // A task for each frame would ask for memory each time.
  std::binary_semaphore begins_{0}, ended_{0};
  bool underWay_ = false, over_ = false;
  std::optional<engine::Worker> worker_;  // none where all is done at once
};

}  // namespace world
