#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/farthest.h"
#include "engine/core/geometry.h"
#include "engine/platform/bytes.h"

// The game's own binary files. Each record lists its fields once, in their order:
//
//   struct AttachPoint {
//     std::string Name;
//     engine::Vec3 Place;
//     void Fields(auto& f) { f(Name, Place); }
//   };
//
// `FormatReader` walks that list to read and check a file, the sample game's writer to make one.
// Both offer
//   f(fields...)                 numbers as wide as their type, bool as one byte, a text behind its
//                                length in two bytes, a vector behind a count of four, records
//                                field by field, colours packed
//   f.Same(count, lists...)      lists without a count, all this long
//   f.Require(true, "fault")     a rule that the record keeps
//   f.Block(length, fields)      what `fields(f)` lists, behind its length in bytes
//   f.ShortText(text)            a text behind its length in one byte
namespace gamedata {

// What is wrong with a file: "Not a BMS: it ends too early".
class FormatError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class FormatReader {
 public:
  FormatReader(engine::ByteView bytes, std::string_view kind) : left_(bytes), kind_(kind) {}

  // Three letters that may be any, the tag, and four digits: the version, or an older one that is
  // read alike.
  void Head(std::string_view tag, int version, int oldest = 0);

  template <class... Field>
  void operator()(Field&... fields) {
    ((MayEnd() ? void() : Read(fields)), ...);
  }
  // Fields behind their length in bytes, a number of this type. Those that it leaves out keep their
  // start values, and what lies behind the last one doesn't count.
  template <class Length>
  void Block(Length, const auto& fields) {
    FormatReader block(Take(Number<Length>()), kind_);
    block.mayEnd_ = true;
    fields(block);
  }
  // Its length in one byte.
  void ShortText(std::string& text) {
    if (!MayEnd()) text = engine::AsText(Take(Number<std::uint8_t>()));
  }
  template <class... Item>
  void Same(std::size_t count, std::vector<Item>&... lists) {
    (Resize(lists, count), ...);
    for (std::size_t i = 0; i < count; ++i) (Read(lists[i]), ...);
  }
  void Require(bool kept, std::string_view fault) {
    if (!kept) Fail(fault);
  }
  [[noreturn]] void Fail(std::string_view fault) const;

 private:
  template <class Field>
  void Read(Field& field) {
    if constexpr (std::is_same_v<Field, bool>) {
      field = Number<std::uint8_t>() != 0;
    } else if constexpr (std::is_enum_v<Field>) {
      field = static_cast<Field>(Number<std::underlying_type_t<Field>>());
    } else if constexpr (std::is_arithmetic_v<Field>) {
      field = Number<Field>();
    } else {
      field.Fields(*this);
    }
  }
  void Read(std::string& text);
  void Read(engine::Vec2& to) {
    (*this)(to.x, to.y);
    CheckPoint(std::max(std::abs(to.x), std::abs(to.y)));
  }
  void Read(engine::Vec3& to) {
    (*this)(to.x, to.y, to.z);
    CheckPoint(std::max({std::abs(to.x), std::abs(to.y), std::abs(to.z)}));
  }
  void CheckPoint(float reach) const {
    if (reach > engine::Farthest) Fail("a point lies outside of the world");
  }
  void Read(engine::Quat& to);
  void Read(engine::Color& to) { to = engine::Color::Argb(Number<std::uint32_t>()); }
  template <class Item, std::size_t Count>
  void Read(std::array<Item, Count>& items) {
    for (Item& item : items) Read(item);
  }
  template <class Item>
  void Read(std::vector<Item>& items) {
    Same(Number<std::uint32_t>(), items);
  }
  template <class Item>
  void Resize(std::vector<Item>& items, std::size_t count) {
    // Every item has a byte at least, so a false count can't ask for much memory.
    if (count > left_.size()) Fail("it ends too early");
    items.clear();
    items.resize(count);
  }
  template <class Value>
  Value Number() {
    const Value value = engine::LoadLittle<Value>(Take(sizeof(Value)).data());
    if constexpr (std::is_floating_point_v<Value>)
      if (!std::isfinite(value)) Fail("it holds a number without value");
    return value;
  }
  engine::ByteView Take(std::size_t count);
  bool MayEnd() const { return mayEnd_ && left_.empty(); }

  engine::ByteView left_;
  bool mayEnd_ = false;  // before any of its fields
  std::string_view kind_;
};

// A whole file; bytes after its last field don't count. Throws `FormatError`. Any thread.
template <class File>
File ReadFormat(engine::ByteView bytes) {
  FormatReader reader(bytes, File::Kind);
  File file;
  file.Fields(reader);
  return file;
}

}  // namespace gamedata
