/*
 * Sets up the voice room with two ways to drive it by hand: a launch switch that joins a room, and
 * a console command that reads and changes its state. Both work on the one RoomPath made here. The
 * switch only fills in text, which FakeRoom picks up in a later tick and turns into a grant. The
 * command changes the path and answers with a description of it.
 */
#include "voicetools/voice_tools.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "app/background/background_play.h"
#include "app/tornvale_app.h"
#include "devtools/console/dev_console.h"
#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "voice/room_path.h"

namespace devtools {
namespace {

constexpr double JoinAfter = 5;  // seconds

// Joins the room of the launch once the client has settled.
class FakeRoom {
 public:
  static constexpr bool RunsInBackground = true;
  explicit FakeRoom(voice::RoomPath& path) : path_(path) {}

  std::string Spec, TrustedFile;  // "address|token", with "full" behind it for a good sound

  void Tick(double now) {
    // The text is moved out on the first tick that is late enough, so there is one try for each
    // value, even if it turns out to be malformed.
    if (Spec.empty() || now < JoinAfter) return;
    std::string spec = std::exchange(Spec, {});
    voice::VoiceGrant grant{.TrustedFile = TrustedFile};
    // Cut off before the token is taken, or " full" would become part of it: "url|abc full" gives
    // the token "abc".
    if (constexpr std::string_view Full = " full"; spec.ends_with(Full)) {
      spec.resize(spec.size() - Full.size());
      using enum voice::VoiceGrant::Option;
      grant.Flags = Pauses | Mends | CleansNoise | CleansEcho | EvensGain;
      grant.BitRate = 24'000;
      grant.StatsPeriod = 5;
    }
    const auto bar = spec.find('|');
    // An address is required before the bar. Only the first bar divides, so a token may hold more
    // of them.
    if (bar == 0 || bar == spec.npos)
      return engine::LogGame("VOICE room: -fakeroom wants a value of the form url|token");
    grant.ServerUrls = {spec.substr(0, bar)};
    grant.Token = spec.substr(bar + 1);
    path_.JoinDevRoom(std::move(grant));
  }

 private:
  voice::RoomPath& path_;
};

std::string Describe(const voice::RoomPath& path) {
  using enum voice::RoomPath::State;
  // Details exist only in a call. Any state besides that and Off is told as joining.
  if (path.Now() != InCall) return path.Now() == Off ? "ok no call" : "ok joining";
  // A missing microphone is told before open or closed. With the sound off the volume reads 0,
  // whatever VoiceVolume() holds.
  std::string text = fmt::format("ok {}: microphone {}, volume {}", path.OwnName(),
                                 !path.HasMicrophone() ? "missing"
                                 : path.MicOn()        ? "open"
                                                       : "closed",
                                 path.SoundOn() ? path.VoiceVolume() : 0);
  if (path.SpeakingNow().contains(path.OwnName())) text += ", speaks";
  for (const auto& [name, open] : path.MemberMicOn()) {
    text += fmt::format("; {}: {}", name, open ? "open" : "closed");
    if (path.SpeakingNow().contains(name)) text += ", speaks";
    if (path.IsMutedForMe(name)) text += ", muted";
  }
  return text;
}

// "voice" alone tells; else "mic", "sound", "mute NAME", "volume 40", "leave".
std::string Command(voice::RoomPath& path, const DevCommandLine& command) {
  // The name is the rest of the line, so it may consist of several words.
  const std::string what = command.Arg(0).value_or(""), name = command.Rest(1);
  // Without a readable on or off, "mic" and "sound" switch to the opposite. "mute" always flips,
  // and only for a member of the room. "volume" without a number fits no branch and ends in the
  // usage text.
  if (what == "mic")
    path.SetMicOn(ParseDevBool(name).value_or(!path.MicOn()));
  else if (what == "sound")
    path.SetSoundOn(ParseDevBool(name).value_or(!path.SoundOn()));
  else if (what == "mute" && path.MemberMicOn().contains(name))
    path.MuteMember(name, !path.IsMutedForMe(name));
  else if (what == "mute")
    return "fail: nobody here is called " + name;
  else if (const auto percent = engine::ParseInteger(name); what == "volume" && percent)
    path.SetVoiceVolume(*percent);
  else if (what == "leave")
    path.LeaveVoiceRoom();
  else if (!what.empty())
    return "fail: voice mic|sound [on|off], mute <name>, volume <percent>, leave";
  // Reached by the bare command and after each change that was accepted, so the answer shows the
  // state that follows.
  return Describe(path);
}

}  // namespace

void JoinVoiceTools(app::TornvaleApp& app) {
  engine::Engine& engine = app.OwnEngine();
  // Made first, because the background check, the launch room and the command all keep a reference
  // to it.
  auto& path = app.Features.Make<voice::RoomPath>("voice room", engine.Sounds(), engine.Phone());
  // Talking means being in the call; joining does not count yet.
  app.Features.Get<app::BackgroundPlay>().IsTalking = [&path] {
    return path.Now() == voice::RoomPath::State::InCall;
  };
  auto& room = app.Features.Make<FakeRoom>("voice room of the launch", path);
  app.Switches.AddText("-fakeroom", room.Spec);
  app.Switches.AddText("-fakeroomtrust", room.TrustedFile);
  auto& console = app.Features.Get<DevConsole>();
  console.Add(
      "voice",
      [&console, &path](const DevCommandLine& command) {
        console.ReplyDevCommand(command, Command(path, command));
      },
      true);
}

}  // namespace devtools
