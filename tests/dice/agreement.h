#pragma once

#include <string>

#include "net/records/own_character.h"

namespace dice {

// What the client takes its character to be, beside what the realm knows: once it is quiet, both
// say the same. Empty: they do.
std::string Disagreement(const net::OwnCharacterState& client, const net::OwnCharacterState& realm);

}  // namespace dice
