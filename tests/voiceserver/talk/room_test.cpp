/*
 * Runs several voice::Room clients against one RoomServer and checks who hears whom, how a lost
 * connection returns and which tokens are refused. Each Talker owns one Room, and Until drives the
 * listed talkers by calling Step on them in turn until a condition holds or Patience runs out.
 * Step turns room events and received sound into the public fields of Talker, so conditions only
 * have to read these. The fixture's constructor writes the server's certificate to Trusted before
 * a test makes its first Talker.
 */
#include "voice/room/room.h"

#include <cmath>
#include <gmock/gmock.h>
#include <thread>

#include "engine/core/clock.h"
#include "engine/platform/files.h"
#include "engine/sound/sound_feed.h"
#include "support/temporary_folder.h"
#include "voice/sound/heard_voice.h"
#include "voiceserver/room_server.h"

namespace sample {
namespace {

using namespace std::chrono_literals;
using testing::HasSubstr;
using voice::VoiceRate;

constexpr double Patience = 30;  // seconds, for a busy machine

// Somebody with a microphone of his own, who hears what his loudspeaker plays.
class Talker {
 public:
  Talker(const RoomServer& server, const engine::Path& trusted, const std::string& token,
         const std::string& room = {}, const std::string& identity = {})
      : room_({.Address = server.Address(),
               .Token = token,
               .Room = room,
               .Identity = identity,
               .TrustedFile = trusted.string()}) {}

  voice::Room& Room() { return room_; }
  // Publishes a made-up voice. Each call of the callback returns the samples that have fallen due
  // on watch_ since the last one, so the amount of sound follows the clock and not how often it is
  // asked for.
  void Open(float pitch) {
    room_.Publish(
        [this, pitch] {
          const auto until = static_cast<std::int64_t>(watch_.Seconds() * VoiceRate);
          std::vector<float> heard;
          for (; said_ < until; ++said_) {
            // The time starts again every second, which keeps the float exact however long the
            // test runs. A whole-numbered pitch such as 120 ends a wave there, so the tone goes on
            // without a jump.
            const auto t = static_cast<float>(static_cast<double>(said_ % VoiceRate) / VoiceRate);
            // Swells about four times a second (25 / 6.28) like speech, and never sinks below 0.2,
            // so there is sound between the swells too.
            const float syllable = std::max(0.2f, std::sin(25 * t));
            float sample = 0;
            // Five overtones of 0.08 add up to 0.4 at most, well within the range of -1 to 1.
            for (int tone = 1; tone < 6; ++tone)
              sample += std::sin(6.2832f * pitch * static_cast<float>(tone) * t) * 0.08f;
            heard.push_back(sample * syllable);
          }
          return heard;
        },
        {.BitRate = 24000});
    room_.OpenMicrophone(true);
  }

  void Step() {
    for (const voice::RoomEvent& event : room_.TakeEvents()) {
      if (const auto* entered = std::get_if<voice::RoomEntered>(&event)) {
        ++Entered;
        // Entering brings the whole list of the others, so the old one goes first; whoever left
        // during a break would otherwise stay in it.
        Members.clear();
        for (const auto& member : entered->Others) Members[member.Number] = member;
      }
      if (const auto* member = std::get_if<voice::RoomMember>(&event))
        Members[member->Number] = *member;
      if (const auto* left = std::get_if<voice::MemberLeft>(&event)) Members.erase(left->Number);
      if (const auto* over = std::get_if<voice::RoomOver>(&event)) Over = over->Reason;
    }
    const auto now = static_cast<std::int64_t>(watch_.Seconds() * VoiceRate);
    // As many samples as time has passed since the last Step, which is what a loudspeaker would
    // have used up. The buffer serves every member in turn, so only the first `got` samples belong
    // to the current one.
    std::vector<float> played(static_cast<std::size_t>(now - played_));
    played_ = now;
    for (const auto& [number, member] : Members)
      if (const auto feed = room_.VoiceOf(number)) {
        const std::size_t got = feed->Take(played);
        // Keeps the peak, so whoever was heard once counts as heard until a test clears the map.
        Loudest[member.Name] =
            std::max(Loudest[member.Name], voice::LoudnessOf(std::span(played).first(got)));
      }
  }

  int Entered = 0;
  std::string Over;
  std::map<std::uint32_t, voice::RoomMember> Members;
  std::map<std::string, float> Loudest;

 private:
  engine::Stopwatch watch_;
  std::int64_t said_ = 0, played_ = 0;
  // Declared last so that it is destroyed first: its callback uses watch_ and said_ through
  // `this`. For the same reason a Talker must stay where it was made.
  voice::Room room_;
};

class RoomTest : public testing::Test {
 protected:
  explicit RoomTest(RoomSettings settings = {}) : Server(settings) {
    engine::WriteFile(Trusted, engine::AsBytes(Server.Certificate()));
  }
  // Steps every listed talker before each check. One who isn't listed takes neither events nor
  // sound meanwhile, so name all whose state the condition needs.
  template <class Condition>
  static bool Until(std::initializer_list<Talker*> talkers, const Condition& holds) {
    const engine::Stopwatch watch;
    while (watch.Seconds() < Patience) {
      for (Talker* talker : talkers) talker->Step();
      if (holds()) return true;
      std::this_thread::sleep_for(5ms);
    }
    return false;
  }
  // Gives the reason for which the room was over, or an empty text for somebody who got in.
  std::string RefusalOf(const std::string& token, const std::string& room = {},
                        const std::string& identity = {}) {
    Talker talker(Server, Trusted, token, room, identity);
    Until({&talker}, [&] { return !talker.Over.empty() || talker.Entered > 0; });
    return talker.Over;
  }

  tests::TemporaryFolder Folder;
  // Trusted is made from Folder, so Folder has to be declared before it.
  const engine::Path Trusted = Folder.Path() / "room.pem";
  RoomServer Server;
};

TEST_F(RoomTest, EverybodyHearsTheOthersAndNotHimself) {
  Talker anna(Server, Trusted, Server.Token("Anna")), ben(Server, Trusted, Server.Token("Ben")),
      cleo(Server, Trusted, Server.Token("Cleo"));
  anna.Open(210);
  ben.Open(120);
  const auto hears = [](Talker& who, const char* whom) {
    return who.Loudest[whom] > voice::SpeechLoudness;
  };
  EXPECT_TRUE(Until({&anna, &ben, &cleo}, [&] {
    return hears(anna, "Ben") && hears(ben, "Anna") && hears(cleo, "Anna") && hears(cleo, "Ben");
  }));
  // Asked only after the wanted voices have arrived, so unwanted ones have had time to arrive too.
  // Cleo never opens her microphone.
  EXPECT_FALSE(hears(anna, "Anna") || hears(ben, "Ben") || hears(anna, "Cleo"));

  // A closed microphone is seen, and sends nothing.
  ben.Room().OpenMicrophone(false);
  EXPECT_TRUE(Until({&anna, &ben, &cleo}, [&] {
    return std::ranges::any_of(anna.Members, [](const auto& member) {
      return member.second.Name == "Ben" && member.second.Published && !member.second.MicOn;
    });
  }));

  // Who is removed stays outside; the others notice.
  Server.Remove("Cleo");
  // Of the two others Anna knew, only Ben is left.
  EXPECT_TRUE(Until({&anna, &ben, &cleo},
                    [&] { return cleo.Over == "removed" && anna.Members.size() == 1; }));
}

TEST_F(RoomTest, ALostConnectionComesBackByItself) {
  Talker anna(Server, Trusted, Server.Token("Anna")),
      ben(Server, Trusted, Server.Token("Ben", "dev", 1s));
  ben.Open(120);
  ASSERT_TRUE(Until({&anna, &ben}, [&] { return anna.Loudest["Ben"] > voice::SpeechLoudness; }));
  Server.SetDeaf(true);
  // Longer than the one second for which Ben's token is valid, so he has to come back with an
  // expired one.
  std::this_thread::sleep_for(6s);
  Server.SetDeaf(false);
  // His token has expired by now; he was inside.
  EXPECT_TRUE(Until({&anna, &ben}, [&] { return anna.Entered >= 2 && ben.Entered >= 2; }))
      << anna.Over << ben.Over;
  // Forgets the peak from before the break, which would fulfil the next condition at once.
  anna.Loudest.clear();
  EXPECT_TRUE(Until({&anna, &ben}, [&] { return anna.Loudest["Ben"] > voice::SpeechLoudness; }));
}

TEST_F(RoomTest, OnlyTheRightTokenLetsIn) {
  const std::string token = Server.Token("Anna");
  EXPECT_EQ(RefusalOf(token), "");
  EXPECT_EQ(RefusalOf(token, "dev", "Anna"), "");
  // A token of the right form, but made by another server.
  EXPECT_EQ(RefusalOf(RoomServer().Token("Anna")), "the token is wrong");
  EXPECT_EQ(RefusalOf("nonsense"), "the token is wrong");
  EXPECT_EQ(RefusalOf(Server.Token("Anna", "dev", -1s)), "the token has expired");
  EXPECT_EQ(RefusalOf(token, "other"), "the token is for another room");
  EXPECT_EQ(RefusalOf(token, {}, "Ben"), "the token is somebody else's");
  // Anna stays inside while the same token is tried a second time.
  Talker anna(Server, Trusted, token);
  ASSERT_TRUE(Until({&anna}, [&] { return anna.Entered == 1; }));
  EXPECT_EQ(RefusalOf(token), "the token's owner is here already");
  // Nobody who isn't trusted gets one.
  Talker careful(Server, {}, token);
  EXPECT_TRUE(Until({&careful}, [&] { return !careful.Over.empty(); }));
  EXPECT_THAT(careful.Over, HasSubstr("certificate"));
}

}  // namespace
}  // namespace sample
