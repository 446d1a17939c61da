#include "gamedata/tables/text_table_reader.h"

#include "engine/platform/texts.h"

namespace gamedata {
namespace {

constexpr std::size_t kPiece = 1 << 16;

}  // namespace

TextTableReader::TextTableReader(engine::Bytes file) : file_(std::move(file)) {
  const std::string_view bytes = engine::AsText(file_);
  if (bytes.starts_with("\xef\xbb\xbf")) decoded_ = 3;
  if (bytes.starts_with("\xff\xfe")) decoded_ = 2;
  // Without a mark: two letters of the Latin alphabet, each with an empty upper half.
  isUtf16_ = decoded_ == 2 || (bytes.size() >= 4 && bytes[1] == 0 && bytes[3] == 0);
}

void TextTableReader::DecodeMore() {
  text_.erase(0, position_);
  position_ = 0;
  engine::ByteView piece = engine::ByteView(file_).subspan(decoded_);
  if (piece.size() > kPiece) {
    piece = piece.first(kPiece);
    // A letter of two units stays in one piece.
    const auto last = engine::LoadLittle<std::uint16_t>(&piece[kPiece - 2]);
    if (isUtf16_ && last >= 0xd800 && last < 0xdc00) piece = piece.first(kPiece - 2);
  }
  decoded_ += piece.size();
  text_ += isUtf16_ ? engine::FromUtf16Le(piece) : engine::AsText(piece);
}

bool TextTableReader::Next() {
  fields_.clear();
  for (;;) {
    std::size_t end = text_.find('\n', position_);
    while (end == std::string::npos && decoded_ < file_.size()) {
      const std::size_t searched = text_.size() - position_;
      DecodeMore();
      end = text_.find('\n', searched);
    }
    if (end == std::string::npos) end = text_.size();
    if (position_ >= text_.size()) return false;
    std::string_view line = std::string_view(text_).substr(position_, end - position_);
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
}

std::vector<std::string_view> SplitList(std::string_view field, char separator) {
  std::vector<std::string_view> parts = engine::Split(field, separator);
  std::erase_if(parts, [](std::string_view part) { return part.empty(); });
  return parts;
}

}  // namespace gamedata
