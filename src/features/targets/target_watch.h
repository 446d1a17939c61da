#pragma once

#include <string>

#include "engine/core/handle.h"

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

  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld() { hud_ = nullptr; }

 private:
  void Show(const world::EntityRecord& entity);
  void ShowRank(const world::EntityRecord& monster, hud::TargetView& target) const;
  void ShowOwn();
  std::string NameOf(const world::EntityRecord& entity) const;

  const RunningBuffs& buffs_;
  engine::Handle<hud::GameHud> hud_;
};

}  // namespace features
