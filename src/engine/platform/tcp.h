#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <optional>
#include <span>
#include <stop_token>
#include <string>

#include "engine/platform/bytes.h"
#include "engine/platform/waker.h"

namespace engine {

// A stream to a peer; sends without delay. One thread may send while another receives; `End` may be
// called from any. What fails throws `std::runtime_error`.
class TcpConnection {
 public:
  // Tries all addresses of the host, the next one soon after the last, and keeps the first that
  // answers. The time covers looking up the name too.
  static TcpConnection Connect(const std::string& host, std::uint16_t port,
                               std::chrono::milliseconds timeOut, const std::stop_token& stop = {});
  TcpConnection(TcpConnection&& other) noexcept;
  TcpConnection& operator=(TcpConnection&& other) noexcept;
  ~TcpConnection();

  void Send(ByteView data);
  // As many bytes as go without waiting.
  std::size_t SendSome(ByteView data);
  // Waits for at least one byte and tells how many came; 0 once either side has ended the stream.
  std::size_t Receive(std::span<std::byte> into);
  // False when nothing came in time; an ended stream counts as something.
  bool WaitForData(std::chrono::milliseconds atMost) const;
  // For a thread that both sends and receives: until there is data, until there is room to send if
  // that is wanted, until it is woken, or until the time is over.
  struct Readiness {
    bool ToReceive, ToSend, Woken;
  };
  Readiness Wait(bool forRoom, std::chrono::milliseconds atMost, const Waker& waker) const;
  void End();  // wakes whoever waits in `Receive` or `Send`
  // From now on the stream fails once the peer hasn't confirmed sent bytes for so long.
  void EndUnconfirmed(std::chrono::milliseconds after);

  std::string PeerAddress() const;

 private:
  friend class TcpListener;
  explicit TcpConnection(int socket);
  int socket_ = -1;
  std::atomic<bool> ended_ = false;
};

// Takes connections from this machine only.
class TcpListener {
 public:
  explicit TcpListener(std::uint16_t port = 0);  // 0: a free one
  TcpListener(const TcpListener&) = delete;
  TcpListener& operator=(const TcpListener&) = delete;
  ~TcpListener();

  std::uint16_t Port() const { return port_; }
  std::optional<TcpConnection> Accept();  // waits; none once ended
  void End();                             // from any thread; wakes whoever accepts

 private:
  int socket_ = -1;
  std::uint16_t port_ = 0;
  std::atomic<bool> ended_ = false;
};

}  // namespace engine
