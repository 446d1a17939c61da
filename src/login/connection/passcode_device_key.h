#pragma once

#include <array>
#include <cstddef>

#include "engine/platform/files.h"

namespace engine {
class Preferences;
}

namespace login {

// By this the guard knows a device that the player lets it remember: random, made once for each
// installation, and kept in a file of its own that only its owner may read. Older builds kept it
// among the preferences, from where it moves.
std::array<std::byte, 16> PasscodeDeviceKey(const engine::Path& file, engine::Preferences& older);

}  // namespace login
