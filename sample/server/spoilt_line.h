#pragma once

#include <cstdint>
#include <list>

#include "engine/platform/tcp.h"
#include "engine/platform/worker.h"

namespace sample {

// Stands between clients and a server of this machine, and spoils what both say: one byte in so
// many is lost, or has a bit that is wrong. Runs on threads of its own until it is destroyed.
class SpoiltLine {
 public:
  struct Faults {
    std::uint32_t LosesOneIn = 0, FlipsOneIn = 0;  // bytes; 0: none
    std::uint32_t Seed = 1;                        // of the places
    bool Any() const { return LosesOneIn > 0 || FlipsOneIn > 0; }
  };

  SpoiltLine(std::uint16_t port, std::uint16_t server, const Faults& faults);  // port 0: a free one
  SpoiltLine(const SpoiltLine&) = delete;
  SpoiltLine& operator=(const SpoiltLine&) = delete;
  ~SpoiltLine();

  std::uint16_t Port() const { return door_.Port(); }

 private:
  struct Call;
  void Welcome(std::uint16_t server);

  const Faults faults_;
  std::list<Call> calls_;  // the doorkeeper's until it has ended
  engine::TcpListener door_;
  engine::Worker doorkeeper_;
};

}  // namespace sample
