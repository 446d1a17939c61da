#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "net/packet/packet.h"

namespace net {

// What two sides speak through, in bytes: a connection between machines, or two queues. Its end
// closes it for the other side too.
class Line {
 public:
  virtual ~Line() = default;

  // Never waits. Packets arrive in order; once the line has ended they go nowhere.
  virtual void Send(Packet packet) = 0;
  virtual std::optional<Packet> TryTakeReceived() = 0;
  // How long the last one lay there.
  virtual std::chrono::duration<double> Waited() const { return {}; }
  virtual std::size_t PendingCount() const = 0;
  // Why it ended by itself; packets that came before may still wait.
  virtual std::optional<std::string> CloseReason() const = 0;

  virtual std::vector<std::uint16_t> TakeSentOpcodes() = 0;  // those that have left since
  virtual std::vector<std::string> TakeLogLines() { return {}; }
  // What comes waits so long for more, and is then read at once: each look wakes the processor.
  virtual void GatherFor(std::chrono::milliseconds) {}
};

// Both ends of a line that never leaves its thread.
std::pair<std::shared_ptr<Line>, std::shared_ptr<Line>> JoinedLines();

}  // namespace net
