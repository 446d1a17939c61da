/*
 * Lists the states, each with the path of its icon, the name of a sign and a colour. Signs are
 * used more than once, and then the colour tells the states apart: "drop" is poisoning in Moss but
 * bleeding in Madder. The table is inline constexpr, so the files that include it share one copy.
 */
#pragma once

#include <string_view>

#include "sample/files/icons/icon.h"

namespace sample {

// A sign on its scrap of cloth.
struct Deed {
  // Views of string literals in the table, which last as long as the program. Whoever fills a Deed
  // from other text has to keep that text alive.
  std::string_view Path, Sign;
  // The colour of the cloth, not the ink of the sign.
  Colour Dye;
};

// What can befall somebody: its icon, and what floats around him.
inline constexpr Deed StateSigns[] = {
    {"freeze", "ice", dye::Cold},           {"frostbite", "weak", dye::Cold},
    {"electricshock", "bolt", dye::Violet}, {"burn", "flame", Rgb(0x94481E)},
    {"poisoning", "drop", dye::Moss},       {"zombi", "skull", dye::Moss},
    {"sleep", "zzz", dye::Indigo},          {"root", "root", dye::Walnut},
    {"blunting", "clock", dye::Walnut},     {"fear", "eye", dye::Plum},
    {"myopia", "cloud", dye::Plum},         {"bleeding", "drop", dye::Madder},
    {"dark", "moon", Rgb(0x2C2436)},        {"stun", "stun", dye::Ochre},
    {"disease", "weak", dye::Moss},         {"confusion", "whirl", dye::Ochre},
    {"decay", "guard", dye::Walnut},        {"weakness", "lock", dye::Violet},
    {"powerless", "fist", dye::Walnut},     {"dissociation", "book", dye::Walnut},
    {"panic", "shout", dye::Madder},        {"combustion", "flame", dye::Indigo},
    {"incubation", "bomb", dye::Plum}};

}  // namespace sample
