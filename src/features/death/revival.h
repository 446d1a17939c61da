#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "features/death/choice_timer.h"
#include "hud/windows/revive/resurrect_box.h"
#include "hud/windows/revive/revive_window.h"
#include "rules/revival.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace gamedata {
struct FortressRow;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
struct ResurrectionOffered;
}  // namespace net

namespace features {

class GameMessages;
class OwnSide;

// Offers the own character, who has fallen, his ways back, and asks the server for the one that he
// chooses. Owned by the app; main thread only.
class Revival {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    hud::HudKit& Kit;
    GameMessages& Messages;
    const rules::Tables& Tables;
    const OwnSide& Side;
    const engine::Clocks& Time;
  };
  explicit Revival(const Services& services);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void OnHud(hud::GameHud& hud);
  void OnLeaveWorld();
  void OnOtherCharacter() { byHand_ = false; }
  void Tick(double now);
  void Check() const;  // nobody who stands is asked how he wants to rise

  // What he chooses in the window. False: nothing was asked for.
  bool Choose(std::uint8_t choice);
  // He rises by himself in so many seconds, which a text with them tells; again and again until
  // then. True: the player has touched the box, and chooses himself.
  bool Announce(std::string_view way, double seconds);
  bool IsCalledBack() const { return offered_ != 0; }  // somebody offers it
  void AcceptCall();

 private:
  using Ways = std::vector<hud::ReviveWindow::Way>;
  double Now() const;  // also while no frame asks it to step
  bool IsDead() const;
  void Fall();
  void Rise();
  void Hear(const net::ResurrectionOffered& offer);
  void Answer(std::uint8_t kind);
  void EndOffer();

  Ways ReviveChoices() const;
  std::string Prices() const;
  std::span<const rules::FortressWay> FortressWays() const;
  void AskForHelp();
  void Await(double seconds);

  void ShowFortressReviveCount(int count);
  void CheckOwnDeathWithoutServer();

  Services services_;
  hud::ReviveWindow window_;
  hud::ResurrectBox box_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  world::Surroundings around_;
  std::uint8_t option_ = 0;   // of the server
  std::uint8_t offered_ = 0;  // what somebody offers; 0: nothing
  bool arrived_ = false;      // since the last tick
  bool byHand_ = false;       // the player chooses how he rises
  double announcedAt_ = 0;
  double answerBy_ = 0;      // else he may choose again; 0: nothing was asked
  double strangeSince_ = 0;  // he lies there, and no server knows why; 0: he doesn't
  ChoiceTimer fortressCount_;
};

}  // namespace features
