#include "net/records/mall.h"

#include "net/guard/guard_rows.h"
#include "net/guard/mall_prices.h"
#include "net/session/opcode_rows.h"

namespace net {

void AddMallRows(OpcodeTable& table) {
  table.Request<AskBalances>({0x8A40, "AskBalances", InWorld});
  table.Event<MallBalances>({0x4A40, "MallBalances", InWorld});
  constexpr std::uint8_t prices = 164;
  table.Request<AskPrices>(GuardRow(prices, 1, "AskPrices", InWorld));
  table.Event<PriceQuotes>(GuardRow(prices, 1, "PriceQuotes", InWorld));
  table.Request<SetStallPrice>(GuardRow(prices, 2, "SetStallPrice", InWorld));
  table.Request<BuyWithCurrency>(GuardRow(prices, 3, "BuyWithCurrency", InWorld));
  table.Event<GainReceived>({0x4A8E, "GainReceived", InWorld});
  table.Request<ItemChest>({0x180C, "ItemChest", InWorld});
  table.Event<ItemChestAnswer>({0x180C, "ItemChestAnswer", InWorld});
}

}  // namespace net
