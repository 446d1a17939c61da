/*
 * Builds the `Revival` feature under the name "revival". Its services come from `basics`, except
 * for the own side, which is taken from the same feature table at that moment.
 */
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/death/revival.h"
#include "features/feature_table.h"
#include "features/targets/own_side.h"

namespace features {

void AddDeath(FeatureTable& table, const Basics& basics) {
  table.Make<Revival>("revival", Revival::Services{.Kit = basics.Kit,
                                                   .Messages = basics.Messages,
                                                   .Tables = basics.Tables,
                                                   .Side = table.Get<OwnSide>(),
                                                   .Time = basics.Engine.Time()});
}

}  // namespace features
