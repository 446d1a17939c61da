#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "features/players/board_pages.h"
#include "hud/windows/academy/guardian_window.h"

namespace net {
class GameSession;
}

namespace features {

class Chat;
class GameMessages;
class OwnAcademy;
class PlayerQuestions;

// The board where academies look for people: what is on it, which one the player has asked there,
// and who asks the own one. Owned by the app; main thread only.
class AcademyMatching {
 public:
  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    Chat& Talks;
    OwnAcademy& Academy;
    PlayerQuestions& Questions;
  };
  explicit AcademyMatching(const Services& services);

  void OnSession(net::GameSession& session);
  void OnOtherCharacter() { Forget(); }
  static constexpr bool RunsInBackground = true;  // whoever was asked answers there too
  void Tick(double now);

 private:
  using Listing = net::AcademyMatchEntry;
  void FillWindow();
  hud::GuardianWindow::Board Shown() const;
  std::uint32_t OwnListing() const;                // its number, as long as its page shows; 0: none
  bool IsAllowed(const net::AcademyTerms& terms);  // else it says why not
  void Join(std::uint32_t number);
  void Turn(int page);
  void Hear(const net::AcademyMatchResult& result);
  void Hear(const net::AcademyJoinRequest& request);
  void Forget();

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  BoardPages<Listing> pages_;
  struct Waiting {
    std::string Guardian;
    double Until;  // real time since the start
  };
  std::optional<Waiting> asked_;
  double now_ = 0;
  hud::GuardianWindow window_;
};

}  // namespace features
