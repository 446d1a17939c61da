#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/friends/friends_window.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}
namespace options {
class OptionsStore;
}

namespace features {

class Chat;
class GameMessages;
class PeopleInView;
class PlayerQuestions;

// The own friends, their window, and who would like to be one. Menu and chat call it. Owned by the
// app; main thread only.
class OwnFriends {
 public:
  struct Services {
    hud::HudKit& Kit;
    Chat& Talks;
    GameMessages& Messages;
    options::OptionsStore& Options;
    const PeopleInView& People;
    PlayerQuestions& Questions;
  };
  explicit OwnFriends(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnOtherCharacter() { asks_ = false; }
  void Check() const;  // nobody is a friend twice

  void SendFriendRequest(const std::string& name);
  void AskFriendName();
  void ConfirmFriendDelete(const net::FriendEntry& one);

 private:
  void OnFriendRequest(const net::FriendRequested& asks);
  void OnFriendRequestRefused(net::FriendRequestResult::Answer answer);
  bool AskFriendRequest(const net::FriendMessage& told);

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::FriendsWindow window_;
  // An own request is out. Whether he is asked himself the questions know: one doesn't end the
  // other.
  bool asks_ = false;
};

}  // namespace features
