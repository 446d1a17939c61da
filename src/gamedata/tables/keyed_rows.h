#pragma once

#include <cstdint>
#include <span>
#include <utility>
#include <vector>

#include "gamedata/number_index.h"

namespace gamedata {

// Rows in the order of their file, found by one of their fields.
template <class Row, auto Key>
class KeyedRows {
 public:
  using KeyType = std::remove_cvref_t<decltype(std::declval<Row>().*Key)>;

  // Null when there's none.
  const Row* Find(const KeyType& key) const {
    const auto found = NumberOf(key);
    return found ? &rows_[*found] : nullptr;
  }
  std::span<const Row> All() const { return rows_; }

  void Reserve(std::size_t count) {
    rows_.reserve(count);
    index_.Reserve(count);
  }
  // A row of the same key gives way when `replaces(old, row)` says so.
  template <class Replaces>
  void Add(Row row, Replaces replaces) {
    const auto known = NumberOf(row.*Key);
    if (!known) {
      index_.Add(NumberIndex::HashOf(row.*Key), static_cast<std::uint32_t>(rows_.size()),
                 [this](std::uint32_t number) { return NumberIndex::HashOf(rows_[number].*Key); });
      rows_.push_back(std::move(row));
    } else if (replaces(rows_[*known], row)) {
      rows_[*known] = std::move(row);
    }
  }
  // The last row of a key counts.
  void Add(Row row) {
    Add(std::move(row), [](const Row&, const Row&) { return true; });
  }

 private:
  std::optional<std::uint32_t> NumberOf(const KeyType& key) const {
    return index_.Find(NumberIndex::HashOf(key),
                       [&](std::uint32_t number) { return rows_[number].*Key == key; });
  }
  std::vector<Row> rows_;
  NumberIndex index_;
};

}  // namespace gamedata
