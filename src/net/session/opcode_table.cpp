#include "net/session/opcode_table.h"

#include <algorithm>

#include "net/records/feature_rows.h"

namespace net {
namespace {

std::uint64_t Key(ServerKind server, std::uint16_t opcode, std::uint16_t guard) {
  return static_cast<std::uint64_t>(server) << 32 | std::uint64_t{opcode} << 16 | guard;
}

}  // namespace

const OpcodeTable& OpcodeTable::Game() {
  static const OpcodeTable table = [] {
    OpcodeTable made;
    for (auto addRows : FeatureRows) addRows(made);
    return made;
  }();
  return table;
}

void OpcodeTable::Add(Rows& rows, const OpcodeRow& row) {
  auto [place, added] = rows.emplace(Key(row.Server, row.Opcode, row.Guard), row);
  if (!added || !byMessage_.emplace(row.Message, &place->second).second)
    throw std::logic_error("Two rows for " + std::string(row.Name));
}

std::vector<const OpcodeRow*> OpcodeTable::Events() const {
  std::vector<const OpcodeRow*> rows;
  for (const auto& [key, row] : events_) rows.push_back(&row);
  std::ranges::sort(rows, {}, &OpcodeRow::Opcode);
  return rows;
}

const OpcodeRow* OpcodeTable::Find(const Rows& rows, ServerKind server, std::uint16_t opcode,
                                   std::uint16_t guard) {
  auto found = rows.find(Key(server, opcode, guard));
  return found == rows.end() ? nullptr : &found->second;
}

const OpcodeRow& OpcodeTable::RowOf(MessageKey message) const {
  auto found = byMessage_.find(message);
  if (found == byMessage_.end()) throw std::logic_error("A message without a row");
  return *found->second;
}

}  // namespace net
