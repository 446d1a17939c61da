/*
 * Connects, sends, receives and listens over TCP sockets. An object owns its descriptor until it
 * is destroyed or moved from; `End` only sets `ended_` and shuts the socket down, so that a thread
 * blocked on it comes back. Sending, receiving and accepting go on after an interrupting signal,
 * while other failures mostly become exceptions through `Fail`.
 */
#include "engine/platform/tcp.h"

#include <arpa/inet.h>
#include <cerrno>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <stdexcept>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>
#include <utility>

#include "engine/platform/tcp_connect.h"

namespace engine {
namespace {

[[noreturn]] void Fail(const char* what, int reason) {
  throw std::runtime_error(std::string(what) + ": " + std::generic_category().message(reason));
}

bool WaitFor(int socket, short events, int milliseconds) {
  pollfd poller{socket, events, 0};
  int ready;
  do ready = poll(&poller, 1, milliseconds);
  while (ready < 0 && errno == EINTR);
  // `poll` reports hang-ups and errors unasked, so an ended stream counts as ready; a failed
  // `poll` doesn't.
  return ready > 0;
}

}  // namespace

TcpConnection TcpConnection::Connect(const std::string& host, std::uint16_t port,
                                     std::chrono::milliseconds timeOut,
                                     const std::stop_token& stop) {
  return TcpConnection(ConnectToHost(host, port, std::chrono::steady_clock::now() + timeOut, stop));
}

TcpConnection::TcpConnection(int socket) : socket_(socket) {
  const int on = 1;
  // Small pieces go out at once instead of being gathered. Keep-alive below lets the system notice
  // a peer that vanished silently.
  setsockopt(socket_, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
  setsockopt(socket_, SOL_SOCKET, SO_KEEPALIVE, &on, sizeof on);
}

// Leaves -1 behind, so that the other's destructor closes nothing.
TcpConnection::TcpConnection(TcpConnection&& other) noexcept
    : socket_(std::exchange(other.socket_, -1)), ended_(other.ended_.load()) {}

TcpConnection& TcpConnection::operator=(TcpConnection&& other) noexcept {
  // The old socket moves into `other` and is closed with it. Socket and flag change one after the
  // other, so no other thread may use either object meanwhile.
  std::swap(socket_, other.socket_);
  ended_ = other.ended_.exchange(ended_);
  return *this;
}

TcpConnection::~TcpConnection() {
  if (socket_ >= 0) close(socket_);
}

void TcpConnection::Send(ByteView data) {
  while (!data.empty()) {
    // May take only a part: of 1000 bytes perhaps 600, and the next round sends the other 400.
    // `MSG_NOSIGNAL` turns a broken pipe into an error instead of SIGPIPE.
    const ssize_t sent = send(socket_, data.data(), data.size(), MSG_NOSIGNAL);
    if (sent < 0 && errno == EINTR) continue;
    if (sent < 0) Fail("can't send", errno);
    data = data.subspan(static_cast<std::size_t>(sent));
  }
}

std::size_t TcpConnection::SendSome(ByteView data) {
  while (true) {
    const ssize_t sent = send(socket_, data.data(), data.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
    if (sent >= 0) return static_cast<std::size_t>(sent);
    // A full send buffer is no failure; the caller can `Wait` for room and try again.
    if (errno == EAGAIN || errno == EWOULDBLOCK) return 0;
    if (errno != EINTR) Fail("can't send", errno);
  }
}

std::size_t TcpConnection::Receive(std::span<std::byte> into) {
  while (true) {
    const ssize_t count = recv(socket_, into.data(), into.size(), 0);
    // Comes before the count and `errno`, so that `End` from another thread reads as the end of
    // the stream, not as an error.
    if (ended_) return 0;
    if (count >= 0) return static_cast<std::size_t>(count);
    if (errno != EINTR) Fail("can't receive", errno);
  }
}

bool TcpConnection::WaitForData(std::chrono::milliseconds atMost) const {
  return WaitFor(socket_, POLLIN, static_cast<int>(atMost.count()));
}

TcpConnection::Readiness TcpConnection::Wait(bool forRoom, std::chrono::milliseconds atMost,
                                             const Waker& waker) const {
  // Room is asked for only on demand: a socket mostly has some, and the wait would be over at
  // once.
  pollfd polls[] = {{socket_, static_cast<short>(forRoom ? POLLIN | POLLOUT : POLLIN), 0},
                    {waker.event_, POLLIN, 0}};
  // Time over, a signal or a failure all give three times false.
  if (poll(polls, 2, static_cast<int>(atMost.count())) <= 0) return {};
  const bool woken = polls[1].revents != 0;
  eventfd_t calls;
  // Takes the call off the event, or the next `Wait` would return at once.
  if (woken) eventfd_read(waker.event_, &calls);
  // Hang-ups and errors count as something to receive, so that the next `Receive` reports them.
  return {(polls[0].revents & ~POLLOUT) != 0, (polls[0].revents & POLLOUT) != 0, woken};
}

void TcpConnection::End() {
  // Closing here would free the number while another thread still reads from it.
  ended_ = true;
  if (socket_ >= 0) shutdown(socket_, SHUT_RDWR);
}

void TcpConnection::EndUnconfirmed(std::chrono::milliseconds after) {
  // The option wants an unsigned count of milliseconds; 0 means the system's own limit.
  const auto milliseconds = static_cast<unsigned>(after.count());
  setsockopt(socket_, IPPROTO_TCP, TCP_USER_TIMEOUT, &milliseconds, sizeof milliseconds);
}

std::string TcpConnection::PeerAddress() const {
  sockaddr_storage peer{};
  socklen_t size = sizeof peer;
  if (getpeername(socket_, reinterpret_cast<sockaddr*>(&peer), &size) != 0) return {};
  char text[INET6_ADDRSTRLEN] = "";
  if (peer.ss_family == AF_INET)
    inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in&>(peer).sin_addr, text, sizeof text);
  else
    inet_ntop(AF_INET6, &reinterpret_cast<sockaddr_in6&>(peer).sin6_addr, text, sizeof text);
  return text;
}

TcpListener::TcpListener(std::uint16_t port)
    : socket_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  if (socket_ < 0) Fail("can't listen", errno);
  const int on = 1;
  // Lets a restarted program take its port again while old connections are still fading out.
  setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in here{};
  here.sin_family = AF_INET;
  here.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  here.sin_port = htons(port);
  socklen_t size = sizeof here;
  // `getsockname` writes the real port into `here`, which matters when 0 asked for a free one.
  if (bind(socket_, reinterpret_cast<sockaddr*>(&here), size) != 0 ||
      listen(socket_, SOMAXCONN) != 0 ||
      getsockname(socket_, reinterpret_cast<sockaddr*>(&here), &size) != 0) {
    // `close` may change `errno`. It is needed here because a constructor that throws gets no
    // destructor call.
    const int reason = errno;
    close(socket_);
    Fail("can't listen", reason);
  }
  port_ = ntohs(here.sin_port);
}

TcpListener::~TcpListener() {
  close(socket_);
}

std::optional<TcpConnection> TcpListener::Accept() {
  while (!ended_) {
    const int peer = accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC);
    if (ended_) {
      // A connection that came in just as `End` was called has no other owner, so it is closed
      // here.
      if (peer >= 0) close(peer);
      break;
    }
    if (peer >= 0) return TcpConnection(peer);
    // ECONNABORTED means that one peer gave up before it was accepted; the listener goes on.
    if (errno != EINTR && errno != ECONNABORTED) Fail("can't accept", errno);
  }
  return std::nullopt;
}

void TcpListener::End() {
  // Set before the shutdown, so that the `Accept` it wakes sees the flag and doesn't throw.
  ended_ = true;
  shutdown(socket_, SHUT_RDWR);
}

}  // namespace engine
