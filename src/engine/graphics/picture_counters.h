#pragma once

#include "engine/core/counters.h"

namespace engine {

inline Counter picturesDecoding("pictures decoding", Counter::Kind::Now);
// Asked for, and not yet read and decoded: by whoever loads textures in the background.
inline Counter picturesWaitedFor("pictures waited for", Counter::Kind::Now);

}  // namespace engine
