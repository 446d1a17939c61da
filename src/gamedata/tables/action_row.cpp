/*
 * Builds an action's row from columns 1 to 4 of its table.
 */
#include "gamedata/tables/action_row.h"

#include <string>

#include "gamedata/tables/icon_path.h"
#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

ActionRow ActionRow::Read(const TextTableReader& table, TextArena& texts) {
  std::string icon(table.TextField(3));
  // KeepIconPath adds "icon/" in front, so "sit" ends as "icon/action/sit.ddj"; an empty name has
  // to stay empty to give no path.
  if (!icon.empty()) icon = "action/" + icon + ".ddj";
  return {.Id = table.UintField(1),
          .NameKey = texts.Keep(table.TextField(2)),
          .IconPath = KeepIconPath(icon, texts),
          .Page = table.IntField(4)};
}

}  // namespace gamedata
