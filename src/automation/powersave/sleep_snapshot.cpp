#include "automation/powersave/sleep_snapshot.h"

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/powersave/sleep_painter.h"

namespace automation {

SleepSnapshot BuildSleepSnapshot(const AutoHuntEngine& hunt, bool dead) {
  using enum SleepActivity;
  using Mode = AutoHuntEngine::Mode;
  if (dead || hunt.Now() == Mode::Dead) return {Dead};
  if (!hunt.IsHunting()) return {MacroStopped};
  if (hunt.Now() == Mode::Town) return {hunt.RunsErrands() ? InTownBuying : GoingToTown};
  if (hunt.Now() == Mode::Travel) return {hunt.IsRestocked() ? Returning : WalkingToSpot};
  return {Hunting};
}

std::string_view TextKeyOf(SleepActivity activity) {
  using enum SleepActivity;
  switch (activity) {
    case Hunting:
      return "TVM_SLEEP_HUNTING";
    case WalkingToSpot:
      return "TVM_SLEEP_WALKING";
    case GoingToTown:
      return "TVM_SLEEP_TO_TOWN";
    case InTownBuying:
      return "TVM_SLEEP_SHOPPING";
    case Returning:
      return "TVM_SLEEP_BACK";
    case Dead:
      return "TVM_SLEEP_DEAD";
    default:
      return "TVM_PS_MACRO_STOPPED";
  }
}

engine::Color ColorOf(SleepActivity activity) {
  using enum SleepActivity;
  if (activity == Hunting) return night::Green;
  return activity == MacroStopped || activity == Dead ? night::Red : night::Gold;
}

}  // namespace automation
