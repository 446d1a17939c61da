/*
 * Records what the character is doing and where, and gives each activity its text key and colour.
 * UpdateSleepSnapshot reads the place and the death from the world, then derives the activity from
 * these and the state of the hunt. The text and colour depend on the activity alone.
 */
#include "automation/powersave/sleep_snapshot.h"

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_records.h"
#include "automation/powersave/sleep_painter.h"
#include "automation/town/macro_towns.h"
#include "world/player/player_controller.h"
#include "world/player/surroundings.h"
#include "world/terrain/world_terrain.h"

namespace automation {

SleepActivity ActivityOf(const AutoHuntEngine& hunt, bool dead) {
  using enum SleepActivity;
  using Mode = AutoHuntEngine::Mode;
  // The order decides: death goes before everything, and a stopped hunt before its mode. Town and
  // Travel are therefore looked at only while the hunt runs.
  if (dead || hunt.Now() == Mode::Dead) return Dead;
  if (!hunt.IsHunting()) return MacroStopped;
  if (hunt.Now() == Mode::Town) return hunt.RunsErrands() ? InTownBuying : GoingToTown;
  if (hunt.Now() == Mode::Travel) return hunt.IsRestocked() ? Returning : WalkingToSpot;
  return Hunting;
}

void UpdateSleepSnapshot(SleepSnapshot& snapshot, const AutoHuntEngine& hunt,
                         const SavedWorldSpot& area, const gamedata::ReferenceData& data,
                         const world::Surroundings& around) {
  const world::WorldTerrain* land = around.World.Get();
  // Both are needed. If one is absent, the last Dead stays as well, and the activity below is
  // still judged by it.
  if (const world::PlayerController* player = around.Player.Get(); land && player) {
    const engine::Vec2 at = land->GameCoordinates(player->Position);
    snapshot.MapX = at.x;
    snapshot.MapY = at.y;
    snapshot.Region = land->ToRegion(player->Position).Region;
    // IsInTown is given only the coordinates, so a dungeon is ruled out first.
    snapshot.InTown = !land->IsDungeon() && IsInTown(data, at);
    snapshot.Dead = player->Dead;
  }
  snapshot.MacroRunning = hunt.IsHunting();
  snapshot.AreaName = area.Valid ? area.Label : std::string();
  // Must come after Dead is updated, or a death would show one update late.
  snapshot.Activity = ActivityOf(hunt, snapshot.Dead);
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
  // Gold is for what lies between: the ways to and from the town, and the errands there.
  return activity == MacroStopped || activity == Dead ? night::Red : night::Gold;
}

}  // namespace automation
