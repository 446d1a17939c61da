#pragma once

#include <cstdint>

#include "engine/core/event.h"
#include "engine/core/handle.h"

namespace hud {
class GameHud;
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
  explicit ItemLookShow(render::EffectStore& effects) : effects_(effects) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnLeaveWorld() { hud_ = nullptr; }

  void ShowItemLook(std::uint32_t uniqueId, std::uint32_t itemId);

 private:
  render::EffectStore& effects_;
  engine::Handle<hud::GameHud> hud_;
  engine::Subscription heard_;
};

}  // namespace features
