/*
 * Gathers the garments that are due and steps them in the next frame, on a worker thread if there
 * is one. `OnFrame` wakes the worker through `begins_`, and `Finish` waits for `ended_`; between
 * the two the main thread must leave the list and its garments alone.
 */
#include "world/body/cloth/cloth_steps.h"

#include <utility>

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

ClothSteps::ClothSteps() {
  if (engine::WorksAtOnce()) return;
  worker_ = engine::Worker("Cloth", [this](const std::stop_token&) {
    for (begins_.acquire(); !over_; begins_.acquire()) {
      TakeAll();
      ended_.release();
    }
  });
}

ClothSteps::~ClothSteps() {
  Finish();
  // Set before the worker is woken once more, so that it sees the end and leaves its loop instead
  // of taking steps.
  over_ = true;
  begins_.release();
}

void ClothSteps::Ask(std::shared_ptr<ClothMeshState> garment, const ClothMeshState::Pose& pose,
                     float speed) {
  if (count_ == steps_.size()) steps_.emplace_back();
  Step& step = steps_[count_++];
  step.Garment = std::move(garment);
  // Copied, since the caller's rows may be overwritten by the next garment before the step is
  // taken.
  step.Bones.assign(pose.Bones.begin(), pose.Bones.end());
  step.Scale = pose.Scale;
  step.Speed = speed;
}

void ClothSteps::TakeAll() {
  for (std::size_t i = 0; i < count_; ++i) {
    const Step& step = steps_[i];
    step.Garment->TakeDueSteps({step.Bones, step.Scale}, step.Speed);
  }
}

void ClothSteps::OnFrame() {
  if (count_ == 0) return;
  if (!worker_) {
    TakeAll();
    return Forget();
  }
  underWay_ = true;
  begins_.release();
}

void ClothSteps::Finish() {
  if (!std::exchange(underWay_, false)) return;
  ended_.acquire();
  Forget();
}

void ClothSteps::Forget() {
  for (std::size_t i = 0; i < count_; ++i) steps_[i].Garment.reset();
  count_ = 0;
}

}  // namespace world
