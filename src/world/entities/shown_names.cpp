/*
 * Picks the name to show for an entity: a starred job alias first, then its own name, then its
 * type's text, or nothing for an unknown type.
 */
#include "world/entities/shown_names.h"

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"

namespace world {

std::string ShownNameOf(const net::SpawnRecord& somebody, const gamedata::ReferenceData& data) {
  if (somebody.Kind == net::EntityKind::Character && WearsJobSuit(somebody) &&
      !somebody.JobName.empty())
    return "*" + somebody.JobName;
  if (!somebody.Name.empty()) return somebody.Name;
  const gamedata::ObjectRow* row = data.ObjectById(somebody.RefId);
  return row ? std::string(data.Text(row->NameKey)) : std::string();
}

}  // namespace world
