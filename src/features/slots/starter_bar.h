#pragma once

#include <vector>

#include "net/records/own_character.h"

namespace gamedata {
struct ReferenceData;
}

namespace features {

// The quick slots that a new character begins with: his first draughts, the stroke of his weapon,
// what he has learned, and picking up.
std::vector<net::QuickSlotRecord> StarterBar(const net::OwnCharacterState& own,
                                             const gamedata::ReferenceData& data);

}  // namespace features
