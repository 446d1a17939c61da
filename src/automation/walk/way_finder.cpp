/*
 * Runs journey searches on a worker, one at a time, and hands the legs to the thread that polls
 * for them. Ask cancels the running search and parks the new question, which Begin takes up at
 * once or when TakeAnswer finds the old search ended. So TakeAnswer must be polled as long as
 * Seeks holds.
 */
#include "automation/walk/way_finder.h"

#include <exception>
#include <utility>

#include "engine/log/app_log.h"

namespace automation {

void WayFinder::Ask(WalkMesh::Files files, float yawSign, JourneyPlanner::Errand errand) {
  CallOff();
  waiting_ = Question{std::move(files), yawSign, std::move(errand)};
  if (!running_) Begin(*std::exchange(waiting_, std::nullopt));
}

void WayFinder::CallOff() {
  waiting_.reset();
  wanted_ = false;
  if (running_) worker_.Cancel();
}

void WayFinder::Begin(Question question) {
  if (!planner_ || planner_->Files() != question.Files)
    planner_ = std::make_shared<JourneyPlanner>(question.Files, question.YawSign, kept_);
  answer_ = std::make_shared<Answer>();
  running_ = wanted_ = true;
  worker_ = engine::Worker(
      "way finder", [planner = planner_, answer = answer_,
                     errand = std::move(question.Errand)](const std::stop_token& stop) {
        answer->Legs = planner->Plan(errand, [&stop] { return !stop.stop_requested(); });
      });
}

std::optional<std::vector<RouteLeg>> WayFinder::TakeAnswer() {
  if (!running_ || worker_.Running()) return {};
  running_ = false;
  try {
    worker_.Join();
  } catch (const std::exception& error) {
    engine::LogGame(std::string("The search for a way failed: ") + error.what());
    // A failed search leaves Legs empty, which reads as no way; the next Begin makes a new
    // planner.
    planner_.reset();
  }
  if (waiting_) {
    Begin(*std::exchange(waiting_, std::nullopt));
    return {};
  }
  if (!std::exchange(wanted_, false)) return {};
  return std::move(answer_->Legs);
}

}  // namespace automation
