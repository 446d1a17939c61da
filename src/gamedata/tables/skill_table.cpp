/*
 * Reads the skills of one file into a SkillPart and joins such parts into one table. Rows hold
 * views into their part's texts and numbers, so that memory has to be kept with them: the
 * SkillTable constructor first lets Join take the rows, then moves the arenas and number vectors
 * into itself, which leaves the viewed memory where it is.
 */
#include "gamedata/tables/skill_table.h"

#include <utility>

#include "gamedata/tables/text_table_reader.h"

namespace gamedata {
namespace {

using Column = SkillColumn;

constexpr int FewestFields = 66;
constexpr std::string_view CreatorBuffTag = "1701213281";  // "efta", as the tables spell it

CodedRows<SkillRow>::ById Join(std::vector<SkillPart>& parts) {
  CodedRows<SkillRow>::ById rows;
  std::size_t count = 0;
  for (const SkillPart& part : parts) count += part.Rows.size();
  rows.Reserve(count);
  for (SkillPart& part : parts)
    for (SkillRow& row : std::exchange(part.Rows, {})) rows.Add(std::move(row));
  return rows;
}

// Some lengths fill all 32 bits.
std::int32_t ParameterAt(const TextTableReader& table, int column) {
  return table.NumberField<std::int32_t>(column).value_or(
      static_cast<std::int32_t>(table.UintField(column)));
}

}  // namespace

SkillPart ReadSkillPart(TextTableReader& table) {
  SkillPart part;
  std::vector<std::size_t> ends;  // of each row's parameters
  while (table.Next()) {
    const auto id = table.NumberField<std::uint32_t>(Column::Id);
    if (!id) continue;
    // This comes before short rows are dropped, so their ids count here too.
    for (int i = Column::Group; i < table.Fields(); ++i) {
      if (table.Field(i) != CreatorBuffTag) continue;
      part.CreatorBuffs.push_back(*id);
      break;
    }
    if (table.Fields() < FewestFields) continue;
    part.Rows.push_back(ReadSkillRow(table, *id, part.Texts));
    int end = table.Fields();
    // 100, 0, 5, 0, 0 is kept as 100, 0, 5; Value answers 0 for what is cut off.
    while (end > Column::Parameters && ParameterAt(table, end - 1) == 0)
      --end;  // tables fill up with 0
    for (int i = Column::Parameters; i < end; ++i) part.Numbers.push_back(ParameterAt(table, i));
    ends.push_back(part.Numbers.size());
  }
  part.Numbers.shrink_to_fit();
  // Spans are made only now, as Numbers may move while it grows or shrinks. Ends of 3, 3 and 7
  // give the second row nothing and the third four numbers from index 3.
  std::size_t begin = 0;
  for (std::size_t i = 0; i < part.Rows.size(); ++i) {
    TakeParameters(part.Rows[i], std::span(part.Numbers).subspan(begin, ends[i] - begin));
    begin = ends[i];
  }
  return part;
}

SkillTable::SkillTable(std::vector<SkillPart> parts) : CodedRows(Join(parts)) {
  for (SkillPart& part : parts) {
    texts_.push_back(std::move(part.Texts));
    numbers_.push_back(std::move(part.Numbers));
    creatorBuffs_.insert(part.CreatorBuffs.begin(), part.CreatorBuffs.end());
  }
}

}  // namespace gamedata
