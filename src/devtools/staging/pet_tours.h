#pragma once

#include <string>

#include "devtools/staging/stage.h"
#include "engine/core/routine.h"

// What is shown of pets and bags one after another, with pictures.
namespace devtools {

// "order", "sort" or "move": puts a pet's bag in order, and says what lay there before and
// afterwards.
engine::Routine TidyPetBag(const Stage& stage, std::string way);
// The filter of the pet that gathers, with that tab.
engine::Routine ShowPetFilter(const Stage& stage, std::string tab);
// Pictures of all that there is of pets, in that folder; then it gathers by three filters.
engine::Routine TourPets(Stage& stage, std::string folder);
// Pictures of each page of a pet's bag, the own one and the storages.
engine::Routine TourBagPages(Stage& stage, Words words);

}  // namespace devtools
