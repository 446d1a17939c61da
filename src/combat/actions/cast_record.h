#pragma once

#include <array>
#include <cstdint>
#include <span>

#include "combat/actions/action_timing.h"
#include "combat/actions/cast_motion.h"
#include "combat/effects/cast_effects.h"

namespace combat {

// One use of a skill, for as long as its blows may still be told. Holds nobody: who has gone by
// then is simply not found. Game seconds.
struct CastRecord {
  CastStage Stage;
  double Start = 0;
  ActionTiming Timing;
  CastMotion Motion;
  world::ClipId Clips[3] = {};  // of READY, WAIT and SHOT
  int Priority = 0;
  bool Answered = false;  // its blows were told
  bool Over = false;      // nothing of it is seen on him any more

  double End(double now) const {
    return Motion.ReleaseTime(now) + Timing.EndTime - Timing.ShotTime;
  }

  // Each step of a chain is a cast of its own for the server.
  void AddId(std::uint32_t castId);
  bool Is(std::uint32_t castId) const;
  bool TakeAnswer(std::uint32_t castId);  // false: it has come before

  static constexpr int MostTimes = world::ClipTimes::MostHits;
  void PlanHits(const world::ClipTimes& shot, int hits);
  struct Slot {
    double Delay;  // in seconds
    int Number;    // of his blows, from 1 on
  };
  // Of the next blow on somebody: each call takes one. Those beyond the last one fall with it.
  Slot TakeSlot(std::uint32_t targetId, double now);
  std::span<const std::uint32_t> Targets() const;  // who has taken some, else whom it is meant for

 private:
  std::array<std::uint32_t, 8> ids_{};
  std::size_t idCount_ = 0;
  std::array<bool, 8> answered_{};
  std::array<float, MostTimes> times_{};  // after SHOT begins
  int timeCount_ = 0;
  std::array<std::uint32_t, 16> targets_{};
  std::array<std::uint8_t, 16> taken_{};
  std::size_t targetCount_ = 0;
};

}  // namespace combat
