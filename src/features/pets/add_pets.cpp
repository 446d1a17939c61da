#include "features/basics.h"
#include "features/feature_table.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "features/subjects.h"

namespace features {

void AddPets(FeatureTable& table, const Basics& basics) {
  const auto& pets = table.Make<PetList>("pet list");
  table.Make<OwnServants>("own servants", basics.Kit, basics.Data, pets);
}

}  // namespace features
