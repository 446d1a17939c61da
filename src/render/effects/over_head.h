#pragma once

#include <memory>
#include <string_view>

#include "world/entities/attachments.h"

namespace render {

class EffectStore;

// An effect that hangs so far above somebody's head, and goes with it. Null when the game has no
// such effect.
std::unique_ptr<world::Attachment> ShowOverHead(EffectStore& effects, world::Figure& on,
                                                std::string_view file, float above);

}  // namespace render
