#pragma once

#include <optional>
#include <utility>

#include "engine/platform/bytes.h"
#include "net/packet/packet.h"

namespace dice {

// One end of what two processes of a run speak through, in messages of a kind and a body. Whoever
// takes one waits for it. What is sent goes out with the next one taken: each way to the other
// process costs more than what most messages are for.
class Pipe {
 public:
  // A pipe each way: a round trip through them takes half as long as through a socket.
  Pipe(int in, int out) : in_(in), out_(out) {}
  Pipe(Pipe&& other) noexcept
      : in_(std::exchange(other.in_, -1)),
        out_(std::exchange(other.out_, -1)),
        sent_(std::move(other.sent_)),
        come_(std::move(other.come_)),
        read_(std::exchange(other.read_, 0)) {}
  ~Pipe();

  void Send(const net::Packet& message);
  std::optional<net::Packet> Take();  // none: the other one has ended

 private:
  void Flush();
  bool Await(std::size_t length);  // until so many bytes have come

  int in_, out_;
  engine::Bytes sent_, come_;
  std::size_t read_ = 0;  // of what has come
};

std::pair<Pipe, Pipe> JoinedPipes();

}  // namespace dice
