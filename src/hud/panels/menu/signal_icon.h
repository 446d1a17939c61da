#pragma once

#include <memory>

#include "engine/graphics/texture.h"

namespace hud {

// The white sign of a wireless network: a dot with three arcs above it.
std::unique_ptr<engine::Texture> SignalIconTexture();

}  // namespace hud
