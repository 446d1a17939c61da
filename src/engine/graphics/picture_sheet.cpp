/*
 * Gathers small pictures on one large texture. `Find` copies a picture when first asked for it and
 * remembers its place, `Place` gives it room on shelves from the top down, and `Sheet` renews the
 * smaller versions before handing the texture out. Room comes back only when the texture is lost:
 * then `Edition` forgets all places and counts up, and rectangles from before no longer hold.
 */
#include "engine/graphics/picture_sheet.h"

#include <utility>

#include "engine/graphics/device.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/target_painter.h"

namespace engine {
namespace {

constexpr int Side = 1024, Largest = 256;
// Around each one the picture goes on, and each begins at a multiple of that: so smaller versions
// are those that it would have alone.
constexpr int Edge = 32, SmallerVersions = 5;

// Room for an edge on both sides, rounded up to a multiple of 32: 100 becomes 192, and 256 becomes
// 320.
int WithEdges(int length) {
  return (length + 3 * Edge - 1) / Edge * Edge;
}

Rect At(int x, int y, int width, int height) {
  return {static_cast<float>(x), static_cast<float>(y), static_cast<float>(width),
          static_cast<float>(height)};
}

}  // namespace

PictureSheet::PictureSheet() = default;
PictureSheet::~PictureSheet() = default;

int PictureSheet::Edition() {
  if (sheet_ && !sheet_->StillValid()) {
    sheet_ = nullptr;
    places_.clear();
    shelves_.clear();
    ++edition_;
  }
  return edition_;
}

Rect PictureSheet::Place(int width, int height) {
  int free = 0;
  for (Shelf& shelf : shelves_) {
    free = shelf.Top + shelf.Height;
    // Pictures of half the shelf's height or less would waste too much of it: a shelf of 320 takes
    // 192, but not 160.
    const bool fits = height <= shelf.Height && 2 * height > shelf.Height;
    if (!fits || shelf.Used + width > Side) continue;
    shelf.Used += width;
    return At(shelf.Used - width, shelf.Top, width, height);
  }
  if (free + height > Side || width > Side) return {};
  shelves_.push_back({free, height, width});
  return At(0, free, width, height);
}

Rect PictureSheet::Copy(const Handle<Texture>& picture) {
  if (picture->Width() > Largest || picture->Height() > Largest) return {};
  const Rect room = Place(WithEdges(picture->Width()), WithEdges(picture->Height()));
  if (room.width <= 0) return {};
  const bool isNew = !sheet_;
  if (isNew) sheet_ = RenderTarget::Make(Side, Side, {.DepthBits = 0, .Name = "effects"});
  static const auto multiplied = Material::Make("Hidden/Tornvale/Multiplied", "Multiplied");
  device.ScissorOff();
  TargetPainter painter(sheet_.get());
  if (isNew) painter.Clear({0, 0, 0, 0});
  const Rect at{room.x + Edge, room.y + Edge, static_cast<float>(picture->Width()),
                static_cast<float>(picture->Height())};
  // The source reaches beyond the picture as far as the room does: for 100 x 100 it begins at
  // -0.32 across and is 1.92 wide, so the edges are filled by the texture's own wrapping.
  painter.Draw(*multiplied, picture, room,
               {-Edge / at.width, (at.Bottom() - room.Bottom()) / at.height, room.width / at.width,
                room.height / at.height});
  smallerAreStale_ = true;
  // Pixels were counted from the top, but uvs go up from the bottom: a picture that ends 132
  // pixels down begins at 1 - 132 / 1024.
  return {at.x / Side, 1 - at.Bottom() / Side, at.width / Side, at.height / Side};
}

const Rect* PictureSheet::Find(const Handle<Texture>& picture) {
  if (!picture || !picture->StillValid()) return nullptr;
  const auto [found, isNew] = places_.try_emplace(picture.Id());
  // A failure is remembered too, as a rectangle without width, so a picture that is too large
  // isn't tried again each time.
  if (isNew) found->second = Copy(picture);
  return found->second.width > 0 ? &found->second : nullptr;
}

Handle<Texture> PictureSheet::Sheet() {
  if (sheet_ && std::exchange(smallerAreStale_, false)) {
    device.EditTexture(sheet_->DeviceName());
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, SmallerVersions);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    gl.GenerateMipmap(GL_TEXTURE_2D);
  }
  return sheet_.get();
}

}  // namespace engine
