#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "combat/effects/row_player.h"
#include "combat/effects/skill_shows.h"
#include "world/entities/entity_service.h"

namespace combat {

// Fireworks: a set of effects that bursts over the place where somebody stood, as often as it has
// rows. Joined to the registry of entities; main thread only.
class ParticleObjects final : public world::EntityService {
 public:
  ParticleObjects(const EffectServices& services, SkillShows& shows, const RowPlayer& rows);
  ~ParticleObjects() override;

  // False, with a line in the log, when there is nothing to see.
  bool ShowParticleObject(const world::BodyModel* user, std::string_view effectSet);

  void Show(double now, float seconds) override;
  void SightChanged(bool seen) override {
    if (!seen) burning_.clear();
  }
  void Forget(std::uint32_t uniqueId) override;
  std::size_t Count() const { return burning_.size(); }

 private:
  struct Burning {
    std::unique_ptr<world::BodyModel> Holder;
    std::string Set;
    int Bursts, Shown = 0;
    double Since;  // game time
  };
  void Burst(const Burning& one) const;

  EffectServices services_;
  SkillShows& shows_;
  const RowPlayer& rows_;
  std::vector<Burning> burning_;
};

}  // namespace combat
