#include "net/connection/game_connection.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <utility>

namespace net {
namespace {

using std::chrono::milliseconds;

constexpr std::uint16_t KeepAliveOpcode = 0x2002;
constexpr std::size_t MostPending = 60'000, MostPendingBytes = 256 << 20, ReadSize = 16'384;
// Nothing else can happen by itself for that long.
constexpr milliseconds IdleLook{500};

// Says in the connection's own words what went wrong.
struct ConnectionEnd : std::runtime_error {
  using std::runtime_error::runtime_error;
};

}  // namespace

GameConnection::GameConnection(std::string name, ConnectionRules rules)
    : name_(std::move(name)),
      rules_(rules),
      held_(name_, rules.PacketsPerSecond, [this](std::string line) { Log(std::move(line)); }) {}

GameConnection::~GameConnection() = default;

void GameConnection::Connect(std::string host, std::uint16_t port, milliseconds timeOut) {
  security_ = std::make_unique<PacketSecurity>();
  Start([host = std::move(host), port, timeOut](const std::stop_token& stop) {
    auto began = std::chrono::steady_clock::now();
    try {
      return engine::TcpConnection::Connect(host, port, timeOut, stop);
    } catch (const std::exception& error) {
      if (std::chrono::steady_clock::now() - began < timeOut)
        throw ConnectionEnd(std::string("Network error: ") + error.what());
      throw ConnectionEnd(fmt::format("Connection timed out ({}:{})", host, port));
    }
  });
}

void GameConnection::Serve(engine::TcpConnection socket, SecurityFlags offered) {
  security_ = std::make_unique<PacketSecurity>(offered);
  Start([socket = std::make_shared<engine::TcpConnection>(std::move(socket))](
            const std::stop_token&) { return std::move(*socket); });
}

void GameConnection::Start(std::function<engine::TcpConnection(std::stop_token)> open) {
  worker_ = engine::Worker("Viz-" + name_, [this, open = std::move(open)](std::stop_token stop) {
    try {
      auto socket = open(stop);
      connected_ = true;
      Exchange(socket, stop);
    } catch (const std::exception& error) {
      connected_ = false;
      std::lock_guard lock(mutex_);
      closeReason_ = error.what();
    }
  });
}

void GameConnection::Exchange(engine::TcpConnection& socket, const std::stop_token& stop) {
  std::stop_callback wake(stop, [this] { waker_.Wake(); });
  if (rules_.Unconfirmed.count() > 0) socket.EndUnconfirmed(rules_.Unconfirmed);
  lastSend_ = std::chrono::steady_clock::now();
  while (true) {
    bool last = stop.stop_requested();  // what was sent before the end still gets its chance
    TakeQueued();
    auto now = std::chrono::steady_clock::now();
    LetGo(now);
    KeepAlive(now);
    Write(socket);
    if (last) return;
    auto rest = std::chrono::ceil<milliseconds>(NextMoment(now) - now);
    auto ready = socket.Wait(!wire_.empty(), std::max(rest, milliseconds(0)), waker_);
    if (!ready.ToReceive) continue;
    // A call that came together with the data is used up: nobody would end the wait.
    if (const milliseconds time = gathering_; time.count() > 0 && !ready.Woken) waker_.Wait(time);
    Read(socket);
  }
}

void GameConnection::TakeQueued() {
  std::vector<Packet> queued;
  {
    std::lock_guard lock(mutex_);
    queued.swap(queued_);
  }
  auto now = std::chrono::steady_clock::now();
  for (auto& packet : queued) {
    held_.Add(std::move(packet));
    LetGo(now);
  }
}

void GameConnection::LetGo(Time now) {
  if (!security_->Accepted()) return;
  while (auto packet = held_.Next(now)) {
    security_->Send(std::move(*packet));
    lastSend_ = now;
  }
}

void GameConnection::KeepAlive(Time now) {
  if (rules_.KeepAlive.count() == 0 || !held_.Empty() || !security_->Accepted()) return;
  if (now - lastSend_ < rules_.KeepAlive) return;
  held_.Add(Packet(KeepAliveOpcode));
  LetGo(now);
}

GameConnection::Time GameConnection::NextMoment(Time now) const {
  auto next = now + IdleLook;
  if (const auto free = held_.NextFree()) next = std::min(next, *free);
  if (rules_.KeepAlive.count() > 0 && now - lastSend_ < rules_.KeepAlive)
    next = std::min(next, lastSend_ + rules_.KeepAlive);
  return next;
}

void GameConnection::Read(engine::TcpConnection& socket) {
  std::array<std::byte, ReadSize> buffer;
  std::size_t count = 0;
  try {
    count = socket.Receive(buffer);
  } catch (const std::exception& error) {
    throw ConnectionEnd(std::string("Network error: ") + error.what());
  }
  if (count == 0) throw ConnectionEnd("Server closed the connection");
  try {
    security_->Recv(std::span(buffer).first(count));
  } catch (...) {
    Deliver(security_->TransferIncoming());  // what came before the fault counts
    throw;
  }
  Deliver(security_->TransferIncoming());
  if (rules_.NeedsCipher && security_->Accepted() && !security_->KeepsSecrets())
    throw ConnectionEnd(
        "@TVM_NET_NO_CIPHER|This server would let everybody read your password. You were not "
        "logged in.");
}

void GameConnection::Deliver(std::vector<Packet> packets) {
  if (packets.empty()) return;
  std::size_t bytes = 0;
  for (const Packet& packet : packets) bytes += packet.GetBytes().size();
  {
    const Time now = std::chrono::steady_clock::now();
    std::lock_guard lock(mutex_);
    for (Packet& packet : packets) received_.push_back({std::move(packet), now});
    pending_ += packets.size();
    pendingBytes_ += bytes;
  }
  if (pendingBytes_ > MostPendingBytes)
    throw ConnectionEnd(
        fmt::format("Over {} MB waiting: no game says so much", MostPendingBytes >> 20));
  if (pending_ > MostPending)
    throw ConnectionEnd(fmt::format(
        "Over {} packets waiting: the game was in the background too long", MostPending));
}

void GameConnection::Write(engine::TcpConnection& socket) {
  for (auto& packet : security_->TransferOutgoing()) {
    wire_.insert(wire_.end(), packet.Wire.begin(), packet.Wire.end());
    writing_.push_back({packet.Opcode, packet.Wire.size()});
  }
  if (wire_.empty()) return;
  std::size_t written = 0;
  try {
    written = socket.SendSome(wire_);
  } catch (const std::exception& error) {
    throw ConnectionEnd(std::string("Send failed: ") + error.what());
  }
  wire_.erase(wire_.begin(), wire_.begin() + static_cast<std::ptrdiff_t>(written));
  std::lock_guard lock(mutex_);
  while (written > 0) {
    auto& first = writing_.front();
    auto part = std::min(written, first.Left);
    written -= part;
    first.Left -= part;
    if (first.Left > 0) break;
    if (!Handshake::Owns(first.Opcode)) sent_.push_back(first.Opcode);
    writing_.pop_front();
  }
}

void GameConnection::Log(std::string line) {
  std::lock_guard lock(mutex_);
  log_.push_back(std::move(line));
}

void GameConnection::Send(Packet packet) {
  {
    std::lock_guard lock(mutex_);
    if (closeReason_) return;
    queued_.push_back(std::move(packet));
  }
  waker_.Wake();
}

std::optional<Packet> GameConnection::TryTakeReceived() {
  if (taken_.empty()) {
    if (pending_ == 0) return {};
    std::lock_guard lock(mutex_);
    std::move(received_.begin(), received_.end(), std::back_inserter(taken_));
    received_.clear();
  }
  waited_ = std::chrono::steady_clock::now() - taken_.front().At;
  std::optional<Packet> first = std::move(taken_.front().What);
  taken_.pop_front();
  pendingBytes_ -= first->GetBytes().size();
  --pending_;
  return first;
}

std::vector<std::string> GameConnection::TakeLogLines() {
  std::lock_guard lock(mutex_);
  return std::exchange(log_, {});
}

std::vector<std::uint16_t> GameConnection::TakeSentOpcodes() {
  std::lock_guard lock(mutex_);
  return std::exchange(sent_, {});
}

std::optional<std::string> GameConnection::CloseReason() const {
  std::lock_guard lock(mutex_);
  return closeReason_;
}

}  // namespace net
