#include "sample/files/data_rows.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/platform/texts.h"
#include "gamedata/file_layouts.h"
#include "sample/files/table_writer.h"

namespace sample {
namespace {

std::string InTextData(std::string_view name) {
  return std::string(gamedata::TextDataFolder) + std::string(name);
}

}  // namespace

std::vector<DataRow> DataRows(std::string_view text) {
  std::vector<DataRow> rows;
  for (const std::string_view line : engine::SplitLines(text)) {
    if (engine::Trim(line).empty() || line.front() == '#') continue;
    DataRow& row = rows.emplace_back(engine::Split(line, '|'));
    for (std::string_view& field : row) field = engine::Trim(field);
  }
  return rows;
}

int ColumnTitled(std::span<const ColumnTitle> titles, std::string_view name) {
  const auto found = std::ranges::find(titles, name, &ColumnTitle::Name);
  if (found == titles.end()) throw std::invalid_argument("No such column: " + std::string(name));
  return found->Column;
}

GameFile TableFile(const PlainTable& table) {
  TableWriter writer;
  for (const DataRow& row : DataRows(table.Rows)) {
    TableRow& out = writer.Row();
    out.Set(0, 1);
    for (std::size_t i = 0; i < row.size(); ++i) out.Set(static_cast<int>(i) + 1, row[i]);
  }
  return {InTextData(table.Name), writer.Bytes()};
}

GameFiles TableFiles(std::span<const PlainTable> tables) {
  GameFiles files;
  for (const PlainTable& table : tables) files.push_back(TableFile(table));
  return files;
}

GameFile TextFile(std::string_view name, std::string_view rows, std::string_view others) {
  using enum gamedata::TextLanguage;
  constexpr gamedata::TextLanguage Others[] = {Chinese, Japanese, Vietnamese, Thai,  Russian,
                                               Turkish, Spanish,  Arabic,     German};
  std::map<std::string_view, DataRow> more;
  for (const DataRow& row : DataRows(others)) {
    if (row.size() != std::size(Others) + 1)
      throw std::invalid_argument("Not in every language: " + std::string(row.front()));
    more[row.front()] = row;
  }
  TableWriter writer(gamedata::TextColumns);
  for (const DataRow& row : DataRows(rows)) {
    if (row.size() < 2 || row.size() > 3)
      throw std::invalid_argument("Not a key and its texts: " + std::string(row.front()));
    TableRow& out = writer.Row();
    out.Set(0, {1, row[0]});
    out.Set(static_cast<int>(English), row[1]);
    if (row.size() > 2) out.Set(static_cast<int>(Korean), row[2]);
    if (const auto known = more.find(row[0]); known != more.end())
      for (std::size_t i = 0; i < std::size(Others); ++i)
        out.Set(static_cast<int>(Others[i]), known->second[i + 1]);
  }
  return {InTextData(name), writer.Bytes()};
}

}  // namespace sample
