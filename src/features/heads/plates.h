#pragma once

#include <functional>

#include "engine/core/handle.h"

namespace hud {
class GameHud;
}

namespace options {
class OptionsStore;
}

namespace world {
class EntityManager;
}

namespace features {

class PlayerFlags;
class Pointer;

// Puts names and bars over everybody's head. Owned by the app; main thread only.
class Plates {
 public:
  Plates(options::OptionsStore& options, const Pointer& pointer, const PlayerFlags& flags,
         std::function<bool()> onPhone)
      : options_(options), pointer_(pointer), flags_(flags), onPhone_(std::move(onPhone)) {}

  bool ShowsAllDrops = false;  // by the launch

  void OnHud(hud::GameHud& hud);
  void OnRegistry(world::EntityManager& registry);

 private:
  options::OptionsStore& options_;
  const Pointer& pointer_;
  const PlayerFlags& flags_;
  std::function<bool()> onPhone_;
  engine::Handle<hud::GameHud> hud_;
};

}  // namespace features
