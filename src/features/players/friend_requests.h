#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"

namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
}
namespace options {
class OptionsStore;
}

namespace features {

class GameMessages;
class PeopleInView;
class PlayerQuestions;

// Who would like to be whose friend. Owned by the app; main thread only.
class FriendRequests {
 public:
  struct Services {
    GameMessages& Messages;
    options::OptionsStore& Options;
    const PeopleInView& People;
    PlayerQuestions& Questions;
  };
  explicit FriendRequests(const Services& services) : services_(services) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);

  void AskFriend(const std::string& name);

 private:
  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::string wanted_;  // who hasn't answered yet
};

}  // namespace features
