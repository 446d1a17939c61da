#pragma once

#include <cstdint>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}
namespace render {
class EffectStore;
}

namespace features {

// What everybody sees of an item that awakes on somebody: its model where it is worn, or its light.
// Owned by the app; main thread only.
class ItemLookShow {
 public:
  ItemLookShow(const gamedata::GameDataContext& data, render::EffectStore& effects)
      : data_(data), effects_(effects) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

  void ShowItemLook(std::uint32_t uniqueId, std::uint32_t itemId);

 private:
  const gamedata::GameDataContext& data_;
  render::EffectStore& effects_;
  world::Surroundings around_;
  engine::Subscription heard_;
};

}  // namespace features
