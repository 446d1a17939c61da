/*
 * Appends a record's fields to a packet in the order of its field list. Each call notes the name
 * for a possible error and passes the value to the Put overload for its type; lists and nested
 * records come back through the same methods. FieldReader takes the same widths and counts, so a
 * change to one needs the same change in the other. Limits are checked field by field, so after a
 * throw the earlier fields are already in the packet.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <concepts>
#include <limits>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "net/packet/packet.h"
#include "net/records/fields.h"

namespace net {

// Writes a record into a packet. A value beyond its limit throws std::invalid_argument.
class FieldWriter {
 public:
  // The packet is held by reference and must outlive the writer.
  explicit FieldWriter(Packet& packet) : packet_(packet) {}

  template <class Value>
  void operator()(const char* name, const Value& value, UpTo limit = {}) {
    name_ = name;
    Put(value, limit);
  }
  template <class Value>
  void Byte(const char* name, const Value& value, UpTo limit = {}) {
    name_ = name;
    auto number = static_cast<std::int64_t>(value);
    // As an unsigned number -1 is huge, so it is refused just as 256 is.
    CheckLimit(static_cast<std::uint64_t>(number), UpTo(std::min<std::uint64_t>(limit.Most, 255)));
    packet_.WriteUInt8(static_cast<std::uint8_t>(number));
  }
  void Whole(const char* name, float value, bool wide) {
    name_ = name;
    if (wide) {
      packet_.WriteInt32(Nearest<std::int32_t>(value));
    } else {
      packet_.WriteInt16(Nearest<std::int16_t>(value));
    }
  }
  template <class Entry>
  void Many(const char* name, const std::vector<Entry>& values, UpTo limit = {}) {
    name_ = name;
    Entries<std::uint16_t>(values, limit);
  }
  void Utf8(const char* name, const std::string& text, UpTo limit = {});
  void Chat(const char* name, const std::string& text, UpTo limit = {});
  void Note(const char* name, const std::string& text) { Utf8(name, text); }
  template <class Value>
  void Secret(const char* name, const Value& value, UpTo limit = {}) {
    (*this)(name, value, limit);
  }
  template <class Number>
  void Constant(Number number) {
    Put(number, {});
  }
  void Rest(const char*, const engine::Bytes& bytes) { packet_.WriteUInt8Array(bytes); }
  bool More(bool wanted) const { return wanted; }
  const RecordTables* Tables() const { return nullptr; }
  [[noreturn]] void Fail(const std::string& problem) const;
  // There is no half-read record to keep here, so a stop is an ordinary failure.
  [[noreturn]] void Stop(const std::string& problem) const { Fail(problem); }

 private:
  void Put(bool value, UpTo) { packet_.WriteBool(value); }
  template <class Number>
    requires std::integral<Number> || std::floating_point<Number>
  void Put(Number value, UpTo limit) {
    if constexpr (std::integral<Number>) CheckLimit(static_cast<std::uint64_t>(value), limit);
    std::byte bytes[sizeof(Number)];
    engine::StoreLittle(bytes, value);
    // The lowest byte goes first, as the reader's LoadLittle expects: 258 in two bytes is 02 01.
    packet_.WriteUInt8Array(bytes);
  }
  template <class Enum>
    requires std::is_enum_v<Enum>
  void Put(Enum value, UpTo limit) {
    Put(static_cast<std::underlying_type_t<Enum>>(value), limit);
  }
  void Put(const std::string& text, UpTo limit);
  template <std::size_t Count>
  void Put(const std::array<std::byte, Count>& bytes, UpTo) {
    packet_.WriteUInt8Array(bytes);
  }
  template <class Entry>
  void Put(const std::vector<Entry>& values, UpTo limit) {
    Entries<std::uint8_t>(values, limit);
  }
  template <class Value>
  void Put(const std::optional<Value>& value, UpTo limit) {
    // An absent value is this one byte and nothing more.
    packet_.WriteBool(value.has_value());
    if (value) Put(*value, limit);
  }
  template <class Record>
    requires requires(Record record, FieldWriter& writer) { record.Fields(writer); }
  void Put(const Record& record, UpTo) {
    // Fields isn't const, so a const record has to go through ListFields.
    ListFields(record, *this);
  }

  template <class Count, class Entry>
  void Entries(const std::vector<Entry>& values, UpTo limit) {
    constexpr std::uint64_t most = std::numeric_limits<Count>::max();
    // The width of the count is a limit too: behind one byte, 256 entries throw instead of being
    // announced as 0.
    CheckLimit(values.size(), UpTo(std::min(limit.Most, most)));
    Put(static_cast<Count>(values.size()), {});
    // The limit was for the number of entries, so it isn't passed on to them.
    for (const auto& value : values) Put(value, {});
  }
  template <class Number>
  static Number Nearest(float value) {
    // Kept as double, because float can't hold 2147483647 and would round the bound up to a number
    // that no longer fits.
    constexpr auto least = static_cast<double>(std::numeric_limits<Number>::min()),
                   most = static_cast<double>(std::numeric_limits<Number>::max());
    // Casting NaN to a whole number is undefined, so it becomes 0. Others are rounded and then
    // held in range: 40000 goes out as 32767 in two bytes.
    return std::isnan(value)
               ? 0
               : static_cast<Number>(std::clamp(std::nearbyint(double{value}), least, most));
  }
  void CheckLimit(std::uint64_t value, UpTo limit) const;

  Packet& packet_;
  const char* name_ = "";
};

}  // namespace net
