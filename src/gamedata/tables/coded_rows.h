#pragma once

#include <string_view>
#include <utility>

#include "gamedata/tables/keyed_rows.h"

namespace gamedata {

// Rows found by their id and by their code name; of several with one code name the first is found.
template <class Row>
class CodedRows {
 public:
  using ById = KeyedRows<Row, &Row::Id>;

  CodedRows() = default;
  explicit CodedRows(ById rows) : rows_(std::move(rows)) {
    const auto hashOf = [this](std::uint32_t number) {
      return NumberIndex::HashOf(rows_.All()[number].CodeName);
    };
    codes_.Reserve(rows_.All().size());
    for (std::uint32_t number = 0; number < rows_.All().size(); ++number)
      if (!FindByCode(rows_.All()[number].CodeName)) codes_.Add(hashOf(number), number, hashOf);
  }
  CodedRows(CodedRows&&) = default;
  CodedRows& operator=(CodedRows&&) = default;

  // Null when there's none.
  const Row* Find(std::uint32_t id) const { return rows_.Find(id); }
  const Row* FindByCode(std::string_view codeName) const {
    const auto found = codes_.Find(NumberIndex::HashOf(codeName), [&](std::uint32_t number) {
      return rows_.All()[number].CodeName == codeName;
    });
    return found ? &rows_.All()[*found] : nullptr;
  }
  std::span<const Row> All() const { return rows_.All(); }  // in the order of their files

 private:
  ById rows_;
  NumberIndex codes_;
};

}  // namespace gamedata
