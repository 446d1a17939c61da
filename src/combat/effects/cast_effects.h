#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <unordered_map>
#include <vector>

#include "combat/effects/flights.h"
#include "combat/effects/row_player.h"
#include "combat/effects/skill_shows.h"
#include "engine/core/handle.h"

namespace engine {
class Texture;
}

namespace combat {

// One use of a skill, as far as its effects have to know it. Holds nobody: who has gone by then is
// simply not found.
struct CastStage {
  std::uint32_t Use = 0;  // tells casts apart
  std::uint32_t CasterId = 0, TargetId = 0, SkillId = 0;
  bool Critical = false;
  bool Shakes = false;  // the own character has part in it
};

// How much is seen of somebody's skills. Sounds and motions stay.
enum class CastDetail : std::uint8_t { Nothing, Blows, Coarse, All };

// What is seen and heard of casts besides their motions: effects and sounds of each phase at their
// moments, hands that are empty, a waist that turns to its target. Part of the `SkillEffectPlayer`.
class CastEffects {
 public:
  CastEffects(const EffectServices& services, SkillShows& shows, const RowPlayer& rows,
              Flights& air)
      : services_(services), shows_(shows), rows_(rows), air_(air) {}

  // Asked once a cast: whoever is passed by somebody else in the middle of it looks the same.
  std::function<CastDetail(std::uint32_t casterId)> Decide = [](std::uint32_t) {
    return CastDetail::All;
  };
  CastDetail DetailOf(const CastStage& cast);
  CastDetail DetailOfBlows(std::uint32_t casterId) const;  // of his last cast

  // Of his skill, on his body as it is now; empty without one.
  SkillShow ShowOf(const CastStage& cast) const;
  // What his body does with it besides its motion: hands, waist.
  void HoldBody(const CastStage& cast, double seconds) const;
  // He has another body in the middle of it.
  void BodyReplaced(const CastStage& cast, EffectPhase phase, double seconds);
  // READY or WAIT; or what comes back, to these.
  void StartCastEffects(const CastStage& cast, EffectPhase phase,
                        std::span<const std::uint32_t> targets = {});
  // SHOT: each row at its hit of the clip that plays from now on, on each of those who are struck.
  void FireSkill(const CastStage& cast, const world::ClipTimes& shot,
                 std::span<const std::uint32_t> targets);
  void EndPhase(const CastStage& cast, EffectPhase phase);
  void End(const CastStage& cast);  // also one that never came so far

  void Step(double now);
  void Clear() {
    coming_.clear();
    decided_.clear();
  }
  void Forget(std::uint32_t uniqueId);
  std::size_t Count() const { return coming_.size() + lasting_.size(); }

 private:
  struct Coming {
    double At;  // game time
    CastStage Cast;
    std::uint32_t TargetId;
    const SkillEffectSetRow* Row;
  };
  struct Lasting {
    std::uint32_t Use;
    const SkillEffectSetRow* Row;
    engine::Handle<engine::Object> Shown;
  };
  struct Decided {
    std::uint32_t Use;
    CastDetail Detail;
  };
  struct Trail {
    const SkillMotionRow* Of;
    engine::Handle<engine::Texture> Picture;
  };
  void Play(const CastStage& cast, const SkillEffectSetRow& row, std::uint32_t targetId);
  void Swing(const CastStage& cast, const SkillMotionRow* motion);
  void DropOldRows();

  EffectServices services_;
  SkillShows& shows_;
  const RowPlayer& rows_;
  Flights& air_;
  std::vector<Coming> coming_;
  std::vector<Lasting> lasting_;
  std::unordered_map<std::uint32_t, Decided> decided_;  // by caster
  std::vector<Trail> trails_;                           // found so far
  int loads_ = 0;                                       // of the table that the rows are from
};

}  // namespace combat
