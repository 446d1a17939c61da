/*
 * Reads a table in pieces of up to 64 KiB and hands it out line by line. The constructor settles
 * the encoding, Next looks for the end of a line and calls DecodeMore while there is none, and the
 * fields are views into text_. DecodeMore shifts that text, so Next drops the old fields before
 * anything else.
 */
#include "gamedata/tables/text_table_reader.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "engine/core/farthest.h"
#include "engine/platform/texts.h"

namespace gamedata {
namespace {

constexpr std::size_t Piece = 1 << 16;

}  // namespace

TextTableReader::TextTableReader(Source source, std::uint64_t size)
    : source_(std::move(source)), size_(size) {
  std::byte head[4]{};
  source_(0, std::span(head).first(std::min<std::size_t>(size, sizeof head)));
  const std::string_view bytes = engine::AsText(head);
  if (bytes.starts_with("\xef\xbb\xbf")) decoded_ = 3;
  if (bytes.starts_with("\xff\xfe")) decoded_ = 2;
  // Without a mark: two letters of the Latin alphabet, each with an empty upper half.
  isUtf16_ = decoded_ == 2 || (size >= sizeof head && bytes[1] == 0 && bytes[3] == 0);
}

TextTableReader::TextTableReader(FileSlice file)
    : TextTableReader([file](std::uint64_t at, auto into) { file.Read(at, into); }, file.Size) {}

// Copied rather than moved, since `file.size()` is an argument beside it and the order of the two
// isn't fixed. The copy is shared because a std::function has to be copyable.
TextTableReader::TextTableReader(engine::Bytes file)
    : TextTableReader(
          [bytes = std::make_shared<engine::Bytes>(file)](std::uint64_t at, auto into) {
            std::copy_n(bytes->data() + at, into.size(), into.data());
          },
          file.size()) {}

void TextTableReader::DecodeMore() {
  // position_ passes the end of text_ only once the whole file is decoded, so this erase stays in
  // range.
  text_.erase(0, position_);
  position_ = 0;
  piece_.resize(std::min<std::uint64_t>(size_ - decoded_, Piece));
  source_(decoded_, piece_);
  if (isUtf16_ && piece_.size() == Piece) {
    // A letter of two units stays in one piece.
    const auto last = engine::LoadLittle<std::uint16_t>(&piece_[Piece - 2]);
    // A first half at the end is left for the next piece, which then starts 65534 bytes further on
    // instead of 65536.
    if (last >= 0xd800 && last < 0xdc00) piece_.resize(Piece - 2);
  }
  decoded_ += piece_.size();
  text_ += isUtf16_ ? engine::FromUtf16Le(piece_) : engine::AsText(piece_);
}

bool TextTableReader::Next() {
  fields_.clear();
  for (;;) {
    std::size_t end = text_.find('\n', position_);
    while (end == std::string::npos && decoded_ < size_) {
      // The rest of the text had no line end and moves to the front: after 10 such characters the
      // search goes on at 10.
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
    // Empty fields are kept so that columns keep their numbers; a tab at the end adds one more
    // empty field.
    for (std::size_t i = 0; i < line.size(); ++i) {
      if (line[i] != '\t') continue;
      fields_.push_back(line.substr(start, i - start));
      start = i + 1;
    }
    fields_.push_back(line.substr(start));
    return true;
  }
}

float TextTableReader::MeasureField(int column, float fallback) const {
  const auto number = engine::ParseNumber(Field(column));
  // The comparison is false for NaN too, which then gives the fallback.
  return number && std::abs(*number) <= engine::Farthest ? static_cast<float>(*number) : fallback;
}

std::vector<std::string_view> SplitList(std::string_view field, char separator) {
  std::vector<std::string_view> parts = engine::Split(field, separator);
  // Places in the result count only what is left: ";5;;7" gives 5 at 0 and 7 at 1.
  std::erase_if(parts, [](std::string_view part) { return part.empty(); });
  return parts;
}

}  // namespace gamedata
