#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "combat/actions/cast_record.h"
#include "combat/hits/blow_show.h"
#include "combat/hits/hit_stop.h"
#include "engine/core/event.h"
#include "world/entities/entity_service.h"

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
    render::SoundPlayer& Sounds;
    engine::Clocks& Time;
  };
  explicit ActionPlayback(const Services& services);

  void PlaySkillAction(const net::ActionRecord& started);
  void PlayActionResult(const net::ActionRecord& result);
  void ApplyImpact(const net::SkillImpactRecord& impact);

  engine::Event<std::uint32_t> SelfAttackedBy;  // which monster
  // Who struck the own character, or was struck by it, in the last 20 s.
  bool IsRecentOpponent(std::string_view name) const;

  BlowShow Show;

  std::size_t Casts() const { return casts_.size(); }
  std::size_t BlowsComing() const { return blows_.size(); }

  void Step(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override;

 private:
  struct Acting {
    std::uint32_t CasterId;
    double Until;
  };
  struct Opponent {
    std::string Name;
    double Until;
  };
  const gamedata::SkillRow* Skill(std::uint32_t id) const;
  CastRecord* FindCast(std::uint32_t castId);
  // The one that this skill goes on with; null: it begins anew.
  CastRecord* RunningChain(std::uint32_t casterId, const gamedata::SkillRow& skill);
  void NoteOpponents(const net::ActionRecord& action);
  CastRecord Begin(const net::ActionRecord& started, const gamedata::SkillRow& skill,
                   world::Figure* caster);
  void ShowHits(CastRecord* cast, const net::ActionRecord& action);
  void PlaySlide(const net::ActionRecord& action, std::uint32_t casterId) const;
  void PruneCasts();
  void EndActions(double now);
  bool IsBlowComing(std::uint32_t uniqueId) const;
  void StopFor(const Blow& blow);
  double Now() const;

  Services services_;
  HitStop stop_;
  std::vector<CastRecord> casts_;  // the newest last
  std::vector<Blow> blows_;        // told, but not seen yet; in order of telling
  std::vector<Acting> acting_;
  std::vector<Opponent> opponents_;
};

}  // namespace combat
