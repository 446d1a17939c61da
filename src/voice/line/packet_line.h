#pragma once

#include <cstdint>
#include <string>

#include "engine/platform/bytes.h"

namespace voice {

// Datagrams to one peer and back. Whether they arrive nobody says, not even that there is no
// network. One thread.
class PacketLine {
 public:
  PacketLine() = default;
  PacketLine(const std::string& host, std::uint16_t port);  // as numbers; throws for none
  PacketLine(PacketLine&& other) noexcept;
  PacketLine& operator=(PacketLine&& other) noexcept;
  ~PacketLine();

  void Send(engine::ByteView packet) const;
  bool Receive(engine::Bytes& packet) const;  // without waiting; false: nothing
  int Socket() const { return socket_; }

 private:
  int socket_ = -1;
};

}  // namespace voice
