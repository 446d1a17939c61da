#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "combat/effects/cast_effects.h"
#include "combat/effects/flights.h"
#include "combat/effects/hit_lights.h"
#include "combat/effects/row_player.h"
#include "combat/effects/skill_shows.h"
#include "combat/looks/skill_traits.h"
#include "engine/core/handle.h"
#include "world/entities/entity_service.h"

namespace combat {

// Shows what `skilleffect.txt` names on the bodies of entities, the own character's too: casts,
// blows, and sets by their name. Effects go with their bodies; those that last are put on again
// when a body is made anew. Joined to the registry of entities; main thread only.
class SkillEffectPlayer final : public world::EntityService {
 public:
  using Services = EffectServices;
  explicit SkillEffectPlayer(const Services& services);

  SkillShows Shows;
  SkillTraitsTable Traits{Shows};
  RowPlayer Rows;
  Flights Air;
  HitLights Lights;
  CastEffects Casts;

  // The set of this name, once, or until it is ended. One whose body is still being read waits for
  // it, a while. False when the game has no such set.
  bool PlayNamedEffect(std::uint32_t uniqueId, std::string_view name, bool loops = false);
  // Ends one that loops; nothing when there is none.
  void EndNamedEffect(std::uint32_t uniqueId, std::string_view name);
  bool IsNamedEffectOn(std::uint32_t uniqueId, std::string_view name) const;  // and loops

  // What the use of this item looks like, on whoever uses it.
  void ShowItemEffect(std::uint32_t uniqueId, std::uint32_t itemRefId);
  // What a skill shows once on who is under it: as that begins, or as it ends. `own`: he has cast
  // it himself.
  void PlayLookStep(std::uint32_t uniqueId, const gamedata::SkillRow& skill, bool own,
                    bool starting);

  // What is seen and heard of a blow where it lands.
  struct Hit {
    std::uint32_t CasterId = 0, SkillId = 0;
    int Number = 1;  // of his blows on this one
    bool Critical = false, Blocked = false, Shakes = false;
  };
  void ShowHit(const world::Figure& target, const Hit& hit);

  void Show(double now, float seconds) override;
  void SightChanged(bool seen) override;
  void Forget(std::uint32_t uniqueId) override;

 private:
  using Objects = std::vector<engine::Handle<engine::Object>>;
  struct Named {
    std::uint32_t UniqueId;
    std::string Name;
    bool Loops;
    double GivesUpAt;                     // while a single one has no body
    engine::Handle<world::BodyModel> On;  // that shows it
    Objects Shown;
  };
  world::BodyModel* BodyOf(std::uint32_t uniqueId) const;
  void PutOn(Named& named);  // once it has a body
  bool ShowOwnHit(const world::Figure& target, const Hit& hit);
  std::string_view SparkOf(const world::Figure& target, bool critical);
  static void End(Objects& objects);

  Services services_;
  std::vector<Named> named_;  // that loop, and single ones that wait for their body
  std::unordered_map<std::uint32_t, std::string> hitFiles_;  // of objects with a spark of their own
};

}  // namespace combat
