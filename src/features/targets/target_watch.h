#pragma once

#include <cstdint>
#include <string>

#include "hud/panels/target/target_frame.h"
#include "world/player/surroundings.h"

namespace hud {
class GameHud;
}  // namespace hud
namespace world {
struct EntityRecord;
}

namespace features {

class RunningBuffs;

// Keeps the target window to whom the registry has selected. Owned by the app; main thread only.
class TargetWatch {
 public:
  static constexpr bool RunsInBackground = false;

  TargetWatch(hud::HudKit& kit, const RunningBuffs& buffs);

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);
  void Tick(double now);

 private:
  void Show(const world::EntityRecord& entity);
  void ShowRank(const world::EntityRecord& monster, hud::TargetView& target) const;
  void ShowOwn();
  std::string NameOf(const world::EntityRecord& entity) const;

  // What its words are made of.
  struct Looks {
    std::uint32_t Id = 0, RefId = 0, Generation = 0;
    std::string Name;
    std::uint8_t Level = 0, Job = 0, JobGrade = 0, Rarity = 0, Grade = 0;
    bool operator==(const Looks&) const = default;
  };

  hud::HudKit& kit_;
  const RunningBuffs& buffs_;
  world::Surroundings around_;
  hud::TargetFrame frame_;
  Looks looks_;
};

}  // namespace features
