#pragma once

#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "automation/walk/journey.h"
#include "engine/platform/worker.h"

namespace automation {

// Plans journeys beside the frames, one after the other: a new question takes the place of the last
// one. Main thread only.
class WayFinder {
 public:
  explicit WayFinder(KeptTiles kept) : kept_(std::move(kept)) {}

  // `files`: those of now. What was made from others is dropped.
  void Ask(WalkMesh::Files files, float yawSign, JourneyPlanner::Errand errand);
  void CallOff();
  bool Seeks() const { return waiting_ || running_; }
  // Once for each question; without legs there is no way.
  std::optional<std::vector<RouteLeg>> TakeAnswer();

 private:
  struct Question {
    WalkMesh::Files Files;
    float YawSign;
    JourneyPlanner::Errand Errand;
  };
  struct Answer {
    std::vector<RouteLeg> Legs;
  };
  void Begin(Question question);

  const KeptTiles kept_;
  std::optional<Question> waiting_;  // for the end of the last search
  std::shared_ptr<JourneyPlanner> planner_;
  std::shared_ptr<Answer> answer_;
  bool running_ = false, wanted_ = false;
  engine::Worker worker_;
};

}  // namespace automation
