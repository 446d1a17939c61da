#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "voice/room/room.h"
#include "voice/voice_grant.h"

namespace engine {
class CaptureSource;
class PhoneLayer;
class Sound;
class SoundSource;
}  // namespace engine

namespace voice {

// What has happened to the voices since the last look.
struct VoiceStatistics {
  std::int64_t Received = 0, Lost = 0;
  int ReceiveLoss = 0, SendLoss = 0;  // per mille
  int Jitter = 0, RoundTrip = 0;      // milliseconds
  friend bool operator==(const VoiceStatistics&, const VoiceStatistics&) = default;
};
int LossPerMille(std::int64_t lost, std::int64_t received);

// Carries a call over a room: joins it by a grant, lets the microphone in and plays whoever is
// there. It knows nothing of the game. Owned by the app; main thread only, but the voices need no
// frames.
class RoomPath {
 public:
  static constexpr bool RunsInBackground = true;
  enum class State : std::uint8_t { Off, Joining, InCall };

  RoomPath(engine::Sound& sounds, engine::PhoneLayer& phone);
  RoomPath(const RoomPath&) = delete;
  RoomPath& operator=(const RoomPath&) = delete;
  ~RoomPath();

  // Leaves any other room first, and waits for its end.
  void ConnectRoom(VoiceGrant grant);
  void JoinDevRoom(VoiceGrant grant);  // without anybody's leave but the token's
  void LeaveVoiceRoom();
  void Tick(double now);

  State Now() const { return state_; }
  engine::Event<> Joined;            // not when only the network was gone
  engine::Event<std::string> Ended;  // why: it wasn't left by the player

  // The player's switches; they outlast a call.
  void SetMicOn(bool on);
  void SetSoundOn(bool on);
  void SetVoiceVolume(int percent);
  void MuteMember(const std::string& member, bool muted);
  bool MicOn() const { return micOn_; }
  bool SoundOn() const { return soundOn_; }
  int VoiceVolume() const { return voiceVolume_; }
  bool IsMutedForMe(const std::string& member) const { return mutedForMe_.contains(member); }
  bool IsMemberAudible(const std::string& member) const;

  bool HasMicrophone() const { return microphone_ != nullptr; }
  const std::string& OwnName() const { return ownName_; }
  // Others by name, with whether their microphone is open.
  const std::map<std::string, bool>& MemberMicOn() const { return memberMicOn_; }
  const std::set<std::string>& SpeakingNow() const { return speakingNow_; }

  VoiceStatistics CollectRoomStatistics();
  void Check() const;

 private:
  struct RemoteVoice {
    std::string Member;
    std::unique_ptr<engine::SoundSource> Player;
    std::int64_t LastLost = 0, LastReceived = 0;
  };

  void OpenRoom();
  void EndRoomCall(const std::string& reason);
  void Take(const RoomEntered& entered);
  void Take(const RoomMember& member);
  void Take(const MemberLeft& left);
  void Take(const SpeakersChanged& speakers);
  void Take(const RoomLost& lost);
  void Take(const RoomOver& over);
  void RefreshRoomMember(const RoomMember& member);
  void OnRoomTrackSubscribed(const RoomMember& member);
  void ForgetMembers();
  void PublishMicrophone();
  void CloseMicrophone();
  void ListenOnly(const std::string& why);
  void ApplyRoomMicrophone();
  void ApplyRoomAudibility();

  engine::Sound& sounds_;
  engine::PhoneLayer& phone_;
  State state_ = State::Off;
  VoiceGrant grant_;
  engine::Subscription hiddenToken_;
  std::size_t nextServer_ = 0;
  std::shared_ptr<engine::CaptureSource> microphone_;
  std::unique_ptr<Room> room_;
  std::vector<std::unique_ptr<Room>> leaving_;  // until their threads have ended

  bool micOn_ = true, soundOn_ = true;
  int voiceVolume_ = 100;
  std::set<std::string> mutedForMe_;

  std::string ownName_;
  std::uint32_t ownNumber_ = 0;
  std::map<std::uint32_t, std::string> memberKeys_;
  std::map<std::string, bool> memberMicOn_;
  std::set<std::string> speakingNow_;
  std::map<std::uint32_t, RemoteVoice> remoteVoices_;

  std::string listensOnly_;  // why, as the log knows it
  double now_ = 0, nextMicRetryAt_ = 0, nextStatsAt_ = 0;
  std::int64_t lastSentReceived_ = 0, lastSentLost_ = 0;
};

}  // namespace voice
