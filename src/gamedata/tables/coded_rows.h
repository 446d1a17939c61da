#pragma once

#include <string_view>
#include <unordered_map>

#include "gamedata/tables/keyed_rows.h"

namespace gamedata {

// Rows found by their id and by their code name; of several with one code name the first is found.
template <class Row>
class CodedRows {
 public:
  using ById = KeyedRows<Row, &Row::Id>;

  CodedRows() = default;
  explicit CodedRows(ById rows) : rows_(std::move(rows)) {
    codes_.reserve(rows_.All().size());
    for (const Row& row : rows_.All()) codes_.try_emplace(row.CodeName, &row);
  }
  CodedRows(CodedRows&&) = default;
  CodedRows& operator=(CodedRows&&) = default;

  // Null when there's none.
  const Row* Find(std::uint32_t id) const { return rows_.Find(id); }
  const Row* FindByCode(std::string_view codeName) const {
    const auto found = codes_.find(codeName);
    return found == codes_.end() ? nullptr : found->second;
  }
  std::span<const Row> All() const { return rows_.All(); }  // in the order of their files

 private:
  ById rows_;
  std::unordered_map<std::string_view, const Row*> codes_;
};

}  // namespace gamedata
