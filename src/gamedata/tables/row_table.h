#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "gamedata/tables/text_table_reader.h"
#include "gamedata/text_arena.h"

namespace gamedata {

// A table whose rows count while their first field is "1", found by a key that several may share.
// `Row` has a `Key()` and a static `Read(const TextTableReader&, TextArena&)`.
template <class Row>
class RowTable {
 public:
  RowTable() = default;
  explicit RowTable(TextTableReader& table) {
    while (table.Next())
      if (table.InService()) rows_.push_back(Row::Read(table, texts_));
    std::stable_sort(rows_.begin(), rows_.end(), Before);
  }

  // In the order of the file.
  template <class Key>
  std::span<const Row> Of(const Key& key) const {
    const auto first = std::partition_point(rows_.begin(), rows_.end(),
                                            [&](const Row& row) { return row.Key() < key; });
    const auto last =
        std::partition_point(first, rows_.end(), [&](const Row& row) { return row.Key() == key; });
    return {first, last};
  }
  // The last one of its key; null when there's none.
  template <class Key>
  const Row* Find(const Key& key) const {
    const auto rows = Of(key);
    return rows.empty() ? nullptr : &rows.back();
  }
  std::span<const Row> All() const { return rows_; }  // by key

 private:
  static bool Before(const Row& a, const Row& b) { return a.Key() < b.Key(); }

  TextArena texts_;
  std::vector<Row> rows_;
};

}  // namespace gamedata
