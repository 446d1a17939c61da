/*
 * Runs a room on one thread: streams carry joining, leaving and microphone changes, and datagrams
 * on the same port number carry voices and pings. The desk goes round: it waits briefly, sends
 * packets that are due, takes new connections, reads streams and packets, and lets go who has left
 * or fallen silent. A voice is opened with its speaker's key and sealed anew for every listener.
 * Other threads reach the desk through the atomics and the queue of removals; the guests belong to
 * its thread alone.
 */
#include "voiceserver/room_server.h"

#include <algorithm>
#include <ctime>
#include <fmt/format.h>
#include <map>
#include <openssl/ssl.h>
#include <poll.h>
#include <queue>
#include <random>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>
#include <vector>

#include "engine/core/clock.h"
#include "engine/platform/random_bytes.h"
#include "engine/platform/signals.h"
#include "voice/line/packet_line.h"
#include "voiceserver/room_guest.h"

namespace sample {
namespace {

// Once inside, only packets that open with the member's key renew his time. What comes by his
// stream doesn't, so he must speak or ping within 8 seconds.
constexpr double JoinTime = 10, LongestSilence = 8;  // seconds
constexpr double PassTime = 60;                      // after a lost connection
constexpr std::size_t MostGuests = 64;
constexpr std::size_t PassSize = 16;
constexpr int Rest = 20;  // milliseconds
constexpr double Percent = 100;

// When the constructor throws, the destructor doesn't run, so a failed number is never closed.
struct Socket {
  explicit Socket(int made) : Number(made) {
    if (made < 0) throw std::runtime_error("the room has no socket");
  }
  Socket(const Socket&) = delete;
  Socket& operator=(const Socket&) = delete;
  ~Socket() { close(Number); }
  const int Number;
};

// The loopback address keeps the room out of reach of other machines.
sockaddr_in ThisMachine(std::uint16_t port) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(port);
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  return address;
}

// Returns the port really bound: for 0 the system chooses one, and getsockname tells which.
// SO_REUSEADDR lets a restarted server have its port back while old connections still fade out.
std::uint16_t Bind(const Socket& socket, std::uint16_t port) {
  const int on = 1;
  setsockopt(socket.Number, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in address = ThisMachine(port);
  socklen_t size = sizeof address;
  if (bind(socket.Number, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
      getsockname(socket.Number, reinterpret_cast<sockaddr*>(&address), &size) != 0)
    throw std::runtime_error(fmt::format("port {} is taken", port));
  return ntohs(address.sin_port);
}

}  // namespace

struct RoomServer::Desk {
  // A packet on its way, sealed already.
  struct Sent {
    double At;
    sockaddr_in To;
    engine::Bytes Packet;
    // Turned round, because a priority queue has its greatest on top: of packets due at 2.0 and
    // 1.5, the one at 1.5 comes first.
    bool operator<(const Sent& other) const { return At > other.At; }
  };
  // Who has lost his connection comes back without a fresh token.
  struct Away {
    std::string Pass;
    RoomToken Token;
    double Until;
  };

  RoomServer& Server;
  Socket Door{socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)};
  Socket Packets{socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)};
  std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> Sealing{nullptr, SSL_CTX_free};
  std::vector<std::unique_ptr<RoomGuest>> Guests;
  std::vector<Away> Absent;
  std::priority_queue<Sent> Late;
  std::mt19937_64 Dice;
  engine::Stopwatch Watch;
  // Members get 2, 4, 6 and so on. Take tells pings by a number that belongs to a member but isn't
  // equal to his, so the step of two must stay.
  std::uint32_t NextNumber = 2;

  // The stream's port is bound first, and the packets take the same number, since clients are told
  // only one. This still runs on the thread that makes the server, so a failure reaches its maker.
  explicit Desk(RoomServer& server) : Server(server), Dice(server.settings_.Seed) {
    Server.port_ = Bind(Door, Server.settings_.Port);
    Bind(Packets, Server.port_);
    if (listen(Door.Number, SOMAXCONN) != 0) throw std::runtime_error("the room can't listen");
    if (!Server.settings_.Sealed) return;
    Sealing.reset(SSL_CTX_new(TLS_server_method()));
    if (SSL_CTX_use_certificate(Sealing.get(), Server.certificate_.Certificate()) != 1 ||
        SSL_CTX_use_PrivateKey(Sealing.get(), Server.certificate_.Key()) != 1)
      throw std::runtime_error("the room has no certificate");
  }

  // Draws from 0 up to but not including 100: 25 hits a quarter of the time and 100 always. At 0
  // nothing is drawn.
  bool Chance(double percent) {
    return percent > 0 && std::uniform_real_distribution<double>(0, Percent)(Dice) < percent;
  }

  // Only Welcome adds guests and only LetGo removes them, so the steps between can hold references
  // to them. Whoever must go is just marked until then.
  void Run(const std::stop_token& stop) {
    engine::IgnoreBrokenPipes();
    while (!stop.stop_requested()) {
      Wait();
      const double now = Watch.Seconds();
      SendLate(now);
      // While deaf nobody is let go, yet the time runs on: a member who has been quiet for over 8
      // seconds goes in the first round afterwards, unless a packet of his is waiting.
      if (Server.deaf_) continue;
      Welcome(now);
      for (const std::string& identity : Server.removed_.TakeAll())
        for (const auto& guest : Guests)
          if (guest->Inside && guest->Token.Identity == identity) End(*guest, "removed");
      for (const auto& guest : Guests) Listen(*guest, now);
      TakePackets(now);
      LetGo(now);
    }
    for (const auto& guest : Guests) guest->Say(voice::EndRoom{"the room has closed"});
  }

  // What poll reports isn't looked at, as no socket blocks and each is tried every round. It only
  // shortens the rest, to 1 millisecond when packets are waiting for their time. With no sockets
  // given it merely sleeps, else unread data would wake a deaf room again and again.
  void Wait() {
    std::vector<pollfd> sockets{{Door.Number, POLLIN, 0}, {Packets.Number, POLLIN, 0}};
    for (const auto& guest : Guests) sockets.push_back({guest->Stream.Socket(), POLLIN, 0});
    const bool deaf = Server.deaf_;
    poll(sockets.data(), deaf ? 0 : sockets.size(), Late.empty() ? Rest : 1);
  }

  // Takes all that are waiting at the door. Beyond 64 guests a connection is closed without a
  // word.
  void Welcome(double now) {
    for (int socket;
         (socket = accept4(Door.Number, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;) {
      if (Guests.size() < MostGuests)
        Guests.push_back(std::make_unique<RoomGuest>(socket, Sealing.get(), now));
      else
        close(socket);
    }
  }

  // The guest stays in the list, so this may be called while going through it.
  void End(RoomGuest& guest, const std::string& reason) {
    guest.Say(voice::EndRoom{reason});
    guest.Leaves = true;
  }

  // After a farewell the rest of his records is dropped. Joining twice, or a microphone before
  // joining, is passed over. What can't be read throws and ends this guest alone, not the room.
  void Listen(RoomGuest& guest, double now) {
    try {
      for (const auto& record : guest.Lines.Add(guest.Stream.Receive())) {
        if (guest.Leaves) return;
        if (std::holds_alternative<voice::EndRoom>(record))
          guest.Leaves = true;
        else if (const auto* join = std::get_if<voice::JoinRoom>(&record); join && !guest.Inside)
          Join(guest, *join, now);
        else if (const auto* mic = std::get_if<voice::Microphone>(&record); mic && guest.Inside)
          Change(guest, *mic);
      }
    } catch (const std::exception&) {
      End(guest, "not understood");
    }
  }

  // Empty: he may.
  std::string Refusal(const voice::JoinRoom& join, const std::optional<RoomToken>& token,
                      double now) {
    if (join.Version != voice::RoomVersion) return "another version";
    if (!token) return "the token is wrong";
    if (!join.Room.empty() && join.Room != token->Room) return "the token is for another room";
    if (!join.Identity.empty() && join.Identity != token->Identity)
      return "the token is somebody else's";
    const auto isHis = [&](const RoomToken& other, const std::string& pass) {
      return !join.Pass.empty() && join.Pass == pass && other.Room == token->Room &&
             other.Identity == token->Identity;
    };
    // A valid pass answers before the expiry is looked at, so a lost connection can be taken up
    // again with a token that has expired meanwhile.
    for (const Away& away : Absent)
      if (now < away.Until && isHis(away.Token, away.Pass)) return {};
    // The old connection may not have been noticed as lost yet. With the right pass it is marked
    // as leaving, and LetGo then keeps no Away for it; without the pass the newcomer is refused.
    for (const auto& guest : Guests) {
      if (!guest->Inside || guest->Leaves || guest->Token.Room != token->Room ||
          guest->Token.Identity != token->Identity)
        continue;
      if (!isHis(guest->Token, guest->Pass)) return "the token's owner is here already";
      guest->Leaves = true;  // by a connection that is lost
      return {};
    }
    return token->Expiry < std::time(nullptr) ? "the token has expired" : "";
  }

  void Join(RoomGuest& guest, const voice::JoinRoom& join, double now) {
    const auto token = ReadToken(join.Token, Server.key_);
    if (const std::string refusal = Refusal(join, token, now); !refusal.empty())
      return End(guest, refusal);
    // A pass serves once; a new one is made below.
    std::erase_if(Absent, [&](const Away& away) { return away.Pass == join.Pass; });
    // Named from the client's side: he seals with the first he is told to send with, so the room
    // opens with "sends" and seals with "hears".
    const engine::Bytes hears = engine::RandomBytes(voice::PacketSeal::KeySize),
                        sends = engine::RandomBytes(voice::PacketSeal::KeySize);
    guest.Inside = true;
    guest.HeardAt = now;
    guest.Token = *token;
    guest.Member = {.Number = std::exchange(NextNumber, NextNumber + 2),
                    .Identity = token->Identity,
                    .Name = token->Name};
    guest.Pass = engine::ToHex(engine::RandomBytes(PassSize));
    guest.Opens.emplace(sends, voice::PacketSeal::Way::Opens);
    guest.Seals.emplace(hears, voice::PacketSeal::Way::Seals);
    voice::RoomJoined joined{.Self = guest.Member,
                             .Room = token->Room,
                             .Pass = guest.Pass,
                             .SendKey = engine::ToHex(sends),
                             .HearKey = engine::ToHex(hears),
                             .Port = Server.port_};
    // The newcomer learns of the others in his answer before they learn of him. Those leaving are
    // skipped, so he doesn't meet his own old connection.
    ForOthers(guest, [&](const RoomGuest& other) { joined.Others.push_back(other.Member); });
    guest.Say(joined);
    ForOthers(guest, [&](RoomGuest& other) { other.Say(guest.Member); });
  }

  void Change(RoomGuest& guest, const voice::Microphone& microphone) {
    guest.Member.Published = microphone.Published;
    guest.Member.MicOn = microphone.On;
    ForOthers(guest, [&](RoomGuest& other) { other.Say(guest.Member); });
  }

  template <class Call>
  void ForOthers(const RoomGuest& guest, const Call& call) {
    for (const auto& other : Guests)
      if (other.get() != &guest && other->Inside && !other->Leaves &&
          other->Token.Room == guest.Token.Room)
        call(*other);
  }

  void TakePackets(double now) {
    engine::Bytes packet;
    while (true) {
      // Back to full length each time, since the packet before was cut to its size.
      packet.resize(voice::LongestPacket);
      sockaddr_in from{};
      socklen_t size = sizeof from;
      const ssize_t got = recvfrom(Packets.Number, packet.data(), packet.size(), 0,
                                   reinterpret_cast<sockaddr*>(&from), &size);
      if (got < 0) return;
      packet.resize(static_cast<std::size_t>(got));
      if (!Take(packet, from, now)) ++Server.refused_;
    }
  }

  // Who says that he is a member proves it by his seal.
  bool Take(engine::Bytes& packet, const sockaddr_in& from, double now) {
    // Up to here the number is only a claim; it chooses whose key is tried.
    const auto claimed = voice::ReadPacket(packet);
    if (!claimed) return false;
    const auto found = std::ranges::find_if(Guests, [&](const auto& guest) {
      return guest->Inside && !guest->Leaves &&
             guest->Member.Number == voice::MemberNumber(claimed->Number);
    });
    if (found == Guests.end()) return false;
    RoomGuest& guest = **found;
    const bool pings = claimed->Number != guest.Member.Number;
    const std::size_t size = packet.size();
    // Lost before it is opened, so neither the member's time nor his count of voices sees it.
    // Pings are spared.
    if (!pings && Chance(Server.settings_.Lose)) {
      ++Server.lost_;
      return true;
    }
    if (!guest.Opens->Apply(packet)) return false;
    // Read again, because Apply has changed the packet in place.
    const auto opened = voice::ReadPacket(packet);
    if (!opened) return false;
    // Taken only once the seal has proved the sender, and from each packet, so answers follow him
    // to a new port.
    guest.At = from;
    guest.HeardAt = now;
    if (pings) return Answer(guest, *opened, now);
    ++Server.heard_;
    Server.bytes_ += static_cast<std::int64_t>(size);
    guest.Voice.Add(opened->Sequence);
    ForOthers(guest, [&](RoomGuest& other) { Forward(other, packet, now); });
    return true;
  }

  // Gives the ping back with how many of the member's voice packets came and went missing. Answers
  // are counted on their own, from 1, and are due at once.
  bool Answer(RoomGuest& guest, const voice::VoicePacket& packet, double now) {
    auto ping = voice::ReadPing(packet.Sound);
    if (!ping) return false;
    ping->Received = static_cast<std::uint32_t>(guest.Voice.Received());
    ping->Lost = static_cast<std::uint32_t>(guest.Voice.Lost());
    const engine::Bytes said = voice::WritePing(*ping);
    engine::Bytes answer =
        voice::WritePacket({.Number = packet.Number, .Sequence = ++guest.Pings, .Sound = said});
    if (guest.Seals->Apply(answer)) Late.push({now, *guest.At, std::move(answer)});
    SendLate(now);
    return true;
  }

  // Works on a copy, as every listener has another key and the caller hands the same packet to the
  // next. A member who has sent no packet yet has no known address and hears nothing.
  void Forward(RoomGuest& to, const engine::Bytes& packet, double now) {
    engine::Bytes sealed = packet;
    if (!to.At || !to.Seals->Apply(sealed)) return;
    const auto delay = [this] {
      constexpr double Milli = 1000;
      return std::uniform_real_distribution<double>(0, Server.settings_.Delay / Milli)(Dice);
    };
    // Both copies carry the same sealed bytes but draw their own delay. With a Delay of 200 each
    // comes 0 to 0.2 seconds later, so packets can overtake each other.
    if (Chance(Server.settings_.Repeat)) Late.push({now + delay(), *to.At, sealed});
    Late.push({now + delay(), *to.At, std::move(sealed)});
    SendLate(now);
  }

  void SendLate(double now) {
    for (; !Late.empty() && Late.top().At <= now; Late.pop()) {
      const Sent& sent = Late.top();
      // The loop's step still takes it from the queue: what is due while deaf is gone, not kept
      // for later.
      if (Server.deaf_) continue;
      sendto(Packets.Number, sent.Packet.data(), sent.Packet.size(), 0,
             reinterpret_cast<const sockaddr*>(&sent.To), sizeof sent.To);
    }
  }

  void LetGo(double now) {
    std::erase_if(Absent, [now](const Away& away) { return now > away.Until; });
    std::vector<std::unique_ptr<RoomGuest>> gone;
    for (auto& guest : Guests) {
      const bool silent = now - guest->HeardAt > (guest->Inside ? LongestSilence : JoinTime);
      // Only a member who didn't leave by himself and wasn't sent away can come back: his pass is
      // good for 60 seconds. At time 20, one last heard at 11.5 has been silent for 8.5 and goes.
      if (guest->Inside && !guest->Leaves && (silent || guest->Stream.Ended()))
        Absent.push_back({guest->Pass, guest->Token, now + PassTime});
      if (silent || guest->Leaves || guest->Stream.Ended()) gone.push_back(std::move(guest));
    }
    // The moved guests left null pointers, which ForOthers would follow; they must be out before
    // the others are told.
    std::erase(Guests, nullptr);
    for (const auto& guest : gone) {
      if (!guest->Inside) continue;
      ForOthers(*guest, [&](RoomGuest& other) {
        other.Seals->Forget(guest->Member.Number);
        other.Say(voice::MemberLeft{guest->Member.Number});
      });
    }
  }
};

// Members are made in the order of their declaration: key, settings and certificate before the
// desk that uses them, and the thread last. The port is therefore bound when the constructor
// returns.
RoomServer::RoomServer(RoomSettings settings)
    : key_(engine::RandomBytes(32)),
      settings_(settings),
      certificate_("localhost"),
      desk_(std::make_unique<Desk>(*this)),
      thread_("room", [this](const std::stop_token& stop) { desk_->Run(stop); }) {}

// Stands here because Desk must be complete to be destroyed. The thread is destroyed first, before
// the desk it works on.
RoomServer::~RoomServer() = default;

std::string RoomServer::Address() const {
  return fmt::format("{}://localhost:{}", settings_.Sealed ? "tls" : "tcp", port_);
}

std::string RoomServer::Certificate() const {
  return certificate_.Pem();
}

// The name serves as identity too, so two tokens for one name can't be inside the same room
// together. Expiry is in Unix seconds: 12 hours add 43,200.
std::string RoomServer::Token(const std::string& name, const std::string& room,
                              std::chrono::seconds valid) const {
  return SignToken(
      {.Room = room, .Identity = name, .Name = name, .Expiry = std::time(nullptr) + valid.count()},
      key_);
}

// Only queued; the room's thread ends the guest in a coming round, and not while deaf.
void RoomServer::Remove(const std::string& identity) {
  removed_.Push(identity);
}

// Each count is read by itself, so while packets come in they may differ by a moment.
RoomServer::Counts RoomServer::Counted() const {
  return {heard_, lost_, refused_, bytes_};
}

}  // namespace sample
