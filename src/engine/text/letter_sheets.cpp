#include "engine/text/letter_sheets.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/text/font_face.h"

namespace engine {
namespace {

constexpr int kGap = 1;  // kept free around each letter, for filtered edges

}  // namespace

const LetterSheets::Letter& LetterSheets::Find(const FontFace& face, std::uint32_t glyph, int size,
                                               bool bold) {
  const Key key{std::uint64_t{face.Id()} << 32 | glyph,
                static_cast<std::uint64_t>(size) << 1 | (bold ? 1u : 0u)};
  auto [found, isNew] = letters_.try_emplace(key);
  Letter& letter = found->second;
  if (!isNew) return letter;

  const LetterPicture picture = face.Draw(glyph, size, bold);
  letter.advance = picture.advance;
  if (picture.width == 0 || picture.width + 2 * kGap > kSide || picture.height + 2 * kGap > kSide)
    return letter;
  letter.left = static_cast<std::int16_t>(picture.left);
  letter.top = static_cast<std::int16_t>(picture.top);
  letter.width = static_cast<std::uint16_t>(picture.width);
  letter.height = static_cast<std::uint16_t>(picture.height);
  Place(letter);

  Sheet& sheet = sheets_[letter.sheet];
  const int x = static_cast<int>(letter.uv.x), top = static_cast<int>(letter.uv.y);
  const std::size_t rowBytes = static_cast<std::size_t>(picture.width) * 4;
  for (int row = 0; row < picture.height; ++row)
    std::memcpy(sheet.picture.At(x, top + row), picture.rgba.data() + row * rowBytes, rowBytes);
  if (sheet.changedTop == sheet.changedBottom) sheet.changedTop = sheet.changedBottom = top;
  sheet.changedTop = std::min(sheet.changedTop, top);
  sheet.changedBottom = std::max(sheet.changedBottom, top + picture.height);
  const float side = kSide;
  letter.uv = {x / side, 1 - (top + picture.height) / side, picture.width / side,
               picture.height / side};
  return letter;
}

// Letters stand in rows from the top. Leaves the pixel place in `uv`.
void LetterSheets::Place(Letter& letter) {
  const int width = letter.width + kGap, height = letter.height + kGap;
  if (sheets_.empty()) OpenSheet();
  for (;;) {
    Sheet& sheet = sheets_[filling_];
    const bool newShelf =
        sheet.shelfWidth + width > kSide || (height > sheet.shelfHeight && sheet.shelfWidth > kGap);
    const int top = newShelf ? sheet.shelfTop + sheet.shelfHeight : sheet.shelfTop;
    if (top + height > kSide) {
      OpenSheet();
      continue;
    }
    if (newShelf) {
      sheet.shelfTop = top;
      sheet.shelfWidth = kGap;
      sheet.shelfHeight = 0;
    }
    // A little air lets later letters of about the same height join the row.
    sheet.shelfHeight = std::max(sheet.shelfHeight, std::min((height + 7) / 4 * 4, kSide - top));
    letter.sheet = static_cast<std::uint16_t>(filling_);
    letter.uv = {static_cast<float>(sheet.shelfWidth), static_cast<float>(top), 0, 0};
    sheet.shelfWidth += width;
    return;
  }
}

void LetterSheets::OpenSheet() {
  const auto free =
      std::find_if(sheets_.begin(), sheets_.end(), [](const Sheet& sheet) { return sheet.free; });
  filling_ = static_cast<std::size_t>(free - sheets_.begin());
  if (free == sheets_.end()) sheets_.emplace_back();
  Sheet& sheet = sheets_[filling_];
  sheet.free = false;
  sheet.picture.width = sheet.picture.height = kSide;
  // White without alpha, so that filtered edges don't darken.
  sheet.picture.rgba.assign(std::size_t{kSide} * kSide * 4, 255);
  for (std::size_t i = 3; i < sheet.picture.rgba.size(); i += 4) sheet.picture.rgba[i] = 0;
  sheet.changedTop = 0;
  sheet.changedBottom = sheet.texture ? kSide : 0;
  sheet.shelfTop = sheet.shelfWidth = kGap;
  sheet.shelfHeight = 0;
  sheet.lastUsed = frame_;
}

std::uint64_t LetterSheets::EndFrame() {
  for (std::size_t i = 0; i < sheets_.size(); ++i)
    if (touched_ & Bit(static_cast<int>(i))) sheets_[i].lastUsed = frame_;
  touched_ = 0;
  ++frame_;
  const bool hasFree = std::any_of(sheets_.begin(), sheets_.end(), [](auto& s) { return s.free; });
  if (sheets_.size() < kKept || hasFree) return 0;

  std::size_t oldest = filling_;
  for (std::size_t i = 0; i < sheets_.size(); ++i)
    if (i != filling_ && sheets_[i].lastUsed < sheets_[oldest].lastUsed) oldest = i;
  if (oldest == filling_ || frame_ - sheets_[oldest].lastUsed < kRest) return 0;
  sheets_[oldest].free = true;
  std::erase_if(letters_, [&](const auto& entry) {
    return entry.second.width > 0 && entry.second.sheet == oldest;
  });
  return Bit(static_cast<int>(oldest));
}

}  // namespace engine
