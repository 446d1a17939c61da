#include "net/records/market.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddMarketRows(OpcodeTable& table) {
  table.Request<OpenMarket>({0x8A30, "OpenMarket", InWorld});
  table.Event<OpenMarketState>({0x4A30, "MarketState", InWorld});
  table.Request<SearchMarket>({0x8A31, "SearchMarket", InWorld});
  table.Event<MarketPageReceived>({0x4A31, "MarketPageReceived", InWorld});
  table.Request<MarketPage>({0x8A32, "MarketPage", InWorld});
  table.Request<SearchMarketItem>({0x8A33, "SearchMarketItem", InWorld});
  table.Request<OwnListings>({0x8A34, "OwnListings", InWorld});
  table.Request<OwnOrders>({0x8A35, "OwnOrders", InWorld});
  table.Request<SoldListings>({0x8A36, "SoldListings", InWorld});
  table.Request<TakeProceeds>({0x8A37, "TakeProceeds", InWorld});
  table.Request<ListItem>({0x8A38, "ListItem", InWorld});
  table.Request<CancelListing>({0x8A39, "CancelListing", InWorld});
  table.Request<SendOrder>({0x8A3A, "SendOrder", InWorld});
  table.Request<BuyListing>({0x8A3B, "BuyListing", InWorld});
  table.Event<MarketError>({0x4A8B, "MarketError", InWorld});
  table.Event<MarketResult>({0x4A8C, "MarketResult", InWorld});
  table.Event<MarketSold>({0x4A8D, "MarketSold", InWorld});
}

}  // namespace net
