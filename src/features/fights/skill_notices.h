#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/event.h"
#include "features/basics.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct SkillExecutedRecord;
}  // namespace net

namespace features {

// Says who uses a skill on the own character, and turns the view to him, unless a finger is on it.
// Owned by the app; main thread only.
class SkillNotices {
 public:
  explicit SkillNotices(const Basics& basics) : basics_(basics) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now);
  void OnLeaveWorld() { turn_.reset(); }

 private:
  struct Turn {
    double Began;
    float Yaw, Pitch, YawChange, PitchChange;
  };
  void OnSkillExecuted(const net::SkillExecutedRecord& record);
  void TurnTowardEntity(std::uint32_t uniqueId);
  bool HoldsView() const;

  Basics basics_;
  world::Surroundings around_;
  engine::Subscription heard_;
  std::optional<Turn> turn_;
  double now_ = 0;
};

}  // namespace features
