#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "net/connection/line.h"

namespace dice {

// The network of somebody, by the clock of the run.
struct Network {
  double Delay = 0;        // seconds that each message takes
  double DeadUntil = 0;    // nothing passes before
  std::int64_t Heard = 0;  // so many messages have come
  double Late = 0;         // the longest that one of them took since this was set to 0
};

// A client's line to the server as a network would have it: what is sent may take long, or get
// nowhere until one side gives up.
class Wire final : public net::Line {
 public:
  // Where the other end goes once the client has given up, which no network tells the server.
  using Leave = std::function<void(std::shared_ptr<net::Line>)>;
  Wire(std::shared_ptr<net::Line> line, std::function<double()> now, Network& network, Leave leave);

  void Cut(std::string why);

  void Send(net::Packet packet) override;
  std::optional<net::Packet> TryTakeReceived() override;
  std::size_t PendingCount() const override;
  std::optional<std::string> CloseReason() const override;
  std::vector<std::uint16_t> TakeSentOpcodes() override;

 private:
  struct Way {
    double Sent, Due;
    net::Packet Message;
  };
  double DueAfter(const std::deque<Way>& way) const;
  void Flow();

  std::shared_ptr<net::Line> line_;  // null: cut
  const std::function<double()> now_;
  Network& network_;
  const Leave leave_;
  std::deque<Way> sent_, coming_;
  std::string why_;
  double deadSince_ = -1;
};

}  // namespace dice
