#pragma once

#include <cstdint>

#include "engine/core/event.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class PeopleInView;

// Who wants to exchange things with whom: nobody here can lay any before others yet. Owned by the
// app; main thread only.
class ExchangeRequests {
 public:
  ExchangeRequests(GameMessages& messages, const PeopleInView& people)
      : messages_(messages), people_(people) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);

  void AskExchange(std::uint32_t id);

 private:
  GameMessages& messages_;
  const PeopleInView& people_;
  net::GameSession* session_ = nullptr;
  engine::Subscription opened_;
};

}  // namespace features
