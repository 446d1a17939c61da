#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "net/records/selection.h"
#include "world/player/surroundings.h"

namespace features {
class NpcMenu;
class NpcTalk;
}  // namespace features
namespace hud {
class HudKit;
}

namespace automation {

class MapWalker;

// One visit to somebody of the town, as a player makes it: the way there, a talk, what he offers,
// one deed after the other, and taking leave. Its windows show, but for their questions, and close
// with it. Times are real ones, for a server has to answer. Whoever sends somebody on errands owns
// it; main thread only.
class Errand {
 public:
  struct Services {
    hud::HudKit& Kit;
    features::NpcTalk& Talk;
    features::NpcMenu& Menu;
    MapWalker& Walker;
  };
  explicit Errand(const Services& services) : services_(services) {}

  // After `Asked` the next deed waits for `HearAnswer`. Without an answer for a while it comes all
  // the same, and what he has by then says what became of the last one.
  enum class Deed : std::uint8_t { Asked, Done, Fails };
  struct Visit {
    std::uint32_t Whom = 0;        // his kind
    net::TalkOption Option{};      // he has to offer that
    std::function<bool()> IsOpen;  // what it opens; none: the talk is enough
    std::function<Deed()> Act;
  };
  enum class State : std::uint8_t { Idle, Runs, Done, NoWay, Silent, NotOffered, Refused };

  void Begin(Visit visit, double now);  // in place of the one that runs
  State Step(double now);               // how it has ended is told once
  bool Runs() const { return state_ == State::Runs; }
  bool HoldsTalk() const { return talk_ != nullptr; }
  const Visit& Last() const { return visit_; }
  void HearAnswer();
  void End();       // whatever has begun, and closes what it has opened
  void HandOver();  // the player goes on from here: nothing opens or closes by itself any more

  void OnWorld(const world::Surroundings& around);
  void OnLeaveWorld() { around_ = {}; }

 private:
  enum class Phase : std::uint8_t { Way, Talk, Deeds };
  void Turn(Phase phase);
  void GoThere();
  void Greet();
  void Serve();
  void Finish(State state);
  bool IsLed() const { return way_.use_count() > 1; }

  Services services_;
  world::Surroundings around_;
  Visit visit_;
  State state_ = State::Idle;
  Phase phase_ = Phase::Way;
  double now_ = 0, since_ = 0, next_ = 0;
  int tries_ = 0, losses_ = 0;
  std::shared_ptr<bool> way_;   // whether he has arrived; the walker shares it as long as it leads
  std::shared_ptr<void> talk_;  // goes on without a window
  bool opens_ = false;          // he has asked for it
  bool bagWasOpen_ = false;
};

}  // namespace automation
