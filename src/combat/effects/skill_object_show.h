#pragma once

#include <memory>
#include <vector>

#include "combat/effects/row_player.h"
#include "combat/effects/skill_shows.h"
#include "engine/core/handle.h"
#include "world/entities/entity_service.h"

namespace combat {

// What skills leave standing in the world: traps, zones, totems, each as its skill says. Joined to
// the registry of entities; main thread only.
class SkillObjectShow final : public world::EntityService {
 public:
  SkillObjectShow(const EffectServices& services, SkillShows& shows);
  ~SkillObjectShow() override;

  void SkillObjectCame(const net::SpawnRecord& spawn) override;
  void SightChanged(bool seen) override;
  void Forget(std::uint32_t uniqueId) override;
  std::size_t Count() const { return shown_.size(); }

 private:
  struct Shown {
    std::uint32_t UniqueId;
    engine::Handle<engine::Object> Object;
    std::unique_ptr<world::BodyModel> Model;  // none: an effect
  };
  bool Make(Shown& shown, const SkillLookRow& look) const;

  EffectServices services_;
  SkillShows& shows_;
  std::vector<Shown> shown_;
  std::vector<net::SpawnRecord> unseen_;  // that came while nobody looked
};

}  // namespace combat
