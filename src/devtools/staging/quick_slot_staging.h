#pragma once

#include <cstdint>
#include <string>

#include "devtools/staging/stage.h"

namespace devtools {

// Skills by their ids, "2,79", in the places of the page, whether they fit there or not.
TakeBack StageSlots(const Stage& stage, const std::string& skills);
void StageWaits(const Stage& stage, const std::string& seconds);  // of these slots, "3,20"
// The draughts' first slot and the page's first one are offered all that the character has.
TakeBack StageSlotRows(const Stage& stage);
// A thing of this kind is pulled over the active set of weapon and shield.
TakeBack StageSetDrag(const Stage& stage, std::uint32_t refId);

void AddQuickSlotStaging(Stage& stage);

}  // namespace devtools
