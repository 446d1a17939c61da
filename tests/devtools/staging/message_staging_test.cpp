/*
 * Checks how packets are written as log lines and how lists of talk options are read, and then
 * that messages once heard from a server can be replayed without one. The long test first plays
 * against a practice server, keeping each message from the join answer on and the state they led
 * to. It then feeds the same list to a client that is alone and compares the two states as text.
 * StateOf makes that text, and feed runs one such client from start to end.
 */
#include "devtools/staging/message_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "app/world/world_entry.h"
#include "devtools/dev_tools.h"
#include "devtools/staging/town_staging.h"
#include "engine/core/clock.h"
#include "engine/log/log.h"
#include "gamedata/store/game_data_context.h"
#include "net/records/field_printer.h"
#include "net/records/own_character.h"
#include "support/app_tester.h"
#include "support/player.h"
#include "support/sample_game.h"
#include "world/entities/entity_manager.h"

namespace devtools {
namespace {

TEST(MessageStagingTest, TellsOfPacketsThatOneCompares) {
  const auto line = [](std::uint16_t opcode, std::size_t size, bool sent) {
    return PacketLine(net::Packet(opcode, false, false, engine::Bytes(size, std::byte{0xAB})),
                      sent);
  };
  EXPECT_EQ(line(0x70B3, 2, true), "PKT send 0x70B3 len 2 : AB AB");
  EXPECT_EQ(line(0x704C, 0, true), "PKT send 0x704C len 0 : ");
  const std::string longest = line(0xB04C, 100, false);
  EXPECT_TRUE(longest.starts_with("PKT recv 0xB04C len 100 : AB AB"));
  // Of 100 bytes only the first 64 are written out. Each gives one B, and the one more stands in
  // the opcode 0xB04C; the dots at the end mark the cut.
  EXPECT_EQ(std::ranges::count(longest, 'B'), 64 + 1);
  EXPECT_TRUE(longest.ends_with("AB ..."));
  // These give an empty line. Direction counts as well as opcode: 0xB04C is told when received, as
  // above, but not when sent.
  for (const auto& [opcode, sent] : {std::pair(0x7001, true), {0x3206, false}, {0xB04C, true}})
    EXPECT_EQ(line(static_cast<std::uint16_t>(opcode), 1, sent), "");

  using Options = std::vector<net::TalkOption>;
  // The numbers are hexadecimal, blanks around them don't matter, and a part that can't be read is
  // left out: 1a gives 0x1A, zz nothing, and 03 is Storage. When nothing readable remains, the
  // result is nullopt and not an empty list.
  EXPECT_EQ(ParseFakeNpcOptions("1a, zz ,03"),
            (Options{net::TalkOption{0x1A}, net::TalkOption::Storage}));
  EXPECT_EQ(ParseFakeNpcOptions("zz"), std::nullopt);
}

// The own character, but for when he came, and all in view.
std::string StateOf(tests::AppTester& app) {
  // A copy, so that blanking the time, which differs from run to run, leaves the session's own
  // record alone.
  net::OwnCharacterState own = app.Session().OwnCharacter();
  own.ServerTime = 0;
  std::string state = net::DescribeRecord<net::OwnCharacterData>(own) +
                      fmt::format("\n{} {}", own.MaxHp, own.MaxMp);
  app.Get<app::SessionOwner>().Registry()->Entities.Each([&](const world::EntityRecord& one) {
    state += fmt::format("\n{} {} {} \"{}\" {}/{}", net::DescribeRecord(one.Spawn), one.UniqueId(),
                         one.CodeName, one.Spawn.Name, one.Hp, one.MaxHp);
  });
  return state;
}

TEST(MessageStagingTest, WhatAServerHasSaidLeadsToTheSameWithoutIt) {
  const std::vector<std::string> game{"-nostartcheck", "-pk2dir", tests::SampleGame().string()};
  std::string said, there;
  {
    sample::Scenario scenario = sample::Quiet();
    scenario.People = true;
    // Declared before the client and so destroyed after it: the server stays up for as long as the
    // client lives.
    const sample::PracticeServer server(scenario);
    std::vector<std::string> switches = game;
    // Given to a client that plays online, where it must be ignored; the log line awaited further
    // down says so.
    switches.insert(switches.end(), {"-fakein", "b021"});
    tests::AppTester live(switches, JoinDevTools, engine::ScreenKind::WhenRead);
    live.Start();
    const auto& data = live.Get<gamedata::GameDataContext>();
    ASSERT_TRUE(live.Until([&] { return data.State() == gamedata::StoreState::Ready; }));
    constexpr std::uint16_t JoinAnswer = 0xB001;
    live.Session().PacketLogHook = [&said](const net::Packet& packet, bool sent) {
      // Keeps only what is received. While said is empty, everything before the join answer is
      // passed over; after that each message is kept, whatever its opcode.
      if (sent || (said.empty() && packet.Opcode() != JoinAnswer)) return;
      said += fmt::format("{:04X}:{};", packet.Opcode(), engine::ToHex(packet.GetBytes()));
    };
    ASSERT_TRUE(live.EnterWorld(server.Port(), "anna", "Aldis"));
    // Nothing may be left waiting and somebody must be in view, so that the state taken below
    // already holds what the recorded messages brought.
    ASSERT_TRUE(live.Until([&] {
      return live.Get<app::WorldEntry>().WorldOpen() && live.Session().PendingPackets() == 0 &&
             live.Get<app::SessionOwner>().Registry()->Entities.size() > 0;
    }));
    bool ignored = false;
    const auto hears =
        engine::ReceiveLog(engine::LogThread::Logging, [&ignored](const engine::LogLine& line) {
          ignored |= line.Text == "[Tornvale] -fakein ignored: online, only the server speaks";
        });
    EXPECT_TRUE(live.Until([&ignored] { return ignored; }));
    // From here on said no longer grows, so the recorded list and the state taken next belong
    // together.
    live.Session().PacketLogHook = nullptr;
    there = StateOf(live);
  }
  // What came of the messages, which are told one by one.
  const auto feed = [&](const std::string& list, std::ptrdiff_t messages) {
    std::vector<std::string> switches = game;
    switches.insert(switches.end(), {"-world", "6418,1028", "-fakein", list});
    tests::AppTester alone(switches, JoinDevTools, engine::ScreenKind::WhenRead);
    std::ptrdiff_t told = 0;
    const auto hears =
        engine::ReceiveLog(engine::LogThread::Logging, [&told](const engine::LogLine& line) {
          told += line.Text.starts_with("[Tornvale] -fakein");
        });
    alone.Start();
    EXPECT_TRUE(alone.Until([&] { return alone.Get<app::WorldEntry>().WorldOpen(); }));
    engine::Clocks& time = alone.Engine().Time();
    time.SetCaptureRate(2);  // game seconds fly
    EXPECT_TRUE(alone.Until([&] { return told >= messages; }));
    // What follows from them is looked for twice a second.
    const double later = time.RealTime() + 1;
    EXPECT_TRUE(alone.Until([&] { return time.RealTime() > later; }));
    return StateOf(alone);
  };
  // Each recorded message ends in a semicolon, so counting those gives the number of messages.
  EXPECT_EQ(feed(said, std::ranges::count(said, ';')), there);
  std::string why;  // one that can't be read changes nothing, and says so
  const auto hears =
      engine::ReceiveLog(engine::LogThread::Logging, [&why](const engine::LogLine& line) {
        // 27 is the length of the prefix just matched, with its last blank, so why holds only the
        // reason. Another prefix needs another number.
        if (line.Text.starts_with("[Tornvale] -fakein 0xB024: ")) why = line.Text.substr(27);
      });
  // The body 0100 has two bytes, too few for the id that comes first, so the message is refused.
  // The state returned is thus that of a world in which nothing was fed.
  const std::string nothing = feed("b024:0100", 1);
  EXPECT_EQ(why, "EntityTurned: UniqueId at byte 0: the body ends");
  // The last character is the semicolon, so this spoils the end of the last message. One such
  // fault makes the whole list void: the messages before it are not fed either, and a single log
  // line is awaited.
  said[said.size() - 2] = 'x';
  EXPECT_EQ(feed(said, 1), nothing);
}

}  // namespace
}  // namespace devtools
