#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/platform/message_queue.h"
#include "engine/platform/worker.h"
#include "voice/line/room_records.h"
#include "voice/room/room_connection.h"
#include "voice/sound/voice_coder.h"

namespace engine {
class SoundFeed;
}

namespace voice {

class HeardVoice;
class OwnVoice;

// What a room tells, in order.
struct RoomEntered {
  RoomMember Self;
  std::string Room;
  std::vector<RoomMember> Others;
  bool Again = false;  // the network was gone
};
struct RoomLost {  // it comes back by itself, or is over after a while
  std::string Reason;
};
struct RoomOver {
  std::string Reason;
};
struct SpeakersChanged {
  std::vector<std::uint32_t> Numbers;  // the own one too
};
using RoomEvent =
    std::variant<RoomEntered, RoomMember, MemberLeft, SpeakersChanged, RoomLost, RoomOver>;

// Counters since he came in.
struct RoomFigures {
  struct Voice {
    std::int64_t Received = 0, Lost = 0;
    double Jitter = 0;  // seconds
  };
  std::map<std::uint32_t, Voice> Voices;        // by member
  std::int64_t SentReceived = 0, SentLost = 0;  // of the own one, at the server
  double RoundTrip = 0;                         // seconds
};

// A room on a server, and the thread that carries the voices there and back: neither game nor
// frames hold them up. Its owner asks on one thread; its end leaves the room and waits for the
// thread, at most as long as a name is looked up: ask with `Leave` first, and end it once it no
// longer runs.
class Room {
 public:
  explicit Room(RoomTicket ticket);
  ~Room();

  void Leave() { thread_.Cancel(); }
  bool Running() const { return thread_.Running(); }
  std::vector<RoomEvent> TakeEvents() { return events_.TakeAll(); }

  // The samples that a microphone has heard since the last call, at `VoiceRate`. None: there is no
  // microphone. When this returns, the old one is asked no more.
  using Source = std::function<std::vector<float>()>;
  void Publish(Source source, const CodingOptions& options = {});
  void OpenMicrophone(bool open);

  std::shared_ptr<engine::SoundFeed> VoiceOf(std::uint32_t member) const;  // none: he has left
  RoomFigures Figures() const;

 private:
  void Run(const std::stop_token& stop);
  void Talk(RoomConnection& line, const std::stop_token& stop);
  void Enter(const RoomConnection& line, bool again);
  void Hear(const RoomRecord& record);
  void Meet(const RoomMember& member);
  void TellSpeakers(double now);
  bool SendVoice(RoomConnection& line, double now);
  bool PlayVoices(double now);
  void Count(const RoomConnection& line);

  const RoomTicket ticket_;
  engine::MessageQueue<RoomEvent> events_;
  std::uint32_t self_ = 0;
  std::vector<std::uint32_t> speakers_;

  mutable std::mutex sourceMutex_;
  Source source_;
  std::unique_ptr<OwnVoice> own_;
  Microphone microphone_;
  std::optional<Microphone> told_;  // the server, by the thread

  mutable std::mutex voicesMutex_;
  std::map<std::uint32_t, std::unique_ptr<HeardVoice>> voices_;
  RoomFigures sent_;  // of the own voice

  engine::Worker thread_;  // last: it uses the others
};

}  // namespace voice
