#pragma once

#include <cstdint>

#include "engine/core/event.h"
#include "features/basics.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct SkillExecutedRecord;
}  // namespace net

namespace features {

// Says who uses a skill on the own character, who turns to him unless he is at something himself.
// Owned by the app; main thread only.
class SkillNotices {
 public:
  explicit SkillNotices(const Basics& basics) : basics_(basics) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void OnSkillExecuted(const net::SkillExecutedRecord& record);
  void TurnTowardEntity(std::uint32_t uniqueId);

  Basics basics_;
  world::Surroundings around_;
  engine::Subscription heard_;
};

}  // namespace features
