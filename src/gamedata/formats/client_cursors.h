#pragma once

#include <map>
#include <optional>

#include "engine/core/geometry.h"
#include "engine/graphics/picture.h"
#include "engine/platform/bytes.h"

// The pictures of the mouse pointer in the game's program for Windows.
namespace gamedata {

struct CursorImage {
  engine::Picture Picture;
  engine::Vec2 Hotspot{0};  // the pixel that points, from the upper left corner
};

// By their numbers there. Empty when the bytes are no such program; what is damaged is left out.
std::map<int, CursorImage> ParseClientCursors(engine::ByteView program);
std::optional<CursorImage> DecodeCursorImage(engine::ByteView cursor);

}  // namespace gamedata
