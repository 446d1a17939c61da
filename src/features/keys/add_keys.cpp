#include "features/basics.h"
#include "features/feature_table.h"
#include "features/keys/key_actions.h"
#include "features/subjects.h"

namespace features {

void AddKeys(FeatureTable& table, const Basics& basics) {
  table.Make<KeyActions>("key actions", basics.Engine, basics.Options);
}

}  // namespace features
