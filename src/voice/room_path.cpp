/*
 * Carries a voice call over a room: tries the servers of the grant in turn, follows who is there,
 * plays their voices and publishes the microphone. `ConnectRoom` only begins it; `Tick` has to be
 * called regularly, since it opens rooms, hands each event to the `Take` of its type, retries the
 * microphone and gathers statistics. A room that was left stays in `leaving_` until it stops
 * running, and no other is opened before that. Voices and members are found by the room's numbers,
 * but microphones, speakers and mutes go by the key from `RoomMemberKey`.
 */
#include "voice/room_path.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/log/app_log.h"
#include "engine/log/hidden_texts.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/numbers.h"
#include "engine/sound/capture_source.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_feed.h"

namespace voice {
namespace {

constexpr double BetweenMicTries = 3, FirstStatistics = 5;  // seconds
constexpr double PerMille = 1000;

void Tell(const std::string& text) {
  engine::LogGame("VOICE room: " + text);
}
void Warn(const std::string& text) {
  engine::LogGameWarning("VOICE room: " + text);
}

std::string RoomMemberKey(const RoomMember& member) {
  return member.Name.empty() ? member.Identity : member.Name;
}

int Rounded(double value) {
  return engine::ToInteger<int>(engine::RoundToEven(value));
}

}  // namespace

// Rounds down: 1 lost and 199 received give 1000 / 200 = 5. With nothing lost it returns before
// the division, so that 0 of 0 doesn't divide by zero.
int LossPerMille(std::int64_t lost, std::int64_t received) {
  if (lost <= 0) return 0;
  return static_cast<int>(std::min<std::int64_t>(1000, lost * 1000 / (lost + received)));
}

RoomPath::RoomPath(engine::Sound& sounds, engine::PhoneLayer& phone)
    : sounds_(sounds), phone_(phone) {}

RoomPath::~RoomPath() {
  LeaveVoiceRoom();
}

// May fail at once: a grant without addresses raises `Ended` from inside this call. While the
// former room still runs, `OpenRoom` does nothing here and `Tick` repeats it.
void RoomPath::ConnectRoom(VoiceGrant grant) {
  LeaveVoiceRoom();
  // Has to come before the move, which may leave `grant.Token` empty.
  hiddenToken_ = engine::HideText(grant.Token);
  grant_ = std::move(grant);
  nextServer_ = 0;
  listensOnly_.clear();
  state_ = State::Joining;
  OpenRoom();
}

void RoomPath::JoinDevRoom(VoiceGrant grant) {
  if (state_ != State::Off) return;
  // Both answers can be ignored: `PublishMicrophone` asks for the permission again at each of its
  // tries.
  if (!phone_.HasMicrophone()) phone_.AskMicrophone([] {}, [] {});
  micOn_ = true;
  for (const std::string& address : grant.ServerUrls)
    Tell("connecting to " + address + " with the token of the command line");
  ConnectRoom(std::move(grant));
}

// Two rooms at once would be two of him for the server.
void RoomPath::OpenRoom() {
  std::erase_if(leaving_, [](const auto& room) { return !room->Running(); });
  if (room_ || !leaving_.empty()) return;
  // Reached when each address has been tried: of two, `nextServer_` goes 0, 1, 2, and 2 ends the
  // call.
  if (nextServer_ >= grant_.ServerUrls.size()) return EndRoomCall("no voice server answered");
  room_ = std::make_unique<Room>(RoomTicket{.Address = grant_.ServerUrls[nextServer_],
                                            .Token = grant_.Token,
                                            .Room = grant_.RoomName,
                                            .Identity = grant_.Identity,
                                            .TrustedFile = grant_.TrustedFile});
}

// Also works when already off. The microphone is closed while `room_` is still set, because
// `CloseMicrophone` has to take the source away from that room.
void RoomPath::LeaveVoiceRoom() {
  state_ = State::Off;
  CloseMicrophone();
  ForgetMembers();
  if (room_) {
    room_->Leave();
    // Kept rather than destroyed here, as its thread may still be running; `Tick` and `OpenRoom`
    // drop it later.
    leaving_.push_back(std::move(room_));
  }
}

// Leaves before it raises `Ended`, so a listener finds the state `Off` and may connect again from
// there.
void RoomPath::EndRoomCall(const std::string& reason) {
  Warn("the call has ended: " + reason);
  LeaveVoiceRoom();
  Ended.Raise(reason);
}

void RoomPath::Tick(double now) {
  // `PublishMicrophone` and the `Take` for `RoomEntered` reckon their next times from this, so it
  // is set before any event is handled.
  now_ = now;
  if (state_ == State::Off) {
    if (!leaving_.empty())
      std::erase_if(leaving_, [](const auto& room) { return !room->Running(); });
    return;
  }
  if (!room_) OpenRoom();
  if (!room_) return;
  // What it tells may end it.
  const Room* const current = room_.get();
  for (const RoomEvent& event : room_->TakeEvents()) {
    std::visit([this](const auto& told) { Take(told); }, event);
    // The event has ended or replaced the room, so the remaining ones belong to a room that is no
    // longer current.
    if (room_.get() != current) return;
  }
  if (state_ != State::InCall) return;
  if (microphone_ && microphone_->IsGone()) {
    Warn("the microphone is gone");
    CloseMicrophone();
  }
  if (!microphone_ && now >= nextMicRetryAt_) PublishMicrophone();
  if (grant_.StatsPeriod > 0 && now >= nextStatsAt_) {
    nextStatsAt_ = now + grant_.StatsPeriod;
    CollectRoomStatistics();
  }
}

// Comes for the first entry and again after a lost connection. Both rebuild the members from
// scratch, but a return keeps the state and the microphone and doesn't raise `Joined`.
void RoomPath::Take(const RoomEntered& entered) {
  ForgetMembers();
  // Set after `ForgetMembers`, which zeroes it, and before the others are taken, which compare
  // themselves with it.
  ownNumber_ = entered.Self.Number;
  ownName_ = RoomMemberKey(entered.Self);
  lastSentReceived_ = lastSentLost_ = 0;
  for (const RoomMember& member : entered.Others) Take(member);
  if (entered.Again) return Tell("the connection is back");
  Tell(fmt::format("connected to {}, {} as {}", grant_.ServerUrls[nextServer_], entered.Room,
                   entered.Self.Identity));
  PublishMicrophone();
  Tell(fmt::format("joined {}, {} others, audio game, opus {}{}{}", entered.Room,
                   entered.Others.size(), grant_.BitRate,
                   grant_.Has(VoiceGrant::Pauses) ? " dtx" : "",
                   grant_.Has(VoiceGrant::Mends) ? " red" : ""));
  // A period of 2 seconds gives the first statistics after 5, then every 2.
  nextStatsAt_ = now_ + std::max<double>(FirstStatistics, grant_.StatsPeriod);
  // Follows the publishing, so that listeners of `Joined` see a call whose microphone has had its
  // first try.
  state_ = State::InCall;
  Joined.Raise();
}

// Serves newcomers and changes alike. A voice that has no feed yet is tried again with the
// member's next event.
void RoomPath::Take(const RoomMember& member) {
  if (member.Number == ownNumber_) return;
  // Looked up before the refresh, which adds the number and would make everybody known.
  const bool known = memberKeys_.contains(member.Number);
  RefreshRoomMember(member);
  if (!known) Tell(RoomMemberKey(member) + " joined");
  if (member.Published && !remoteVoices_.contains(member.Number)) OnRoomTrackSubscribed(member);
}

void RoomPath::RefreshRoomMember(const RoomMember& member) {
  const std::string key = RoomMemberKey(member);
  memberKeys_[member.Number] = key;
  memberMicOn_[key] = member.Published && member.MicOn;
}

void RoomPath::OnRoomTrackSubscribed(const RoomMember& member) {
  auto feed = room_->VoiceOf(member.Number);
  if (!feed) return;
  RemoteVoice& voice = remoteVoices_[member.Number];
  voice = {.Member = RoomMemberKey(member), .Player = sounds_.MakeSource()};
  // Before `Play`, or a muted member could be heard for a moment.
  ApplyRoomAudibility();
  voice.Player->Play(std::move(feed));
  Tell(fmt::format("{} is heard, track {}", voice.Member, member.Number));
}

void RoomPath::Take(const MemberLeft& left) {
  const auto known = memberKeys_.find(left.Number);
  if (known == memberKeys_.end()) return;
  // A copy, as the erase destroys the string it comes from.
  const std::string key = known->second;
  memberKeys_.erase(known);
  remoteVoices_.erase(left.Number);
  // He may be here again by another connection already.
  if (std::ranges::any_of(memberKeys_, [&](const auto& each) { return each.second == key; }))
    return;
  memberMicOn_.erase(key);
  speakingNow_.erase(key);
  Tell(key + " left");
}

// The numbers are the whole new list, not a change to the old one. Those of unknown members are
// passed over.
void RoomPath::Take(const SpeakersChanged& speakers) {
  speakingNow_.clear();
  for (const std::uint32_t number : speakers.Numbers) {
    if (number == ownNumber_) speakingNow_.insert(ownName_);
    if (const auto known = memberKeys_.find(number); known != memberKeys_.end())
      speakingNow_.insert(known->second);
  }
}

// Members, players and the microphone stay as they are until `RoomEntered` arrives with `Again`.
void RoomPath::Take(const RoomLost& lost) {
  Warn("the connection was lost and is being made again: " + lost.Reason);
  speakingNow_.clear();
}

// During a call this is its end; while joining it only moves on to the next address. Emptying
// `room_` makes `Tick` drop the remaining events and open the next room once this one has stopped.
void RoomPath::Take(const RoomOver& over) {
  if (state_ == State::InCall) return EndRoomCall("disconnected: " + over.Reason);
  Warn(fmt::format("{} did not take the call: {}", grant_.ServerUrls[nextServer_], over.Reason));
  ++nextServer_;
  leaving_.push_back(std::move(room_));
}

void RoomPath::ForgetMembers() {
  remoteVoices_.clear();
  memberKeys_.clear();
  memberMicOn_.clear();
  speakingNow_.clear();
  ownNumber_ = 0;
}

void RoomPath::ListenOnly(const std::string& why) {
  // Tries repeat every 3 seconds, but the same reason is logged once, until it changes or a
  // microphone is published.
  if (std::exchange(listensOnly_, why) != why) Warn(why + "; listening only");
}

void RoomPath::PublishMicrophone() {
  // Set first, so that each way of failing below waits its 3 seconds.
  nextMicRetryAt_ = now_ + BetweenMicTries;
  if (!phone_.HasMicrophone()) return ListenOnly("no microphone permission yet");
  const auto devices = engine::CaptureSource::Devices();
  if (devices.empty()) return ListenOnly("the device has no microphone");
  const engine::VoiceCleaning cleaning{.Echo = grant_.Has(VoiceGrant::CleansEcho),
                                       .Noise = grant_.Has(VoiceGrant::CleansNoise),
                                       .Gain = grant_.Has(VoiceGrant::EvensGain)};
  try {
    auto opened = std::make_shared<engine::CaptureSource>(sounds_, devices.front(), cleaning);
    if (opened->Rate() != VoiceRate) throw std::runtime_error("a microphone of another rate");
    // The room gets a bare pointer, so `microphone_` must keep the source alive until
    // `CloseMicrophone` has published an empty one in its place.
    room_->Publish([source = opened.get()] { return source->Take(); },
                   {.BitRate = grant_.BitRate,
                    .Pauses = grant_.Has(VoiceGrant::Pauses),
                    .Mends = grant_.Has(VoiceGrant::Mends)});
    // Only after `Publish` went through: when it throws, `microphone_` stays empty and `Tick`
    // tries again.
    microphone_ = std::move(opened);
  } catch (const std::exception& error) {
    return ListenOnly(std::string("the microphone was not published: ") + error.what());
  }
  listensOnly_.clear();
  ApplyRoomMicrophone();
  Tell(fmt::format("microphone published, audio game, echo {} noise {} gain {}, {}",
                   engine::TruthText(cleaning.Echo), engine::TruthText(cleaning.Noise),
                   engine::TruthText(cleaning.Gain), micOn_ ? "open" : "closed"));
}

void RoomPath::CloseMicrophone() {
  if (room_) room_->Publish({});
  microphone_ = nullptr;
}

// The source starts before the room opens to it and stops after the room has closed, so the room
// isn't open on a stopped source.
void RoomPath::ApplyRoomMicrophone() {
  if (!microphone_) return;
  if (micOn_) microphone_->Start();
  room_->OpenMicrophone(micOn_);
  if (!micOn_) microphone_->Stop();
}

bool RoomPath::IsMemberAudible(const std::string& member) const {
  return soundOn_ && voiceVolume_ > 0 && !IsMutedForMe(member);
}

void RoomPath::ApplyRoomAudibility() {
  constexpr float Full = 100;
  for (const auto& [number, voice] : remoteVoices_) {
    voice.Player->SetMute(!IsMemberAudible(voice.Member));
    voice.Player->SetVolume(static_cast<float>(voiceVolume_) / Full);
  }
}

void RoomPath::SetMicOn(bool on) {
  // Without a microphone the switch is just remembered; `PublishMicrophone` applies it later.
  if (std::exchange(micOn_, on) != on) ApplyRoomMicrophone();
}
void RoomPath::SetSoundOn(bool on) {
  soundOn_ = on;
  ApplyRoomAudibility();
}
void RoomPath::SetVoiceVolume(int percent) {
  voiceVolume_ = std::clamp(percent, 0, 100);
  ApplyRoomAudibility();
}
void RoomPath::MuteMember(const std::string& member, bool muted) {
  if (muted)
    mutedForMe_.insert(member);
  else
    mutedForMe_.erase(member);
  ApplyRoomAudibility();
}

// Counts since the last call, whoever made it: a call from outside shortens what the periodic log
// line covers. Without a room everything is zero.
VoiceStatistics RoomPath::CollectRoomStatistics() {
  VoiceStatistics sums;
  if (!room_) return sums;
  const RoomFigures figures = room_->Figures();
  double jitter = 0;
  for (auto& [number, voice] : remoteVoices_) {
    const auto found = figures.Voices.find(number);
    if (found == figures.Voices.end()) continue;
    const RoomFigures::Voice& counted = found->second;
    // The room's counters are totals. One that has fallen below the remembered value counts as 0,
    // not as a negative number.
    sums.Lost += std::max<std::int64_t>(0, counted.Lost - voice.LastLost);
    sums.Received += std::max<std::int64_t>(0, counted.Received - voice.LastReceived);
    voice.LastLost = counted.Lost;
    voice.LastReceived = counted.Received;
    // The worst voice stands for them all; an average would hide it.
    jitter = std::max(jitter, counted.Jitter);
  }
  const auto sentLost = std::max<std::int64_t>(0, figures.SentLost - lastSentLost_);
  // If `SentLost` goes from 2 to 5 and `SentReceived` from 100 to 197, 3 of 100 were lost: 30 per
  // mille, logged as 3.0%.
  const auto sent = std::max<std::int64_t>(0, figures.SentReceived - lastSentReceived_) + sentLost;
  lastSentLost_ = figures.SentLost;
  lastSentReceived_ = figures.SentReceived;
  sums.ReceiveLoss = LossPerMille(sums.Lost, sums.Received);
  if (sent > 0)
    sums.SendLoss = Rounded(static_cast<double>(sentLost) / static_cast<double>(sent) * PerMille);
  sums.Jitter = Rounded(jitter * PerMille);
  sums.RoundTrip = Rounded(figures.RoundTrip * PerMille);
  Tell(fmt::format(
      "in received {} lost {} ({}%) jitter {} ms; out lost {}%; rtt {} ms; {} heard, audio game",
      sums.Received, sums.Lost, engine::FormatNumber(sums.ReceiveLoss / 10.0, "0.0"), sums.Jitter,
      engine::FormatNumber(sums.SendLoss / 10.0, "0.0"), sums.RoundTrip, remoteVoices_.size()));
  return sums;
}

// Holds between calls, but not within the `Take` for `RoomEntered`, which fills both before the
// state becomes `InCall`.
void RoomPath::Check() const {
  if (state_ != State::InCall && (microphone_ || !remoteVoices_.empty()))
    throw std::logic_error("a microphone or a voice without a call");
}

}  // namespace voice
