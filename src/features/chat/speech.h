#pragma once

#include <functional>

#include "engine/core/event.h"
#include "engine/core/handle.h"

namespace hud {
class GameHud;
class OverheadChatLines;
class TalkBubble;
}  // namespace hud
namespace world {
class EntityManager;
}

namespace features {

class Chat;

// Shows what is said over heads, and the sign under the finger that begins a talk.
// Owned by the app; main thread only.
class Speech {
 public:
  struct Host {
    std::function<hud::TalkBubble&(hud::GameHud&)> AddTalkBubble;
    std::function<bool()> OnPhone;
  };
  Speech(Chat& chat, Host host);

  bool TalkBubbles = false;  // also where there is a pointer

  void OnRegistry(world::EntityManager& registry);
  void OnHud(hud::GameHud& hud);

 private:
  Host host_;
  engine::Subscription heard_, tapped_;
  engine::Handle<world::EntityManager> registry_;
  engine::Handle<hud::OverheadChatLines> lines_;
  engine::Handle<hud::TalkBubble> sign_;
};

}  // namespace features
