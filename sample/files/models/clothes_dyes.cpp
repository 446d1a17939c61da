/*
 * Picks what a worn piece is cut from by its cut, slot, degree and sex, and gives a cloth's name
 * as text. Dyes come from a table; steel, leather and the dark cloth of the legs follow from rules
 * tried in a fixed order.
 */
#include "sample/files/models/clothes_dyes.h"

namespace sample {
namespace {

// By sex, cut and degree, so that people who stand together differ.
constexpr Cloth Dyes[2][3][3] = {{{Cloth::Moss, Cloth::Plum, Cloth::Saffron},
                                  {Cloth::Indigo, Cloth::Saffron, Cloth::Moss},
                                  {Cloth::Madder, Cloth::Indigo, Cloth::Plum}},
                                 {{Cloth::Indigo, Cloth::Madder, Cloth::Plum},
                                  {Cloth::Saffron, Cloth::Moss, Cloth::Indigo},
                                  {Cloth::Moss, Cloth::Plum, Cloth::Madder}}};

// In the order of Cloth, whose value is the index here.
constexpr std::string_view Names[] = {
    "madder",  "saffron", "moss",      "indigo",  "plum",      "walnut",    "linen", "steel",
    "leather", "night",   "brownhair", "redhair", "blackhair", "whitehair", "wood",  "straw"};

}  // namespace

Cloth ClothOf(Cut cut, WornSlot slot, int degree, bool woman) {
  const Cloth hard = cut == Cut::Heavy ? Cloth::Steel : Cloth::Leather;
  if (slot == WornSlot::Feet) return hard;
  if (slot == WornSlot::Legs) return cut == Cut::Heavy ? hard : Cloth::Night;
  // Feet and legs have returned by now, so plain clothes are dyed on head, chest, shoulders and
  // hands, the other cuts on the chest alone. A woman's light chest of degree 2 is Dyes[1][1][2],
  // Indigo.
  if (slot == WornSlot::Chest || cut == Cut::Clothes)
    return Dyes[woman][static_cast<int>(cut)][degree];
  return hard;
}

std::string_view NameOf(Cloth cloth) {
  return Names[static_cast<int>(cloth)];
}

}  // namespace sample
