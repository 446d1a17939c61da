#pragma once

#include <deque>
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
  void OnOtherCharacter() { asked_.clear(); }
  static constexpr bool RunsInBackground = true;  // they are answered there too
  void Tick(double now);
  void Check() const;  // nobody is a friend twice

  // `shown`: what the player reads in place of his name; empty: that.
  void SendFriendRequest(const std::string& name, const std::string& shown = {});
  void AskFriendName();
  void ConfirmFriendDelete(const net::FriendEntry& one);

 private:
  void OnFriendRequest(const net::FriendRequested& asks);
  void OnFriendRequestRefused(net::FriendRequestResult::Answer answer);
  bool EndRequest();  // the oldest own one; false: there is none
  bool AskFriendRequest(const net::FriendMessage& told);

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::FriendsWindow window_;
  // Own requests that are out: until when each may be answered. Whether he is asked himself the
  // questions know: one doesn't end the other.
  std::deque<double> asked_;
  double now_ = 0;
};

}  // namespace features
