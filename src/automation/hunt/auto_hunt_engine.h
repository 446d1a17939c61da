#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "automation/hunt/auto_hunt_callbacks.h"
#include "automation/hunt/death_answer.h"
#include "automation/hunt/hunt_fight.h"
#include "automation/hunt/hunt_helper.h"
#include "automation/hunt/loot_picker.h"
#include "automation/hunt/skill_order.h"
#include "automation/hunt/target_finder.h"
#include "automation/hunt/way_to_town.h"
#include "engine/core/event.h"

namespace automation {

class HuntSettings;
class TownTrips;

// Why he hunts no more, though the player hasn't ended it.
struct HuntEnd {
  static constexpr std::string_view ByWarning = "HUNT_WARNED";

  std::string_view Key, Value;  // as `AutoHuntCallbacks::Say` takes them
  std::string Name;             // somebody's, in the value
};

// Has the own character hunt by himself for as long as he is left alone: decides a few times a
// second what he does next, and never waits for anything without an end. Times are the game's.
// Owned by the app; main thread only.
class AutoHuntEngine {
 public:
  AutoHuntEngine(AutoHuntCallbacks& app, HuntSettings& settings);

  void Join(TownTrips& trips) { trips_ = &trips; }  // without them he never restocks
  void Join(const HuntHelper& helper);              // whoever comes first is heard first

  enum class Mode : std::uint8_t { Fight, Stopped, Dead, Travel, Town };
  bool IsHunting() const { return hunts_; }
  bool UsesSkills() const { return casts_; }
  Mode Now() const { return mode_; }
  bool RunsErrands() const { return errands_; }    // in town
  bool IsRestocked() const { return restocked_; }  // he comes back from there
  std::string_view ModeName() const;
  std::string_view StateText() const;
  std::uint32_t Target() const { return fight_.Target(); }  // 0: nobody
  // A moment ago, by somebody whom he may and can fight; hunting or not.
  bool IsStruck() const;
  const HuntGround& Ground() const { return ground_; }
  bool IsBusy() const { return fight_.Target() != 0 || loot_.IsAtIt(); }
  // He has nothing to do himself now: a helper may have him walk.
  bool MayBeLed() const { return !hunts_ || isFree_; }

  void ToggleAutoHunt();  // the button; the player is told
  bool StartAutoHunt();   // false: refused, which is shown
  void StopAutoHunt();
  // For a task that hunts for a while. A hunt that ran before goes on afterwards, and whoever had
  // only his skills cast has so again.
  bool LendHunt();  // false: refused, which is shown
  void ReturnHunt();
  engine::Event<HuntEnd> Ended;
  // An order takes the place of the settings' targets, centre and range, whether he hunts already
  // or begins later. It ends with the hunt, or with none: then he goes on where he is sent now.
  // Nothing of it is stored.
  void Take(std::optional<HuntGround> order);
  void SetSkillUse(bool on) { SetAutoHuntFeature(HuntFeature::SkillUse, on); }
  void SetAutoHuntFeature(HuntFeature kind, bool on);

  void Tick(double now);
  void OnArrived();         // a world is open; he may stand anywhere
  void OnOtherCharacter();  // than the one before; or nobody plays any more

  // ---- What he hears of fights
  void HearBlow(std::uint32_t striker) { finder_.HearBlow(striker, now_); }
  void HearOwnHit(std::uint32_t target);
  void HearCastBegun() { skills_.HearBegun(); }
  void HearCastRefused() { skills_.HearRefused(now_); }
  void HearKill() { idle_ = 0, tookHeart_ = false; }  // by him, or by whom he helps

 private:
  bool IsAllowed(HuntFeature kind) const;
  bool IsStruck(const HuntSelf& self) const;
  bool IsDry() const;  // his last draught is gone
  void SetMode(Mode mode);
  void HeedSelection();
  std::optional<HuntLead> AskForLead() const;
  void HeedLead();
  void GoAlong(const HuntSelf& self);  // with whoever leads him
  void Rise(const HuntSelf& self);
  void LookAround(const HuntSelf& self);  // after a change of place
  void Help(const HuntSelf& self);        // somebody who fights himself

  void Hunt(const HuntSelf& self);
  bool KeepsUp(const HuntSelf& self);  // true: he casts or reads something for that
  bool CastBuff();
  bool BuffParty();
  bool Fight(const HuntSelf& self);  // true: he is at it
  void EndFight();
  void ChooseTarget(const HuntSelf& self, bool attackersOnly);
  void Face(std::uint32_t target);
  void Stroll(const HuntSelf& self);
  bool Despairs(const HuntSelf& self);  // true: he has something else to do than to hunt

  void GoBack(const HuntSelf& self);
  bool DefendsOnTheWay(const HuntSelf& self);
  void LeaveForTown(std::string_view why, std::string_view value = {});
  void GoToTown(const HuntSelf& self);
  bool Restocks();  // true: he sets out
  void SetOutToRestock();
  bool RunErrands();  // false: the player has taken over
  void End(std::string_view why, std::string_view value);

  AutoHuntCallbacks& app_;
  HuntSettings& settings_;
  SkillOrder skills_;
  TargetFinder finder_;
  HuntFight fight_;
  LootPicker loot_;
  DeathAnswer death_;
  WayToTown town_;

  bool hunts_ = false, casts_ = false;
  bool castBefore_ = false, huntedBefore_ = false;  // the hunt was lent
  Mode mode_ = Mode::Stopped;
  double now_ = 0, next_ = 0;
  HuntGround ground_;
  bool hasArea_ = false;    // the ground is one that he has marked
  bool isOrdered_ = false;  // somebody else has named it,
  HuntPlace own_;           // and this was its middle before,
  bool hadArea_ = false;    // which he had marked
  bool arrived_ = false;

  std::uint32_t selected_ = 0;  // by the hunt, or seen already
  bool ownChoice_ = false;      // the player has chosen this target
  double yieldsUntil_ = 0;      // he looks at somebody else

  double idle_ = 0;  // seconds in which he has killed nobody, though there was somebody
  double looked_ = 0;
  bool tookHeart_ = false;
  bool hadDraughts_ = false;
  struct Reading {
    std::uint32_t Item = 0;
    double Until = 0;
  };
  std::array<Reading, MostBuffScrolls> read_{};  // by their rows
  double posed_ = 0, scrolled_ = 0, strolled_ = 0, raged_ = 0;

  double led_ = 0, defends_ = 0;  // on his way back
  int ways_ = 0;
  float farthest_ = 0;
  std::string_view why_, whyValue_;  // he goes to town, and ends there
  double waitsUntil_ = 0;
  int tries_ = 0;

  std::vector<const HuntHelper*> helpers_;
  std::optional<HuntLead> lead_;  // in this decision
  std::uint32_t leaders_ = 0;     // the last target that he was led to
  std::uint32_t forsaken_ = 0;    // for its sake
  double heeded_ = 0;
  bool isFree_ = false, hurries_ = false;
  HuntPlace left_;  // where he was needed when he set out for town

  TownTrips* trips_ = nullptr;
  bool restocks_ = false, errands_ = false;  // he goes to town for that; he is there, and at it
  bool restocked_ = false;
  double needsSeen_ = 0;
  HuntPlace onTheWay_;  // the next place on his way back
};

}  // namespace automation
