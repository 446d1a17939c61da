#include "dice/pipe.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/platform/bytes.h"

namespace dice {
namespace {

bool Read(int socket, std::byte* into, std::size_t length) {
  while (length > 0) {
    const ssize_t count = recv(socket, into, length, 0);
    if (count <= 0) return false;
    into += count;
    length -= static_cast<std::size_t>(count);
  }
  return true;
}

}  // namespace

Pipe::~Pipe() {
  if (socket_ >= 0) close(socket_);
}

void Pipe::Send(const net::Packet& message) const {
  const engine::Bytes& body = message.GetBytes();
  engine::Bytes all(6 + body.size());
  engine::StoreLittle(all.data(), static_cast<std::uint32_t>(body.size()));
  engine::StoreLittle(all.data() + 4, message.Opcode());
  std::ranges::copy(body, all.begin() + 6);
  for (std::size_t sent = 0; sent < all.size();) {
    const ssize_t count = send(socket_, all.data() + sent, all.size() - sent, MSG_NOSIGNAL);
    if (count <= 0) return;  // it has ended, which whoever takes learns
    sent += static_cast<std::size_t>(count);
  }
}

std::optional<net::Packet> Pipe::Take() const {
  std::array<std::byte, 6> head;
  if (!Read(socket_, head.data(), head.size())) return std::nullopt;
  engine::Bytes body(engine::LoadLittle<std::uint32_t>(head.data()));
  if (!Read(socket_, body.data(), body.size())) return std::nullopt;
  net::Packet message(engine::LoadLittle<std::uint16_t>(head.data() + 4), false, false, body);
  message.Lock();
  return message;
}

std::pair<Pipe, Pipe> JoinedPipes() {
  int ends[2];
  if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
    throw std::runtime_error("No pipe for another player");
  return {Pipe(ends[0]), Pipe(ends[1])};
}

}  // namespace dice
