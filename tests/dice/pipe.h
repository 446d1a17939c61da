#pragma once

#include <optional>
#include <utility>

#include "net/packet/packet.h"

namespace dice {

// One end of what two processes of a run speak through, in messages of a kind and a body. Whoever
// takes one waits for it.
class Pipe {
 public:
  explicit Pipe(int socket) : socket_(socket) {}
  Pipe(Pipe&& other) noexcept : socket_(std::exchange(other.socket_, -1)) {}
  ~Pipe();

  void Send(const net::Packet& message) const;
  std::optional<net::Packet> Take() const;  // none: the other one has ended

 private:
  int socket_;
};

std::pair<Pipe, Pipe> JoinedPipes();

}  // namespace dice
