/*
 * Turns records into the bytes of the game's formats by walking the list of fields that each
 * record hands over in Fields. WriteFormat makes a writer, lets the record call it, and takes the
 * finished buffer. A field goes to the Write overload for its type and ends in Number or Append,
 * which add to the end of one buffer. So the types and the order of the fields decide the layout,
 * and changing either changes the file.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <fmt/format.h>
#include <limits>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/platform/bytes.h"

namespace sample {

// Makes the files that `gamedata::FormatReader` reads, from the same lists of fields.
class FormatWriter {
 public:
  void Head(std::string_view tag, int version, int /*oldest*/ = 0) {
    Append(fmt::format("TVL{}{:04}", tag, version));
  }
  template <class... Field>
  void operator()(const Field&... fields) {
    (Write(fields), ...);
  }
  template <class... Item>
  void Same(std::size_t count, const std::vector<Item>&... lists) {
    // Checked before the first item goes out. The lists are then interleaved, a0 b0 a1 b1, and no
    // count is written, so the reader must know it from elsewhere.
    if (((lists.size() != count) || ...)) throw std::logic_error("Lists of unequal length");
    for (std::size_t i = 0; i < count; ++i) (Write(lists[i]), ...);
  }
  template <class Length>
  void Block(Length, const auto& fields) {
    // The length stands before the content but is known only afterwards, so the fields go to a
    // writer of their own first. The Length argument serves for its type alone, which sets how
    // many bytes the length takes.
    FormatWriter block;
    fields(block);
    if (block.bytes_.size() > std::numeric_limits<Length>::max())
      throw std::logic_error("A block is too long");
    Number(static_cast<Length>(block.bytes_.size()));
    bytes_.insert(bytes_.end(), block.bytes_.begin(), block.bytes_.end());
  }
  void ShortText(const std::string& text) {
    Number(static_cast<std::uint8_t>(text.size()));
    Append(text);
  }
  void Require(bool kept, std::string_view fault) {
    if (!kept) throw std::logic_error(std::string(fault));
  }
  engine::Bytes Take() && { return std::move(bytes_); }

 private:
  template <class Field>
  void Write(const Field& field) {
    // A bool counts as arithmetic too, so it is caught first and becomes one byte. Fields is not
    // const because the reader fills records through the same list, hence the cast.
    if constexpr (std::is_same_v<Field, bool>)
      Number<std::uint8_t>(field);
    else if constexpr (std::is_enum_v<Field>)
      Number(static_cast<std::underlying_type_t<Field>>(field));
    else if constexpr (std::is_arithmetic_v<Field>)
      Number(field);
    else
      const_cast<Field&>(field).Fields(*this);
  }
  void Write(const std::string& text) {
    Number(static_cast<std::uint16_t>(text.size()));
    Append(text);
  }
  void Write(const engine::Vec2& from) { (*this)(from.x, from.y); }
  void Write(const engine::Vec3& from) { (*this)(from.x, from.y, from.z); }
  void Write(const engine::Quat& from) { (*this)(from.x, from.y, from.z, from.w); }
  void Write(const engine::Color& from) {
    std::uint32_t packed = 0;
    // Alpha ends in the highest byte. With r 0.4, g 0.28, b 0.15 and a 1 this packs FF664726,
    // which lies in the file as 26 47 66 FF.
    for (const float part : {from.a, from.r, from.g, from.b})
      packed =
          packed << 8 | static_cast<std::uint32_t>(std::lround(std::clamp(part, 0.f, 1.f) * 255));
    Number(packed);
  }
  template <class Item, std::size_t Count>
  void Write(const std::array<Item, Count>& items) {
    // No count goes before the items, unlike for a vector: the length is part of the type.
    for (const Item& item : items) Write(item);
  }
  template <class Item>
  void Write(const std::vector<Item>& items) {
    Number(static_cast<std::uint32_t>(items.size()));
    Same(items.size(), items);
  }
  template <class Value>
  void Number(Value value) {
    bytes_.resize(bytes_.size() + sizeof value);
    engine::StoreLittle(bytes_.data() + bytes_.size() - sizeof value, value);
  }
  void Append(std::string_view text) {
    const engine::ByteView bytes = engine::AsBytes(text);
    bytes_.insert(bytes_.end(), bytes.begin(), bytes.end());
  }

  engine::Bytes bytes_;
};

template <class File>
engine::Bytes WriteFormat(const File& file) {
  FormatWriter writer;
  const_cast<File&>(file).Fields(writer);
  return std::move(writer).Take();
}

}  // namespace sample
