#include "net/records/field_reader.h"

#include "engine/platform/texts.h"

namespace net {

engine::ByteView FieldReader::TakeBytes(std::size_t count) {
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

void FieldReader::Rest(const char* name, engine::Bytes& bytes) {
  Begin(name);
  auto rest = TakeBytes(body_.size() - at_);
  bytes.assign(rest.begin(), rest.end());
}

void FieldReader::Fail(const std::string& problem) const {
  std::string where;
  for (std::size_t i = 0; i < depth_; ++i) {
    where += path_[i].Name;
    if (path_[i].Index >= 0) where += "[" + std::to_string(path_[i].Index) + "]";
    if (*name_ || i + 1 < depth_) where += ".";
  }
  throw FieldError(where + name_ + " at byte " + std::to_string(start_) + ": " + problem);
}

void FieldReader::FailAbove(const std::string& found, UpTo limit) const {
  Fail(found + ", at most " + std::to_string(limit.Most));
}

}  // namespace net
