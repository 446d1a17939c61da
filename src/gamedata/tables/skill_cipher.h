#pragma once

#include "engine/platform/bytes.h"

namespace gamedata {

struct FormatKeys;

// Makes an enciphered skill table readable in place; one that is plain already stays as it is.
// False when there's no key for it. Throws when the key is none.
bool DecipherSkillData(engine::Bytes& file, const FormatKeys& keys);

}  // namespace gamedata
