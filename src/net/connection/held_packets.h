#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "net/connection/send_rate_window.h"
#include "net/packet/packet.h"

namespace net {

// What waits to leave a connection: in order, and never more in a second than its window allows.
// When far too much waits, what comes last is dropped. Belongs to the connection's thread.
class HeldPackets {
 public:
  using Time = SendRateWindow::Time;

  // `owner` begins the lines for the log. 0 packets a second: no limit.
  HeldPackets(std::string owner, std::size_t perSecond, std::function<void(std::string)> log);

  void Add(Packet packet);
  std::optional<Packet> Next(Time now);  // none: nothing waits, or the window is full
  bool Empty() const { return packets_.empty(); }
  std::optional<Time> NextFree() const;  // when a full window lets the next one go

 private:
  const std::string owner_;
  const std::size_t perSecond_;
  const std::function<void(std::string)> log_;
  SendRateWindow window_;
  std::deque<Packet> packets_;
  bool limited_ = false;  // by the window
};

}  // namespace net
