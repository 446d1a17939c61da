#pragma once

#include <span>

#include "devtools/capture/tour.h"

namespace devtools {

std::span<const Stop> EveryForm();    // the windows of play and the boxes that ask, each form
std::span<const Stop> AmongOthers();  // what players have with each other, and with the town

}  // namespace devtools
