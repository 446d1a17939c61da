#pragma once

#include <string_view>

#include "automation/hunt/town_trips.h"
#include "automation/town/presence_check.h"
#include "automation/town/slot_memory.h"
#include "automation/town/touch_watch.h"
#include "automation/town/town_trip.h"
#include "automation/town/trail_recorder.h"
#include "automation/window/loop_ask_prompt.h"

namespace automation {

class AutoHuntEngine;

// Keeps a hunt going for days: sees when he has to go to town, what he does there, and how he comes
// back. The player goes first, here too. Owned by the app; main thread only.
class TownLoop final : public TownTrips {
 public:
  static constexpr bool RunsInBackground = true;

  TownLoop(const TownServices& services, AutoHuntEngine& engine);

  TrailRecorder Trail;

  void OnSession(net::GameSession& session) { trip_.OnSession(session); }
  void OnOtherCharacter();
  void OnWorld(const world::Surroundings& around);
  void OnLeaveWorld();
  void Tick(double now);
  void Check() const;  // nothing that an errand has opened outlasts it

  std::optional<HuntPlace> Here() const;  // none: no world is open

  // Whether he is asked if he is still there, and that he is.
  bool AsksForHim() const { return presence_.Asks(); }
  void AnswerForHim();

  bool MayGo() const override;
  bool IsWorthIt() override;
  void SetOut() override;
  State Step() override;
  void End() override;
  Reason WhyFailed() const override { return why_; }
  std::string_view StateText() const override;
  bool ReadsBack(const HuntPlace& field) override;
  HuntPlace NextPlace(const HuntPlace& here, const HuntPlace& field) override;

 private:
  void AskWhetherHeIsThere(double now);
  bool IsHisTurn(double now);  // the player's
  bool HasWindowsOpen() const;
  void CloseWindows();
  int CountReturnScrolls() const;
  bool HasWayTo(const HuntPlace& field) const;
  bool IsInTown() const;

  TownServices services_;
  AutoHuntEngine& engine_;
  world::Surroundings around_;
  TownTrip trip_;
  TouchWatch touches_;   // of the game: it is his turn then
  TouchWatch anyTouch_;  // also of the dark screen: he is there
  SlotMemory slots_;
  PresenceCheck presence_;
  hud::LoopAskPrompt prompt_;

  bool errands_ = false;   // he is on one, or between two
  bool tookOver_ = false;  // the player, in the middle of that
  double looked_ = 0;
  Reason why_;
  int scrolls_ = 0;  // of return, when he set out
  bool cameByScroll_ = false, begun_ = false;
  double read_ = 0;
  int reads_ = 0;
  std::size_t point_ = 0;  // of the recorded way
};

}  // namespace automation
