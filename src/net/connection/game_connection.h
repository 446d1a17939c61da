#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/platform/tcp.h"
#include "engine/platform/waker.h"
#include "engine/platform/worker.h"
#include "net/connection/held_packets.h"
#include "net/connection/line.h"
#include "net/packet/packet.h"
#include "net/packet/packet_security.h"

namespace net {

struct ConnectionRules {
  std::size_t PacketsPerSecond = 0;        // 0: no limit; more wait in order
  std::chrono::milliseconds KeepAlive{0};  // idle time before a keep-alive; 0: none
  // Ends the connection once the peer's machine hasn't confirmed what was sent; 0: the system
  // decides, which takes a quarter of an hour.
  std::chrono::milliseconds Unconfirmed{0};
  bool NeedsCipher = false;  // else nothing is said, not even the own name
};

// One connection to a game server, or on the server's side to a client. Its own thread connects,
// reads, writes, limits and keeps alive; the owner's thread sends and takes what came. It serves
// once: a new attempt needs a new object. Its end closes the socket.
class GameConnection final : public Line {
 public:
  GameConnection(std::string name, ConnectionRules rules);
  GameConnection(const GameConnection&) = delete;
  GameConnection& operator=(const GameConnection&) = delete;
  ~GameConnection() override;

  void Connect(std::string host, std::uint16_t port, std::chrono::milliseconds timeOut);
  // The server's side of a connection that is already there.
  void Serve(engine::TcpConnection socket, SecurityFlags offered);

  void GatherFor(std::chrono::milliseconds time) override { gathering_ = time; }
  void Send(Packet packet) override;
  std::optional<Packet> TryTakeReceived() override;
  std::chrono::duration<double> Waited() const override { return waited_; }
  std::size_t PendingCount() const override { return pending_; }
  std::vector<std::string> TakeLogLines() override;
  std::vector<std::uint16_t> TakeSentOpcodes() override;  // those written to the socket

  const std::string& Name() const { return name_; }
  bool Connected() const { return connected_; }
  std::optional<std::string> CloseReason() const override;

 private:
  using Time = HeldPackets::Time;

  void Start(std::function<engine::TcpConnection(std::stop_token)> open);
  void Exchange(engine::TcpConnection& socket, const std::stop_token& stop);
  void TakeQueued();
  void LetGo(Time now);
  void KeepAlive(Time now);
  Time NextMoment(Time now) const;
  void Read(engine::TcpConnection& socket);
  void Deliver(std::vector<Packet> packets);
  void Write(engine::TcpConnection& socket);
  void Log(std::string line);

  const std::string name_;
  const ConnectionRules rules_;

  // The connection's thread only.
  std::unique_ptr<PacketSecurity> security_;
  HeldPackets held_;
  struct Written {
    std::uint16_t Opcode;
    std::size_t Left;
  };
  engine::Bytes wire_;
  std::deque<Written> writing_;  // what `wire_` consists of
  Time lastSend_;

  // Both threads.
  mutable std::mutex mutex_;
  std::vector<Packet> queued_;
  struct Arrival {
    Packet What;
    Time At;
  };
  std::vector<Arrival> received_;
  std::vector<std::string> log_;
  std::vector<std::uint16_t> sent_;
  std::optional<std::string> closeReason_;
  std::atomic<std::size_t> pending_ = 0, pendingBytes_ = 0;
  std::atomic<bool> connected_ = false;
  std::atomic<std::chrono::milliseconds> gathering_{};
  engine::Waker waker_;

  // The owner's thread only.
  std::deque<Arrival> taken_;
  std::chrono::duration<double> waited_{};

  engine::Worker worker_;  // last: ends before what it uses
};

}  // namespace net
