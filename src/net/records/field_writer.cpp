/*
 * Writes a record's texts and turns a broken limit into an exception that names the field.
 */
#include "net/records/field_writer.h"

#include <stdexcept>

#include "engine/platform/texts.h"

namespace net {

void FieldWriter::Put(const std::string& text, UpTo limit) {
  CheckLimit(engine::CountLetters(text), limit);
  packet_.WriteAscii(text);
}

void FieldWriter::Utf8(const char* name, const std::string& text, UpTo limit) {
  name_ = name;
  // The length has two bytes: without this cap, 65,536 bytes would be announced as 0.
  CheckLimit(text.size(), UpTo(std::min<std::uint64_t>(limit.Most, 65'535)));
  packet_.WriteUInt16(static_cast<std::uint16_t>(text.size()));
  packet_.WriteUInt8Array(engine::AsBytes(text));
}

void FieldWriter::Chat(const char* name, const std::string& text, UpTo limit) {
  auto narrow = engine::ToWindows1252(text);
  // If converting there and back changes the text, Windows-1252 lacks a letter and the text goes
  // out unchanged.
  Utf8(name, engine::FromWindows1252(narrow) == text ? narrow : text, limit);
}

void FieldWriter::CheckLimit(std::uint64_t value, UpTo limit) const {
  if (value > limit.Most) Fail(std::to_string(value) + ", at most " + std::to_string(limit.Most));
}

void FieldWriter::Fail(const std::string& problem) const {
  throw std::invalid_argument(std::string(name_) + ": " + problem);
}

}  // namespace net
