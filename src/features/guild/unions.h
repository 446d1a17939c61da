#pragma once

#include <cstdint>

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class OwnGuild;
class PeopleInView;
class PlayerQuestions;

// What the own master does for the union of his guild, and what other masters ask him. Owned by the
// app; main thread only.
class Unions {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    const PeopleInView& People;
    PlayerQuestions& Questions;
    OwnGuild& Guild;
  };
  explicit Unions(const Services& services);

  void OnSession(net::GameSession& session) { session_ = &session; }

 private:
  void Invite();  // whoever is faced, with his guild
  void AskExpulsion(std::uint32_t guild);
  void AskLeave();

  const Services services_;
  net::GameSession* session_ = nullptr;
};

}  // namespace features
