#pragma once

#include <string>

#include "devtools/staging/stage.h"
#include "engine/core/geometry.h"
#include "net/records/pets.h"

namespace devtools {

// Somebody who serves the own character, beside it.
TakeBack StagePet(const Stage& stage, const net::PetSummoned& pet, engine::Vec2 aside);
// A ram that fights, a hare with a full bag, a horse and the guild's soldier.
TakeBack StageServants(const Stage& stage);
TakeBack StageCart(const Stage& stage);      // with trade goods
TakeBack StageGatherer(const Stage& stage);  // the hare alone
void OpenPetPage(const Stage& stage, int page);
// The own character sits on one that is there, or gets off.
void StageMount(const Stage& stage, std::uint32_t ride, bool mounts);
// In the saddle of such a creature.
TakeBack StageRide(const Stage& stage, std::uint32_t refId);
// "3:20x12 4:21x1": slot, kind and number of all that a pet carries.
std::string DescribePetBag(const std::vector<net::InventoryItem>& items);

void AddPetStaging(Stage& stage);

}  // namespace devtools
