/*
 * Finds the pictures and texts of the game's interface by name and draws them as single pictures,
 * gauges, frames, tiles and title strips. The drawing methods get their textures through
 * `Picture`, which builds the path and returns none for a missing one, so that a caller can choose
 * a plain look. Parts of a picture are picked by shares of its size, with the vertical share
 * counted from the bottom.
 */
#include "hud/kit/skin_painter.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/graphics/texture.h"
#include "gamedata/store/game_data_context.h"

namespace hud {
namespace {

using engine::Rect;
using engine::Vec2;

// Paths are put together for every picture of every frame, so they need no memory of their own.
class PicturePath {
 public:
  // The view points into this object, so the path must outlive whatever reads it.
  PicturePath(std::string_view name, std::string_view ending) {
    Add(name);
    Add(ending);
    Add(".ddj");
  }
  std::string_view View() const { return {letters_.data(), length_}; }

 private:
  void Add(std::string_view part) {
    // What doesn't fit into the 160 letters is cut off, so a long name loses its ending first and
    // no write goes past the array.
    part = part.substr(0, letters_.size() - length_);
    std::copy(part.begin(), part.end(), letters_.begin() + static_cast<std::ptrdiff_t>(length_));
    length_ += part.size();
  }
  std::array<char, 160> letters_;
  std::size_t length_ = 0;
};

constexpr float StripHeight = 44, StripWidth = 256;
constexpr float StripRound = 8;     // its upper corners, which are pictures of their own
constexpr float StripInset = 0.8f;  // so that the frame's line stays free

// The part of a picture that a smaller rectangle shows, counted from its upper left corner.
Rect UpperLeft(Vec2 share) {
  // Half the width and a quarter of the height give {0, 0.75, 0.5, 0.25}: the top quarter begins
  // at 0.75, counted from below.
  return {0, 1 - share.y, share.x, share.y};
}

}  // namespace

// The dye's number is the index here and in `ColorOf`, so both tables must keep the order of the
// enum and grow with it.
std::string_view NameOf(Dye dye) {
  constexpr std::string_view Names[] = {"madder", "indigo", "moss", "plum", "walnut"};
  return Names[static_cast<std::size_t>(dye)];
}

engine::Color ColorOf(Dye dye) {
  constexpr std::uint32_t Colors[] = {0x86301F, 0x2A4B70, 0x405429, 0x5A374A, 0x553E2D};
  return engine::Color::Rgb(Colors[static_cast<std::size_t>(dye)]);
}

engine::Handle<engine::Texture> SkinPainter::Picture(std::string_view name,
                                                     std::string_view ending) const {
  const auto picture = data_.Textures().InterfaceTexture(PicturePath(name, ending).View());
  // Without the game's files the store answers with an empty one, which would hide the plain looks.
  const bool isEmpty = !data_.Media() && picture && picture->Width() == 1;
  return isEmpty ? engine::Handle<engine::Texture>() : picture;
}

bool SkinPainter::Draw(engine::Gui& gui, std::string_view name, Rect at,
                       const engine::PictureLook& look) const {
  const auto picture = Picture(name);
  gui.Draw(picture, at, look);
  return static_cast<bool>(picture);
}

void SkinPainter::DrawTextureFill(engine::Gui& gui, std::string_view name, Rect at,
                                  float share) const {
  share = std::clamp(share, 0.0f, 1.0f);
  if (share <= 0) return;
  // Target and picture are cut by the same share, so the picture is revealed and not squeezed: a
  // quarter of a gauge 200 wide draws 50 units from the left quarter of the texture.
  Draw(gui, name, {at.x, at.y, at.width * share, at.height}, {.Uv = {0, 0, share, 1}});
}

// The upper left corner decides for the whole family: without it nothing is drawn, and its width
// sets the thickness of all eight pieces. The middle stays open for the caller.
bool SkinPainter::DrawFrame(engine::Gui& gui, std::string_view family, Rect at) const {
  const auto corner = Picture(family, "left_up");
  if (!corner) return false;
  // Half the width and height are the limit, so that opposite corners don't overlap. A corner of
  // 32 pixels takes 16 units, but only 10 in a frame 20 high.
  const float side =
      std::min({static_cast<float>(corner->Width()) / PixelsPerUnit, at.width / 2, at.height / 2});
  const float right = at.Right() - side, below = at.Bottom() - side;
  const float wide = at.width - 2 * side, high = at.height - 2 * side;
  gui.Draw(corner, {at.x, at.y, side, side});
  gui.Draw(Picture(family, "right_up"), {right, at.y, side, side});
  gui.Draw(Picture(family, "left_down"), {at.x, below, side, side});
  gui.Draw(Picture(family, "right_down"), {right, below, side, side});
  gui.Draw(Picture(family, "mid_up"), {at.x + side, at.y, wide, side});
  gui.Draw(Picture(family, "mid_down"), {at.x + side, below, wide, side});
  gui.Draw(Picture(family, "left_side"), {at.x, at.y + side, side, high});
  gui.Draw(Picture(family, "right_side"), {right, at.y + side, side, high});
  return true;
}

// Both sides of `size` must be above 0, or the loops don't advance.
void SkinPainter::DrawTiles(engine::Gui& gui, std::string_view name, Rect at, Vec2 size) const {
  const auto picture = Picture(name);
  if (!picture) return;
  for (float y = at.y; y < at.Bottom(); y += size.y)
    for (float x = at.x; x < at.Right(); x += size.x) {
      // Across 100 units, tiles of 64 are drawn 64 and then 36 wide, the second with 36/64 of the
      // picture.
      const Vec2 shown = glm::min(size, Vec2(at.Right() - x, at.Bottom() - y));
      gui.Draw(picture, {x, y, shown.x, shown.y}, {.Uv = UpperLeft(shown / size)});
    }
}

void SkinPainter::DrawStrip(engine::Gui& gui, Dye dye, Rect window) const {
  const PicturePath name("interface/frame/title_", NameOf(dye));
  // `Picture` adds ".ddj" itself, so the four letters are taken off again. `path` points into
  // `name`, which has to live until the corners are drawn.
  const std::string_view path = name.View().substr(0, name.View().size() - 4);
  const auto strip = Picture(path);
  const float left = window.x + StripInset, top = window.y + StripInset;
  const float wide = window.width - 2 * StripInset;
  if (!strip) {
    gui.Box({left, top, wide, StripHeight * 0.75f}, {.Fill = ColorOf(dye), .Radius = 5});
    return;
  }
  // A strip 600 wide is drawn in pieces of 256, 256 and 88. Each has an upper edge of 8 units and
  // a lower part below it, so that the edge can leave room for the corners.
  for (float x = 0; x < wide; x += StripWidth) {
    const float shown = std::min(StripWidth, wide - x);
    // The corners' pictures stand in for the first and the last piece of the upper edge.
    const float begin = x == 0 ? StripRound : 0;
    // In the last of those pieces the edge ends at 80 instead of 88. Where the last piece is
    // narrower than the corner, `end` falls below `begin` and the edge is left out.
    const float end = x + shown >= wide ? std::min(shown, wide - StripRound - x) : shown;
    const float upper = StripRound / StripHeight;
    if (end > begin)
      gui.Draw(strip, {left + x + begin, top, end - begin, StripRound},
               {.Uv = {begin / StripWidth, 1 - upper, (end - begin) / StripWidth, upper}});
    gui.Draw(strip, {left + x, top + StripRound, shown, StripHeight - StripRound},
             {.Uv = {0, 0, shown / StripWidth, 1 - upper}});
  }
  gui.Draw(Picture(path, "_left_up"), {left, top, StripRound, StripRound});
  gui.Draw(Picture(path, "_right_up"), {left + wide - StripRound, top, StripRound, StripRound});
}

std::string_view SkinPainter::Text(std::string_view key) const {
  return data_.LookUpText(key);
}

std::string_view SkinPainter::Word(std::string_view english) const {
  return WordOf(data_, english);
}

std::string_view WordOf(const gamedata::GameDataContext& data, std::string_view english) {
  constexpr std::string_view Before = "TVM_W_";
  std::array<char, 64> key;
  std::size_t length = Before.copy(key.data(), Before.size());
  // At most 58 letters fit behind the prefix; longer words are cut in the key, while the fallback
  // stays whole. Only a to z and spaces are changed, so "Don't ask" becomes "TVM_W_DON'T_ASK".
  for (const char letter : english.substr(0, key.size() - Before.size()))
    key[length++] = letter == ' ' ? '_' : letter >= 'a' && letter <= 'z' ? letter - 32 : letter;
  return data.LookUpTextOr({key.data(), length}, english);
}

std::string_view SkinPainter::TextOr(std::string_view key, std::string_view otherwise) const {
  return data_.LookUpTextOr(key, otherwise);
}

}  // namespace hud
