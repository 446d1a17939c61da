#include "world/body/cloth/cloth_steps.h"

#include "engine/core/scene.h"

namespace world {

ClothSteps& ClothSteps::Of(engine::Scene& scene) {
  static engine::Handle<ClothSteps> steps;
  if (!steps || &steps->OwnScene() != &scene) {
    engine::Object& object = scene.Create("Cloth");
    object.SurviveClear(true);
    steps = object.Add<ClothSteps>();
  }
  return *steps;
}

void ClothSteps::Ask(std::shared_ptr<ClothMeshState> garment, const ClothMeshState::Pose& pose,
                     float speed) {
  if (count_ == steps_.size()) steps_.emplace_back();
  Step& step = steps_[count_++];
  step.Garment = std::move(garment);
  step.Bones.assign(pose.Bones.begin(), pose.Bones.end());
  step.Scale = pose.Scale;
  step.Speed = speed;
}

void ClothSteps::OnFrame() {
  if (count_ == 0) return;
  running_ = worker_.Run([this] {
    for (std::size_t i = 0; i < count_; ++i) {
      const Step& step = steps_[i];
      step.Garment->TakeDueSteps({step.Bones, step.Scale}, step.Speed);
    }
  });
}

void ClothSteps::Finish() {
  if (!running_.valid()) return;
  running_.get();
  for (std::size_t i = 0; i < count_; ++i) steps_[i].Garment.reset();
  count_ = 0;
}

}  // namespace world
