#pragma once

#include <cstdint>
#include <deque>
#include <map>

#include "voice/line/voice_packet.h"

namespace voice {

// Brings the packets of one voice back into order and into time. It waits as long as the late ones
// of the last seconds took, no longer, and follows a sender whose clock is another. Times are
// seconds of one clock.
class VoiceBuffer {
 public:
  void Put(const VoicePacket& packet, double now);

  struct Piece {
    enum class Kind {
      Nothing,  // nobody has spoken for a while
      Sound,    // a packet
      Gap,      // one that is lost, or silence: `Sound` may tell of it, when it is the next packet
    };
    Kind What = Kind::Nothing;
    engine::Bytes Sound;
  };
  // A piece is asked for up to so long before it is heard.
  static constexpr double Ahead = FrameSeconds;
  // What is heard next, at `heard`. `quiet`: the last one was, so that a step in time isn't
  // noticed.
  Piece Next(double heard, bool quiet);
  bool HoldsAny() const { return plays_ || !held_.empty(); }

  const PacketCount& Count() const { return count_; }
  double Jitter() const { return jitter_; }  // seconds, as RTP measures it
  double Delay() const { return delay_; }    // that the late ones need

 private:
  struct Held {
    std::int64_t Place;  // among the packets
    engine::Bytes Sound;
  };
  struct Arrival {
    double At, Transit;
  };
  void Measure(double transit, double now);
  double Behind(double heard) const;  // how much later than it should the next frame is heard
  void LeaveOut();

  std::map<std::int64_t, Held> held_;  // by frame
  PacketCount count_;
  std::int64_t lastFrame_ = 0, next_ = 0, lastPlace_ = 0;
  bool began_ = false, plays_ = false;
  int gaps_ = 0;
  std::deque<Arrival> arrivals_;
  double soonest_ = 0, delay_ = 0.03, jitter_ = 0, lastTransit_ = 0;
  int untilMeasured_ = 0;
};

}  // namespace voice
