/*
 * Turns a record into one line of text by walking the same field list that reader and writer use.
 * Each field puts its name and value behind what the line already holds, and a nested record walks
 * its own list with the same printer between braces. DescribeRecord makes a new printer for each
 * record, because nothing here empties the line.
 */
#pragma once

#include <array>
#include <fmt/format.h>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/platform/bytes.h"
#include "net/records/fields.h"

namespace net {

// A record as one line of a log: "UniqueId 7, Destination {Region 27233, X 960, Y -20, Z 1500}".
class FieldPrinter {
 public:
  template <class Value>
  void operator()(const char* name, const Value& value, UpTo = {}) {
    Begin(name);
    Print(value);
  }
  template <class Value>
  void Byte(const char* name, const Value& value, UpTo = {}) {
    Begin(name);
    // The cast lets enumerators and character types come out as digits.
    line_ += std::to_string(static_cast<std::int64_t>(value));
  }
  void Whole(const char* name, float value, bool) { (*this)(name, value); }
  template <class Entry>
  void Many(const char* name, const std::vector<Entry>& values, UpTo = {}) {
    (*this)(name, values);
  }
  void Utf8(const char* name, const std::string& text, UpTo = {}) { (*this)(name, text); }
  void Chat(const char* name, const std::string& text, UpTo = {}) { (*this)(name, text); }
  void Note(const char* name, const std::string& text) { (*this)(name, text); }
  template <class Value>
  void Secret(const char* name, const Value&, UpTo = {}) {
    // The value's parameter has no name, so just the field's name and the stars can get into the
    // line.
    Begin(name);
    line_ += "***";
  }
  template <class Number>
  void Constant(Number) {}
  void Rest(const char* name, const engine::Bytes& bytes) {
    Begin(name);
    line_ += std::to_string(bytes.size()) + " bytes";
  }
  bool More(bool wanted) const { return wanted; }
  const RecordTables* Tables() const { return nullptr; }
  // A faulty record can still be printed: unlike in the reader and the writer, the field list goes
  // on after these calls.
  void Fail(const std::string&) const {}
  void Stop(const std::string&) const {}

  const std::string& Line() const { return line_; }

 private:
  void Begin(const char* name) {
    // There is no comma at the start of the line or right behind an opening brace.
    if (!line_.empty() && line_.back() != '{') line_ += ", ";
    line_ += name;
    line_ += ' ';
  }
  void Print(const std::string& text) {
    line_ += '"';
    // A line feed becomes a blank, so a text can't split the log line. Without the cast, letters
    // above 127 would be negative where char is signed and turn into blanks as well.
    for (char letter : text) line_ += static_cast<unsigned char>(letter) < ' ' ? ' ' : letter;
    line_ += '"';
  }
  template <std::size_t Count>
  void Print(const std::array<std::byte, Count>& bytes) {
    line_ += engine::ToHex(bytes);
  }
  template <class Value>
  void Print(const std::optional<Value>& value) {
    if (value) {
      Print(*value);
    } else {
      line_ += "none";
    }
  }
  template <class Entry>
  void Print(const std::vector<Entry>& values) {
    line_ += '[';
    for (std::size_t i = 0; i < values.size(); ++i) {
      if (i > 0) line_ += ' ';
      Print(values[i]);
    }
    line_ += ']';
  }
  template <class Value>
  void Print(const Value& value) {
    if constexpr (std::is_enum_v<Value>) {
      line_ += std::to_string(static_cast<std::int64_t>(value));
    } else if constexpr (std::is_arithmetic_v<Value>) {
      // With fmt a bool reads true or false, and a std::uint8_t reads as a number, not as a
      // letter.
      line_ += fmt::format("{}", value);
    } else {
      line_ += '{';
      ListFields(value, *this);
      line_ += '}';
    }
  }

  std::string line_;
};

template <class Record>
std::string DescribeRecord(const Record& record) {
  FieldPrinter printer;
  ListFields(record, printer);
  return printer.Line();
}

}  // namespace net
