#pragma once

#include <cstdint>
#include <span>
#include <unordered_map>
#include <vector>

namespace gamedata {

// Rows in the order of their file, found by one of their fields.
template <class Row, auto Key>
class KeyedRows {
 public:
  using KeyType = std::remove_cvref_t<decltype(std::declval<Row>().*Key)>;

  // Null when there's none.
  const Row* Find(const KeyType& key) const {
    const auto found = index_.find(key);
    return found == index_.end() ? nullptr : &rows_[found->second];
  }
  std::span<const Row> All() const { return rows_; }

  void Reserve(std::size_t count) {
    rows_.reserve(count);
    index_.reserve(count);
  }
  // A row of the same key gives way when `replaces(old, row)` says so.
  template <class Replaces>
  void Add(Row row, Replaces replaces) {
    const auto [at, isNew] = index_.try_emplace(row.*Key, static_cast<std::uint32_t>(rows_.size()));
    if (isNew)
      rows_.push_back(std::move(row));
    else if (replaces(rows_[at->second], row))
      rows_[at->second] = std::move(row);
  }
  // The last row of a key counts.
  void Add(Row row) {
    Add(std::move(row), [](const Row&, const Row&) { return true; });
  }

 private:
  std::vector<Row> rows_;
  std::unordered_map<KeyType, std::uint32_t> index_;
};

}  // namespace gamedata
