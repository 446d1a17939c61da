/*
 * Turns ids into words for the console's answers, and words into an id. The names and codes come
 * from the reference tables through the stage, and entities from the world's registry. Ids that
 * aren't known give a fallback text, not an error, so an answer can always be put together.
 */
#include "devtools/console/descriptions.h"

#include <algorithm>
#include <fmt/format.h>

#include "devtools/staging/stage.h"
#include "engine/platform/numbers.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/store/wanted.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "net/records/entities.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_search.h"

namespace devtools {

std::string DisplayName(const Stage& stage, std::uint32_t refId) {
  const gamedata::ObjectRow* row = stage.Data().ObjectById(refId);
  return row ? std::string(stage.Get<gamedata::GameDataContext>().LookUpText(row->NameKey))
             : fmt::format("#{}", refId);
}

// Goes through the objects in table order and returns the id of the first that fits, so with
// several matches the earlier row wins. The type is tested before the text; a monster or item of
// the same name is never returned.
std::uint32_t FindNpcRefId(const Stage& stage, const std::string& text) {
  const gamedata::Wanted wanted(stage.Get<gamedata::GameDataContext>(), text);
  const auto& objects = stage.Data().Objects->All();
  // By the type numbers of the tables: the town's people, and gates.
  const auto talks = [](const gamedata::ObjectRow& row) {
    // The first kind needs all three numbers, so 1, 2, 1 is refused; with a 4 in front the others
    // don't matter.
    return (row.TypeId1 == 1 && row.TypeId2 == 2 && row.TypeId3 == 2) || row.TypeId1 == 4;
  };
  const auto known = std::ranges::find_if(
      objects, [&](const gamedata::ObjectRow& row) { return talks(row) && wanted.Is(row); });
  return known == objects.end() ? 0 : known->Id;
}

std::string CodeOf(const Stage& stage, std::uint32_t refId, std::string otherwise) {
  const gamedata::ObjectRow* row = stage.Data().ObjectById(refId);
  return row ? std::string(row->CodeName) : std::move(otherwise);
}

// An entity may vanish between a command and its answer, hence the text for a missing one. A name
// from the spawn goes before the one from the tables. For an unnamed entity with the unknown RefId
// 7, the code reads 7 and the name "#7".
std::string DescribeEntity(const Stage& stage, std::uint32_t uniqueId) {
  const world::EntityManager& registry = stage.Entities();
  const world::EntityRecord* one = registry.Entities.Find(uniqueId);
  if (!one) return fmt::format("uid {} gone", uniqueId);
  const net::SpawnRecord& spawn = one->Spawn;
  return fmt::format("{} {} {} \"{}\" at {} m", net::NameOf(one->Kind()), uniqueId,
                     CodeOf(stage, spawn.RefId, std::to_string(spawn.RefId)),
                     spawn.Name.empty() ? DisplayName(stage, spawn.RefId) : spawn.Name,
                     engine::FormatNumber(world::DistanceToEntity(registry, uniqueId), "0"));
}

}  // namespace devtools
