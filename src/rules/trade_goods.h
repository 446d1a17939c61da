#pragma once

#include <cstdint>

#include "rules/trade.h"

// Goods for other towns: only a transport carries them, and what one gets for them changes.
namespace rules {

bool IsTradeGood(const gamedata::ObjectRow& item);
// Of one of it; `percent` of what one usually gets.
std::int64_t TradePriceOf(const gamedata::ObjectRow& good, int percent);

// Into the bag of the transport that the wish names, and out of it. Whose it is, and what it is,
// the caller knows.
Trade PlanLoading(const net::OwnCharacterState& own, const Tables& tables,
                  const gamedata::ShopGood& good, const net::ItemMove& wish, int tax);
Trade PlanUnloading(const net::OwnCharacterState& own, const Tables& tables,
                    const net::ItemMove& wish, int percent);

}  // namespace rules
