#pragma once

#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "combat/effects/row_player.h"
#include "engine/core/handle.h"
#include "world/entities/entity_service.h"

namespace render {
class EffectMover;
}

namespace combat {

// The points that a foe gives up when he falls: small lights that fly from him into the own
// character. Joined to the registry of entities; main thread only.
class BerserkOrbs final : public world::EntityService, public engine::Mortal {
 public:
  BerserkOrbs(const EffectServices& services, const RowPlayer& rows)
      : services_(services), rows_(rows) {}

  std::function<bool()> Wanted = [] { return true; };  // by the player's options

  // Of two kinds. Those that come soon after each other rise together, once he lies there.
  void AddHwanPoints(std::uint32_t uniqueId, int gained, int held);

  void Show(double now, float seconds) override;
  void SightChanged(bool seen) override;
  void Forget(std::uint32_t uniqueId) override;
  std::size_t Count() const { return gathered_.size() + flying_.size(); }

 private:
  struct Gathered {
    std::uint32_t UniqueId;
    double Since;      // game time
    double Lies = -1;  // from when on; below 0: he hasn't fallen yet
    int Gained = 0, Held = 0;
  };
  struct Kind {
    std::string_view Orb, Burst;
  };
  bool IsDue(Gathered& points, double now) const;
  void Clear();
  void ShowHwanEffects(std::uint32_t uniqueId, int gained, int held);
  void LaunchHwanOrbs(std::uint32_t uniqueId, int count, const Kind& kind);
  void Arrive(engine::Vec3 at, std::string_view burst) const;

  EffectServices services_;
  const RowPlayer& rows_;
  std::vector<Gathered> gathered_;
  std::vector<engine::Handle<render::EffectMover>> flying_;
};

}  // namespace combat
