/*
 * Shows and feeds network messages for testing. PacketLog hooks into a session and logs chosen
 * opcodes through PacketLine. FeedIncomingPackets hands a list of made-up messages to an offline
 * session, one after another, as if they had been received, and Inject picks up the reason when
 * one couldn't be handled.
 */
#include "devtools/staging/message_staging.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "net/guard/guard_packet.h"
#include "net/packet/incoming_list.h"

namespace devtools {

namespace {

// The separator is left out while the text is still empty: 0A and FF with "-" give "0A-FF".
std::string HexPairs(engine::ByteView bytes, std::string_view between) {
  std::string text;
  for (const std::byte byte : bytes)
    text += fmt::format("{}{:02X}", text.empty() ? "" : between, std::to_integer<int>(byte));
  return text;
}

// Things and their use, buying back, exchanges, stalls, berserk, and skills that are taken back;
// and the answers to the first three.
struct OpcodeRange {
  // Both ends belong to the range, so a single opcode is written twice.
  std::uint16_t First, Last;
};
constexpr OpcodeRange Sent[] = {{0x7034, 0x7034}, {0x704C, 0x704C}, {0x7081, 0x7084},
                                {0x70A7, 0x70A7}, {0x70B1, 0x70BA}, {0x7168, 0x7168},
                                {0x7202, 0x7203}};
constexpr OpcodeRange Received[] = {{0xB034, 0xB034}, {0xB04C, 0xB04C}, {0xB168, 0xB168}};

struct PacketLog {
  bool On = false;
  void OnSession(net::GameSession& session) const {
    // Asked only when a session begins; turning it on later has no effect on the running one.
    if (!On) return;
    session.LogsPackets = true;
    session.PacketLogHook = [](const net::Packet& packet, bool sent) {
      if (const std::string line = PacketLine(packet, sent); !line.empty()) engine::LogGame(line);
    };
  }
};

// Hands the session a message; why it, or somebody who listens, couldn't handle it, else nothing.
std::string Inject(net::GameSession& session, const net::Packet& packet) {
  // Failures are recognised by this prefix in the session's log. The listener must live until the
  // injection has returned. Only the first failure is kept, up to its line end: "!! bad length"
  // and a second line give "bad length". Without a line end the count is huge, and substr stops at
  // the end of the text.
  constexpr std::string_view Failed = "!! ";
  std::string why;
  const auto heard = session.On<net::SessionLogLine>([&](const net::SessionLogLine& line) {
    if (why.empty() && line.Text.starts_with(Failed))
      why = line.Text.substr(Failed.size(), line.Text.find('\n') - Failed.size());
  });
  session.InjectIncomingPacket(packet);
  return why;
}

}  // namespace

std::string PacketLine(const net::Packet& packet, bool sent) {
  constexpr std::size_t Longest = 64;
  // The two lists differ in length and so in type; the span gives both branches a common one.
  const std::span<const OpcodeRange> told = sent ? std::span<const OpcodeRange>(Sent) : Received;
  if (std::ranges::none_of(told, [opcode = packet.Opcode()](OpcodeRange range) {
        return opcode >= range.First && opcode <= range.Last;
      }))
    return "";
  const engine::ByteView body = packet.GetBytes();
  // The length is that of the whole body, even when the bytes are cut: 70 bytes give "len 70", 64
  // pairs and " ...".
  return fmt::format("PKT {} 0x{:04X} len {} : {}{}", sent ? "send" : "recv", packet.Opcode(),
                     body.size(), HexPairs(body.first(std::min(body.size(), Longest)), " "),
                     body.size() > Longest ? " ..." : "");
}

engine::Routine FeedIncomingPackets(const Stage& stage, std::string list) {
  constexpr double BeforeFirst = 4, BetweenTwo = 3;
  co_await engine::Until([&stage] { return stage.InWorld(); });
  co_await engine::Seconds(BeforeFirst);
  const auto packets = net::ParseFakeIncomingList(list);
  if (!packets) co_return engine::LogGame("-fakein: cannot read " + list);
  for (const net::Packet& packet : *packets) {
    // Checked before each message, as the session may go online during the pauses.
    if (stage.Session().IsOnline())
      co_return engine::LogGame("-fakein ignored: online, only the server speaks");
    // Logged before the injection, so that whatever its handling logs comes after it.
    engine::LogGame(
        fmt::format("-fakein 0x{:04X} {}", packet.Opcode(), HexPairs(packet.GetBytes(), "-")));
    if (const std::string why = Inject(stage.Session(), packet); !why.empty())
      engine::LogGame(fmt::format("-fakein 0x{:04X}: {}", packet.Opcode(), why));
    co_await engine::Seconds(BetweenTwo);
  }
}

void AddMessageStaging(Stage& stage) {
  app::LaunchSwitches& all = stage.App().Switches;
  // The feature is made in any case; the switch only sets its On.
  all.AddFlag("-packetlog", stage.App().Features.Make<PacketLog>("packet log").On);
  // Asked for before anybody can be online: then it says why it does nothing.
  all.Add({.Name = "-fakein",
           .At = app::SwitchMoment::FeaturesWired,
           .Act = [&stage](const std::string& list) {
             stage.App().Start(FeedIncomingPackets(stage, list));
           }});
  stage.Scene("-fakewintitle", app::SwitchMoment::HudBuilt, [&stage](const Words& words) {
    constexpr std::uint8_t WindowTitle = 62;
    stage.Session().InjectIncomingPacket(net::MakeGuardCustomPacket([&words](net::Packet& body) {
      // The kind comes first, then the text, as one custom guard message that takes the same way
      // in as a received one.
      body.WriteUInt8(WindowTitle);
      body.WriteAscii(words.Value());
    }));
  });
}

}  // namespace devtools
