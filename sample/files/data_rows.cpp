/*
 * Turns tables written as plain text in the sources into the bytes of the game's table files.
 * DataRows cuts the text into fields, TableFile and TextFile set them into the columns of a
 * TableWriter, and InTextData puts the folder before the name.
 */
#include "sample/files/data_rows.h"

#include <algorithm>
#include <stdexcept>

#include "engine/platform/texts.h"
#include "gamedata/file_layouts.h"
#include "sample/files/table_writer.h"
#include "sample/files/texts/text_rows.h"

namespace sample {
namespace {

std::string InTextData(std::string_view name) {
  return std::string(gamedata::TextDataFolder) + std::string(name);
}

}  // namespace

std::vector<DataRow> DataRows(std::string_view text) {
  // The fields are views into text and copy nothing, so text has to outlive the rows.
  std::vector<DataRow> rows;
  for (const std::string_view line : engine::SplitLines(text)) {
    // Emptiness is tested first because front() needs a character. A "#" counts only at the very
    // start of the line, before blanks are cut.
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
    // Column 0 takes the service flag, so field 0 goes to column 1, field 1 to column 2 and so on.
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

GameFile TextFile(std::string_view name, std::string_view rows) {
  static const gamedata::WordTable translations(Translations);
  TableWriter writer(gamedata::TextColumns);
  for (const DataRow& row : DataRows(rows)) {
    if (row.size() < 2 || row.size() > 3)
      throw std::invalid_argument("Not a key and its texts: " + std::string(row.front()));
    const std::string_view key = row[0], english = row[1];
    TableRow& out = writer.Row();
    out.Set(0, {1, key});
    // Later writes win: words found by the key replace those found by the English text, then the
    // row's own English and Korean replace both. Empty cells are skipped so that they wipe out
    // nothing. Columns 0 and 1 already hold the flag and the key, hence the start at 2.
    for (const std::string_view known : {english, key})
      if (const auto* words = translations.Find(known))
        for (std::size_t column = 2; column < words->size(); ++column)
          if (!(*words)[column].empty()) out.Set(static_cast<int>(column), (*words)[column]);
    out.Set(static_cast<int>(gamedata::TextLanguage::English), english);
    if (row.size() > 2 && !row[2].empty())
      out.Set(static_cast<int>(gamedata::TextLanguage::Korean), row[2]);
  }
  return {InTextData(name), writer.Bytes()};
}

}  // namespace sample
