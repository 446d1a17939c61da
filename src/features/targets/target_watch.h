#pragma once

#include <string>

#include "engine/core/handle.h"
#include "world/player/surroundings.h"

namespace hud {
class GameHud;
struct TargetView;
}  // namespace hud
namespace world {
struct EntityRecord;
}

namespace features {

class RunningBuffs;

// Keeps the target window to whom the registry has selected. Owned by the app; main thread only.
class TargetWatch {
 public:
  explicit TargetWatch(const RunningBuffs& buffs) : buffs_(buffs) {}

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld() { hud_ = nullptr; }

 private:
  void Show(const world::EntityRecord& entity);
  void ShowRank(const world::EntityRecord& monster, hud::TargetView& target) const;
  void ShowOwn();
  std::string NameOf(const world::EntityRecord& entity) const;

  const RunningBuffs& buffs_;
  world::Surroundings around_;
  engine::Handle<hud::GameHud> hud_;
};

}  // namespace features
