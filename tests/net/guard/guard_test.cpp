#include <gmock/gmock.h>

#include "engine/log/app_log.h"
#include "net/guard/guard_identity.h"
#include "net/guard/guard_messages.h"
#include "net/guard/guard_values.h"
#include "net/records/field_reader.h"
#include "net/session/game_session.h"

namespace net {
namespace {

template <class Message>
std::string Hex(const Message& message) {
  Packet packet = OpcodeTable::Game().Build(message);
  EXPECT_TRUE(packet.Locked());
  return packet.ToString() + " " + engine::ToHex(packet.GetBytes());
}

TEST(GuardTest, MessagesShareOneOpcodeBehindTypeAndOperation) {
  EXPECT_EQ(Hex(EnterPin{"4711", true}), "[0x3F10] 9 bytes 5f0304003437313101");
  EXPECT_EQ(Hex(CreatePin{{"4711", false}}), "[0x3F10] 9 bytes 5f0604003437313100");
  EXPECT_EQ(Hex(ChangePin{"1", "23", ChangePin::Devices::ForgetAll}),
            "[0x3F10] 10 bytes 5f07010031020032"
            "3302");
  EXPECT_EQ(Hex(DeviceToken{}), "[0x3F10] 20 bytes 5f010210" + std::string(32, '0'));
  EXPECT_EQ(Hex(GiveUpPin{}), "[0x3F10] 2 bytes 5f04");

  Packet empty = MakeGuardCustomPacket([](Packet&) {});
  EXPECT_TRUE(empty.Locked() && empty.GetBytes().empty());
  EXPECT_THROW(MakeGuardCustomPacket([](Packet&) { throw std::runtime_error("a fault"); }),
               std::runtime_error);
}

TEST(GuardTest, EachMessageReachesItsListenersOnly) {
  struct {
    const char* Body;
    const char* Heard;
  } cases[] = {
      {"5f02"
       "0204060103"
       "0300616263",
       "create 4-6 abc"},
      {"5f02"
       "0904060103"
       "0000",
       "enter 4-6 "},
      {"5f02"
       "0104060103"
       "0900616263",
       "enter 4-6 "},  // the text is longer than the packet
      {"5f02"
       "0104060103"
       "0200ff00",
       "enter 4-6 "},
      {"5f02"
       "0104060103"
       "00",
       ""},
      {"5f05"
       "07030000000000",
       "reply 7"},
      {"5f09"
       "0000000000000000",
       "unknown 95"},
      {"5f", "unknown 95"},
      {"", ""},
      {"ac01"
       "3a000000"
       "0000",
       "build 58"},
  };
  GameSession session;
  std::string heard;
  std::vector<engine::Subscription> listeners;
  listeners.push_back(session.On<PasscodeAsk>([&](const PasscodeAsk& ask) {
    heard += ask.Kind == PasscodeAsk::Wish::Create ? "create " : "enter ";
    heard += std::to_string(ask.Shortest) + "-" + std::to_string(ask.Longest) + " " + ask.Message;
  }));
  listeners.push_back(session.On<PasscodeReply>([&](const PasscodeReply& reply) {
    heard += "reply " + std::to_string(static_cast<int>(reply.Result));
  }));
  listeners.push_back(session.On<MinimumBuild>(
      [&](const MinimumBuild& build) { heard += "build " + std::to_string(build.Build); }));
  listeners.push_back(session.On<GuardMessageUnknown>(
      [&](const auto& unknown) { heard += "unknown " + std::to_string(unknown.Type); }));
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Body);
    heard.clear();
    session.InjectIncomingPacket(
        Packet(GuardOpcode, false, false, engine::FromHex(each.Body).value()));
    EXPECT_EQ(heard, each.Heard);
  }
}

TEST(GuardTest, TheDeviceIdIsMadeOnceAndStaysOutOfTheLog) {
  engine::ShownLog().LogLines.clear();
  GuardIdentity identity("a phone");
  const std::string id = identity.GetOmbrelisDeviceId();
  EXPECT_THAT(id, testing::MatchesRegex("[0-9A-F]{32}"));
  EXPECT_EQ(identity.GetOmbrelisDeviceId(), id);
  EXPECT_NE(GuardIdentity("another").GetOmbrelisDeviceId(), id);
  EXPECT_EQ(engine::ShownLog().LogLines.size(), 2u);
  EXPECT_EQ(engine::ShownLog().LogLines[0], "Device id for Ombrelis: " + id.substr(0, 6));
}

TEST(GuardTest, ValuesSayWhatIsOn) {
  GameSession session;
  GuardValueTable values;
  values.OnSession(session);
  const auto pages = GuardFeature::InventoryPages;
  EXPECT_TRUE(values.IsGuardValueOn(pages));
  session.CaptureRequests = [](const Packet&) {};  // as in the world
  EXPECT_FALSE(values.IsGuardValueOn(pages));
  EXPECT_TRUE(values.IsGuardValueOn(GuardFeature::MembersMayPing));

  EXPECT_EQ(Hex(GuardValue{0x1014D0CD, 3}), "[0x3F10] 11 bytes 010100cdd0141003000000");
  session.InjectIncomingPacket(OpcodeTable::Game().Build(GuardValue{0x1014D0CD, 3}));
  EXPECT_EQ(values.GuardValueOf(pages), 3);
  EXPECT_TRUE(values.IsGuardValueOn(pages));
  session.Raise(SessionRestarted{2});
  EXPECT_EQ(values.GuardValueOf(pages), std::nullopt);
}

}  // namespace
}  // namespace net
