#pragma once

#include "engine/core/event.h"
#include "features/basics.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct SkillExecutedRecord;
}  // namespace net

namespace features {

class ViewTurn;

// Says who uses a skill on the own character, and turns the view to him. Owned by the app; main
// thread only.
class SkillNotices {
 public:
  SkillNotices(const Basics& basics, ViewTurn& view) : basics_(basics), view_(view) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void OnSkillExecuted(const net::SkillExecutedRecord& record);

  Basics basics_;
  ViewTurn& view_;
  world::Surroundings around_;
  engine::Subscription heard_;
};

}  // namespace features
