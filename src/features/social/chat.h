#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/handle.h"
#include "net/records/chat.h"

namespace engine {
class PhoneLayer;
}
namespace hud {
class ChatWindow;
class GameHud;
}  // namespace hud
namespace net {
class GameSession;
}
namespace options {
class OptionsStore;
}

namespace features {

// Brings what is said into the chat window, and what the player types to the server. Without one
// the own lines come back at once. Owned by the app; main thread only.
class Chat {
 public:
  Chat(options::OptionsStore& options, const engine::PhoneLayer& phone)
      : options_(options), phone_(phone) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnLeaveWorld();

  // `sent`: by the player.
  void OnChatLine(net::ChatKind kind, const std::string& sender, std::string text, bool sent);

 private:
  void Hear(const net::ChatMessage& message);
  void Echo(const net::ChatSent& sent);
  void Say(net::ChatKind kind, const std::string& receiver, const std::string& text);
  std::string SpeakerOf(const net::ChatMessage& message) const;

  options::OptionsStore& options_;
  const engine::PhoneLayer& phone_;
  net::GameSession* session_ = nullptr;
  engine::Handle<hud::GameHud> hud_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
