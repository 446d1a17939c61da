/*
 * Adds the rows of the stall network to the opcode table: requests to search, close and buy, and
 * events for pages, purchases, sales, fees and registrations. Each is bound to InWorld.
 */
#include "net/records/stall_network.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddStallNetworkRows(OpcodeTable& table) {
  table.Request<SearchNetwork>({0x7461, "SearchNetwork", InWorld});
  table.Event<NetworkPage>({0xB461, "NetworkPage", InWorld});
  table.Request<CloseNetwork>({0x7462, "CloseNetwork", InWorld});
  table.Request<BuyFromNetwork>({0x7463, "BuyFromNetwork", InWorld});
  table.Event<NetworkBought>({0xB463, "NetworkBought", InWorld});
  table.Event<NetworkSale>({0x4A88, "NetworkSale", InWorld});
  table.Event<NetworkFee>({0x4A89, "NetworkFee", InWorld});
  table.Event<NetworkRegistered>({0x4A8A, "NetworkRegistered", InWorld});
}

}  // namespace net
