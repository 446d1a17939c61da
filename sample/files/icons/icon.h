#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "sample/files/paint/canvas.h"

namespace sample {

// Better things of one kind are cut from other paper.
enum class ThingLook : std::uint8_t { Plain, Good, Best };

// A thing (item) in its own colours, or a sign (deed, control) in one; both on a square. Throw when
// nothing has that name.
void DrawThing(Canvas& canvas, std::string_view name, double x, double y, double size,
               ThingLook look = ThingLook::Plain);
// Something worn, in the dye that it has.
void DrawClothes(Canvas& canvas, std::string_view name, double size, Colour dye);
void DrawSign(Canvas& canvas, std::string_view name, double x, double y, double size,
              Colour ink = Rgb(0xFFF3D8));

std::vector<std::string_view> ThingNames();
std::vector<std::string_view> SignNames();

// The drawings, as rows of plain data on a grid of 32. "= name" begins one. Shapes:
//   cut | light | dark | path | what of it is dark | flat     paper with a pale rim and a shadow
//   fill | colour | path          line | colour | width | path
//   disc | colour | x | y | r     ring | colour | width | x | y | r | from | to
//   turn | degrees | x | y        for what follows; 0 ends it
//   inside | path                 only there, up to "outside"
// The colour "none" erases.
extern const std::string_view Things, Signs, SkillSigns;

}  // namespace sample
