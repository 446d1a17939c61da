#pragma once

#include <cstdint>

namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class PeopleInView;
class PlayerQuestions;

// Who is asked into whose guild. Owned by the app; main thread only.
class GuildInvitations {
 public:
  GuildInvitations(GameMessages& messages, const PeopleInView& people, PlayerQuestions& questions);

  void OnSession(net::GameSession& session) { session_ = &session; }

  void InviteToGuild(std::uint32_t id);

 private:
  GameMessages& messages_;
  const PeopleInView& people_;
  net::GameSession* session_ = nullptr;
};

}  // namespace features
