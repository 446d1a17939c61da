#pragma once

#include <span>
#include <string_view>

#include "engine/gui/gui.h"
#include "engine/gui/gui_internals.h"

namespace engine {

// Turns pictures, boxes and texts of the running repaint into quads of its draw list, in the matrix
// and colour in force.
class GuiPainter {
 public:
  explicit GuiPainter(GuiInternals& internals) : in_(internals) {}

  void Picture(const Handle<Texture>& texture, Rect at, const PictureLook& look);
  void Box(const Rect& at, const BoxLook& look);
  void Text(const Rect& at, std::string_view text, const GuiStyle& style, Color color,
            std::span<const TextSpan> spans = {});
  void Background(const Rect& at, const GuiStyle& style, const GuiStyle::Look& look);

  // A text as `Text` would draw it, in pixels, and where it goes.
  struct SetText {
    const TextLayout* Layout;
    GuiMatrix Place;  // from the layout's pixels to the screen
    bool Sharp;       // whole pixels, not turned

    Vec2 Inside(Vec2 screenPoint) const { return Place.Undo(screenPoint); }
  };
  // `rims`: what lies around its letters.
  SetText Set(const Rect& at, std::string_view text, const GuiStyle& style,
              std::span<const TextSpan> spans = {}, bool rims = false) const;
  void Letters(const SetText& text, Vec2 shift, Color color, std::span<const TextSpan> spans,
               bool plain);
  // The style's text with the skin's font where it names none, in pixels of the screen.
  TextStyle InPixels(const TextStyle& style) const;

 private:
  void Part(const Rect& at, const Rect& uv, std::uint32_t color);
  // `whole` is the picture's place in what is drawn from.
  void NineParts(const Texture& texture, const Rect& whole, const Rect& at, const PictureLook& look,
                 std::uint32_t color);
  void RoundedBox(const Rect& at, float radius, float line, Color above, Color below);
  bool IsInside(const Rect& screen) const;

  GuiInternals& in_;
};

}  // namespace engine
