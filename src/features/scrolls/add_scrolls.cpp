/*
 * Makes the scrolls feature and lets it hold the character's walk while a scroll is read.
 */
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/items/item_use.h"
#include "features/own/own_walk.h"
#include "features/scrolls/scrolls.h"

namespace features {

void AddScrolls(FeatureTable& table, const Basics& basics) {
  auto& scrolls = table.Make<Scrolls>("scrolls", Scrolls::Services{.Kit = basics.Kit,
                                                                   .Data = basics.Data,
                                                                   .Messages = basics.Messages,
                                                                   .Use = table.Get<ItemUse>()});
  // The function keeps a reference to the feature, which must therefore stay in place as long as
  // the walk may ask.
  table.Get<OwnWalk>().Held = [&scrolls] { return scrolls.IsReading(); };
}

}  // namespace features
