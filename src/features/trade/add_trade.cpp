/*
 * Puts the silk prices and the stall network into the feature table and gives the second a
 * reference to the first, so that both work on one record of prices.
 */
#include "features/basics.h"
#include "features/chat/chat.h"
#include "features/feature_table.h"
#include "features/trade/silk_prices.h"
#include "features/trade/stall_network.h"

namespace features {

void AddTrade(FeatureTable& table, const Basics& basics) {
  // Made first, since the stall network below is handed a reference to it.
  auto& silk = table.Make<SilkPrices>("prices in silk", basics.Messages);
  table.Make<StallNetwork>("stall network", StallNetwork::Services{.Kit = basics.Kit,
                                                                   .Data = basics.Data,
                                                                   .Tables = basics.Tables,
                                                                   .Messages = basics.Messages,
                                                                   .Talks = table.Get<Chat>(),
                                                                   .Silk = silk});
}

}  // namespace features
