/*
 * Runs a room on a thread of its own, which connects, carries voices both ways and connects again
 * when the line fails. `Run` makes each connection, `Enter` clears what belonged to the one
 * before, and `Talk` loops until a stop or an exception. The owner's thread shares state with it
 * under two mutexes: one for the source and microphone, one for the heard voices and figures. No
 * method holds both at once. What happens goes to the owner through the event queue.
 */
#include "voice/room/room.h"

#include <algorithm>
#include <exception>
#include <thread>
#include <utility>

#include "engine/core/clock.h"
#include "engine/platform/signals.h"
#include "engine/sound/sound_feed.h"
#include "voice/sound/heard_voice.h"
#include "voice/sound/own_voice.h"

namespace voice {
namespace {

using std::chrono::milliseconds;

constexpr double LongestAbsence = 30;  // seconds until a lost room is over
constexpr milliseconds BetweenTries{500}, Moment{5}, Rest{50};
constexpr std::size_t MostMembers = 64;

double Now() {
  static const engine::Stopwatch watch;
  return watch.Seconds();
}

// Sleeps in steps of 50 ms, so that a stop cuts a pause of 500 ms short.
void Sleep(milliseconds time, const std::stop_token& stop) {
  for (; time.count() > 0 && !stop.stop_requested(); time -= Rest)
    std::this_thread::sleep_for(Rest);
}

}  // namespace

Room::Room(RoomTicket ticket)
    : ticket_(std::move(ticket)),
      thread_("voices", [this](const std::stop_token& stop) { Run(stop); }) {}

// Defaulted here, where `HeardVoice` and `OwnVoice` are complete.
Room::~Room() = default;

void Room::Publish(Source source, const CodingOptions& options) {
  auto own = source ? std::make_unique<OwnVoice>(options) : nullptr;
  const std::lock_guard lock(sourceMutex_);
  // `SendVoice` calls the source under this same lock, so the old one can't be running once the
  // swap is done. It is destroyed with the parameter, after the lock is released.
  std::swap(source_, source);
  own_ = std::move(own);
  microphone_.Published = source_ != nullptr;
}

void Room::OpenMicrophone(bool open) {
  const std::lock_guard lock(sourceMutex_);
  microphone_.On = open;
}

std::shared_ptr<engine::SoundFeed> Room::VoiceOf(std::uint32_t member) const {
  const std::lock_guard lock(voicesMutex_);
  const auto found = voices_.find(member);
  return found == voices_.end() ? nullptr : found->second->Feed();
}

RoomFigures Room::Figures() const {
  const std::lock_guard lock(voicesMutex_);
  RoomFigures figures = sent_;
  for (const auto& [number, voice] : voices_) {
    const VoiceBuffer& buffer = voice->Buffer();
    figures.Voices[number] = {buffer.Count().Received(), buffer.Count().Lost(), buffer.Jitter()};
  }
  return figures;
}

void Room::Run(const std::stop_token& stop) {
  engine::IgnoreBrokenPipes();
  std::string pass, reason;
  double lostAt = -1;
  while (!stop.stop_requested()) {
    try {
      RoomConnection line(ticket_, pass, stop);
      Enter(line, !pass.empty());
      pass = line.Joined().Pass;
      lostAt = -1;
      Talk(line, stop);
      line.Say(EndRoom{"left"});
      return;
    } catch (const RoomClosed& closed) {
      // An end that the server declares is final; only other failures lead to another try.
      return events_.Push(RoomOver{closed.what()});
    } catch (const std::exception& error) {
      reason = error.what();
    }
    // No pass means the room was never entered. A first failure is therefore final and gives
    // `RoomOver` without a `RoomLost` before it.
    if (pass.empty()) break;
    // Only the first failure of an absence sets the time and is told. If the line broke at second
    // 100, the first try to fail after second 130 ends the room.
    if (lostAt < 0) {
      lostAt = Now();
      events_.Push(RoomLost{reason});
    }
    if (Now() - lostAt > LongestAbsence) break;
    Sleep(BetweenTries, stop);
  }
  if (!stop.stop_requested()) events_.Push(RoomOver{reason});
}

void Room::Enter(const RoomConnection& line, bool again) {
  const RoomJoined& joined = line.Joined();
  // Must be set before the calls of `Meet`, which leaves out the own number.
  self_ = joined.Self.Number;
  // Makes `SendVoice` tell the new connection the microphone's state, even if it hasn't changed.
  told_.reset();
  speakers_.clear();
  {
    const std::lock_guard lock(voicesMutex_);
    voices_.clear();
    sent_ = {};
  }
  // The voices exist before the event goes out, so whoever takes it can already ask `VoiceOf` for
  // them.
  for (const RoomMember& member : joined.Others) Meet(member);
  events_.Push(RoomEntered{joined.Self, joined.Room, joined.Others, again});
}

void Room::Talk(RoomConnection& line, const std::stop_token& stop) {
  while (!stop.stop_requested()) {
    // Records come before packets, so a member announced in this turn already has a voice when his
    // first packets are handed out. Packets of unknown numbers are dropped.
    for (const RoomRecord& record : line.Read()) Hear(record);
    const double now = Now();
    {
      const std::lock_guard lock(voicesMutex_);
      while (const auto packet = line.ReceiveVoice(now))
        if (const auto voice = voices_.find(packet->Number); voice != voices_.end())
          voice->second->Put(*packet, now);
    }
    line.KeepAlive(now);
    const bool talks = SendVoice(line, now), hears = PlayVoices(now);
    TellSpeakers(now);
    Count(line);
    // While anybody talks, the next turn comes after 5 ms at the latest, otherwise after 50; an
    // arrival on either socket ends the wait sooner.
    line.Wait(talks || hears ? Moment : Rest);
  }
}

void Room::Meet(const RoomMember& member) {
  const std::lock_guard lock(voicesMutex_);
  if (member.Number == self_ || !member.Published || voices_.size() >= MostMembers) return;
  auto& voice = voices_[member.Number];
  // Each change of a microphone brings the member here again; he keeps the voice he has, with its
  // counts.
  if (!voice) voice = std::make_unique<HeardVoice>();
}

void Room::Hear(const RoomRecord& record) {
  if (const auto* member = std::get_if<RoomMember>(&record)) {
    Meet(*member);
    events_.Push(*member);
  } else if (const auto* left = std::get_if<MemberLeft>(&record)) {
    {
      const std::lock_guard lock(voicesMutex_);
      voices_.erase(left->Number);
    }
    events_.Push(*left);
  }
}

bool Room::SendVoice(RoomConnection& line, double now) {
  const std::lock_guard lock(sourceMutex_);
  // Compares states rather than counting changes: a microphone switched off and on again between
  // two turns sends nothing.
  if (!told_ || told_->Published != microphone_.Published || told_->On != microphone_.On) {
    told_ = microphone_;
    line.Say(microphone_);
  }
  if (!source_) return false;
  if (!microphone_.On) {
    own_->Pause();
    return false;
  }
  own_->Say(source_(), now,
            [&line](std::uint32_t time, engine::ByteView sound) { line.SendVoice(time, sound); });
  return true;
}

bool Room::PlayVoices(double now) {
  const std::lock_guard lock(voicesMutex_);
  bool awake = false;
  for (const auto& [number, voice] : voices_) {
    voice->Play(now);
    awake |= voice->IsAwake();
  }
  return awake;
}

void Room::TellSpeakers(double now) {
  std::vector<std::uint32_t> speakers;
  {
    const std::lock_guard lock(sourceMutex_);
    if (own_ && microphone_.On && own_->Speaks(now)) speakers.push_back(self_);
  }
  {
    const std::lock_guard lock(voicesMutex_);
    for (const auto& [number, voice] : voices_)
      if (voice->Speaks(now)) speakers.push_back(number);
  }
  // The own number comes first and the others follow in the map's ascending order, so equal lists
  // mean the same speakers.
  if (speakers == speakers_) return;
  speakers_ = speakers;
  events_.Push(SpeakersChanged{std::move(speakers)});
}

void Room::Count(const RoomConnection& line) {
  const std::lock_guard lock(voicesMutex_);
  sent_.SentReceived = line.Report().Received;
  sent_.SentLost = line.Report().Lost;
  sent_.RoundTrip = line.RoundTrip();
}

}  // namespace voice
