/*
 * Joins the rows read from several object files into one table. Rows hold views into the arena of
 * their part, so each arena has to go along with its rows and live as long as they do.
 */
#include "gamedata/tables/object_table.h"

#include <utility>

#include "gamedata/tables/text_table_reader.h"

namespace gamedata {
namespace {

CodedRows<ObjectRow>::ById Join(std::vector<ObjectPart>& parts) {
  CodedRows<ObjectRow>::ById rows;
  std::size_t count = 0;
  for (const ObjectPart& part : parts) count += part.Rows.size();
  rows.Reserve(count);
  for (ObjectPart& part : parts)
    for (ObjectRow& row : std::exchange(part.Rows, {}))
      rows.Add(std::move(row), [](const ObjectRow& first, const ObjectRow& later) {
        return later.Service && !first.Service;
      });
  return rows;
}

}  // namespace

ObjectPart ReadObjectPart(TextTableReader& table) {
  ObjectPart part;
  while (table.Next())
    if (ObjectRow row = ReadObjectRow(table, part.Texts); row.Id > 0)
      part.Rows.push_back(std::move(row));
  return part;
}

ObjectTable::ObjectTable(std::vector<ObjectPart> parts) : CodedRows(Join(parts)) {
  // The base is built first and has emptied only the `Rows` of each part; their `Texts` are still
  // whole here.
  for (ObjectPart& part : parts) texts_.push_back(std::move(part.Texts));
}

}  // namespace gamedata
