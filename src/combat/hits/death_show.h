#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "combat/effects/row_player.h"
#include "world/body/clip_id.h"
#include "world/entities/entity_service.h"

namespace combat {

class SkillEffectPlayer;

// What comes with somebody's fall, as "resourceinfo.txt" tells it: another body that lies there,
// effects, and a sound. Joined to the registry of entities; main thread only.
class DeathShow final : public world::EntityService {
 public:
  DeathShow(const EffectServices& services, SkillEffectPlayer& effects)
      : services_(services), effects_(effects) {}

  void Came(world::EntityRecord& one) override;
  void Show(double now, float seconds) override;
  void SightChanged(bool seen) override;
  void Forget(std::uint32_t uniqueId) override;

 private:
  struct Way {
    std::string Body, EffectSet, Sound;  // empty: as it is, or nothing
  };
  struct Fallen {
    std::uint32_t UniqueId;
    const Way* How = nullptr;  // none: nothing is left to show
    double Since = 0;          // game time
    world::ClipTimes Fall;
    int Shown = 0;
  };
  void ReadTable();
  void Fall(world::EntityRecord& one, double now);
  bool ShowNext(Fallen& one, double now);

  EffectServices services_;
  SkillEffectPlayer& effects_;
  const void* tableOf_ = nullptr;              // the game data
  std::unordered_map<std::string, Way> ways_;  // by resource key
  std::vector<Fallen> fallen_;
};

}  // namespace combat
