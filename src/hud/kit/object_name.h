#pragma once

#include <cstdint>
#include <string>

namespace hud {

class SkinPainter;

// What a thing or somebody of the game is called, in its language; empty: nobody knows it.
std::string NameOfObject(const SkinPainter& skin, std::uint32_t refId);

}  // namespace hud
