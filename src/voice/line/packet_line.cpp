/*
 * Opens a UDP socket towards one numeric address and moves whole packets through it without
 * blocking. The object owns the descriptor, and -1 stands for none, as after a move. Since the
 * socket is connected, sending and receiving need no address, and the kernel passes on only what
 * that peer sends.
 */
#include "voice/line/packet_line.h"

#include <memory>
#include <netdb.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

#include "voice/line/voice_packet.h"

namespace voice {

PacketLine::PacketLine(const std::string& host, std::uint16_t port) {
  addrinfo wanted{}, *found = nullptr;
  wanted.ai_socktype = SOCK_DGRAM;
  wanted.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV;
  if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0)
    throw std::runtime_error("no address for packets");
  const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> owned(found, freeaddrinfo);
  socket_ = socket(found->ai_family, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  if (socket_ >= 0 && connect(socket_, found->ai_addr, found->ai_addrlen) == 0) return;
  // A constructor that throws gets no destructor call, so the socket must be closed here.
  if (socket_ >= 0) close(std::exchange(socket_, -1));
  throw std::runtime_error("no way for packets");
}

PacketLine::PacketLine(PacketLine&& other) noexcept : socket_(std::exchange(other.socket_, -1)) {}

PacketLine& PacketLine::operator=(PacketLine&& other) noexcept {
  // The former socket goes to `other` and is closed when that one is destroyed.
  std::swap(socket_, other.socket_);
  return *this;
}

PacketLine::~PacketLine() {
  if (socket_ >= 0) close(socket_);
}

void PacketLine::Send(engine::ByteView packet) const {
  (void)!send(socket_, packet.data(), packet.size(), MSG_NOSIGNAL);
}

bool PacketLine::Receive(engine::Bytes& packet) const {
  // Room for 1400 bytes; a longer datagram would be cut there.
  packet.resize(LongestPacket);
  // The first call after a peer has refused a packet tells of that; the next one reads on.
  ssize_t size = recv(socket_, packet.data(), packet.size(), 0);
  if (size < 0) size = recv(socket_, packet.data(), packet.size(), 0);
  if (size <= 0) return false;
  packet.resize(static_cast<std::size_t>(size));
  return true;
}

}  // namespace voice
