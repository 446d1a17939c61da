#include "gamedata/tables/text_table_reader.h"

#include "engine/platform/texts.h"

namespace gamedata {
namespace {

std::string Decode(engine::ByteView file) {
  const std::string_view bytes = engine::AsText(file);
  if (bytes.starts_with("\xff\xfe")) return engine::FromUtf16Le(file.subspan(2));
  if (bytes.starts_with("\xef\xbb\xbf")) return std::string(bytes.substr(3));
  // Two letters of the Latin alphabet, each with an empty upper half.
  if (bytes.size() >= 4 && bytes[1] == 0 && bytes[3] == 0) return engine::FromUtf16Le(file);
  return std::string(bytes);
}

}  // namespace

TextTableReader::TextTableReader(engine::ByteView file) : text_(Decode(file)) {}

bool TextTableReader::Next() {
  fields_.clear();
  const std::string_view text = text_;
  while (position_ < text.size()) {
    const std::size_t end = std::min(text.find('\n', position_), text.size());
    std::string_view line = text.substr(position_, end - position_);
    position_ = end + 1;
    if (line.ends_with('\r')) line.remove_suffix(1);
    if (line.empty() || line.starts_with("//")) continue;
    std::size_t start = 0;
    for (std::size_t i = 0; i < line.size(); ++i) {
      if (line[i] != '\t') continue;
      fields_.push_back(line.substr(start, i - start));
      start = i + 1;
    }
    fields_.push_back(line.substr(start));
    return true;
  }
  return false;
}

std::vector<std::string_view> SplitList(std::string_view field, char separator) {
  std::vector<std::string_view> parts = engine::Split(field, separator);
  std::erase_if(parts, [](std::string_view part) { return part.empty(); });
  return parts;
}

}  // namespace gamedata
