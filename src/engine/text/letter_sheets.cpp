/*
 * Draws each letter once and packs its picture into large sheets. Find returns a known letter at
 * once; for a new one it has the face draw, lets Place reserve a spot, copies the pixels and
 * widens the range of changed rows. Place fills rows from the top and calls OpenSheet when a sheet
 * is full. EndFrame gives up at most one long unused sheet and forgets its letters, so places on
 * it hold no longer once its bit is returned.
 */
#include "engine/text/letter_sheets.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/text/font_face.h"

namespace engine {
namespace {

constexpr int Gap = 1;  // kept free around each letter, for filtered edges

// As dark as eight copies of the letter would be, a pixel away from it on each side.
LetterPicture RimOf(const LetterPicture& letter) {
  // One opaque neighbour leaves 0.15 clear, which gives alpha 217; two leave 0.0225, which gives
  // 249.
  constexpr float Dark = 0.85f / 255;
  LetterPicture rim;
  rim.width = letter.width + 2;
  rim.height = letter.height + 2;
  // The picture grows by a pixel on each side, so its corner moves one to the left and one up.
  rim.Left = letter.Left - 1;
  rim.Top = letter.Top + 1;
  rim.Advance = letter.Advance;
  rim.Rgba.assign(static_cast<std::size_t>(rim.width) * rim.height * 4, 255);
  const auto alphaAt = [&](int x, int y) {
    if (x < 0 || y < 0 || x >= letter.width || y >= letter.height) return 0.0f;
    return static_cast<float>(
        letter.Rgba[(static_cast<std::size_t>(y) * letter.width + x) * 4 + 3]);
  };
  for (int y = 0; y < rim.height; ++y)
    for (int x = 0; x < rim.width; ++x) {
      float clear = 1;
      // Rim pixel x lies over letter pixel x - 1, so offsets -2 to 0 reach the neighbours on both
      // sides, and -1, -1 is the pixel itself, which is left out.
      for (int dy = -2; dy <= 0; ++dy)
        for (int dx = -2; dx <= 0; ++dx)
          if (dx != -1 || dy != -1) clear *= 1 - Dark * alphaAt(x + dx, y + dy);
      rim.Rgba[(static_cast<std::size_t>(y) * rim.width + x) * 4 + 3] =
          static_cast<std::uint8_t>(std::lround((1 - clear) * 255));
    }
  return rim;
}

}  // namespace

const LetterSheets::Letter& LetterSheets::Find(const Wish& wish) {
  // The size stands above two flag bits: 16 gives 64, bold 65, with a rim 66, with both 67.
  const Key key{
      std::uint64_t{wish.Face.Id()} << 32 | wish.Glyph,
      static_cast<std::uint64_t>(wish.Size) << 2 | (wish.Bold ? 1u : 0u) | (wish.Rim ? 2u : 0u)};
  // Entered before drawing, so a letter without a picture is remembered too and not drawn again.
  auto [found, isNew] = letters_.try_emplace(key);
  Letter& letter = found->second;
  if (!isNew) return letter;

  LetterPicture picture = wish.Face.Draw(wish.Glyph, wish.Size, wish.Bold);
  if (wish.Rim && picture.width > 0) picture = RimOf(picture);
  letter.Advance = picture.Advance;
  // Blank or oversized letters keep only their advance; width 0 marks that they have no place on a
  // sheet.
  if (picture.width == 0 || picture.width + 2 * Gap > Side || picture.height + 2 * Gap > Side)
    return letter;
  letter.Left = static_cast<std::int16_t>(picture.Left);
  letter.Top = static_cast<std::int16_t>(picture.Top);
  letter.width = static_cast<std::uint16_t>(picture.width);
  letter.height = static_cast<std::uint16_t>(picture.height);
  // A rim has only alpha to tell, so even that of a coloured letter goes to a white sheet.
  const bool colored = wish.Face.Colored() && !wish.Rim;
  Place(letter, colored ? DevicePicture::Kind::Colors : DevicePicture::Kind::White);

  Sheet& sheet = sheets_[letter.Sheet];
  // Until the end of this method Uv holds pixels, counted from the top.
  const int x = static_cast<int>(letter.Uv.x), top = static_cast<int>(letter.Uv.y);
  const std::uint8_t* from = picture.Rgba.data();
  const std::size_t channels = colored ? 4 : 1;
  for (int row = 0; row < picture.height; ++row) {
    // The sheet's rows are stored from the bottom up, the picture's from the top: with top 1, the
    // first row lands in row Side - 2.
    const auto place = static_cast<std::size_t>((Side - 1 - top - row) * Side + x);
    std::byte* to = &sheet.Picture.Levels[0][place * channels];
    for (int i = 0; i < picture.width; ++i, from += 4, to += channels)
      std::memcpy(to, colored ? from : from + 3, channels);
  }
  // Equal ends mean that nothing is marked; the range then starts at this letter instead of
  // reaching back to an old place.
  if (sheet.ChangedTop == sheet.ChangedBottom) sheet.ChangedTop = sheet.ChangedBottom = top;
  sheet.ChangedTop = std::min(sheet.ChangedTop, top);
  sheet.ChangedBottom = std::max(sheet.ChangedBottom, top + picture.height);
  const float side = Side;
  // Now as parts of the sheet, with y counted from the bottom to the letter's lower edge.
  letter.Uv = {x / side, 1 - (top + picture.height) / side, picture.width / side,
               picture.height / side};
  return letter;
}

// Letters stand in rows from the top. Leaves the pixel place in `uv`.
void LetterSheets::Place(Letter& letter, DevicePicture::Kind pixels) {
  const int width = letter.width + Gap, height = letter.height + Gap;
  if (Filling(pixels) == None) OpenSheet(pixels);
  for (;;) {
    Sheet& sheet = sheets_[Filling(pixels)];
    // A taller letter opens a new row unless the current one is still empty. Heights are rounded
    // up with some spare: 13 reserves (13 + 7) / 4 * 4 = 20, so letters up to 20 can join.
    const bool newShelf =
        sheet.ShelfWidth + width > Side || (height > sheet.ShelfHeight && sheet.ShelfWidth > Gap);
    const int top = newShelf ? sheet.ShelfTop + sheet.ShelfHeight : sheet.ShelfTop;
    // A fresh sheet takes any letter that Find lets through, as Find has turned away those that
    // don't fit with a gap on both sides. So the second round succeeds.
    if (top + height > Side) {
      OpenSheet(pixels);
      continue;
    }
    if (newShelf) {
      sheet.ShelfTop = top;
      sheet.ShelfWidth = Gap;
      sheet.ShelfHeight = 0;
    }
    // A little air lets later letters of about the same height join the row.
    sheet.ShelfHeight = std::max(sheet.ShelfHeight, std::min((height + 7) / 4 * 4, Side - top));
    letter.Sheet = static_cast<std::uint16_t>(Filling(pixels));
    letter.Uv = {static_cast<float>(sheet.ShelfWidth), static_cast<float>(top), 0, 0};
    sheet.ShelfWidth += width;
    return;
  }
}

void LetterSheets::OpenSheet(DevicePicture::Kind pixels) {
  const auto free =
      std::find_if(sheets_.begin(), sheets_.end(), [](const Sheet& sheet) { return sheet.Free; });
  // If none is free, this is the index that the sheet added next will have.
  Filling(pixels) = static_cast<std::size_t>(free - sheets_.begin());
  if (free == sheets_.end()) sheets_.emplace_back();
  Sheet& sheet = sheets_[Filling(pixels)];
  sheet.Free = false;
  // A texture is kept only for the same kind of pixels.
  if (sheet.Picture.Pixels != pixels) sheet.Texture = nullptr;
  sheet.Picture = {.width = Side, .height = Side, .Pixels = pixels};
  std::vector<std::byte>& blank = sheet.Picture.Levels.emplace_back();
  if (pixels == DevicePicture::Kind::White) {
    blank.resize(std::size_t{Side} * Side);
  } else {  // white without alpha, so that filtered edges don't darken
    blank.resize(std::size_t{Side} * Side * 4, std::byte{255});
    for (std::size_t i = 3; i < blank.size(); i += 4) blank[i] = {};
  }
  sheet.ChangedTop = 0;
  // A kept texture still shows the old letters, so all its rows are marked as changed.
  sheet.ChangedBottom = sheet.Texture ? Side : 0;
  sheet.ShelfTop = sheet.ShelfWidth = Gap;
  sheet.ShelfHeight = 0;
  sheet.LastUsed = frame_;
}

std::uint64_t LetterSheets::EndFrame() {
  for (std::size_t i = 0; i < sheets_.size(); ++i)
    if (touched_ & Bit(static_cast<int>(i))) sheets_[i].LastUsed = frame_;
  touched_ = 0;
  ++frame_;
  const bool hasFree = std::any_of(sheets_.begin(), sheets_.end(), [](auto& s) { return s.Free; });
  // While a free sheet waits to be filled, no other is given up.
  if (sheets_.size() < Kept || hasFree) return 0;

  // Sheets that are being filled are passed over, since Place still adds to them.
  std::size_t oldest = None;
  for (std::size_t i = 0; i < sheets_.size(); ++i)
    if (std::ranges::find(filling_, i) == filling_.end() &&
        (oldest == None || sheets_[i].LastUsed < sheets_[oldest].LastUsed))
      oldest = i;
  if (oldest == None || frame_ - sheets_[oldest].LastUsed < Rest) return 0;
  sheets_[oldest].Free = true;
  // Letters of width 0 stay, as they lie on no sheet; the others are drawn anew when next asked
  // for.
  std::erase_if(letters_, [&](const auto& entry) {
    return entry.second.width > 0 && entry.second.Sheet == oldest;
  });
  return Bit(static_cast<int>(oldest));
}

}  // namespace engine
