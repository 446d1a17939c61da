/*
 * Builds a tree of two levels from flat rows that name their parents, then answers from it which
 * types a group covers. Rows are gathered first because a parent may stand after its children.
 */
#include "gamedata/tables/goods_tree.h"

#include <algorithm>

#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

// A class stands below a root that has no row of its own.
GoodsTree::GoodsTree(TextTableReader& table) {
  struct Row {
    std::string_view Parent;
    int Order = 0;
    Type Group;
  };
  std::vector<Row> rows;
  while (table.Next())
    if (table.InService())
      rows.push_back(
          {texts_.Keep(table.TextField(1)),
           table.IntField(5),
           {texts_.Keep(table.TextField(2)), texts_.Keep(table.TextField(3)), table.UintField(4)}});
  // Classes and types both take their order from this sort; rows of equal order stay as in the
  // file.
  std::ranges::stable_sort(rows, {}, &Row::Order);
  const auto hasRow = [&rows](std::string_view code) {
    return std::ranges::any_of(rows, [code](const Row& row) { return row.Group.Code == code; });
  };
  // A parent without a row marks a class. A row below a type becomes neither class nor type.
  for (const Row& row : rows)
    if (!hasRow(row.Parent)) classes_.push_back({row.Group, {}});
  for (Class& one : classes_)
    for (const Row& row : rows)
      if (row.Parent == one.Code) one.Types.push_back(row.Group);
}

bool GoodsTree::Holds(std::uint32_t group, std::uint32_t type) const {
  // A type always holds itself, even when the tree doesn't know it.
  if (group == 0 || group == type) return true;
  const auto found = std::ranges::find(classes_, group, &Class::Id);
  return found != classes_.end() &&
         std::ranges::find(found->Types, type, &Type::Id) != found->Types.end();
}

}  // namespace gamedata
