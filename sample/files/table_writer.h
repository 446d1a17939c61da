#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"

namespace sample {

// One field of a table, from a text or a number.
struct Cell {
  Cell(const char* text) : Text(text) {}
  Cell(std::string_view text) : Text(text) {}
  Cell(std::string text) : Text(std::move(text)) {}
  Cell(std::integral auto number) : Text(std::to_string(number)) {}
  std::string Text;
};

// One row, filled by column; columns that nobody set stay empty and read as their defaults.
class TableRow {
 public:
  TableRow& Set(int column, Cell cell);
  // The cells that follow one another from `column` on.
  TableRow& Set(int column, std::initializer_list<Cell> cells);

 private:
  friend class TableWriter;
  std::vector<std::string> fields_;
};

// Writes a text table as the game's own stand in its archives: UTF-16LE with its mark, fields
// between tabs, lines that end in CR LF. Texts are UTF-8.
class TableWriter {
 public:
  enum class Encoding : std::uint8_t { Utf16WithMark, Utf16, Utf8WithMark, Utf8 };

  // Rows shorter than `columns` are filled up with empty fields.
  explicit TableWriter(int columns = 0) : columns_(columns) {}

  // Valid until the next row is added.
  TableRow& Row() { return rows_.emplace_back(); }
  TableWriter& Row(std::initializer_list<Cell> cells);

  // Throws when a field holds a tab or a line break.
  engine::Bytes Bytes(Encoding encoding = Encoding::Utf16WithMark) const;

 private:
  std::size_t columns_;
  std::vector<TableRow> rows_;
};

}  // namespace sample
