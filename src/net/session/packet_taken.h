#pragma once

#include <chrono>

namespace net {

// Raised before anybody hears what a packet says: it has waited so long for this frame.
struct PacketTaken {
  std::chrono::duration<double> Waited;
};

}  // namespace net
