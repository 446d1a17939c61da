#pragma once

#include <cstdint>

#include "engine/core/geometry.h"

namespace hud {

// Strips and main buttons tell by their dye whose window it is: the player's own, people, trade,
// events, system.
enum class Dye : std::uint8_t { Madder, Indigo, Moss, Plum, Walnut };

// The colours of the interface, by their use.
namespace ink {
inline constexpr engine::Color Sunk = engine::Color::Rgb(0x0B0806);
inline constexpr engine::Color Window = engine::Color::Rgb(0x17110D);
inline constexpr engine::Color ChosenRow = engine::Color::Rgb(0x3A2B1E);
inline constexpr engine::Color Line = engine::Color::Rgb(0x3F3123);
inline constexpr engine::Color Edge = engine::Color::Rgb(0x6E5A3A);

inline constexpr engine::Color Linen = engine::Color::Rgb(0xF4E9CF);
inline constexpr engine::Color Second = engine::Color::Rgb(0xCDBE9F);
inline constexpr engine::Color Hint = engine::Color::Rgb(0xA39272);  // on the window's ground only
inline constexpr engine::Color OnButton = engine::Color::Rgb(0xFEFBD8);
inline constexpr engine::Color Disabled = engine::Color::Rgb(0x999999);

inline constexpr engine::Color Saffron = engine::Color::Rgb(0xF2B950);  // chosen, on, reward
inline constexpr engine::Color Good = engine::Color::Rgb(0x9BD46F);
inline constexpr engine::Color Bad = engine::Color::Rgb(0xFF8A76);
inline constexpr engine::Color Fine = engine::Color::Rgb(0x9ED0FF);
inline constexpr engine::Color Rare = engine::Color::Rgb(0xFFD27F);
}  // namespace ink

engine::Color ColorOf(Dye dye);

}  // namespace hud
