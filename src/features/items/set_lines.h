#pragma once

#include <cstdint>
#include <vector>

#include "hud/kit/info_lines.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
struct OwnCharacterState;
}

namespace features {

// All that belongs to the set of this thing, a line each; what he wears of it is bright.
std::vector<hud::InfoLine> SetLines(const gamedata::GameDataContext& data, std::uint32_t refId,
                                    const net::OwnCharacterState& own);

}  // namespace features
