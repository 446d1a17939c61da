/*
 * Opens a TCP connection by letting the host's addresses compete. The name is looked up first, on
 * a thread of its own unless it is already a numeric address. The addresses then enter a race one
 * after another as non-blocking sockets, and the loop in `ConnectToHost` alternates between
 * starting the next one and waiting for those that run. The deadline and the stop token bound both
 * phases. The first socket to connect goes to the caller, and the race closes the others when it
 * ends.
 */
#include "engine/platform/tcp_connect.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <future>
#include <netdb.h>
#include <poll.h>
#include <stdexcept>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <utility>
#include <vector>

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;
using std::chrono::milliseconds;

// How long an address has the field to itself before the next one is tried beside it.
constexpr milliseconds HeadStart{250};

struct Address {
  sockaddr_storage Data{};
  socklen_t Size = 0;
};

struct LookUp {
  std::vector<Address> Addresses;
  std::string Error;
};

// Failure is told through `Error` with no addresses, so callers can test either. The list from
// `getaddrinfo` is copied into own storage and freed here, and its order is kept as the order of
// the race.
LookUp Resolve(const std::string& host, std::uint16_t port, int flags) {
  addrinfo wanted{};
  wanted.ai_socktype = SOCK_STREAM;
  wanted.ai_flags = flags | AI_NUMERICSERV;
  addrinfo* found = nullptr;
  LookUp result;
  const int failed = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found);
  if (failed != 0) {
    result.Error = gai_strerror(failed);
    return result;
  }
  for (const addrinfo* each = found; each; each = each->ai_next) {
    Address address;
    std::memcpy(&address.Data, each->ai_addr, each->ai_addrlen);
    address.Size = each->ai_addrlen;
    result.Addresses.push_back(address);
  }
  freeaddrinfo(found);
  return result;
}

// The system's look-up can't be ended, so it is left behind when the time is over.
LookUp ResolveUntil(const std::string& host, std::uint16_t port, Clock::time_point until,
                    const std::stop_token& stop) {
  // A numeric address needs no name server, so this try doesn't block on the network and saves the
  // thread.
  if (auto numeric = Resolve(host, port, AI_NUMERICHOST); numeric.Error.empty()) return numeric;
  // Host and port are captured by value because the detached thread may still run after the caller
  // has returned.
  std::packaged_task<LookUp()> task([host, port] { return Resolve(host, port, AI_ADDRCONFIG); });
  auto result = task.get_future();
  std::thread(std::move(task)).detach();
  // Waiting in steps of 20 ms lets a stop or the deadline be noticed soon, though the look-up
  // itself can't be interrupted.
  while (result.wait_for(milliseconds(20)) != std::future_status::ready)
    if (stop.stop_requested() || Clock::now() >= until)
      return {{}, "the name was not found in time"};
  return result.get();
}

// Owns each descriptor in `polls_` and closes them at its end. Entry 0 is the stop event, so the
// sockets under way begin at index 1.
class Race {
 public:
  Race() : stopped_(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
    if (stopped_ < 0) throw std::system_error(errno, std::generic_category());
    polls_.push_back({stopped_, POLLIN, 0});
  }
  Race(const Race&) = delete;
  Race& operator=(const Race&) = delete;
  ~Race() {
    for (const pollfd& each : polls_) close(each.fd);
  }

  // The event is never read, so once set it stays readable and every later `poll` returns at once.
  // A stop that comes just before a wait is therefore not lost.
  void Stop() const { eventfd_write(stopped_, 1); }
  bool Running() const { return polls_.size() > 1; }
  int LastError() const { return error_; }

  void Enter(const Address& address) {
    const int runner =
        socket(address.Data.ss_family, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    if (runner < 0) {
      error_ = errno;
      return;
    }
    if (connect(runner, reinterpret_cast<const sockaddr*>(&address.Data), address.Size) != 0 &&
        errno != EINPROGRESS) {
      error_ = errno;
      close(runner);
      return;
    }
    polls_.push_back({runner, POLLOUT, 0});
  }

  // The first socket that has connected, or -1 when none did by then, when one gave up or when it
  // was stopped.
  int Wait(Clock::time_point until) {
    // Rounded up: 0.4 ms left becomes 1 ms, where rounding down would give 0 and make the caller's
    // loop spin until the time is reached.
    const auto left = std::chrono::ceil<milliseconds>(until - Clock::now());
    poll(polls_.data(), polls_.size(), static_cast<int>(std::max(left, milliseconds(0)).count()));
    for (std::size_t i = 1; i < polls_.size(); ++i) {
      if (polls_[i].revents == 0) continue;
      const int runner = polls_[i].fd;
      // Taken out of the list before the result is known: a winner then belongs to the caller and
      // the destructor doesn't close it. Only one socket is handled in each call; others that are
      // ready are reported by the next `poll`.
      polls_.erase(polls_.begin() + static_cast<std::ptrdiff_t>(i));
      int reason = 0;
      socklen_t size = sizeof reason;
      // Being writable only means that the attempt is over; `SO_ERROR` tells whether it succeeded.
      getsockopt(runner, SOL_SOCKET, SO_ERROR, &reason, &size);
      if (reason == 0) return runner;
      error_ = reason;
      close(runner);
      return -1;
    }
    return -1;
  }

 private:
  int stopped_;
  int error_ = ETIMEDOUT;
  std::vector<pollfd> polls_;  // the first one waits for a stop
};

}  // namespace

int ConnectToHost(const std::string& host, std::uint16_t port, Clock::time_point until,
                  const std::stop_token& stop) {
  const std::string failed = "can't connect to " + host + ":" + std::to_string(port) + ": ";
  const LookUp found = ResolveUntil(host, port, until, stop);
  if (found.Addresses.empty()) throw std::runtime_error(failed + found.Error);

  Race race;
  // Declared after `race` so that it is destroyed first. Its destructor waits for a callback
  // running on another thread, so the event can't be closed under `Stop`.
  const std::stop_callback wake(stop, [&race] { race.Stop(); });
  std::size_t next = 0;
  auto nextStart = Clock::now();
  while (!stop.stop_requested() && Clock::now() < until) {
    // With three silent addresses the attempts begin at about 0, 250 and 500 ms. If the first
    // fails at 40 ms while it is alone, the second begins right then.
    if (next < found.Addresses.size() && (!race.Running() || Clock::now() >= nextStart)) {
      race.Enter(found.Addresses[next++]);
      nextStart = Clock::now() + HeadStart;
    }
    if (!race.Running()) {
      if (next < found.Addresses.size()) continue;
      throw std::runtime_error(failed + std::generic_category().message(race.LastError()));
    }
    const int winner =
        race.Wait(next < found.Addresses.size() ? std::min(nextStart, until) : until);
    if (winner < 0) continue;
    // The socket was non-blocking only for the race; the caller is promised a blocking one.
    fcntl(winner, F_SETFL, fcntl(winner, F_GETFL) & ~O_NONBLOCK);
    return winner;
  }
  throw std::runtime_error(
      failed + (stop.stop_requested() ? "cancelled" : std::generic_category().message(ETIMEDOUT)));
}

}  // namespace engine
