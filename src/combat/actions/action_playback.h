#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "combat/actions/cast_record.h"
#include "combat/hits/blow_show.h"
#include "combat/hits/hit_stop.h"
#include "engine/core/event.h"
#include "world/entities/entity_service.h"

namespace engine {
class Random;
}
namespace world {
class EntityManager;
}

namespace combat {

// Plays what the server says that somebody does to others: the motion, and each blow as it falls.
// Records only decide when; `BlowShow` shows it. Joined to the registry of entities; main thread
// only.
class ActionPlayback final : public world::EntityService {
 public:
  struct Services {
    world::EntityManager& Registry;
    const world::ModelStore& Models;
    SkillEffectPlayer& Effects;
    BodySounds& Sounds;
    engine::Clocks& Time;
    engine::Random& Dice;
  };
  explicit ActionPlayback(const Services& services);

  void PlaySkillAction(const net::ActionRecord& started);
  void PlayActionResult(const net::ActionRecord& result);
  void ApplyImpact(const net::SkillImpactRecord& impact);
  // He is at it no more: nothing comes of what hasn't struck so far.
  void BreakOff(std::uint32_t casterId);

  engine::Event<std::uint32_t> SelfAttackedBy;  // which monster
  // Whoever has gone home since leaves him alone.
  bool HasJustStruckOwn(std::uint32_t id) const;
  // Who struck the own character, or was struck by it, in the last 20 s.
  bool IsRecentOpponent(std::string_view name) const;

  BlowShow Show;

  // Whose blows may still be told.
  std::size_t Casts() const { return casts_.size(); }
  std::size_t BlowsComing() const { return blows_.size(); }

  void Step(double now, float seconds) override;
  void SightChanged(bool seen) override;
  void BodyCame(world::Figure& figure) override;
  void Forget(std::uint32_t uniqueId) override;

 private:
  struct Opponent {
    std::string Name;
    double Until;
  };
  CastRecord* FindCast(std::uint32_t castId);
  CastRecord* LatestCastOf(std::uint32_t casterId);
  // The one that this skill goes on with, as a later step of its chain.
  CastRecord* RunningChain(std::uint32_t casterId, const gamedata::SkillRow& skill);
  // `skill`: null where nobody knows it.
  void NoteOpponents(std::uint32_t casterId, const net::ActionRecord& action,
                     const gamedata::SkillRow* skill);
  void Remember(const std::string& opponent);
  CastRecord& Begin(const net::ActionRecord& started, const gamedata::SkillRow& skill);
  void BringToBlow(const net::ActionRecord& started, const gamedata::SkillRow& skill);
  CastRecord& NoteUnseen(const net::ActionRecord& started, bool begins);
  void StepCast(CastRecord& cast, double now);
  void BeginPhase(CastRecord& cast, EffectPhase phase, double now);
  void EndCast(CastRecord& cast);
  void StepCasts(double now);
  bool StrikesNobody(const CastRecord& cast, const net::ActionRecord& result) const;
  void ShowHits(CastRecord* cast, const net::ActionRecord& action);
  void Add(const Blow& blow);
  void WaitForFlight(Blow& blow, const CastRecord& cast, const SkillEffectSetRow& flight);
  void FlyWith(Blow& blow, std::uint32_t use, const SkillEffectSetRow& flight, double leaves);
  bool IsDue(const Blow& blow, double now);
  void TellLate(const Blow& blow, double now) const;
  void TellTargets(const CastRecord& cast, const net::ActionRecord& action) const;
  void PlaySlide(const net::ActionRecord& action, const CastRecord* cast) const;
  void ShowReturn(CastStage& stage, const std::vector<net::HitRecord>& hits);
  void PlayBloodExplosion(CastStage stage);
  bool IsBlowComing(std::uint32_t uniqueId) const;
  void StopFor(const Blow& blow);
  double Now() const;

  Services services_;
  HitStop stop_;
  std::vector<CastRecord> casts_;  // the newest last
  std::uint32_t uses_ = 0;
  std::vector<Blow> blows_;  // told, but not seen yet; in order of telling
  std::vector<Opponent> opponents_;
  std::map<std::uint32_t, double> struckOwn_;  // by whom, and when last
};

}  // namespace combat
