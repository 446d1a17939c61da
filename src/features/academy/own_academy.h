#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/academy/academy_window.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class PeopleInView;
class PlayerQuestions;

// The academy that the own character belongs to: what he does in it, and who asks him into one.
// Owned by the app; main thread only.
class OwnAcademy {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    const PeopleInView& People;
    PlayerQuestions& Questions;
  };
  explicit OwnAcademy(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void Check() const;  // nobody is in it twice, and one leads it

  void Refuse(std::uint16_t why);

 private:
  void FillWindow();
  void Invite();
  void Confirm(std::string text, std::function<void()> yes);
  void Hear(const net::AcademyMessage& told);

  const Services services_;
  net::GameSession* session_ = nullptr;
  hud::GameHud* hud_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::AcademyWindow window_;
};

}  // namespace features
