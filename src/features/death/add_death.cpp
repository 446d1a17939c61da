#include "features/basics.h"
#include "features/death/offline_answers.h"
#include "features/death/revival.h"
#include "features/feature_table.h"
#include "features/items/offline_answers.h"
#include "features/own/offline_journeys.h"
#include "features/targets/own_side.h"

namespace features {

void AddDeath(FeatureTable& table, const Basics& basics) {
  table.Make<Revival>("revival", Revival::Services{.Kit = basics.Kit,
                                                   .Messages = basics.Messages,
                                                   .Tables = basics.Tables,
                                                   .Side = table.Get<OwnSide>()});
  table.Make<RevivalAnswers>("answers to the fallen", basics.Tables, table.Get<OfflineJourneys>(),
                             table.Get<ItemAnswers>());
}

}  // namespace features
