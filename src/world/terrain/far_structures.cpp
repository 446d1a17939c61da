/*
 * Shows models of fortress structures from the reference table while no entity stands in for them.
 * Step goes through the whole table at intervals, places what has become wanted and destroys what
 * no longer is. What SetMark is told lies in marks_ beside the model shown, and both are looked up
 * by the structure's id.
 */
#include "world/terrain/far_structures.h"

#include "engine/core/object.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/structure_table.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace world {
namespace {

constexpr double Pause = 1;  // seconds between two looks at all of them
// Spots lie near the ground, not on it.
constexpr float Above = 20, Below = 40;

}  // namespace

void FarStructures::SetMark(std::uint32_t structure, std::optional<std::uint32_t> uniqueId,
                            std::optional<std::uint16_t> state) {
  Mark& mark = marks_[structure];
  mark.UniqueId = uniqueId.value_or(mark.UniqueId);
  if (state) mark.State = state;
  // Lets the next Step look at once instead of after the rest of the pause.
  next_ = 0;
}

bool FarStructures::IsWanted(const WorldTerrain& world, const gamedata::StructureRow& row,
                             const Mark& mark) {
  if (!world.AllGround().Find(RegionPlace::Of(row.Region))) return false;
  // An id of 0 means that no entity is known. With an id but no StructurePresent to ask, the
  // entity is taken to be there.
  if (mark.UniqueId != 0 && (!world.StructurePresent || world.StructurePresent(mark.UniqueId)))
    return false;
  // A state given through SetMark goes before the world's; a state of 0, or none from either,
  // hides the structure.
  auto state = mark.State;
  if (!state && world.StructureStateOf) state = world.StructureStateOf(row.Id);
  return state.value_or(0) != 0;
}

void FarStructures::Step(WorldTerrain& world, double now) {
  // Returns without moving next_, so the first Step after a dungeon needn't wait.
  if (now < next_ || world.IsDungeon() || !world.Files()->Reference) return;
  next_ = now + Pause;
  for (const gamedata::StructureRow& row : world.Files()->Reference->Structures->All()) {
    Mark& mark = marks_[row.Id];
    const bool wanted = IsWanted(world, row, mark);
    // Stand gives null for a row without object or model, which is then tried again at the next
    // look.
    if (wanted && !mark.Shown) mark.Shown = Stand(world, row);
    if (!wanted && mark.Shown) mark.Shown->Destroy();
  }
}

engine::Object* FarStructures::Stand(WorldTerrain& world, const gamedata::StructureRow& row) {
  const auto* object = world.Files()->Reference->ObjectByCodeName(row.ObjectCode);
  if (!object || object->Model.empty()) return nullptr;
  const RegionPlace region = RegionPlace::Of(row.Region);
  StandingObject standing =
      ::world::Stand({.Position = row.Position, .Heading = row.Heading, .Scale = object->Size()},
                     world.RegionOrigin(region.Column, region.Row), world.Settings().YawSign);
  engine::Vec3& at = standing.Position;
  // Searches from 20 above the spot to 20 below it, for a spot at 100 from 120 down to 80, and
  // falls back on the terrain.
  at.y = world.GroundHeightBelow(at + engine::Vec3(0, Above, 0), Below)
             .value_or(world.TerrainPointAt(at.x, at.z).y);
  return &world.PlaceModel("res/" + std::string(object->Model), standing, false);
}

}  // namespace world
