#pragma once

#include <string_view>

#include "devtools/staging/stage.h"

namespace devtools {

// Of the bag; they can be bought back.
void SellFirstThings(const Stage& stage);

// Trade goods and what is paid for them ("info"), a cart for them and one to buy ("cart"), the box
// that asks how many ("keypad"), a sale ("sell"), or a thing of the bag over the ground, the
// world's edge or the shop ("ground", "drag", "slot").
void StageBox(const Stage& stage, std::string_view kind);

void AddShopStaging(Stage& stage);

}  // namespace devtools
