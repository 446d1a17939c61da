#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <span>
#include <stop_token>
#include <string>

#include "engine/platform/bytes.h"

namespace voice {

// A stream to a server whose certificate and name are checked. One thread; `stop` ends any wait.
// What fails throws `std::runtime_error`.
class SealedStream {
 public:
  // "tls://host:port", or "tcp://" with this machine only, since a token goes through it.
  // `trustedFile` holds certificates in place of the system's.
  SealedStream(const std::string& address, const std::string& trustedFile,
               std::chrono::milliseconds timeOut, const std::stop_token& stop);
  SealedStream(SealedStream&&) noexcept;
  SealedStream& operator=(SealedStream&&) noexcept;
  ~SealedStream();

  void Send(std::string_view text);  // what doesn't go now goes with the next call
  // What has come, without waiting; 0: nothing yet. Throws once the peer has ended the stream.
  std::size_t Receive(std::span<std::byte> into);
  int Socket() const;            // to wait for
  std::string PeerHost() const;  // as numbers

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace voice
