/*
 * Collects rows of text fields and turns them into one table file. Rows stay UTF-8 until Bytes()
 * joins them and converts the whole text once, so the same writer can give several encodings.
 */
#include "sample/files/table_writer.h"

#include <algorithm>
#include <stdexcept>

#include "engine/platform/texts.h"

namespace sample {
namespace {

engine::Bytes Join(std::string_view mark, engine::ByteView rest) {
  const engine::ByteView first = engine::AsBytes(mark);
  engine::Bytes bytes(first.begin(), first.end());
  bytes.insert(bytes.end(), rest.begin(), rest.end());
  return bytes;
}

}  // namespace

// Refuses the characters that part fields and lines, before the row is changed.
TableRow& TableRow::Set(int column, Cell cell) {
  if (cell.Text.find_first_of("\t\r\n") != std::string::npos)
    throw std::invalid_argument("A field can't hold a tab or a line break: " + cell.Text);
  // Grows only when needed, so columns can be set in any order; skipped ones are empty.
  if (fields_.size() <= static_cast<std::size_t>(column)) fields_.resize(column + 1);
  fields_[column] = std::move(cell.Text);
  return *this;
}

TableRow& TableRow::Set(int column, std::initializer_list<Cell> cells) {
  for (const Cell& cell : cells) Set(column++, cell);
  return *this;
}

TableWriter& TableWriter::Row(std::initializer_list<Cell> cells) {
  Row().Set(0, cells);
  return *this;
}

engine::Bytes TableWriter::Bytes(Encoding encoding) const {
  std::string text;
  for (const TableRow& row : rows_) {
    for (std::size_t i = 0; i < row.fields_.size(); ++i) {
      if (i) text += '\t';
      text += row.fields_[i];
    }
    // Five columns and two fields: one tab is written above, three here. An empty row starts at 1,
    // as n fields need n - 1 tabs.
    for (std::size_t i = std::max<std::size_t>(row.fields_.size(), 1); i < columns_; ++i)
      text += '\t';
    text += "\r\n";
  }
  switch (encoding) {
    case Encoding::Utf16WithMark:
      return Join("\xff\xfe", engine::ToUtf16Le(text));
    case Encoding::Utf16:
      return engine::ToUtf16Le(text);
    case Encoding::Utf8WithMark:
      return Join("\xef\xbb\xbf", engine::AsBytes(text));
    case Encoding::Utf8:
      break;
  }
  return Join("", engine::AsBytes(text));
}

}  // namespace sample
