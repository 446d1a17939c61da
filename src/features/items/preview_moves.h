#pragma once

#include "net/records/own_character.h"

namespace gamedata {
struct ReferenceData;
}

namespace features {

// What a server does with a move in a bag: onto the same things it joins them, onto others they
// change places. False, with nothing changed, when the item can't lie there.
bool MovePreviewItem(net::OwnCharacterState& own, const gamedata::ReferenceData& data, int from,
                     int to, int count);
void TakePreviewItem(net::OwnCharacterState& own, int slot, int count);  // 0: all of it

}  // namespace features
