/*
 * Holds the parts of the reader that need no template: runs of bytes, the kinds of text, and the
 * wording of errors. The text methods all take a length of two bytes first and differ in how they
 * treat bytes that aren't UTF-8.
 */
#include "net/records/field_reader.h"

#include "engine/platform/texts.h"

namespace net {
namespace {

struct NoTables : RecordTables {
  std::optional<ItemKind> ItemKindOf(std::uint32_t) const override { return {}; }
};

}  // namespace

const RecordTables* FieldReader::Tables() const {
  static const NoTables none;
  // In reading the answer is never null: without tables each item is simply unknown.
  return tables_ ? tables_ : &none;
}

engine::ByteView FieldReader::TakeBytes(std::size_t count) {
  // at_ doesn't pass the end, so the subtraction can't wrap, while adding count to at_ might. With
  // 2 bytes left, a count of 3 fails.
  if (body_.size() - at_ < count) Fail("the body ends");
  auto taken = body_.subspan(at_, count);
  at_ += count;
  return taken;
}

void FieldReader::Get(std::string& text, UpTo limit) {
  std::size_t length = Take<std::uint16_t>();
  if (length > limit.Most) FailAbove(std::to_string(length) + " characters", limit);
  text = engine::FromWindows1252(engine::AsText(TakeBytes(length)));
}

void FieldReader::Utf8(const char* name, std::string& text, UpTo limit) {
  Begin(name);
  std::size_t length = Take<std::uint16_t>();
  if (length > limit.Most) FailAbove(std::to_string(length) + " bytes", limit);
  text = engine::AsText(TakeBytes(length));
  if (!engine::IsUtf8(text)) Fail("not UTF-8");
}

void FieldReader::Chat(const char* name, std::string& text, UpTo limit) {
  Begin(name);
  std::size_t length = Take<std::uint16_t>();
  if (length > limit.Most) FailAbove(std::to_string(length) + " bytes", limit);
  auto bytes = engine::AsText(TakeBytes(length));
  bool beyondAscii = std::any_of(bytes.begin(), bytes.end(), [](char c) { return c & 0x80; });
  // The bytes C3 A9 are valid UTF-8 and stay as they are; a lone E9 isn't, so it is converted from
  // Windows-1252.
  text = beyondAscii && engine::IsUtf8(bytes) ? bytes : engine::FromWindows1252(bytes);
}

void FieldReader::Note(const char* name, std::string& text) {
  Begin(name);
  std::size_t length = Take<std::uint16_t>();
  text.clear();
  // A length beyond the body leaves the text empty instead of throwing, and the position stays
  // right behind the length.
  if (length > body_.size() - at_) return;
  auto bytes = engine::AsText(TakeBytes(length));
  if (engine::IsUtf8(bytes)) text = bytes;
}

void FieldReader::Rest(const char* name, engine::Bytes& bytes) {
  Begin(name);
  auto rest = TakeBytes(body_.size() - at_);
  bytes.assign(rest.begin(), rest.end());
}

std::string FieldReader::Where() const {
  std::string where;
  // A fault in the third id of EntitiesDespawned reads "UniqueIds[2] at byte 10: ", after 2 bytes
  // of count and two ids of 4. In a PartnerOffer, the first place reads "Things[0].Place at byte
  // 9: ".
  for (std::size_t i = 0; i < depth_; ++i) {
    where += path_[i].Name;
    if (path_[i].Index >= 0) where += "[" + std::to_string(path_[i].Index) + "]";
    if (*name_ || i + 1 < depth_) where += ".";
  }
  return where + name_ + " at byte " + std::to_string(start_) + ": ";
}

void FieldReader::Fail(const std::string& problem) const {
  throw FieldError(Where() + problem);
}

void FieldReader::Stop(const std::string& problem) const {
  throw ReadingStopped(Where() + problem);
}

void FieldReader::FailAbove(const std::string& found, UpTo limit) const {
  Fail(found + ", at most " + std::to_string(limit.Most));
}

}  // namespace net
