/*
 * Takes the mouse cursors out of a Windows program. It goes from the headers to the resource tree,
 * gathers the single cursor images by number, then goes through the cursor groups and decodes the
 * first image that each one names. Offsets found in the bytes are checked before use, and what
 * doesn't fit is passed over. The views borrow the caller's bytes, while finished pictures own
 * their pixels.
 */
#include "gamedata/formats/client_cursors.h"

#include <algorithm>
#include <cstdint>
#include <functional>

namespace gamedata {

using engine::ByteView;

namespace {

constexpr int MostSide = 256;             // pixels
constexpr std::size_t MostCursors = 512;  // no program has that many

// Reads that end at the last byte: nothing for what lies beyond. All sums are 64 bits wide.
class Bytes {
 public:
  explicit Bytes(ByteView all) : all_(all) {}

  template <class Number>
  std::optional<Number> At(std::uint64_t place) const {
    // Subtracts instead of adding, as `place + sizeof(Number)` could wrap around; the first test
    // keeps the difference from doing so.
    if (place > all_.size() || all_.size() - place < sizeof(Number)) return std::nullopt;
    return engine::LoadLittle<Number>(all_.data() + place);
  }
  std::optional<ByteView> Part(std::uint64_t place, std::uint64_t size) const {
    if (place > all_.size() || all_.size() - place < size) return std::nullopt;
    return all_.subspan(place, size);
  }

 private:
  ByteView all_;
};

// The tree of a program's resources: kinds, below them numbers, below those languages.
class Resources {
 public:
  // False: it has none.
  bool Open(ByteView program) {
    const Bytes bytes(program);
    constexpr std::uint16_t Mz = 0x5A4D, Wide = 0x20B;
    constexpr std::uint32_t Pe = 0x4550;
    const auto head = bytes.At<std::uint32_t>(0x3C);
    // The 256 bytes from `*head` on cover the reads below that are used untested: the farthest
    // ends at `*head + 26`.
    if (program.size() < 64 || bytes.At<std::uint16_t>(0) != Mz || !head || *head == 0 ||
        !bytes.Part(*head, 256) || bytes.At<std::uint32_t>(*head) != Pe)
      return false;
    bytes_ = bytes;
    const std::uint64_t options = std::uint64_t{*head} + 24;
    constexpr std::uint16_t MostSections = 96;  // Windows runs none with more
    sections_ = std::min(*bytes.At<std::uint16_t>(*head + 6), MostSections);
    table_ = options + *bytes.At<std::uint16_t>(*head + 20);
    // The list of directories starts later in a 64-bit program; that of the resources is the
    // third, at 2 * 8 bytes.
    const std::uint64_t directories =
        options + (bytes.At<std::uint16_t>(options) == Wide ? 112 : 96);
    const auto address = bytes.At<std::uint32_t>(directories + 16);
    // `PlaceOf` goes through the sections, so `bytes_`, `sections_` and `table_` must be set by
    // now.
    const auto root = address ? PlaceOf(*address) : std::nullopt;
    root_ = root.value_or(0);
    return root.has_value();
  }

  // Of one kind: each by its number, in its first language.
  void Each(std::uint32_t kind, const std::function<void(std::uint32_t, ByteView)>& visit) const {
    EachEntry(root_, [&](std::uint32_t id, std::uint64_t numbers) {
      if (id != kind) return true;
      EachEntry(numbers, [&](std::uint32_t number, std::uint64_t languages) {
        if (const auto data = FirstOf(languages)) visit(number, *data);
        return true;
      });
      return false;
    });
  }

 private:
  // Turns an address in the loaded program into a place in the file: with a section loaded at
  // 0x5000 and stored at 0x1C00, 0x5010 becomes 0x1C10. The place may still lie past the end, so
  // callers read through `bytes_`.
  std::optional<std::uint64_t> PlaceOf(std::uint32_t address) const {
    for (std::uint64_t i = 0; i < sections_; ++i) {
      const std::uint64_t section = table_ + 40 * i;
      const auto size = bytes_.At<std::uint32_t>(section + 8);
      const auto from = bytes_.At<std::uint32_t>(section + 12);
      const auto stored = bytes_.At<std::uint32_t>(section + 16);
      const auto place = bytes_.At<std::uint32_t>(section + 20);
      if (!size || !from || !stored || !place) return std::nullopt;
      if (address >= *from && address - *from < std::max(*size, *stored))
        return std::uint64_t{*place} + (address - *from);
    }
    return std::nullopt;
  }

  // Until `visit` answers false. Entries with a name in place of a number are left out.
  template <class Visit>
  void EachEntry(std::uint64_t directory, const Visit& visit) const {
    constexpr std::uint32_t Marked = 0x80000000;
    const auto named = bytes_.At<std::uint16_t>(directory + 12);
    const auto numbered = bytes_.At<std::uint16_t>(directory + 14);
    if (!named || !numbered) return;
    const std::uint32_t count = std::uint32_t{*named} + *numbered;
    for (std::uint32_t i = 0; i < count; ++i) {
      const std::uint64_t entry = directory + 16 + 8ull * i;
      const auto id = bytes_.At<std::uint32_t>(entry), place = bytes_.At<std::uint32_t>(entry + 4);
      if (!id || !place) return;
      // Places count from the root of the tree, not from this directory; the top bit only marks a
      // further directory and is cleared.
      if ((*id & Marked) == 0 && !visit(*id, root_ + (*place & ~Marked))) return;
    }
  }

  // One numbered language is tried; when its data is damaged the result is empty, even if others
  // follow.
  std::optional<ByteView> FirstOf(std::uint64_t languages) const {
    std::optional<ByteView> found;
    EachEntry(languages, [&](std::uint32_t, std::uint64_t data) {
      const auto address = bytes_.At<std::uint32_t>(data),
                 size = bytes_.At<std::uint32_t>(data + 4);
      // Unlike the places within the tree, this is an address in the loaded program.
      const auto place = address && size ? PlaceOf(*address) : std::nullopt;
      if (place) found = bytes_.Part(*place, *size);
      return false;
    });
    return found;
  }

  Bytes bytes_{{}};
  std::uint64_t sections_ = 0, table_ = 0, root_ = 0;
};

struct Bitmap {
  int Width, Height, Bits;
  ByteView Palette, Colors, Mask;
  std::size_t ColorRow, MaskRow;
};

// Uses its first reads untested, so it needs at least 20 bytes; `DecodeCursorImage` sees to that.
// Everything stands four bytes later than in a plain bitmap, behind the hotspot.
std::optional<Bitmap> ReadBitmap(ByteView cursor) {
  const Bytes bytes(cursor);
  const std::uint64_t header = *bytes.At<std::uint32_t>(4);
  const auto wide = *bytes.At<std::int32_t>(8), high = *bytes.At<std::int32_t>(12);
  const int bits = *bytes.At<std::uint16_t>(18);
  // It covers the colours and the mask.
  if (wide < 1 || wide > MostSide || high < 2 || high > 2 * MostSide) return std::nullopt;
  if (bits != 1 && bits != 4 && bits != 8 && bits != 24 && bits != 32) return std::nullopt;
  Bitmap map{.Width = wide, .Height = high / 2, .Bits = bits};
  const auto rowOf = [&](int perPixel) {
    // Rows fill whole groups of four bytes: 33 pixels of 1 bit take (33 + 31) / 32 * 4 = 8.
    return static_cast<std::size_t>((wide * perPixel + 31) / 32 * 4);
  };
  map.ColorRow = rowOf(bits);
  map.MaskRow = rowOf(1);
  const std::size_t rows = static_cast<std::size_t>(map.Height);
  // A palette has four bytes for each possible index, 1024 for 8 bits; colours and mask follow it
  // without a gap.
  const std::uint64_t palette = bits <= 8 ? 4ull << bits : 0, from = 4 + header;
  const auto colors = bytes.Part(from + palette, map.ColorRow * rows);
  const auto mask = bytes.Part(from + palette + map.ColorRow * rows, map.MaskRow * rows);
  const auto inks = bytes.Part(from, palette);
  if (!colors || !mask || !inks) return std::nullopt;
  map.Palette = *inks;
  map.Colors = *colors;
  map.Mask = *mask;
  return map;
}

// Blue, green, red and, of 32 bits, alpha.
const std::byte* PixelOf(const Bitmap& map, const std::byte* row, int x) {
  if (map.Bits >= 24) return row + static_cast<std::ptrdiff_t>(x) * (map.Bits / 8);
  const int place = x * map.Bits;
  // The leftmost pixel has the highest bits: of 4 bits, x = 2 is the upper half of byte 1 (shift
  // 4) and x = 3 the lower (shift 0).
  const int shift = 8 - map.Bits - place % 8;
  const int index = (std::to_integer<int>(row[place / 8]) >> shift) & ((1 << map.Bits) - 1);
  return map.Palette.data() + static_cast<std::ptrdiff_t>(index) * 4;
}

}  // namespace

std::optional<CursorImage> DecodeCursorImage(ByteView cursor) {
  constexpr std::size_t Least = 44;
  if (cursor.size() < Least) return std::nullopt;
  const auto map = ReadBitmap(cursor);
  if (!map) return std::nullopt;
  CursorImage image;
  image.Hotspot = {engine::LoadLittle<std::uint16_t>(cursor.data()),
                   engine::LoadLittle<std::uint16_t>(cursor.data() + 2)};
  engine::Picture& picture = image.Picture;
  picture.width = map->Width;
  picture.height = map->Height;
  picture.Rgba.resize(static_cast<std::size_t>(map->Width) * map->Height * 4);
  bool anyAlpha = false;
  const auto each = [&](const auto& visit) {  // rows are stored as the picture has them: from below
    for (int y = 0; y < map->Height; ++y)
      for (int x = 0; x < map->Width; ++x) visit(x, y);
  };
  const auto rowAt = [](ByteView all, std::size_t size, int y) {
    return all.data() + size * static_cast<std::size_t>(y);
  };
  // When alpha is zero throughout, using it would hide the whole cursor, so it counts only if at
  // least one pixel has some.
  if (map->Bits == 32)
    each([&](int x, int y) {
      anyAlpha =
          anyAlpha || PixelOf(*map, rowAt(map->Colors, map->ColorRow, y), x)[3] != std::byte{};
    });
  each([&](int x, int y) {
    const std::byte* pixel = PixelOf(*map, rowAt(map->Colors, map->ColorRow, y), x);
    const std::byte mask = rowAt(map->Mask, map->MaskRow, y)[x / 8];
    const bool clear = (std::to_integer<int>(mask) >> (7 - x % 8) & 1) != 0;
    std::uint8_t* to = picture.Rgba.data() +
                       (static_cast<std::size_t>(y) * map->Width + static_cast<std::size_t>(x)) * 4;
    for (int i = 0; i < 3; ++i) to[i] = std::to_integer<std::uint8_t>(pixel[2 - i]);
    // The mask goes before alpha. Below 32 bits `anyAlpha` stays false, so `pixel[3]` isn't read:
    // in a 24-bit row it would belong to the next pixel.
    to[3] = clear ? 0 : anyAlpha ? std::to_integer<std::uint8_t>(pixel[3]) : 255;
  });
  return image;
}

std::map<int, CursorImage> ParseClientCursors(ByteView program) {
  constexpr std::uint32_t Cursors = 1, Groups = 12;
  constexpr std::size_t FirstId = 18, LeastGroup = 20;  // bytes of a group
  std::map<int, CursorImage> found;
  Resources resources;
  if (!resources.Open(program)) return found;
  std::map<std::uint32_t, ByteView> cursors;
  // Must come first, as a group names its images only by number.
  resources.Each(Cursors, [&](std::uint32_t id, ByteView data) { cursors.emplace(id, data); });
  resources.Each(Groups, [&](std::uint32_t id, ByteView group) {
    // A group has a head of 6 bytes, then 14 for each image, the last two its number: 6 + 12 = 18.
    if (group.size() < LeastGroup || found.size() >= MostCursors || id > 0xFFFF) return;
    const auto cursor = cursors.find(engine::LoadLittle<std::uint16_t>(group.data() + FirstId));
    if (cursor == cursors.end()) return;
    if (auto image = DecodeCursorImage(cursor->second))
      found.emplace(static_cast<int>(id), std::move(*image));
  });
  return found;
}

}  // namespace gamedata
