#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "sample/files/paint/canvas.h"
#include "sample/files/skins/painting.h"

// What several skins are made of.
namespace sample {

struct NamedDye {
  std::string_view Name;
  Colour Ink;
};
// Of title strips and main buttons.
inline constexpr NamedDye Dyes[] = {{"madder", dye::Madder},
                                    {"indigo", dye::Indigo},
                                    {"moss", dye::Moss},
                                    {"plum", dye::Plum},
                                    {"walnut", dye::Walnut}};

// A line along the inside of a rounded box.
void DrawRim(Canvas& canvas, double x, double y, double width, double height, double radius,
             const Paint& paint, double thick);

enum class ButtonLook : std::uint8_t { Plain, Focus, Press, Disabled };
void DrawButton(Canvas& canvas, double x, double y, double width, double height, Colour dye,
                ButtonLook look = ButtonLook::Plain);
// The pictures of one button: its name, and that with "_focus", "_press" and "_disable".
void AddButton(Paintings& paintings, std::string_view path, double width, double height,
               Colour dye);
// A sign or a thing as a button of its own, lit under the pointer and dark when pressed.
void AddSignButton(Paintings& paintings, std::string_view path, std::string_view sign, double size,
                   double share = 0.9);

enum class BarFill : std::uint8_t { Health, Mana, Experience, Work };
Paint FillPaint(BarFill fill, double from, double to);
void DrawFill(Canvas& canvas, double x, double y, double width, double height, BarFill fill,
              double radius = 2);
void DrawBarGround(Canvas& canvas, double x, double y, double width, double height,
                   double radius = 3);

// A deed: a dyed disc with a linen sign. `size` is its square.
void DrawDeed(Canvas& canvas, double x, double y, double size, Colour dye, std::string_view sign);

// The eight border pieces of a picture that is three times as large as one.
void AddFrameFamily(Paintings& paintings, std::string_view prefix, const Canvas& whole);

}  // namespace sample
