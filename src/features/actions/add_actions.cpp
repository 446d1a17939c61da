#include "features/actions/action_command_set.h"
#include "features/actions/gestures.h"
#include "features/basics.h"
#include "features/feature_table.h"

namespace features {

// Other subjects take over the actions that are theirs.
void AddActions(FeatureTable& table, const Basics& basics) {
  auto& actions = table.Make<ActionCommandSet>("actions", basics.Kit, basics.Data, basics.Own);
  table.Make<Gestures>("gestures", actions);
}

}  // namespace features
