#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"
#include "engine/platform/numbers.h"
#include "gamedata/archives/file_slice.h"

namespace gamedata {

// Reads one text table row by row. Fields are views that live until the reader moves on.
//
//   while (table.Next()) gold[table.IntField(0)] = table.IntField(1);
class TextTableReader {
 public:
  // UTF-16LE or UTF-8, with or without a mark.
  explicit TextTableReader(FileSlice file);
  explicit TextTableReader(engine::Bytes file);

  // Steps to the next row that is neither empty nor a comment; false at the end.
  bool Next();

  int Fields() const { return static_cast<int>(fields_.size()); }
  // As it stands; empty when the row is shorter.
  std::string_view Field(int column) const {
    return column < Fields() ? fields_[column] : std::string_view();
  }
  // Empty for "xxx" too, which stands for no text.
  std::string_view TextField(int column) const {
    const std::string_view text = Field(column);
    return text == "xxx" ? std::string_view() : text;
  }
  bool InService() const { return Field(0) == "1"; }
  // None unless it is a decimal number that the type can hold.
  template <std::integral Number>
  std::optional<Number> NumberField(int column) const {
    return engine::ParseInteger<Number>(Field(column));
  }
  std::int32_t IntField(int column, std::int32_t fallback = 0) const {
    return NumberField<std::int32_t>(column).value_or(fallback);
  }
  std::uint32_t UintField(int column, std::uint32_t fallback = 0) const {
    return NumberField<std::uint32_t>(column).value_or(fallback);
  }
  std::uint8_t ByteField(int column, std::uint8_t fallback = 0) const {
    return static_cast<std::uint8_t>(IntField(column, fallback));
  }
  // Of the world: a place, a length, an angle. None that lies outside of it.
  float MeasureField(int column, float fallback = 0) const;
  bool FlagField(int column) const { return IntField(column) != 0; }

 private:
  void DecodeMore();

  // A file is read and decoded piece by piece: that way little memory sees all of it.
  using Source = std::function<void(std::uint64_t at, std::span<std::byte> into)>;
  TextTableReader(Source source, std::uint64_t size);

  Source source_;
  std::uint64_t size_;
  std::uint64_t decoded_ = 0;  // bytes of the file
  bool isUtf16_ = false;
  engine::Bytes piece_;
  std::string text_;
  std::size_t position_ = 0;  // of the next line in it
  std::vector<std::string_view> fields_;
};

// The texts of a list inside a field, without empty ones.
std::vector<std::string_view> SplitList(std::string_view field, char separator = ';');

}  // namespace gamedata
