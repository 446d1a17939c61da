#pragma once

#include <string_view>
#include <vector>

#include "sample/files/game_files.h"

namespace sample {

// Rows of plain data as they stand in the sources: a line each, fields between "|", blanks around
// them cut. Empty lines and lines that begin with "#" don't count.
using DataRow = std::vector<std::string_view>;
std::vector<DataRow> DataRows(std::string_view text);

// Names of columns, for data whose first row says what stands below it.
struct ColumnTitle {
  std::string_view Name;
  int Column;
};
int ColumnTitled(std::span<const ColumnTitle> titles, std::string_view name);  // throws

// A table of the game whose rows begin with their service flag: the fields follow it in order.
struct PlainTable {
  std::string_view Name;
  std::string_view Rows;
};
GameFile TableFile(const PlainTable& table);
GameFiles TableFiles(std::span<const PlainTable> tables);

// Rows of key, English, Korean; the other languages, and a missing Korean text, come from
// `Translations`. What they lack is left to the English one.
GameFile TextFile(std::string_view name, std::string_view rows);

}  // namespace sample
