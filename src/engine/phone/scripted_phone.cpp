/*
 * Plays a phone on a desktop. Queries are mostly answered from Answers, what the app asks for is
 * noted in requests_, and Desktop's functions do the real thing where they are given. Whatever
 * comes later waits in one queue sorted by time, which Step empties up to the current time before
 * it runs the step timer. So answers about the microphone or a picture arrive only if the loop
 * keeps calling Step, and Rest tells it how long it may wait.
 */
#include "engine/phone/scripted_phone.h"

#include <SDL_cpuinfo.h>
#include <SDL_filesystem.h>
#include <algorithm>
#include <cstdlib>
#include <stdexcept>
#include <utility>

#include "engine/log/log.h"
#include "engine/platform/address.h"
#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/random_bytes.h"
#include "engine/platform/texts.h"

namespace engine {
namespace {

std::string StoredDeviceId(const Path& folder) {
  // 16 bytes make 32 hex digits, the length that a stored id must have too. A file with anything
  // else in it is replaced by the new id.
  std::string made = ToHex(RandomBytes(16));
  try {
    const Path file = folder / "device-id";
    if (const auto stored = ReadFileIfThere(file)) {
      std::string id(Trim(AsText(*stored)));
      if (id.size() == 32 && FromHex(id)) return id;
    }
    ReplaceFile(file, AsBytes(made), FileRights::OwnerOnly);
  } catch (const std::exception& error) {
    LogWarning(std::string("The id of this device holds for this run only: ") + error.what());
  }
  return made;
}

// Whoever writes there later finds out by himself when it's missing.
void Prepare(const Path& folder) {
  try {
    MakeFolders(folder);
  } catch (const std::exception& error) {
    LogWarning(error.what());
  }
}

Path FolderFrom(const char* variable, const char* belowHome) {
  // A relative path in the variable is ignored. Without it and with HOME at "/home/me", ".cache"
  // leads to "/home/me/.cache/tornvale"; without HOME too, it starts at the current folder.
  if (const char* set = std::getenv(variable); set && Path(set).is_absolute())
    return Path(set) / "tornvale";
  const char* home = std::getenv("HOME");
  return Path(home ? home : ".") / belowHome / "tornvale";
}

}  // namespace

std::string PhoneRequests::Text() const {
  // Only the newest notice shows its body; the others are just counted.
  return "vibrations " + std::to_string(Vibrations) + " service " +
         std::string(TruthText(Service.has_value())) + " notices " +
         std::to_string(Notices.size()) + (Notices.empty() ? "" : ": " + Notices.back().Body);
}

ScriptedPhone::ScriptedPhone(PhoneFolders folders, Desktop desktop) : desktop_(std::move(desktop)) {
  // Must come before the device id is read, which is stored in one of these folders. AppData is
  // left out because nothing may be written there.
  for (const Path& folder : {folders.Persistent, folders.Cache, folders.Temporary}) Prepare(folder);
  try {
    DeleteRests(folders.Persistent);
  } catch (const std::exception& error) {
    LogWarning(error.what());
  }
  Answers.Identity.AppVersion = "1.0";
  Answers.Identity.DeviceId = StoredDeviceId(folders.Persistent);
  Answers.Identity.Model = "Desktop";
  Answers.Identity.System = "Linux";
  Answers.Identity.Memory = std::to_string(SDL_GetSystemRAM()) + " MB";
  // Last, because the lines above still read the folders that are moved away here.
  Answers.Folders = std::move(folders);
}

PhoneFolders ScriptedPhone::FoldersOfThisUser() {
  PhoneFolders folders;
  folders.Persistent = FolderFrom("XDG_DATA_HOME", ".local/share");
  folders.Cache = FolderFrom("XDG_CACHE_HOME", ".cache");
  folders.Temporary = std::filesystem::temp_directory_path();
  // SDL hands over a string that the caller must free, or null, and then AppData stays empty.
  if (char* program = SDL_GetBasePath()) {
    folders.AppData = program;
    SDL_free(program);
  }
  return folders;
}

void ScriptedPhone::Pause(bool paused) {
  // The new state is stored before anybody hears of it, so listeners that ask IsPaused get the new
  // answer. A repeated call raises nothing.
  if (std::exchange(paused_, paused) == paused) return;
  // The focus goes before the pause is told and comes back after its end is told, so a listener of
  // Paused finds HasFocus false both times, unless an earlier listener changed it.
  if (paused) Focus(false);
  Paused.Raise(paused);
  if (!paused) Focus(true);
}

void ScriptedPhone::Focus(bool focused) {
  if (std::exchange(focused_, focused) != focused) FocusChanged.Raise(focused);
}

void ScriptedPhone::PressServiceButton() {
  if (requests_.Service) ServiceButton.Raise();
}

void ScriptedPhone::At(double seconds, std::function<void(ScriptedPhone&)> happens) {
  waiting_.emplace(seconds, std::move(happens));
}

void ScriptedPhone::Step(double now) {
  // Set before anything runs, because At(now_) and a new step timer inside a callback count from
  // here.
  now_ = now;
  while (!waiting_.empty() && waiting_.begin()->first <= now) {
    // Taken out of the queue before it runs, so it may add others. One that it adds for now or
    // earlier still runs in this same loop.
    const auto due = waiting_.extract(waiting_.begin());
    due.mapped()(*this);
  }
  if (!step_ || now < nextStep_) return;
  // With a gap of 0.1 and a step due at 5.0, a call at 5.02 sets the next to 5.1. A call at 7.0
  // sets it to 7.0: one step now, one at the next call, not twenty in a row.
  nextStep_ = std::max(nextStep_ + stepGap_, now);  // steps that were missed are not made up for
  const auto step = step_;                          // it may set another one
  step();
}

double ScriptedPhone::Rest(double most) const {
  // Counts from the last Step, not from the real clock. At 10 with `most` 0.5 and an event at 10.2
  // the result is 0.2; something overdue gives 0.
  double next = now_ + most;
  if (!waiting_.empty()) next = std::min(next, waiting_.begin()->first);
  if (step_) next = std::min(next, nextStep_);
  return std::max(next - now_, 0.0);
}

void ScriptedPhone::SetStepTimer(std::function<void()> step, std::chrono::milliseconds gap) {
  const double seconds = std::chrono::duration<double>(gap).count();
  const bool runs = step && seconds > 0;
  // Callers set it again and again: the same gap must not push the next step away.
  if (runs && (!step_ || seconds != stepGap_)) nextStep_ = now_ + seconds;
  // An empty step stops the timer just as a gap of 0 does. The function is replaced even when the
  // time of the next step stays.
  step_ = runs ? std::move(step) : nullptr;
  stepGap_ = seconds;
}

void ScriptedPhone::Quit(int status) {
  requests_.QuitStatus = status;
  if (desktop_.Quit) desktop_.Quit(status);
}

void ScriptedPhone::SetWindowSize(int width, int height) {
  Answers.ScreenSize = {width, height};
  if (desktop_.Resize) desktop_.Resize(width, height);
}

bool ScriptedPhone::StartService(const ServiceNotice& notice) {
  // A refused start leaves a notice that is already there as it is.
  if (Answers.ServiceStarts) requests_.Service = notice;
  return Answers.ServiceStarts;
}

void ScriptedPhone::UpdateService(const ServiceNotice& notice) {
  // An update alone never starts the service.
  if (requests_.Service) requests_.Service = notice;
}

bool ScriptedPhone::ShowNotice(const Notice& notice) {
  if (Answers.NoticeShown) requests_.Notices.push_back(notice);
  return Answers.NoticeShown;
}

void ScriptedPhone::ArmSmallWindow(bool armed, int width, int height) {
  requests_.SmallWindowArmed = armed;
  requests_.SmallWindowSize = {width, height};
}

void ScriptedPhone::AskMicrophone(std::function<void()> granted, std::function<void()> refused) {
  ++requests_.Microphone;
  // A real question takes the player's time: the answer never comes inside the call.
  At(now_, [granted = std::move(granted), refused = std::move(refused)](ScriptedPhone& phone) {
    // The script's wish is read when the answer comes, not when the question is asked. A refusal
    // also takes away a permission that was there before.
    phone.Answers.Microphone = phone.Answers.MicrophoneGranted;
    const auto& answer = phone.Answers.Microphone ? granted : refused;
    if (answer) answer();
  });
}

// The methods below for devices, links and volume call this first, so one that throws has changed
// nothing.
void ScriptedPhone::CheckSound() const {
  if (!Answers.SoundError.empty()) throw std::runtime_error(Answers.SoundError);
}

std::vector<SoundDevice> ScriptedPhone::OutputDevices() const {
  CheckSound();
  return Answers.OutputDevices;
}

std::vector<SoundDevice> ScriptedPhone::CommunicationDevices() const {
  CheckSound();
  return Answers.CommunicationDevices;
}

std::optional<SoundDevice> ScriptedPhone::CommunicationDevice() const {
  CheckSound();
  // The last device that was accepted and not cleared, not one of the script's answers.
  return requests_.CommunicationDevice;
}

bool ScriptedPhone::SetCommunicationDevice(SoundDevice device) {
  CheckSound();
  const auto& known = Answers.CommunicationDevices;
  // A refused device leaves the earlier choice in place.
  if (!Answers.AcceptsDevice || std::find(known.begin(), known.end(), device) == known.end())
    return false;
  requests_.CommunicationDevice = device;
  return true;
}

void ScriptedPhone::ClearCommunicationDevice() {
  CheckSound();
  requests_.CommunicationDevice.reset();
}

void ScriptedPhone::SetLoudspeaker(bool on) {
  CheckSound();
  requests_.Loudspeaker = on;
}

void ScriptedPhone::SetBluetoothLink(bool on) {
  CheckSound();
  requests_.BluetoothLink = on;
}

CallVolume ScriptedPhone::Volume() const {
  CheckSound();
  return Answers.Volume;
}

void ScriptedPhone::SetVolume(int index) {
  CheckSound();
  // With the range 0 to 5, an index of 9 becomes 5. Least must not be above Greatest, which
  // std::clamp requires.
  Answers.Volume.Index = std::clamp(index, Answers.Volume.Least, Answers.Volume.Greatest);
}

Rect ScriptedPhone::SafeArea() const {
  // Asks the method, not the field in Answers, so that a real window's size counts where the
  // desktop gives one.
  const Vec2 size = ScreenSize();
  return Answers.SafeArea.value_or(Rect{0, 0, size.x, size.y});
}

bool ScriptedPhone::OpenLink(const std::string& address) {
  const auto checked = SplitWebAddress(address);
  if (!checked) return false;
  // Noted and opened is the text put together again from the checked parts, not the one that came
  // in. Without a function to open it, it counts as opened.
  requests_.LastLink = checked->Text();
  return !desktop_.OpenLink || desktop_.OpenLink(requests_.LastLink);
}

std::int64_t ScriptedPhone::FreeBytes(const std::string& folder) const {
  // A number from the script wins over the real disk.
  if (Answers.FreeBytes) return *Answers.FreeBytes;
  const auto free = FreeSpace(folder);
  return free ? static_cast<std::int64_t>(*free) : -1;
}

void ScriptedPhone::PickPicture(std::function<void(int, std::vector<std::byte>)> picked) {
  // Through the queue, so the callback doesn't run inside this call. Code and picture are read
  // only when it does, and the script may change them until then.
  At(now_, [picked = std::move(picked)](ScriptedPhone& phone) {
    picked(phone.Answers.PictureCode, phone.Answers.Picture);
  });
}

}  // namespace engine
